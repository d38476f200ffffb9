import sharp from 'sharp';

import { PHOTO_SIZE, type PhotoName } from './photograph';

/** A part of a photograph, in its own pixels, and how wide that becomes. */
export type Section = { x: number; y: number; width: number; height: number; becomes: number };

/** Cuts a part out, and goes on with the wall where it leaves the photograph. */
export async function cut(photo: Buffer, section: Section): Promise<Buffer> {
  const { x, y, width, height, becomes } = section;
  const margin = {
    left: Math.max(0, -x),
    top: Math.max(0, -y),
    right: Math.max(0, x + width - PHOTO_SIZE.width),
    bottom: Math.max(0, y + height - PHOTO_SIZE.height),
  };
  const widened = await sharp(photo)
    .extend({ ...margin, extendWith: 'copy' })
    .toBuffer();
  return sharp(widened)
    .extract({ left: x + margin.left, top: y + margin.top, width, height })
    .resize({ width: becomes })
    .jpeg({ quality: 90 })
    .toBuffer();
}

/**
 * What fills a whole screen. Words and buttons cover its lower half, so the product and its print
 * stand in the upper one.
 */
const screen = (middle: number, y: number, height: number): Section => {
  const width = Math.round((height * 9) / 16);
  return { x: Math.round(middle - width / 2), y, width, height, becomes: 1080 };
};

type Sides = { front: [PhotoName, Section]; back?: [PhotoName, Section] };
export const FULL_SCREENS: Record<string, Sides> = {
  tee: {
    front: ['tee.whole', screen(600, 0, 1600)],
    back: ['tee.turned', screen(600, 0, 1600)],
  },
  hoodie: {
    front: ['hoodie.whole', screen(600, 0, 1600)],
    back: ['hoodie.turned', screen(600, 0, 1600)],
  },
  tote: { front: ['tote.whole', screen(600, 0, 1600)] },
  cushion: {
    front: ['cushion.front', screen(600, 169, 2124)],
    back: ['cushion.back', screen(600, 169, 2124)],
  },
  sticker: { front: ['sticker.front', screen(600, 333, 1667)] },
  mug: { front: ['mug.front', screen(620, 130, 2124)] },
};
