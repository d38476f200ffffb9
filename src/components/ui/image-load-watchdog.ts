import { useRecyclingState } from '@shopify/flash-list';
import { useEffect, useEffectEvent, useRef } from 'react';

import { getLogger } from '@/lib/logger';

const STALLED_AFTER_MS = 4000;
const MOST_ATTEMPTS = 3;

export type WatchedPictures = {
  logger: ReturnType<typeof getLogger>;
  /** What the log calls `baseKey`. */
  keyName: string;
  /** After an error, a picture that had loaded is watched like a new one. */
  errorUndoesLoad: boolean;
};

const ANY_PICTURES = { logger: getLogger('IMG'), keyName: 'baseKey', errorUndoesLoad: false };

/**
 * Loads a picture again when it fails or takes too long. `baseKey` is a name of your choice for the
 * picture; without one, nothing is watched. An image loads again when its `recyclingKey` changes, so
 * give it one that holds the attempt: `${baseKey}#${attempt}`.
 */
export function useImageLoadWatchdog(
  baseKey: string | null | undefined,
  { logger, keyName, errorUndoesLoad }: WatchedPictures = ANY_PICTURES,
) {
  const hasLoaded = useRef(false);
  const [attempt, setAttempt] = useRecyclingState(0, [baseKey], () => {
    hasLoaded.current = false;
  });

  const tryAgain = (message: string) => {
    const next = attempt + 1;
    if (next >= MOST_ATTEMPTS) return;
    // The part after "?" can hold a key to a private picture, which must not reach the log.
    logger.warn(message, { [keyName]: baseKey?.split('?')[0], next });
    setAttempt(next, true);
  };

  const checkForStall = useEffectEvent(() => {
    if (!hasLoaded.current) tryAgain('Image load stalled, retrying');
  });
  useEffect(() => {
    if (!baseKey) return;
    const timer = setTimeout(checkForStall, STALLED_AFTER_MS);
    return () => clearTimeout(timer);
  }, [baseKey, attempt]);

  const onLoaded = () => {
    hasLoaded.current = true;
  };
  const onErrored = () => {
    if (errorUndoesLoad) hasLoaded.current = false;
    tryAgain('Image load errored, retrying');
  };
  return { attempt, onLoaded, onErrored };
}
