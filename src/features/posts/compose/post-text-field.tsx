/*
 * Ties the `content` field of the post form to a growing text input, with the field's error and a
 * character count below it. What is typed goes to the form's controller, and the shown value comes
 * back from there.
 */
import { useLingui } from '@lingui/react';
import { useRef } from 'react';
import { type Control, useController } from 'react-hook-form';
import { type TextInput, View } from 'react-native';

import { Textarea } from '@/components/ui/input';
import { Typography } from '@/components/ui/typography';
import { useOnceOpen } from '@/navigation/once-open';

import { type CommunityPostValues, LONGEST_POST } from './community-post-schema';

export function PostTextField({ control }: { control: Control<CommunityPostValues> }) {
  const { _ } = useLingui();
  // The form has to start `content` as a string, because the count reads `field.value.length` at
  // the first render. The count includes outer spaces, which the schema trims before it checks:
  // three spaces show "3 / 5000" and still fail as empty.
  const { field, fieldState } = useController({ control, name: 'content' });
  const input = useRef<TextInput>(null);
  // The keyboard comes up with the screen, but does not disturb it on its way.
  useOnceOpen(() => input.current?.focus());
  return (
    <View className="gap-2">
      <Textarea
        ref={input}
        accessibilityLabel={_('VU4kl0' /* An idea, a question… */)}
        className="min-h-44! text-lg!"
        heightMode="content"
        maxLength={LONGEST_POST}
        onBlur={field.onBlur}
        onChangeText={field.onChange}
        placeholder={_('VU4kl0' /* An idea, a question… */)}
        textAlignVertical="top"
        value={field.value}
        variant="bare"
      />
      <View className="flex-row items-baseline justify-between gap-3">
        <Typography aria-live="polite" className="flex-1 text-xs text-on-danger-soft">
          {fieldState.error?.message}
        </Typography>
        <Typography className="text-xs text-tertiary-foreground">
          {`${field.value.length} / ${LONGEST_POST}`}
        </Typography>
      </View>
    </View>
  );
}
