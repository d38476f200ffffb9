import { useLingui } from '@lingui/react';
import { useNavigation, usePreventRemove } from 'expo-router/react-navigation';
import { useEffect, useState } from 'react';

import { showToast } from '@/components/ui/toast';
import { askToLeave } from '@/navigation/leave-question';

/** The step that was held back. */
type Step = Parameters<Parameters<typeof usePreventRemove>[1]>[0]['data']['action'];

/** Keeps the user on the screen while something is sent, and asks before what was written is lost. */
export function useLeaveQuestion({
  isSending,
  isFilledIn,
}: Record<'isSending' | 'isFilledIn', boolean>) {
  const { _ } = useLingui();
  const screen = useNavigation();
  const [confirmed, setConfirmed] = useState<Step | null>(null);
  usePreventRemove(!confirmed && (isSending || isFilledIn), ({ data }) => {
    if (isSending) {
      showToast({ text: _('IvTyJF' /* Submitting. Please wait a moment. */), preset: 'info' });
      return;
    }
    askToLeave(() => setConfirmed(data.action));
  });
  useEffect(() => {
    if (confirmed) screen.dispatch(confirmed);
  }, [confirmed, screen]);
}
