import { holdShownPicture } from '@/features/pictures/held-picture';

import { useDesignStore } from './design-store';
import type { Side } from './sides';

/** A picture without a known size has no place yet. One that cannot be read never gets one. */
export async function learnPictureSizes(side: Side): Promise<void> {
  const { instancesBySide, setArtworkBox } = useDesignStore.getState();
  for (const { productArtwork } of instancesBySide[side]) {
    if (productArtwork.box) continue;
    const held = await holdShownPicture(productArtwork.sourceUri).catch(() => null);
    if (!held) continue;
    const { width, height, release } = held;
    setArtworkBox(productArtwork.originUri, { width, height });
    release();
  }
}
