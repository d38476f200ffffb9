import sharp from 'sharp';

import { CLOTH_COLOURS, type ClothColour } from '../art/garments';
import { photograph, PHOTO_SIZE, type PhotoName, printPlace } from '../art/photograph';
import { HERE } from '../core/answers';

export type Side = 'front' | 'back';

/** The colours that the photographs know, by those of the products. */
const CLOTHS: Record<string, ClothColour> = {
  white: 'white',
  black: 'black',
  navy: 'navy',
  'heather/grey': 'grey',
  natural: 'sand',
};

/** The dye of a product's colour, such as "#27395C". */
export const clothOf = (colourId: string): string | undefined =>
  Object.hasOwn(CLOTHS, colourId) ? CLOTH_COLOURS[CLOTHS[colourId]!] : undefined;

/** A part of a photograph, in its own pixels, and how wide that becomes. */
type View = { x: number; y: number; width: number; height: number; becomes: number };
type Shots = Partial<Record<Side | 'model', PhotoName>> & {
  /** Which part people see while they place their pictures: all of the product, 3 wide by 4 high. */
  stage: readonly [x: number, y: number, width: number];
};

const SHOTS: Record<string, Shots> = {
  tshirt: { front: 'tee.front', back: 'tee.back', model: 'tee.worn', stage: [16, 13, 1180] },
  hoodie: {
    front: 'hoodie.front',
    back: 'hoodie.back',
    model: 'hoodie.hanging',
    stage: [-87, -117, 1375],
  },
  canvasbag: { front: 'tote.front', model: 'tote.front', stage: [-67, -89, 1333] },
  cushion: {
    front: 'cushion.front',
    back: 'cushion.back',
    model: 'cushion.front',
    stage: [31, 40, 1140],
  },
  sticker: { front: 'sticker.front', model: 'sticker.front', stage: [57, 76, 1086] },
};

const address = (...parts: string[]) =>
  `${HERE}/product-photos/${parts.map(encodeURIComponent).join('/')}.jpg`;

/** The empty product, on which people place their pictures. */
export const productPhoto = (slug: string, side: Side, colour: string) =>
  address(slug, side, colour);

export type Kind = 'flat' | 'model' | 'fullscreen_model';
const VIEWS: Record<Kind, View> = {
  flat: { x: 0, y: 110, width: 1200, height: 1380, becomes: 1200 },
  model: { x: 0, y: 110, width: 1200, height: 1380, becomes: 1200 },
  fullscreen_model: { x: 150, y: 0, width: 900, height: 1600, becomes: 1080 },
};
/** Models stand elsewhere. */
const WALLS: Partial<Record<Kind, string>> = { model: '#D3DADD', fullscreen_model: '#DDD3C9' };

/** A photograph that designs are put onto, with the corners of its print area. */
export const mockupPhoto = (slug: string, side: Side, colour: string, kind: Kind) =>
  address(slug, side, colour, kind);

type Area = { x: number; y: number; width: number; height: number };
type Quad = [[number, number], [number, number], [number, number], [number, number]];

/** The corners of the print area on a photograph, from the top left clockwise. */
export function mockupQuad(slug: string, side: Side, kind: Kind, area: Area): Quad {
  const { stage, ...shots } = SHOTS[slug]!;
  const scale = stage[2] / 1000;
  const name = kind === 'flat' ? shots[side] : shots.model;
  // A product hangs as it lies, but who wears it stands elsewhere.
  const place = name?.endsWith('.worn') ? printPlace(name) : undefined;
  const width = place?.width ?? area.width * scale;
  const left = place ? place.x - width / 2 : stage[0] + area.x * scale;
  const top = place?.y ?? stage[1] + area.y * scale;
  const bottom = top + (width * area.height) / area.width;
  const view = VIEWS[kind];
  const seen = (x: number, y: number): [number, number] => [
    Math.round(((x - view.x) * view.becomes) / view.width),
    Math.round(((y - view.y) * view.becomes) / view.width),
  ];
  return [seen(left, top), seen(left + width, top), seen(left + width, bottom), seen(left, bottom)];
}

/** Cuts a part out, and goes on with the wall where it leaves the photograph. */
async function cut(photo: Buffer, { x, y, width, height, becomes }: View): Promise<Buffer> {
  const margin = {
    left: Math.max(0, -x),
    top: Math.max(0, -y),
    right: Math.max(0, x + width - PHOTO_SIZE.width),
    bottom: Math.max(0, y + height - PHOTO_SIZE.height),
  };
  const widened = await sharp(photo)
    .extend({ ...margin, extendWith: 'copy' })
    .toBuffer();
  return sharp(widened)
    .extract({ left: x + margin.left, top: y + margin.top, width, height })
    .resize({ width: becomes })
    .jpeg({ quality: 90 })
    .toBuffer();
}

/** The section of a photograph that a mockup shows, of the photo itself or of what belongs to it. */
export async function cutPhoto(
  slug: string,
  side: Side,
  kind: Kind,
  take: (name: PhotoName) => Promise<Buffer>,
): Promise<Buffer | undefined> {
  const shots = Object.hasOwn(SHOTS, slug) ? SHOTS[slug] : undefined;
  const name = kind === 'flat' ? shots?.[side] : shots?.model;
  return name && cut(await take(name), VIEWS[kind]);
}

export const isKind = (name: string): name is Kind => Object.hasOwn(VIEWS, name);

/** Makes any photo from the parts of its address. */
export async function drawPhoto([slug = '', side, colourId = '', kind]: string[]): Promise<
  Buffer | undefined
> {
  const cloth = clothOf(colourId);
  if (!cloth || (side !== 'front' && side !== 'back')) return;
  if (kind !== undefined) {
    if (!isKind(kind)) return;
    return cutPhoto(slug, side, kind, (name) => photograph(name, cloth, WALLS[kind]));
  }
  const shots = Object.hasOwn(SHOTS, slug) ? SHOTS[slug] : undefined;
  const name = shots?.[side];
  if (!name) return;
  const [x, y, width] = shots.stage;
  // The back of the cushion was photographed with more pixels.
  const becomes = slug === 'cushion' && side === 'back' ? 2000 : 1000;
  return cut(await photograph(name, cloth), {
    x,
    y,
    width,
    height: Math.round((width * 4) / 3),
    becomes,
  });
}
