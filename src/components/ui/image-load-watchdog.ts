import { useRecyclingState } from '@shopify/flash-list';
import { useCallback, useEffect, useRef } from 'react';

import { getLogger } from '@/lib/logger';

const STALLED_AFTER_MS = 4000;
const MOST_ATTEMPTS = 3;

const logger = getLogger('IMG');

/**
 * Loads a picture again when it fails or takes too long. Give the image a `recyclingKey` that ends
 * in "#" and the attempt. `baseKey` names the picture and its place; without one there is none.
 */
export function useImageLoadWatchdog(baseKey: string | null | undefined) {
  const hasLoaded = useRef(false);
  const [attempt, setAttempt] = useRecyclingState(0, [baseKey], () => {
    hasLoaded.current = false;
  });

  const tryAgain = useCallback(
    (message: string) => {
      const next = attempt + 1;
      if (next >= MOST_ATTEMPTS) return;
      // What follows a "?" can be a signature, which opens the picture to whoever reads the log.
      logger.warn(message, { baseKey: baseKey?.split('?')[0], next });
      setAttempt(next, true);
    },
    [attempt, baseKey, setAttempt],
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
  const onErrored = useCallback(() => tryAgain('Image load errored, retrying'), [tryAgain]);
  return { attempt, onLoaded, onErrored };
}
