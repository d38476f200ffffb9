import { join } from 'node:path';

import sharp, { type OverlayOptions } from 'sharp';

import { drawOnce } from '../core/kept-pictures';
import { print, type Art } from './artwork';
import { CLOTH_COLOURS, type ClothColour } from './garments';
import { picture } from './picture';
import { el } from './svg';

const FOLDER = join(__dirname, 'photographs');
export const PHOTO_SIZE = { width: 1200, height: 1600 };
type Size = typeof PHOTO_SIZE;
/** Cards ask for a width of 640, and most pictures are on cards: they cost a third then. */
const SMALL = { width: 660, height: 880 };
const WALL = '#DAD6D0';
const LACES = '#ECEAE4';
const WOOD = '#C98F6B';
/** Of the figure that wears a product, and of its trousers. */
const FIGURE = '#D8CCBE';
const TROUSERS = '#3A4658';

/**
 * Where a print lies: the middle of its upper edge, and its width. `light` tells how brightly the
 * cloth is lit there, if that is not as usual.
 */
type Place = { x: number; y: number; width: number; light?: number };
const USUAL_LIGHT = 200;

/** What was photographed, as product, then side or shot. Two of them show the wall of a studio. */
const PHOTOS = {
  'tee.front': { x: 606, y: 440, width: 400, light: 191 },
  'tee.back': { x: 600, y: 410, width: 410 },
  'tee.worn': { x: 604, y: 700, width: 410 },
  'tee.whole': { x: 602, y: 460, width: 226 },
  'tee.turned': { x: 600, y: 470, width: 226 },
  'hoodie.front': { x: 600, y: 650, width: 340, light: 224 },
  'hoodie.back': { x: 600, y: 620, width: 400, light: 213 },
  'hoodie.whole': { x: 600, y: 463, width: 233, light: 215 },
  'hoodie.turned': { x: 600, y: 443, width: 273, light: 212 },
  'tote.whole': { x: 600, y: 474, width: 246 },
  'tote.front': { x: 600, y: 770, width: 420 },
  'cushion.front': { x: 600, y: 540, width: 600 },
  'cushion.back': { x: 600, y: 540, width: 600 },
  'sticker.front': { x: 600, y: 600, width: 460 },
  'cap.front': { x: 600, y: 500, width: 236 },
  'mug.front': { x: 496, y: 604, width: 400 },
} satisfies Record<string, Place>;
export type PhotoName = keyof typeof PHOTOS;
/** Somebody wears it, beside trousers that are not for sale. */
const isWorn = (name: PhotoName) => /^(tee|hoodie)\.(worn|whole|turned)$/.test(name);
export const isPhotoName = (name: string): name is PhotoName => Object.hasOwn(PHOTOS, name);
export const printPlace = (name: PhotoName): Place => PHOTOS[name];

/** Each photograph is kept without colours: how light it is, and what every pixel shows. */
async function layer(name: PhotoName, kind: 'light' | 'parts', size: Size): Promise<Buffer> {
  const image = sharp(join(FOLDER, `${name}.${kind}.webp`)).resize(size);
  return (kind === 'light' ? image.extractChannel(0) : image.removeAlpha()).raw().toBuffer();
}

/**
 * Where cloth lies, also below what hangs in front of it; where that hangs; or how near each point
 * is, for what somebody wears.
 */
