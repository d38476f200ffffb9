/**
 * Takes the photographs of what is no garment, each as two layers without colours.
 * `npx tsx backend/art/studio/shoot.ts mug.front` takes one again, without a name it takes all.
 */
import { join } from 'node:path';

import sharp from 'sharp';

import { seededRandom } from '../random';
import { shine } from './light';
import { photographMug } from './mug';
import { MATERIALS, raise } from './relief';
import { SCENES } from './scenes';

const FOLDER = join(__dirname, '../photographs');
const SIZE = { width: 1200, height: 1600 };
/** Larger than the result, which makes the edges smooth. */
const SCALE = 2;

/** What lies on a table, seen from above. */
async function lay(name: string) {
  const relief = await raise(SCENES[name] ?? [], SCALE, seededRandom(name).next);
  return { ...relief, light: shine(relief, SCALE) };
}

async function shoot(name: string): Promise<void> {
  const { light, depth, ...relief } =
    name === 'mug.front' ? photographMug(SCALE) : { ...(await lay(name)), depth: undefined };
  const { width, height } = light;
  // The outermost points have no neighbours that could tell their slope.
  const inner = { left: 2, top: 2, width: width - 4, height: height - 4 };
  const save = (pixels: Uint8Array, channels: 1 | 3, kind: string, quality: number) =>
    sharp(pixels, { raw: { width, height, channels } })
      .extract(inner)
      .resize(SIZE)
      .webp({ quality, smartSubsample: true, effort: 6 })
      .toFile(join(FOLDER, `${name}.${kind}.webp`));
  // As a root, because the eye sees small differences best where it is dark.
  const grey = Uint8Array.from(light.data, (value) => 255 * Math.sqrt(Math.min(1, value / 1.44)));
  await save(grey, 1, 'light', 86);
  if (depth)
    await save(
      Uint8Array.from(depth.data, (near) => 255 * near),
      1,
      'depth',
      86,
    );
  const parts = new Uint8Array(3 * grey.length);
  MATERIALS.forEach((material, channel) =>
    relief[material].data.forEach((share, index) => (parts[index * 3 + channel] = 255 * share)),
  );
  await save(parts, 3, 'parts', 80);
  console.log(name);
}

async function main(): Promise<void> {
  const wanted = process.argv.slice(2);
  for (const name of wanted.length ? wanted : [...Object.keys(SCENES), 'mug.front'])
    await shoot(name);
}

void main();
