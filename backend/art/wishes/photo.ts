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

/** Of cut-outs on a disc. */
const RIM = 9;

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

/**
 * As a guest of a picture: free where it has no ground, and otherwise in a circle. A rim keeps what
 * is free apart from a disc in one of its own colours.
 */
export async function photoGuest(
  photo: Photo,
  look: PhotoLook,
  palette: Palette,
  radius: number,
  rim?: string,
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
  const { size, markup, png } = await standing(photo, look, palette, radius * 1.7);
  const across = Math.hypot(size.width, size.height);
  const below = rim ? await silhouette(png, size, RIM, rim) : '';
  return {
    isPhoto: false,
    draw: (r) => el('g', { transform: `scale(${((2 * r) / across).toFixed(4)})` }, below + markup),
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

/** The outline of a cut-out around the origin, grown by a rim, in one colour. */
export async function silhouette(
  cutOut: Buffer,
  size: Size,
  rim: number,
  colour: string,
): Promise<string> {
  const room = rim * 2;
  const spread = await sharp(cutOut)
    .extend({ top: room, left: room, right: room, bottom: room, background: '#00000000' })
    .blur(rim * 0.55)
    .extractChannel('alpha')
    .png({ compressionLevel: 1 })
    .toBuffer();
  // In a second run, since one would set the threshold before it blurs.
  const { data, info } = await sharp(spread)
    .threshold(14)
    .blur(1.2)
    .toColourspace('b-w')
    .raw()
    .toBuffer({ resolveWithObject: true });
  const { width, height, channels } = info;
  const png = await sharp({ create: { width, height, channels: 3, background: colour } })
    .joinChannel(data, { raw: { width, height, channels } })
    .png({ compressionLevel: 1 })
    .toBuffer();
  const place = { x: -size.width / 2 - room, y: -size.height / 2 - room };
  return el('image', { href: inline(png), ...place, width, height });
}
