import { type ProductArtwork, selectedProductArtworkUri } from './artwork';
import type { Side } from './sides';

/**
 * Where a picture lies, in units of the canvas: its top left corner before it is turned, units for
 * each pixel of the artwork's box, and degrees clockwise about its centre.
 */
export type PatternTransform = {
  translateX: number;
  translateY: number;
  scale: number;
  rotation: number;
};
export type Flips = { flipX: boolean; flipY: boolean };
export type Placement = PatternTransform & Flips;

export type DesignInstance = Placement & {
  id: string;
  /** The picture shown: that of the artwork's selected variant. */
  imageUri: string;
  productArtwork: ProductArtwork;
};
/** In drawing order: the last one lies on top. */
export type InstancesBySide = Record<Side, DesignInstance[]>;

/** How a product's photo lies on the canvas: canvas unit = pixel of the photo * ratio + offset. */
export type CanvasLayout = { scaleRatio: number; offsetX: number; offsetY: number };

/** A new picture stands here until the canvas gives it its first place. */
export const DEFAULT_PATTERN_TRANSFORM: PatternTransform = {
  translateX: 0,
  translateY: 0,
  scale: 1,
  rotation: 0,
};

export const UNPLACED: Placement = { ...DEFAULT_PATTERN_TRANSFORM, flipX: false, flipY: false };

let lastInstanceNumber = 0;

/** Never the same one twice while the app runs. */
export function nextInstanceId(): string {
  lastInstanceNumber += 1;
  return `inst-${lastInstanceNumber}`;
}

/** Pictures of a draft keep their ids, and later ones must not get them again. */
export function reserveInstanceIds(ids: string[]): void {
  const numbers = ids.map((id) => Number(/^inst-(\d+)$/.exec(id)?.[1] ?? 0));
  lastInstanceNumber = Math.max(lastInstanceNumber, ...numbers);
}

export const newInstance = (
  productArtwork: ProductArtwork,
  imageUri = selectedProductArtworkUri(productArtwork),
): DesignInstance => ({ id: nextInstanceId(), imageUri, productArtwork, ...UNPLACED });

export const transformOf = (instance: PatternTransform): PatternTransform => {
  'worklet';
  const { translateX, translateY, scale, rotation } = instance;
  return { translateX, translateY, scale, rotation };
};
