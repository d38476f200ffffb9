import sharp from 'sharp';

import type { GalleryTaskInput } from '../../src/features/gallery/tasks/schema';
import { isStyleName } from '../art/artwork';
import { artPicture, deliverPicture, type Picture } from '../art/pictures';
import type { Uploads } from '../core/uploads';
import { ratioOf, type Template } from './templates';

type Asked = {
  template: Template;
  input: GalleryTaskInput;
  /** Two generations of the same wish look different. */
  seed: string;
  /** Addresses of the pictures that the wish names. */
  photos: string[];
};

/** The letters that can be drawn, in as many words as fit. */
const drawable = (text: string) =>
  text
    .toUpperCase()
    .replace(/[^\u4e00-\u9fff A-Z0-9!&-]/g, '')
    .trim()
    .slice(0, 14);

/** What comes of a wish: in its proportions, with its words or its pictures. */
export async function drawResult(uploads: Uploads, asked: Asked): Promise<Picture> {
  const { template, input, seed, photos } = asked;
  const values = template.inputs.map(({ id }) =>
    Object.hasOwn(input.values, id) ? input.values[id] : undefined,
  );
  const texts = values.filter((value) => typeof value === 'string');
  const style = texts.find(isStyleName) ?? template.style;
  const words = drawable(texts.find((text) => text && !isStyleName(text)) ?? '');
  const ground = artPicture({ style, seed, words }, ratioOf(input.aspectRatio));
  if (photos.length === 0) return ground;

  const { width, height } = ground;
  const sheet = await deliverPicture(ground.url, uploads, {});
  const placed = photos.slice(0, 4).map(async (url, index, { length }) => {
    const columns = length === 1 ? 1 : 2;
    const rows = Math.ceil(length / columns);
    const cell = { width: width / columns, height: height / rows };
    const size = Math.round(Math.min(cell.width, cell.height) * 0.74);
    const answer = await deliverPicture(url, uploads, { width: size * 2, type: 'png' });
    const print = await sharp(await paint(Buffer.from(await answer.arrayBuffer()), size))
      .rotate([-4, 3, 2, -3][index], { background: '#00000000' })
      .toBuffer({ resolveWithObject: true });
    return {
      input: print.data,
      left: Math.round(cell.width * ((index % columns) + 0.5) - print.info.width / 2),
      top: Math.round(cell.height * (Math.floor(index / columns) + 0.5) - print.info.height / 2),
    };
  });
  const picture = await sharp(await sheet.arrayBuffer())
    .composite(await Promise.all(placed))
    .jpeg({ quality: 88 })
    .toBuffer();
  const file = new File([new Uint8Array(picture)], 'result.jpg', { type: 'image/jpeg' });
  return { url: uploads.keep(file), width, height };
}

/** Few colours in flat areas, as if it were painted. What is transparent stays so. */
async function paint(photo: Buffer, size: number): Promise<Buffer> {
  const flat = await sharp(photo)
    .resize(size, size, { fit: 'inside' })
    .median(7)
    .modulate({ saturation: 1.5 })
    .png({ colours: 14, dither: 0 })
    .toBuffer();
  const { isOpaque } = await sharp(flat).stats();
  const border = Math.round(size * 0.03);
  const frame = { top: border, left: border, right: border, bottom: border, background: '#FFFFFF' };
  return isOpaque ? sharp(flat).extend(frame).png().toBuffer() : flat;
}
