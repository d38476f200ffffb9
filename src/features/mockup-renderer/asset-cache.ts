import type { SkImage } from '@shopify/react-native-skia';

import { type HeldPicture, holdPicture } from '@/features/pictures/held-picture';
import type { MockupSource } from '@/features/quick-design/mockup-sources/schema';
import { getLogger } from '@/lib/logger';

import { estimateRgbaBytes, WeightedLruCache } from './weighted-lru-cache';

const MAP_ADDRESSES = {
  displace: 'depthMacroUrl',
  wrinkle: 'depthFineUrl',
  smooth: 'smoothMapUrl',
  light: 'lightMapUrl',
  cloth: 'clothMaskUrl',
  hair: 'hairMaskUrl',
  photoLow: 'photoLowUrl',
} as const;
type MapName = keyof typeof MAP_ADDRESSES;

/** The prepared maps of one photograph; each is there only when the server has it. */
export type MockupMapImages = Partial<Record<MapName, SkImage>>;

const logger = getLogger('STORAGE');

/**
 * Keeps the photographs and maps used last decoded. Callers hold a picture of their own while they
 * draw, so one that leaves this cache is not released under their hands.
 */
const memory = new WeightedLruCache<HeldPicture>({
  maxEntries: 16,
  maxBytes: 192 * 1024 * 1024,
  onEvict: ({ release }) => release(),
});

/** A photograph or map, kept for the next call. The caller lets it go when it has been drawn. */
export async function loadSkImage(url: string): Promise<HeldPicture> {
  const held = await holdPicture(url);
  if (!memory.get(url)) {
    const kept = await holdPicture(url);
    const { image } = kept;
    memory.set(url, kept, estimateRgbaBytes(image.width(), image.height()));
  }
  return held;
}

export type HeldMaps = { maps: MockupMapImages; release: () => void };

/** Never fails: a map that cannot be had is left out. */
export async function loadPrebuiltMaps({ prebuilt }: MockupSource): Promise<HeldMaps> {
  const held: [MapName, HeldPicture][] = [];
  const names = Object.keys(MAP_ADDRESSES) as MapName[];
  await Promise.all(
    names.map(async (key) => {
      const url = prebuilt?.[MAP_ADDRESSES[key]];
      if (!url) return;
      try {
        held.push([key, await loadSkImage(url)]);
      } catch (error) {
        logger.debug('mockup map load failed', { key, error });
      }
    }),
  );
  return {
    maps: Object.fromEntries(held.map(([key, { image }]) => [key, image])),
    release: () => held.forEach(([, { release }]) => release()),
  };
}

/** Releases what nobody is drawing. */
export const disposeAssetCache = (): void => memory.clear();
