import { loadImage } from '@napi-rs/canvas';
import sharp from 'sharp';

import { LIGHT_PALETTES } from '../art/palette';
import { redraw } from '../art/photo-looks';
import { drawGround, drawWords } from './drawing/draw-meme';
import { drawFigure } from './drawing/figure';
import type { Ground } from './drawing/look';
import { circle, createPen, INK } from './drawing/pen';
import type { Persona } from './personas';
import { drawPicture } from './studio';

const SIDE = 1400;

type Rgb = [red: number, green: number, blue: number];
const mixed = (colour: Rgb, other: Rgb, share: number) =>
  colour.map((part, index) => part + (other[index]! - part) * share) as Rgb;
const css = (colour: Rgb) => `rgb(${colour.map(Math.round).join(' ')})`;
const WHITE: Rgb = [255, 255, 255];

const strength = (colour: Rgb) => Math.max(...colour) - Math.min(...colour);
const strongestOf = (colours: Rgb[]) =>
  colours.reduce((best, colour) => (strength(colour) > strength(best) ? colour : best));

/** The strongest colour of the middle, where somebody's face is, and that of all. */
async function coloursOf(photo: Buffer): Promise<{ face: Rgb; whole: Rgb }> {
  const side = 12;
  const pixels = await sharp(photo)
    .resize(side, side, { fit: 'cover' })
    .flatten({ background: '#FFFFFF' })
    .toColourspace('srgb')
    .raw()
    .toBuffer();
  const all = Array.from({ length: side * side }, (_, index) => {
    const [red = 0, green = 0, blue = 0] = pixels.subarray(index * 3, index * 3 + 3);
    return [red, green, blue] as Rgb;
  });
  const isMiddle = (at: number) => Math.abs(at + 0.5 - side / 2) < side / 6;
  const middle = all.filter((_, at) => isMiddle(at % side) && isMiddle(Math.floor(at / side)));
  return { face: strongestOf(middle), whole: strongestOf(all) };
}

/** As bright and as colourful as the app's own pictures, whatever the light was like. */
function lively(colour: Rgb): Rgb {
  const least = Math.min(...colour);
  const span = strength(colour);
  // A grey photo gets the colour of a clear morning.
  if (span < 24) return [126, 178, 255];
  return colour.map((part) => 116 + ((part - least) / span) * 134) as Rgb;
}

function drawCode(context: CanvasRenderingContext2D, code: string): void {
  const words = { slot: 'code', largest: 220, ink: '#FFFFFF', halo: INK };
  drawWords(createPen(context), { ...words, box: [40, 742, 920, 236] }, code);
}

/** Somebody of a type, with its code in large letters below. */
export function drawPersona(
  context: CanvasRenderingContext2D,
  { code, ears, mood, things }: Persona,
  { ground, fur }: { ground: Ground; fur: string },
): void {
  drawGround(context, ground);
  drawFigure(createPen(context), { ears, mood, things, fur, x: 500, y: 480, scale: 1.32 });
  drawCode(context, code);
}

/** Whoever is on the photo, drawn in flat colours, with the little one of the type beside them. */
export async function drawAvatar(photo: Buffer, persona: Persona): Promise<Buffer> {
  const { code, ears, mood, things } = persona;
  const upright = await sharp(photo).rotate().png({ compressionLevel: 1 }).toBuffer();
  const { face, whole } = await coloursOf(upright);
  const colour = lively(whole);
  const ground: Ground = {
    pattern: 'rays',
    colours: [css(colour), css(mixed(colour, WHITE, 0.24))],
  };
  const side = 1000;
  const drawn = await redraw(upright, 'flat', LIGHT_PALETTES[0]!, { width: side, height: side });
  const portrait = (await loadImage(drawn)) as unknown as HTMLImageElement;
  return drawPicture(SIDE, SIDE, (context) => {
    drawGround(context, ground);
    const pen = createPen(context);
    const [x, y, radius] = [470, 400, 350];
    context.save();
    context.clip(new Path2D(circle(x, y, radius)));
    context.drawImage(portrait, x - radius, y - radius, 2 * radius, 2 * radius);
    context.restore();
    pen.line(circle(x, y, radius), 26, '#FFFFFF');
    pen.line(circle(x, y, radius + 18), 14);
    const figure = { ears, mood, things, fur: css(mixed(face, WHITE, 0.3)) };
    for (const edge of [{ width: 14, colour: '#FFFFFF' }, undefined])
      drawFigure(createPen(context, edge), { ...figure, x: 812, y: 606, scale: 0.62 });
    drawCode(context, code);
  });
}
