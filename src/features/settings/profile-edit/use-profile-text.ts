import { useLingui } from '@lingui/react';
import { useState } from 'react';

import { useRestartHold } from '@/lib/restart-hold';

import { textFailure, useSaveAndLeave } from './save-and-leave';
import { useUpdateProfile } from './mutations';

/** Until something is typed, the field shows what the server has, also when that comes late. */
export function useTypedText(current: string) {
  const [typed, setTyped] = useState<string>();
  useRestartHold(typed !== undefined);
  return [typed ?? current, setTyped] as const;
}

export function useSaveProfileText() {
  const { _ } = useLingui();
  const { mutateAsync, isPending } = useUpdateProfile();
  const saveAndLeave = useSaveAndLeave();
  const save = (fields: Parameters<typeof mutateAsync>[0]) =>
    void saveAndLeave(() => mutateAsync(fields), {
      success: _('3xr18-' /* Saved */),
      explain: textFailure,
    });
  return { isSaving: isPending, save };
}