export async function photoMask(
  name: PhotoName,
  what: 'cloth' | 'trim' | 'depth',
): Promise<Buffer> {
  if (what === 'depth')
    return sharp(join(FOLDER, `${name}.depth.webp`))
      .png()
      .toBuffer();
  const parts = sharp(join(FOLDER, `${name}.parts.webp`)).removeAlpha();
  const shown: [number, number, number] =
    what === 'trim' ? [0, 1, 0] : [1, isWorn(name) ? 0 : 1, 0];
  return parts.recomb([shown, shown, shown]).png().toBuffer();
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

/** How a colour looks in each light that a photograph holds, three numbers up to 255 for each. */
function lit(colour: string): Uint8Array {
  const values = [1, 3, 5].map((start) =>
    linear(Number.parseInt(colour.slice(start, start + 2), 16)),
  );
  return Uint8Array.from({ length: 256 * 3 }, (_, index) => {
    const light = ((Math.floor(index / 3) / 255) ** 2 * 1.25) / 0.87;
    // Fibres catch some light, however dark they are.
    return Math.round(develop((values[index % 3]! + 0.006) * light));
  });
}

/** The colour that a photograph of such cloth shows around the print. */
export function clothLook(name: PhotoName, cloth: string): number[] {
  const { light = USUAL_LIGHT } = printPlace(name);
  return [...lit(cloth).subarray(light * 3, light * 3 + 3)];
}

async function expose(name: PhotoName, cloth: string, wall: string, size: Size): Promise<Buffer> {
  const [light, parts] = await Promise.all([
    layer(name, 'light', size),
    layer(name, 'parts', size),
  ]);
  // Beside the cloth, in the order in which the file tells them apart.
  const [second, third] = (isWorn(name) ? [TROUSERS, FIGURE] : [LACES, WOOD]).map(lit);
  const [dyed, ground] = [lit(cloth), lit(wall)];
  const pixels = Buffer.alloc(light.length * 3);
  for (let at = 0; at < pixels.length; at += 3) {
    const look = light[at / 3]! * 3;
    const one = parts[at]!;
    const two = Math.min(255 - one, parts[at + 1]!);
    const three = Math.min(255 - one - two, parts[at + 2]!);
    const rest = 255 - one - two - three;
    for (let channel = 0; channel < 3; channel += 1) {
      const lookAt = look + channel;
      pixels[at + channel] =
        (one * dyed[lookAt]! +
          two * second![lookAt]! +
          three * third![lookAt]! +
          rest * ground[lookAt]!) /
        255;
    }
  }
  return sharp(pixels, { raw: { ...size, channels: 3 } })
    .jpeg({ quality: 92 })
    .toBuffer();
}

/** A product on a wall, dyed in a colour such as "#27395C". */
export const photograph = (
  name: PhotoName,
  cloth: string,
  wall = WALL,
  size = PHOTO_SIZE,
): Promise<Buffer> =>
  // Many prints lie on the same shirt.
  drawOnce(['photograph', name, cloth, wall, size.width].join(' '), () =>
    expose(name, cloth, wall, size),
  );

const QUICKLY = { compressionLevel: 1 };

/** A mug is round: its middle, its radius, and how much lower than its sides its front is seen. */
const ROUND: Partial<Record<PhotoName, { middle: number; radius: number; sag: number }>> = {
  'mug.front': { middle: 496, radius: 277, sag: 41 },
};

/** Lays a flat print around something round: narrower towards its sides, and curved. */
async function bend(ink: Buffer, name: PhotoName, { width, height }: Size): Promise<Buffer> {
  const round = ROUND[name];
  if (!round) return ink;
  const scale = width / PHOTO_SIZE.width;
  const [middle, radius, sag] = [round.middle, round.radius, round.sag].map((one) => one * scale);
  const flat = await sharp(ink).ensureAlpha().raw().toBuffer();
  const bent = Buffer.alloc(flat.length);
  for (let x = Math.ceil(middle! - radius!); x < middle! + radius!; x += 1) {
    const turn = Math.asin((x - middle!) / radius!);
    const from = middle! + turn * radius!;
    const column = Math.floor(from);
    if (column < 0 || column >= width - 1) continue;
    const lift = sag! * (1 - Math.cos(turn));
    for (let y = 0; y < height - 2 - lift; y += 1) {
      const row = Math.floor(y + lift);
      const [right, down] = [from - column, y + lift - row];
      const to = (y * width + x) * 4;
      const at = (row * width + column) * 4;
      // Colours of clear pixels must not shimmer through the edge.
      const shares = [
        flat[at + 3]! * (1 - right) * (1 - down),
        flat[at + 7]! * right * (1 - down),
        flat[at + width * 4 + 3]! * (1 - right) * down,
        flat[at + width * 4 + 7]! * right * down,
      ] as const;
      const alpha = shares[0] + shares[1] + shares[2] + shares[3];
      if (!alpha) continue;
      for (let channel = 0; channel < 3; channel += 1)
        bent[to + channel] =
          (flat[at + channel]! * shares[0] +
            flat[at + 4 + channel]! * shares[1] +
            flat[at + width * 4 + channel]! * shares[2] +
            flat[at + width * 4 + 4 + channel]! * shares[3]) /
          alpha;
      bent[to + 3] = alpha;
    }
  }
  return sharp(bent, { raw: { width, height, channels: 4 } })
    .png(QUICKLY)
    .toBuffer();
}

/** Laces hang over the print, and a glaze shines over it: there it is left out. */
const COVERED: readonly PhotoName[] = ['hoodie.front', 'mug.front'];
async function coverOf(name: PhotoName, size: Size): Promise<Buffer> {
  const laces = await sharp(join(FOLDER, `${name}.parts.webp`))
    .resize(size)
    .extractChannel(1)
    .raw()
    .toBuffer();
  return sharp({ create: { ...size, channels: 3, background: '#000000' } })
    .joinChannel(laces, { raw: { ...size, channels: 1 } })
    .png(QUICKLY)
    .toBuffer();
}

/** The same with an artwork printed on it, at least as wide as it is asked for. */
export async function photographPrint(
  name: PhotoName,
  colour: ClothColour,
  art: Art,
  { wall, width: asked = PHOTO_SIZE.width }: { wall?: string; width?: number } = {},
): Promise<Buffer> {
  const cloth = CLOTH_COLOURS[colour];
  const size = asked <= SMALL.width ? SMALL : PHOTO_SIZE;
  const [dyed, white] = await Promise.all([
    photograph(name, cloth, wall, size),
    photograph(name, '#FFFFFF', WALL, size),
  ]);
  const { x, y, width } = PHOTOS[name];
  const frame = { x: x - width / 2, y, width, height: width * 1.2 };
  const flat = picture({ markup: print(art, frame, cloth), ...PHOTO_SIZE }, size.width);
  const ink = await bend(flat, name, size);
  // The folds of white cloth fall over the print as well.
  const layers: OverlayOptions[] = [
    { input: white, blend: 'multiply' },
    { input: ink, blend: 'dest-in' },
  ];
  if (COVERED.includes(name)) layers.push({ input: await coverOf(name, size), blend: 'dest-out' });
  const shaded = await sharp(ink).composite(layers).png(QUICKLY).toBuffer();
  return sharp(dyed)
    .composite([{ input: shaded }])
    .jpeg({ quality: 92 })
    .toBuffer();
}

const CUT_OUT = { width: 750, height: 1000 };

/** The printed product without its wall, but with a shadow, for the box that products are drawn in. */
export async function cutOut(name: PhotoName, colour: ClothColour, art: Art): Promise<string> {
  const size = { ...CUT_OUT, channels: 1 } as const;
  const [photo, { data: parts }] = await Promise.all([
    photographPrint(name, colour, art),
    sharp(join(FOLDER, `${name}.parts.webp`))
      .resize(CUT_OUT)
      .raw()
      .toBuffer({ resolveWithObject: true }),
  ]);
  const cover = Uint8Array.from({ length: CUT_OUT.width * CUT_OUT.height }, (_, index) => {
    const [cloth, laces, prop] = parts.subarray(index * 3, index * 3 + 3);
    return Math.min(255, cloth! + laces! + prop!);
  });
  const dim = await sharp(cover, { raw: size })
    .blur(16)
    .linear(0.42, 0)
    .extractChannel(0)
    .raw()
    .toBuffer();
  const dark = { create: { ...CUT_OUT, channels: 3, background: '#000000' } } as const;
  const shadow = await sharp(dark).joinChannel(dim, { raw: size }).png(QUICKLY).toBuffer();
  const cut = await sharp(photo)
    .resize(CUT_OUT)
    .joinChannel(Buffer.from(cover), { raw: size })
    .png(QUICKLY)
    .toBuffer();
  const image = await sharp({ create: { ...CUT_OUT, channels: 4, background: '#00000000' } })
    .composite([{ input: shadow, top: 14, left: 9 }, { input: cut }])
    .png(QUICKLY)
    .toBuffer();
  const href = `data:image/png;base64,${image.toString('base64')}`;
  return el('image', { href, x: 0, y: 0, width: 900, height: 1200 });
}
