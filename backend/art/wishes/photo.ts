import sharp from 'sharp';

import { cutFromPlainGround } from '../../creation/cut-out';
import type { Palette } from '../palette';
import { redraw, redrawCutOut, type PhotoLook, type Size } from '../photo-looks';
import type { Guest } from '../sheet';
import { circle, clipped, el } from '../svg';

/** A photo that somebody gave to a template. */
export type Photo = {
  whole: Buffer;
  /** Without its ground, if that could be taken away cleanly. */
  cutOut?: Buffer;
  /** Of what is shown: the cut-out, or the whole. */
  size: Size;
  /** Drawings have few colours already, and stay as they are. */
  isDrawing: boolean;
};

/** Looks have fewer pixels than that. */
const MOST = 1000;

export async function openPhoto(file: Buffer): Promise<Photo> {
  const whole = await sharp(file)
    .rotate()
    .resize(MOST, MOST, { fit: 'inside', withoutEnlargement: true })
    .png({ compressionLevel: 1 })
    .toBuffer();
  const { isOpaque, entropy } = await sharp(whole).stats();
  const cutOut = isOpaque
    ? await cutFromPlainGround(whole)
    : await sharp(whole).trim({ background: '#00000000' }).toBuffer();
  const { width = 1, height = 1 } = await sharp(cutOut ?? whole).metadata();
  return { whole, cutOut, size: { width, height }, isDrawing: entropy < 5 };
}

const inline = (png: Buffer) => `data:image/png;base64,${png.toString('base64')}`;

/** As an element that fills a rectangle, cropped around what draws the eye. */
export async function photoImage(
  photo: Photo,
  look: PhotoLook,
  palette: Palette,
  { width, height }: Size,
): Promise<string> {
  const size = { width: Math.round(width), height: Math.round(height) };
  const href = inline(await redraw(photo.whole, look, palette, size));
  return el('image', { href, width, height });
}

/** As a guest of a picture: free where it has no ground, and otherwise in a circle. */
export async function photoGuest(
  photo: Photo,
  look: PhotoLook,
  palette: Palette,
  radius: number,
): Promise<Guest> {
  const { cutOut } = photo;
  if (!cutOut) {
    const side = Math.round(radius * 2);
    const href = inline(await redraw(photo.whole, look, palette, { width: side, height: side }));
    return {
      isPhoto: true,
      draw: (r) =>
        clipped(
          circle(0, 0, r, 'black'),
          el('image', { href, x: -r, y: -r, width: 2 * r, height: 2 * r }),
        ),
    };
  }
  const { size, markup } = await standing(photo, look, palette, radius * 1.7);
  const across = Math.hypot(size.width, size.height);
  return {
    isPhoto: false,
    draw: (r) => el('g', { transform: `scale(${((2 * r) / across).toFixed(4)})` }, markup),
  };
}

/** A cut-out around the origin whose longer side has this length. */
export async function standing(photo: Photo, look: PhotoLook, palette: Palette, longer: number) {
  const scale = longer / Math.max(photo.size.width, photo.size.height);
  const size = {
    width: Math.round(photo.size.width * scale),
    height: Math.round(photo.size.height * scale),
  };
  const keeps = look === 'flat' && photo.isDrawing;
  const png = keeps
    ? await sharp(photo.cutOut).resize(size).png({ compressionLevel: 1 }).toBuffer()
    : await redrawCutOut(photo.cutOut!, look, palette, size);
  const markup = el('image', {
    href: inline(png),
    x: -size.width / 2,
    y: -size.height / 2,
    ...size,
  });
  return { size, markup, png };
}
