import { join } from 'node:path';

import sharp from 'sharp';

const FOLDER = join(__dirname, 'photographs');
const WIDTH = 1200;
const WALL = '#DAD6D0';

/** Each photograph is kept without colours: how light it is, and how much of each pixel is cloth. */
async function layer(name: string, kind: 'light' | 'parts') {
  const image = sharp(join(FOLDER, `${name}.${kind}.webp`)).resize({ width: WIDTH });
  const { data, info } = await image.extractChannel(0).raw().toBuffer({ resolveWithObject: true });
  return { data, height: info.height };
}

const linear = (byte: number) => {
  const value = byte / 255;
  return value <= 0.04045 ? value / 12.92 : ((value + 0.055) / 1.055) ** 2.4;
};

/** Bright parts roll off softly, as on film. */
function develop(value: number): number {
  const soft = value < 0.75 ? value : 1 - 0.25 * Math.exp((0.75 - value) / 0.25);
  return 255 * (soft <= 0.0031308 ? soft * 12.92 : 1.055 * soft ** (1 / 2.4) - 0.055);
}

/** How a colour looks in each light that a photograph holds. */
const lit = (colour: string): Uint8Array[] =>
  [1, 3, 5].map((start) => {
    const value = linear(Number.parseInt(colour.slice(start, start + 2), 16));
    return Uint8Array.from({ length: 256 }, (_, byte) => {
      const light = ((byte / 255) ** 2 * 1.25) / 0.87;
      // Fibres catch some light, however dark they are.
      return Math.round(develop((value + 0.006) * light));
    });
  });

/** A product on a wall, dyed in a colour such as "#284A8A". */
export async function photograph(name: string, cloth: string): Promise<Buffer> {
  const [light, parts] = await Promise.all([layer(name, 'light'), layer(name, 'parts')]);
  const [dyed, wall] = [lit(cloth), lit(WALL)];
  const pixels = Buffer.alloc(light.data.length * 3);
  light.data.forEach((byte, pixel) => {
    const cover = parts.data[pixel]! / 255;
    for (let channel = 0; channel < 3; channel += 1) {
      const [front, behind] = [dyed[channel]![byte]!, wall[channel]![byte]!];
      pixels[pixel * 3 + channel] = Math.round(front * cover + behind * (1 - cover));
    }
  });
  const raw = { width: WIDTH, height: light.height, channels: 3 } as const;
  return sharp(pixels, { raw }).jpeg({ quality: 92 }).toBuffer();
}
