import { onlineManager } from '@tanstack/react-query';
import { useEffect, useState } from 'react';

import { getLogger } from '@/lib/logger';
import { onNextConnection } from '@/lib/next-connection';

import { type HeldPicture, holdShownPicture } from './held-picture';

/** A server that is busy for a moment must not leave the place empty for good. */
const PAUSES_MS = [1000, 3000, 9000];

/** A picture for a canvas, for as long as the component shows it; null until its pixels are there. */
export function useHeldPicture(address: string): HeldPicture | null {
  const [held, setHeld] = useState<{ address: string; picture: HeldPicture } | null>(null);
  // It has been let go, and must not be shown when its address comes back.
  if (held && held.address !== address) setHeld(null);
  useEffect(() => {
    if (!address) return;
    let isGone = false;
    let letGo = () => {};
    let pauses = [...PAUSES_MS];
    const load = () => {
      holdShownPicture(address).then(
        (picture) => {
          if (isGone) return picture.release();
          letGo = picture.release;
          setHeld({ address, picture });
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
      // Skia may still draw the last frame with it, which can be late on a busy phone.
      requestAnimationFrame(() => setTimeout(letGo, 100));
    };
  }, [address]);
  return held?.address === address ? held.picture : null;
}
