import type { SkImage } from '@shopify/react-native-skia';
import { onlineManager } from '@tanstack/react-query';
import { useEffect, useState } from 'react';

import { getLogger } from '@/lib/logger';
import { onNextConnection } from '@/lib/next-connection';

import { holdPicture } from './held-picture';

/** A server that is busy for a moment must not leave the place empty for good. */
const PAUSES_MS = [1000, 3000, 9000];

/** The pixels of a picture for as long as the component shows it; null until they are there. */
export function useHeldPicture(address: string): SkImage | null {
  const [held, setHeld] = useState<{ address: string; image: SkImage } | null>(null);
  useEffect(() => {
    if (!address) return;
    let isGone = false;
    let letGo = () => {};
    let pauses = [...PAUSES_MS];
    const load = () => {
      holdPicture(address).then(
        ({ image, release }) => {
          if (isGone) return release();
          letGo = release;
          setHeld({ address, image });
        },
        (error) => {
          getLogger('CANVAS').warn('A picture cannot be shown', error);
          if (isGone) return;
          const pause = onlineManager.isOnline() ? pauses.shift() : undefined;
          if (pause !== undefined) {
            const timer = setTimeout(load, pause);
            letGo = () => clearTimeout(timer);
            return;
          }
          letGo = onNextConnection(() => {
            pauses = [...PAUSES_MS];
            load();
          });
        },
      );
    };
    load();
    return () => {
      isGone = true;
      // Skia may still be drawing the last frame with it.
      setTimeout(letGo, 100);
    };
  }, [address]);
  return held?.address === address ? held.image : null;
}
