import { useSyncExternalStore } from 'react';

import { useInLanguage } from './use-in-language';

const MINUTE_MS = 60_000;

const followMinutes = (onChange: () => void) => {
  const timer = setInterval(onChange, MINUTE_MS);
  return () => clearInterval(timer);
};
const readMinute = () => Math.floor(Date.now() / MINUTE_MS);

/**
 * What a plain function tells by the clock, in the current language: `useAge(() => formatTimeAgo(savedAt))`.
 * Called directly in a component, its result would be remembered, and say "just now" for hours.
 */
export function useAge<Result>(read: (minute: number) => Result): Result {
  const minute = useSyncExternalStore(followMinutes, readMinute);
  // Handed over so that another minute is a reason to read again.
  return useInLanguage(() => read(minute));
}
