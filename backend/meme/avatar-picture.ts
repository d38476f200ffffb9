import sharp from 'sharp';

import { drawGround, drawWords } from './drawing/draw-meme';
import { drawFigure } from './drawing/figure';
import type { Ground } from './drawing/look';
import { createPen, INK } from './drawing/pen';
import type { Persona } from './personas';
import { drawPicture } from './studio';

const SIDE = 1400;

type Rgb = [red: number, green: number, blue: number];
const mixed = (colour: Rgb, other: Rgb, share: number) =>
  colour.map((part, index) => part + (other[index]! - part) * share) as Rgb;
const css = (colour: Rgb) => `rgb(${colour.map(Math.round).join(' ')})`;
const WHITE: Rgb = [255, 255, 255];

/** The colour of the middle, where somebody's face is, and the strongest one around it. */
async function coloursOf(photo: Buffer): Promise<{ middle: Rgb; strongest: Rgb }> {
  const side = 12;
  const pixels = await sharp(photo)
    .rotate()
    .resize(side, side, { fit: 'cover' })
    .flatten({ background: '#FFFFFF' })
    .toColourspace('srgb')
    .raw()
    .toBuffer();
  const all = Array.from({ length: side * side }, (_, index) => {
    const [red = 0, green = 0, blue = 0] = pixels.subarray(index * 3, index * 3 + 3);
    return [red, green, blue] as Rgb;
  });
  const strength = (colour: Rgb) => Math.max(...colour) - Math.min(...colour);
  const strongest = all.reduce((best, colour) =>
    strength(colour) > strength(best) ? colour : best,
  );
  return { middle: all[(side / 2) * side + side / 2]!, strongest };
}

/** As bright and as colourful as the app's own pictures, whatever the light was like. */
function lively(colour: Rgb): Rgb {
  const least = Math.min(...colour);
  const span = Math.max(...colour) - least;
  // A grey photo gets the colour of a clear morning.
  if (span < 24) return [126, 178, 255];
  return colour.map((part) => 116 + ((part - least) / span) * 134) as Rgb;
}

/** Somebody of a type, with its code in large letters below. */
export function drawPersona(
  context: CanvasRenderingContext2D,
  { code, ears, mood, things }: Persona,
  { ground, fur }: { ground: Ground; fur: string },
): void {
  drawGround(context, ground);
  const pen = createPen(context);
  drawFigure(pen, { ears, mood, things, fur, x: 500, y: 480, scale: 1.32 });
  const words = { slot: 'code', largest: 220, ink: '#FFFFFF', halo: INK };
  drawWords(pen, { ...words, box: [40, 742, 920, 236] }, code);
}

export async function drawAvatar(photo: Buffer, persona: Persona): Promise<Buffer> {
  const { middle, strongest } = await coloursOf(photo);
  const colour = lively(strongest);
  const ground: Ground = {
    pattern: 'rays',
    colours: [css(colour), css(mixed(colour, WHITE, 0.24))],
  };
  const fur = css(mixed(mixed(lively(middle), middle, 0.3), WHITE, 0.42));
  return drawPicture(SIDE, SIDE, (context) => drawPersona(context, persona, { ground, fur }));
}
