import { useFocusEffect, useNavigation } from 'expo-router/react-navigation';
import { useRef } from 'react';

import { type GuardedNavigation, useGuardedNavigation } from './guarded-navigation';

type Go = (navigation: GuardedNavigation) => void;

/**
 * For navigation that follows a wait, such as a save. The router moves whatever screen is on top,
 * so a covered screen goes on when the user is back on it, and a closed one never does.
 */
export function useNavigateWhenFocused(): (go: Go) => void {
  const guarded = useGuardedNavigation();
  const screen = useNavigation();
  const waiting = useRef<Go | null>(null);
  useFocusEffect(() => {
    const go = waiting.current;
    waiting.current = null;
    // A browser has not yet ended the step back that led here, and would go one too far.
    if (go) setTimeout(() => go(guarded), 0);
  });
  return (go) => {
    if (screen.isFocused()) go(guarded);
    else waiting.current = go;
  };
}
