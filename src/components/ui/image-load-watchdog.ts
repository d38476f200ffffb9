import { useRecyclingState } from '@shopify/flash-list';
import { useCallback, useEffect, useRef } from 'react';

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
 * Loads a picture again when it fails or takes too long. Give the image a `recyclingKey` that ends
 * in "#" and the attempt. `baseKey` names the picture and its place; without one there is none.
 */
export function useImageLoadWatchdog(
  baseKey: string | null | undefined,
  { logger, keyName, errorUndoesLoad }: WatchedPictures = ANY_PICTURES,
) {
  const hasLoaded = useRef(false);
  const [attempt, setAttempt] = useRecyclingState(0, [baseKey], () => {
    hasLoaded.current = false;
  });

  const tryAgain = useCallback(
    (message: string) => {
      const next = attempt + 1;
      if (next >= MOST_ATTEMPTS) return;
      // What follows a "?" can be a signature, which opens the picture to whoever reads the log.
      logger.warn(message, { [keyName]: baseKey?.split('?')[0], next });
      setAttempt(next, true);
    },
    [attempt, baseKey, keyName, logger, setAttempt],
  );

  useEffect(() => {
    if (!baseKey) return;
    const timer = setTimeout(() => {
      if (!hasLoaded.current) tryAgain('Image load stalled, retrying');
    }, STALLED_AFTER_MS);
    return () => clearTimeout(timer);
  }, [baseKey, tryAgain]);

  const onLoaded = useCallback(() => {
    hasLoaded.current = true;
  }, []);
  const onErrored = useCallback(() => {
    if (errorUndoesLoad) hasLoaded.current = false;
    tryAgain('Image load errored, retrying');
  }, [errorUndoesLoad, tryAgain]);
  return { attempt, onLoaded, onErrored };
}
