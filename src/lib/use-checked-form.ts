import { zodResolver } from '@hookform/resolvers/zod';
import { useLingui } from '@lingui/react';
import { useEffect, useEffectEvent } from 'react';
import { type FieldPath, type FieldValues, useForm, type UseFormProps } from 'react-hook-form';
import type { z } from 'zod';

/**
 * A form whose values are checked by a schema. The schema is made anew for each check, because its
 * messages are in the language of the moment. Without one, nothing is checked yet.
 */
export function useCheckedForm<Entered extends FieldValues, Checked>(
  createSchema: (() => z.ZodType<Checked, Entered>) | undefined,
  options: Omit<UseFormProps<Entered, unknown, Checked>, 'resolver'>,
) {
  const form = useForm<Entered, unknown, Checked>({
    ...options,
    resolver: createSchema && ((...check) => zodResolver(createSchema())(...check)),
  });
  const { locale } = useLingui().i18n;
  const translateMessages = useEffectEvent(() => {
    const fields = Object.keys(form.getValues()) as FieldPath<Entered>[];
    const refused = fields.filter((field) => form.getFieldState(field).invalid);
    if (refused.length > 0) void form.trigger(refused);
  });
  useEffect(() => translateMessages(), [locale]);
  return form;
}
