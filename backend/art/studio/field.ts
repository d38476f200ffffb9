import sharp from 'sharp';

import { el } from '../svg';

/** A picture of plain numbers, fine enough for slopes that a byte could not hold. */
export type Field = { width: number; height: number; data: Float32Array };

/** Everything is described in the box that products are drawn in. */
const BOX = { width: 900, height: 1200 };

export const createField = (width: number, height: number): Field => ({
  width,
  height,
  data: new Float32Array(width * height),
});

/** What white markup covers: 1 where it lies, 0 elsewhere. */
export async function cover(markup: string, scale: number): Promise<Field> {
  const [width, height] = [Math.round(BOX.width * scale), Math.round(BOX.height * scale)];
  const size = { width, height, viewBox: `0 0 ${BOX.width} ${BOX.height}` };
  const svg = el('svg', { xmlns: 'http://www.w3.org/2000/svg', ...size }, markup);
  const pixels = await sharp(Buffer.from(svg)).extractChannel('alpha').raw().toBuffer();
  return { width, height, data: Float32Array.from(pixels, (byte) => byte / 255) };
}

/** Three running means come close to a bell curve, at any radius for the same price. */
export function blur(field: Field, radius: number, radiusDown = radius): Field {
  const { width, height } = field;
  const [across, down] = [radius, radiusDown].map((one) => Math.max(1, Math.round(one)));
  let data = field.data;
  for (let pass = 0; pass < 3; pass += 1) {
    data = runningMean(data, width, height, 1, width, across as number);
    data = runningMean(data, height, width, width, 1, down as number);
  }
  return { width, height, data };
}

function runningMean(
  from: Float32Array,
  length: number,
  lines: number,
  step: number,
  lineStep: number,
  reach: number,
): Float32Array {
  const to = new Float32Array(from.length);
  const count = 2 * reach + 1;
  const last = length - 1;
  for (let line = 0; line < lines; line += 1) {
    const start = line * lineStep;
    // Mirrored at the ends: one point repeated there would outweigh all others.
    const at = (index: number) => from[start + (last - Math.abs(last - Math.abs(index))) * step]!;
    let sum = 0;
    for (let index = -reach; index <= reach; index += 1) sum += at(index);
    for (let index = 0; index < length; index += 1) {
      to[start + index * step] = sum / count;
      sum += at(index + reach + 1) - at(index - reach);
    }
  }
  return to;
}

/** Soft hills between -1 and 1, of about the given size; `tall` stretches them downwards. */
export function hills(
  { width, height }: Pick<Field, 'width' | 'height'>,
  size: number,
  random: () => number,
  tall = 1,
): Field {
  const field = createField(width, height);
  field.data.forEach((_, index) => (field.data[index] = random() - 0.5));
  const smooth = blur(field, size / 2.5, (size * tall) / 2.5);
  const top = smooth.data.reduce((most, value) => Math.max(most, Math.abs(value)), 1e-9);
  smooth.data.forEach((value, index) => (smooth.data[index] = value / top));
  return smooth;
}

/** Moves every point a little, so that no edge is quite straight. */
export function bend<Fields extends Record<string, Field>>(
  fields: Fields,
  reach: number,
  size: number,
  random: () => number,
): Fields {
  const [first] = Object.values(fields) as [Field];
  const { width, height } = first;
  const [across, down] = [hills(first, size, random), hills(first, size, random)];
  const bent = Object.entries(fields).map(([name, field]) => {
    const moved = createField(width, height);
    moved.data.forEach((_, index) => {
      const x = clamp((index % width) + across.data[index]! * reach, width - 1.001);
      const y = clamp(Math.floor(index / width) + down.data[index]! * reach, height - 1.001);
      const [column, row] = [Math.floor(x), Math.floor(y)];
      const [right, below] = [x - column, y - row];
      const at = row * width + column;
      const { data } = field;
      moved.data[index] =
        (data[at]! * (1 - right) + data[at + 1]! * right) * (1 - below) +
        (data[at + width]! * (1 - right) + data[at + width + 1]! * right) * below;
    });
    return [name, moved];
  });
  return Object.fromEntries(bent);
}

const clamp = (value: number, most: number) => Math.min(Math.max(value, 0), most);
