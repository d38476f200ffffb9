import type { MockupSource } from '@/features/quick-design/mockup-sources/schema';

/** How strongly a print takes on its photograph. Each value belongs to one uniform of the shader. */
export type UniformProfile = {
  strength: number;
  depthWrap: number;
  gradientWarp: number;
  wrinkleStrength: number;
  smoothWarp: number;
  pixelDisplace: number;
  darkGrain: number;
  foldShade: number;
  foldShadeFloor: number;
  foldEdge: number;
  foldEdgeBand: number;
  printEdge: number;
  fabricStrength: number;
  /** Whether light may be read off the photo where the server sent no map of it. */
  fuseLight: boolean;
};

export const DEFAULT_DEPTH_WRAP = 0.4;
export const FLAT_SHADOW_DEFAULT = { strength: 0.6, floor: 0.55 };

const GRAD_DEPTH_BOOST = 1;
const PIXEL_DISPLACE_DEFAULT = 0.5;
const DARK_GRAIN_STRENGTH = 0.06;
const FOLD_SHADE_STRENGTH = 0.6;
const FOLD_SHADE_FLOOR = 0.55;
const FOLD_EDGE_DEFAULT = 1;
const FOLD_EDGE_BAND_DEFAULT = 0.01;
const MODEL_FOLD_EDGE_DEFAULT = 0.6;
const PRINT_EDGE_DEFAULT = 0.015;

/** Nothing bends the print, whatever is photographed. */
const UNBENT = { gradientWarp: 0, wrinkleStrength: 0, smoothWarp: 0 };

/** For a product that lies flat. */
export function flatUniformProfile({
  shadow,
  hasBodyRect,
  clothFusion,
}: Pick<MockupSource, 'shadow'> & {
  hasBodyRect: boolean;
  clothFusion: boolean;
}): UniformProfile {
  return {
    ...UNBENT,
    strength: 0,
    depthWrap: 0,
    pixelDisplace: 0,
    darkGrain: 0,
    foldShade: clothFusion ? (shadow?.strength ?? FLAT_SHADOW_DEFAULT.strength) : 0,
    foldShadeFloor: shadow?.floor ?? FLAT_SHADOW_DEFAULT.floor,
    foldEdge: FOLD_EDGE_DEFAULT,
    foldEdgeBand: FOLD_EDGE_BAND_DEFAULT,
    printEdge: hasBodyRect ? PRINT_EDGE_DEFAULT : 0,
    fabricStrength: shadow?.fabric ?? Number(clothFusion),
    fuseLight: clothFusion,
  };
}

/** For a product that somebody wears. */
export function modelUniformProfile({
  category,
  lateralWrap,
  hasBodyRect,
  depthWrapForCategory,
}: Pick<MockupSource, 'category' | 'lateralWrap'> & {
  hasBodyRect: boolean;
  depthWrapForCategory: (category: string) => number;
}): UniformProfile {
  return {
    ...UNBENT,
    strength: 1,
    depthWrap: (lateralWrap ?? depthWrapForCategory(category)) * GRAD_DEPTH_BOOST,
    pixelDisplace: PIXEL_DISPLACE_DEFAULT,
    darkGrain: DARK_GRAIN_STRENGTH,
    foldShade: FOLD_SHADE_STRENGTH,
    foldShadeFloor: FOLD_SHADE_FLOOR,
    foldEdge: hasBodyRect ? MODEL_FOLD_EDGE_DEFAULT : 0,
    foldEdgeBand: FOLD_EDGE_BAND_DEFAULT,
    printEdge: 0,
    fabricStrength: 1,
    fuseLight: true,
  };
}
