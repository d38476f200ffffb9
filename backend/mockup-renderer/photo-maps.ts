import sharp from 'sharp';

import { photograph, photoMask, type PhotoName } from '../art/photograph';
import { blur, type Field } from '../art/studio/field';
import { clothOf, cutPhoto, type Kind, type Side } from '../quick-design/product-photos';

/** What the server prepares for a photograph, so that no phone has to. */
const MAPS = {
  cloth: (name) => photoMask(name, 'cloth'),
  hair: (name) => photoMask(name, 'trim'),
  depth: (name) => photoMask(name, 'depth'),
  low: async (name, cloth) =>
    sharp(await photograph(name, cloth))
      .blur(5)
      .jpeg()
      .toBuffer(),
  light: async (name) => readLight(await photograph(name, '#F0EFEC')),
} satisfies Record<string, (name: PhotoName, cloth: string) => Promise<Buffer>>;
export type MapName = keyof typeof MAPS;
export const isMapName = (name: string): name is MapName => Object.hasOwn(MAPS, name);

const WORK_WIDTH = 600;

/** Nothing but the folds and shadows of a photograph: white where it is as light as all around. */
async function readLight(photo: Buffer): Promise<Buffer> {
  const { data, info } = await sharp(photo)
    .resize({ width: WORK_WIDTH })
    .greyscale()
    .extractChannel(0)
    .raw()
    .toBuffer({ resolveWithObject: true });
  const { width, height } = info;
  const luma: Field = { width, height, data: Float32Array.from(data) };
  const [fine, wide] = [blur(luma, 3), blur(luma, 60)];
  const light = fine.data.map((value, index) => {
    const around = wide.data[index]!;
    return 255 * Math.min(1, Math.max(0, 1 + (0.6 * (value - around)) / Math.max(around, 40)));
  });
  return sharp(Uint8Array.from(light), { raw: { width, height, channels: 1 } })
    .resize({ width: 1200 })
    .png()
    .toBuffer();
}

/** A map in the same section and size as its photograph. */
export async function drawMap(
  slug: string,
  side: Side,
  colour: string,
  kind: Kind,
  map: MapName,
): Promise<Buffer | undefined> {
  const cloth = clothOf(colour);
  if (!cloth) return;
  return cutPhoto(slug, side, kind, (name) => MAPS[map](name, cloth));
}
