/*
 * Measures how dark a photo is under a quad and decides from that whether its shading is to be
 * stretched. The quad's bounding box is clipped to the photo and read in one go; a fixed grid of
 * points spread over the quad is then looked up in those pixels, and the sorted lumas give the
 * percentiles. Where nothing can be read, neutral values come back, whose p50 of 128 keeps the
 * stretch off.
 */
import { AlphaType, ColorType, type SkImage } from '@shopify/react-native-skia';

import type { Point, Quad } from './quad';

/** How dark and how bright the cloth is where the print lies, from 0 to 255. */
export type QuadLumaPercentiles = { p10: number; p50: number; p90: number };
export type ShadingStretch = { active: boolean; p10: number; scale: number };

const NEUTRAL: QuadLumaPercentiles = { p10: 0, p50: 128, p90: 255 };
const SAMPLES = 64;

/** A darker print area has its folds made plainer before maps are read off it. */
const DARK_BELOW = 80;
/**
 * A smaller spread between p10 and p90 is left alone, so the scale cannot exceed 110 / 10 = 11.
 */
const LEAST_SPREAD = 10;
const STRETCHED_SPREAD = 110;

export const luma = (red: number, green: number, blue: number): number =>
  0.299 * red + 0.587 * green + 0.114 * blue;

type PixelRect = { x: number; y: number; width: number; height: number };

/** The whole pixels around some points, as far as they lie on the image. */
export function boundingBox(points: Point[], width: number, height: number): PixelRect | null {
  const xs = points.map(([x]) => x);
  const ys = points.map(([, y]) => y);
  const left = Math.max(0, Math.floor(Math.min(...xs)));
  const top = Math.max(0, Math.floor(Math.min(...ys)));
  const right = Math.min(width, Math.ceil(Math.max(...xs)));
  const bottom = Math.min(height, Math.ceil(Math.max(...ys)));
  // Put as a negation so that NaN corners give null as well, like points that lie wholly off the
  // image.
  if (!(right > left && bottom > top)) return null;
  return { x: left, y: top, width: right - left, height: bottom - top };
}

export function sampleQuadLumaPercentiles(photo: SkImage, quad: Quad): QuadLumaPercentiles {
  const { tl, tr, br, bl } = quad;
  const area = boundingBox([tl, tr, br, bl], photo.width(), photo.height());
  if (!area) return NEUTRAL;
  const { x: left, y: top, width, height } = area;
  const pixels = photo.readPixels(left, top, {
    width,
    height,
    colorType: ColorType.RGBA_8888,
    alphaType: AlphaType.Unpremul,
  });
  if (!pixels) return NEUTRAL;

  const lumas: number[] = [];
  for (let row = 0; row < SAMPLES; row += 1) {
    for (let column = 0; column < SAMPLES; column += 1) {
      const [u, v] = [(column + 0.5) / SAMPLES, (row + 0.5) / SAMPLES];
      // Bilinear between the corners: u = v = 0 gives tl and u = v = 1 gives br, so the grid
      // follows a slanted quad too.
      const along = (axis: 0 | 1) =>
        tl[axis] +
        u * (tr[axis] - tl[axis]) +
        v * (bl[axis] - tl[axis]) +
        u * v * (br[axis] - tr[axis] - bl[axis] + tl[axis]);
      const x = Math.round(along(0)) - left;
      const y = Math.round(along(1)) - top;
      // A quad may reach beyond the photo, and rounding can land one past the last pixel. Without
      // this check such an x would read from the next row.
      if (x < 0 || y < 0 || x >= width || y >= height) continue;
      const at = (y * width + x) * 4;
      lumas.push(luma(pixels[at]!, pixels[at + 1]!, pixels[at + 2]!));
    }
  }
  if (lumas.length === 0) return NEUTRAL;
  lumas.sort((a, b) => a - b);
  // With a share below 1 the index stays below the length: of 4096 samples, p90 is entry 3686.
  const entry = (share: number) => lumas[Math.floor(share * lumas.length)]!;
  return { p10: entry(0.1), p50: entry(0.5), p90: entry(0.9) };
}

export function computeShadingStretch({ p10, p50, p90 }: QuadLumaPercentiles): ShadingStretch {
  if (p50 >= DARK_BELOW || p90 - p10 < LEAST_SPREAD) return { active: false, p10: 0, scale: 1 };
  return { active: true, p10, scale: STRETCHED_SPREAD / Math.max(1, p90 - p10) };
}
