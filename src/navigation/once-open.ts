import { useNavigation } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';

/** The end of the opening transition is not reported everywhere. */
const LONGEST_TRANSITION_MS = 600;

type TransitionEvents = {
  addListener: (
    event: 'transitionEnd',
    listener: (event: { data: { closing: boolean } }) => void,
  ) => () => void;
};

/** Acts once, when the screen has come to rest: whatever is heavy would disturb it on its way. */
export function useOnceOpen(act: () => void): void {
  const screen = useNavigation() as unknown as TransitionEvents;
  const actNow = useEffectEvent(act);
  useEffect(() => {
    const stop = () => {
      clearTimeout(timer);
      unsubscribe();
    };
    const finish = () => {
      stop();
      actNow();
    };
    const timer = setTimeout(finish, LONGEST_TRANSITION_MS);
    const unsubscribe = screen.addListener('transitionEnd', ({ data }) => {
      if (!data.closing) finish();
    });
    return stop;
  }, [screen]);
}
