import sharp from 'sharp';

import { picture, type Drawn } from '../art/picture';
import { type Call } from './answers';
import { drawOnce } from './kept-pictures';
import { Refusal } from './refusal';

/** One thread each: with many pictures at once, more would only wait for each other. */
sharp.concurrency(1);
sharp.cache(false);

const TYPES = { jpg: 'jpeg', jpeg: 'jpeg', png: 'png', webp: 'webp' } as const;
type Name = keyof typeof TYPES;
export type Size = { width?: number; quality?: number; type?: (typeof TYPES)[Name] };

/**
 * The size that a picture is asked for in. The app's addresses carry it in this form:
 * "x-oss-process=image/resize,w_320/format,webp/quality,q_80".
 */
export function readSize(call: Call): Size {
  const steps = (call.req.query('x-oss-process') ?? 'image').split('/').slice(1);
  const size: Size = {};
  for (const step of steps) {
    const [, name, value] = /^(resize,w|format|quality,q)[_,](\w+)$/.exec(step) ?? [];
    if (name === 'resize,w' && Number(value) > 0) size.width = Number(value);
    else if (name === 'quality,q' && Number(value) > 0) size.quality = Math.min(Number(value), 100);
    else if (name === 'format' && Object.hasOwn(TYPES, value ?? ''))
      size.type = TYPES[value as Name];
    else throw new Refusal('INVALID_INPUT');
  }
  return size;
}

let fineness = 1;

/** From now on, whatever is asked for in a size comes with a quarter of its pixels in each direction. */
export function deliverCoarsely(): void {
  fineness = 1 / 4;
}

/**
 * A picture in the size and form that was asked for, never larger than it is. `name` tells pictures
 * apart; `open` is called only when this one is not at hand.
 */
export async function deliver(
  name: string,
  open: () => Promise<Drawn | Buffer | undefined>,
  { width: wanted, quality = 80, type = 'jpeg' }: Size,
): Promise<Response> {
  const width = wanted && Math.ceil(wanted * fineness);
  const key = [name, width, quality, type].join(' ');
  const draw = async () => {
    const source = await open();
    if (!source) throw new Refusal('NOT_FOUND');
    const image = Buffer.isBuffer(source)
      ? sharp(source, { animated: type === 'webp' })
          .rotate()
          .resize({ width, withoutEnlargement: true })
      : sharp(picture(source, Math.min(width ?? source.width, source.width)));
    if (type === 'jpeg')
      return image.flatten({ background: '#FFFFFF' }).jpeg({ quality }).toBuffer();
    if (type === 'png') return image.png({ compressionLevel: 6 }).toBuffer();
    return image.webp({ quality, effort: 1 }).toBuffer();
  };
  const file = await drawOnce(key, draw);
  return new Response(new Uint8Array(file), {
    headers: { 'Content-Type': `image/${type}`, 'Cache-Control': 'public, max-age=86400' },
  });
}
