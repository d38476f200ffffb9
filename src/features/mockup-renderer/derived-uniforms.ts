import type { SkImage } from '@shopify/react-native-skia';

import type { MockupSource } from '@/features/quick-design/mockup-sources/schema';

import { resolveClothFusion } from './mockup-categories';
import type { Quad } from './quad';

type Rgb = [red: number, green: number, blue: number];

/** What the print takes from one photograph. Colours run from 0 to 1. */
export type DerivedUniforms = {
  garmentRGB: Rgb;
  sceneRGB: Rgb;
  lightStrength: number;
  /** Where the middle of the print lies, from 0 to 1 along the photo's top and left side. */
  printCenterUV: [number, number];
  shadingP10: number;
  shadingP90: number;
};

const NEUTRAL: Rgb = [0.5, 0.5, 0.5];

export function deriveUniforms(
  source: MockupSource,
  photo: Pick<SkImage, 'width' | 'height'>,
  { tl, tr, br, bl }: Quad,
): DerivedUniforms {
  const middle = (axis: 0 | 1, size: number) =>
    size > 0 ? (tl[axis] + tr[axis] + br[axis] + bl[axis]) / 4 / size : 0;
  const prebuilt = resolveClothFusion(source) ? source.prebuilt : undefined;
  const { garmentRgb, sceneRgb, garmentClass } = prebuilt?.derivedStats ?? {};
  const automatic = prebuilt?.derivedStats ? autoLightStrengthFor(garmentClass, garmentRgb) : 1;
  return {
    garmentRGB: toUnit(garmentRgb),
    sceneRGB: toUnit(sceneRgb),
    lightStrength: automatic * (source.shadow?.lightStrength ?? 1),
    printCenterUV: [middle(0, photo.width()), middle(1, photo.height())],
    shadingP10: prebuilt?.shadingStats?.p10 ?? 0.35,
    shadingP90: prebuilt?.shadingStats?.p90 ?? 0.5,
  };
}

const toUnit = (colour: Rgb | null | undefined): Rgb =>
  colour ? [colour[0] / 255, colour[1] / 255, colour[2] / 255] : NEUTRAL;

/** White cloth throws light onto the print, the more the brighter it is; black cloth hardly any. */
export function autoLightStrengthFor(
  garmentClass: string | null | undefined,
  garmentRgb: Rgb | null | undefined,
): number {
  if (garmentClass === 'black') return 0.18;
  if (garmentClass !== 'white') return 0.45;
  const brightest = Math.max(...(garmentRgb ?? [0]));
  return 1.3 + 0.5 * Math.min(1, Math.max(0, (brightest - 200) / 55));
}
