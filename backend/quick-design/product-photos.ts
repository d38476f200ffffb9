import { CLOTH_COLOURS, type ClothColour } from '../art/garments';
import { photograph, PHOTO_SIZE, type PhotoName, printPlace } from '../art/photograph';
import { cut, FULL_SCREENS, type Section } from '../art/section';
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

type Shots = Partial<Record<Side | 'model', PhotoName>> & {
  /** Its name among the pictures of the shop. */
  drawing: string;
  /** Which part people see while they place their pictures: all of the product, 3 wide by 4 high. */
  stage: readonly [x: number, y: number, width: number];
};

const SHOTS: Record<string, Shots> = {
  tshirt: {
    drawing: 'tee',
    front: 'tee.front',
    back: 'tee.back',
    model: 'tee.worn',
    stage: [16, 13, 1180],
  },
  hoodie: {
    drawing: 'hoodie',
    front: 'hoodie.front',
    back: 'hoodie.back',
    model: 'hoodie.front',
    stage: [10, 13, 1180],
  },
  canvasbag: { drawing: 'tote', front: 'tote.front', model: 'tote.front', stage: [30, 40, 1140] },
  mug: { drawing: 'mug', front: 'mug.front', model: 'mug.front', stage: [130, 150, 1000] },
  cushion: {
    drawing: 'cushion',
    front: 'cushion.front',
    back: 'cushion.back',
    model: 'cushion.front',
    stage: [31, 40, 1140],
  },
  sticker: {
    drawing: 'sticker',
    front: 'sticker.front',
    model: 'sticker.front',
    stage: [57, 76, 1086],
  },
};

const address = (...parts: string[]) =>
  `${HERE}/product-photos/${parts.map(encodeURIComponent).join('/')}.jpg`;

/** The empty product, on which people place their pictures. */
export const productPhoto = (slug: string, side: Side, colour: string) =>
  address(slug, side, colour);

export type Kind = 'flat' | 'model' | 'fullscreen_model';
const KINDS: readonly Kind[] = ['flat', 'model', 'fullscreen_model'];
const WHOLE: Section = { x: 0, y: 0, ...PHOTO_SIZE, becomes: 1200 };

/** What a mockup shows, if its product was photographed that way. */
export function mockupShot(slug: string, side: Side, kind: Kind): [PhotoName, Section] | undefined {
  const shots = Object.hasOwn(SHOTS, slug) ? SHOTS[slug]! : undefined;
  if (kind === 'fullscreen_model') return FULL_SCREENS[shots?.drawing ?? '']?.[side];
  const name = kind === 'flat' ? shots?.[side] : side === 'front' ? shots?.model : undefined;
  return name && [name, WHOLE];
}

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
  const [name, view] = mockupShot(slug, side, kind)!;
  // Who wears a product stands elsewhere than where it lies.
  const place = name === shots[side] ? undefined : printPlace(name);
  const width = place?.width ?? area.width * scale;
  const left = place ? place.x - width / 2 : stage[0] + area.x * scale;
  const top = place?.y ?? stage[1] + area.y * scale;
  const bottom = top + (width * area.height) / area.width;
  const seen = (x: number, y: number): [number, number] => [
    Math.round(((x - view.x) * view.becomes) / view.width),
    Math.round(((y - view.y) * view.becomes) / view.width),
  ];
  return [seen(left, top), seen(left + width, top), seen(left + width, bottom), seen(left, bottom)];
}

/** The section of a photograph that a mockup shows, of the photo itself or of what belongs to it. */
export async function cutPhoto(
  slug: string,
  side: Side,
  kind: Kind,
  take: (name: PhotoName) => Promise<Buffer>,
): Promise<Buffer | undefined> {
  const shot = mockupShot(slug, side, kind);
  return shot && cut(await take(shot[0]), shot[1]);
}

export const isKind = (name: string): name is Kind => KINDS.includes(name as Kind);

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
