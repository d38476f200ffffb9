import { useLingui } from '@lingui/react';
import { useNavigation, usePreventRemove } from 'expo-router/react-navigation';
import { useEffect, useState } from 'react';

import { showAlert } from '@/components/ui/alert-dialog';

/** The step that was held back. */
type Step = Parameters<Parameters<typeof usePreventRemove>[1]>[0]['data']['action'];

/** Keeps the screen, whatever would take it away, until `leave` is called. */
export function useHoldLeaving(isHeld: boolean, onHeld: (leave: () => void) => void): void {
  const screen = useNavigation();
  const [confirmed, setConfirmed] = useState<Step | null>(null);
  usePreventRemove(isHeld && !confirmed, ({ data }) => onHeld(() => setConfirmed(data.action)));
  useEffect(() => {
    if (confirmed) screen.dispatch(confirmed);
  }, [confirmed, screen]);
}

/** For work that nothing leads back to: a finger at the edge of the screen leaves it by mistake. */
export function useLossQuestion(isUnsaved: boolean): void {
  const { _ } = useLingui();
  useHoldLeaving(isUnsaved, (leave) =>
    showAlert({
      title: _('m6t9uv' /* Leave this page? */),
      message: _('-cv1J-' /* Your progress won't be saved */),
      actions: [
        { label: _('jxD-iQ' /* Cancel */), style: 'cancel' },
        { label: _('LKJ7J5' /* Leave */), style: 'destructive', onPress: leave },
      ],
    }),
  );
}
