import { useNavigation, usePreventRemove } from 'expo-router/react-navigation';
import { useEffect, useState } from 'react';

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
