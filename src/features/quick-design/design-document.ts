import type { ProductArtwork } from './artwork';

export type Side = 'front' | 'back';

/**
 * Where a picture lies, in units of the canvas: the top left corner before turning, units for each
 * pixel of the artwork's box, and degrees clockwise about the centre.
 */
export type PatternTransform = {
  translateX: number;
  translateY: number;
  scale: number;
  rotation: number;
};

export type DesignInstance = PatternTransform & {
  id: string;
  /** The picture shown: that of the artwork's selected variant. */
  imageUri: string;
  productArtwork: ProductArtwork;
  flipX: boolean;
  flipY: boolean;
};
export type InstancesBySide = Record<Side, DesignInstance[]>;

/** Canvas unit = pixel of the product's photo * `scaleRatio` + offset. */
export type CanvasLayout = { scaleRatio: number; offsetX: number; offsetY: number };
