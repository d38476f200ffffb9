import { CLOTH_COLOURS, garment, product, type ClothColour } from '../art/garments';
import { photograph } from '../art/photograph';
import type { Drawn } from '../art/picture';
import { gradient, line, place, rect, type Point } from '../art/svg';
import { HERE } from '../core/answers';

type Side = 'front' | 'back';

/** The colours that the drawings know, by those of the products. */
const CLOTHS: Record<string, ClothColour> = {
  white: 'white',
  black: 'black',
  navy: 'navy',
  'heather/grey': 'grey',
  natural: 'sand',
};
const blank = () => '';

/** Where the drawing of a product lies in a square of 1000, so that its print areas fit. */
const GARMENTS = {
  tshirt: { name: 'tee', at: { x: 14, y: -165, scale: 1.08 } },
  hoodie: { name: 'hoodie', at: { x: 63, y: -40, scale: 0.97 } },
  canvasbag: { name: 'tote', at: { x: 50, y: -100 } },
} as const;
const garmentOf = (slug: string) =>
  Object.hasOwn(GARMENTS, slug) ? GARMENTS[slug as keyof typeof GARMENTS] : undefined;

function drawProduct(slug: string, side: Side, colour: ClothColour): string {
  const drawing = garmentOf(slug);
  if (drawing) return place(drawing.at, product({ product: drawing.name, colour, side }, blank));
  const cloth = CLOTH_COLOURS[colour];
  const [margin, round] = slug === 'cushion' ? [130, 70] : [230, 120];
  const size = 1000 - 2 * margin;
  return (
    rect(margin + 8, margin + 16, size, size, '#1B2330', { rx: round, opacity: 0.18 }) +
    rect(margin, margin, size, size, cloth, { rx: round }) +
    rect(margin + 14, margin + 14, size - 28, size - 28, 'none', {
      rx: round - 10,
      stroke: '#1B2330',
      strokeWidth: 2,
      strokeDasharray: '9 7',
      opacity: 0.25,
    }) +
    (side === 'back' ? line('M300 820H700', '#8B8F96', 6) : '')
  );
}

const address = (...parts: string[]) =>
  `${HERE}/product-photos/${parts.map(encodeURIComponent).join('/')}.jpg`;

/** The empty product, on which people place their pictures. */
export const productPhoto = (slug: string, side: Side, colour: string) =>
  address(slug, side, colour);

export type Kind = 'flat' | 'model' | 'fullscreen_model';
const SIZES = {
  flat: { width: 1200, height: 1380 },
  model: { width: 1200, height: 1380 },
  fullscreen_model: { width: 1080, height: 1920 },
};

/** A photograph that designs are put onto, with the corners of its print area. */
export const mockupPhoto = (slug: string, side: Side, colour: string, kind: Kind) =>
  address(slug, side, colour, kind);

function drawMockup(slug: string, side: Side, colour: ClothColour, kind: Kind): Drawn {
  const { width, height } = SIZES[kind];
  const drawing = garmentOf(slug);
  if (drawing && kind !== 'flat') {
    const shot = drawing.name === 'tote' ? 'hanging' : 'worn';
    const worn = garment({ product: drawing.name, colour, side, shot }, slug, blank);
    return { markup: place(wornAt(kind), worn.markup), width, height };
  }
  const wall = gradient('#E9EDEF', '#D5DADD', 70);
  const markup =
    wall.markup +
    rect(0, 0, width, height, wall.ref) +
    place(flatAt(kind), drawProduct(slug, side, colour));
  return { markup, width, height };
}

const wornAt = (kind: Kind) =>
  kind === 'model' ? { x: 0, y: -150, scale: 4 / 3 } : { x: -180, y: 0, scale: 1.6 };
const TURN = 2;
const flatAt = (kind: Kind) =>
  kind === 'fullscreen_model'
    ? { x: 40, y: 150, scale: 1 }
    : { x: 70, y: 150, scale: 1.08, turn: -TURN };

/** Products that were photographed, with the middle of their print's upper edge and its width. */
const PHOTOGRAPHED: Record<string, { x: number; y: number; width: number }> = {
  'tshirt front flat': { x: 606, y: 318, width: 400 },
  'tshirt back flat': { x: 600, y: 290, width: 410 },
};

type Quad = [[number, number], [number, number], [number, number], [number, number]];

/** The corners of the print area on a photograph, from the top left clockwise. */
export function mockupQuad(
  slug: string,
  side: Side,
  kind: Kind,
  area: { x: number; y: number; width: number; height: number },
): Quad {
  const print = PHOTOGRAPHED[`${slug} ${side} ${kind}`];
  if (print) {
    const [left, right] = [print.x - print.width / 2, print.x + print.width / 2];
    const bottom = Math.round(print.y + (print.width * area.height) / area.width);
    return [
      [left, print.y],
      [right, print.y],
      [right, bottom],
      [left, bottom],
    ];
  }
  const drawing = garmentOf(slug);
  const isWorn = drawing && kind !== 'flat';
  const shot = drawing?.name === 'tote' ? 'hanging' : 'worn';
  const corners: readonly Point[] = isWorn
    ? garment({ product: drawing.name, colour: 'white', side, shot }, slug, blank).corners
    : [
        [area.x, area.y],
        [area.x + area.width, area.y],
        [area.x + area.width, area.y + area.height],
        [area.x, area.y + area.height],
      ];
  const { x, y, scale, turn = 0 } = isWorn ? { ...wornAt(kind), turn: 0 } : flatAt(kind);
  const angle = (turn * Math.PI) / 180;
  return corners.map(([left, top]) => [
    Math.round(x + scale * (left * Math.cos(angle) - top * Math.sin(angle))),
    Math.round(y + scale * (left * Math.sin(angle) + top * Math.cos(angle))),
  ]) as Quad;
}

/** Makes any photo from the parts of its address. */
export async function drawPhoto([slug = '', side, colourId = '', kind]: string[]): Promise<
  Drawn | Buffer | undefined
> {
  const colour = Object.hasOwn(CLOTHS, colourId) ? CLOTHS[colourId] : undefined;
  if (!colour || (side !== 'front' && side !== 'back')) return;
  if (PHOTOGRAPHED[`${slug} ${side} ${kind}`]) {
    return photograph([slug, side, kind].join('.'), CLOTH_COLOURS[colour]);
  }
  if (kind)
    return Object.hasOwn(SIZES, kind) ? drawMockup(slug, side, colour, kind as Kind) : undefined;
  const markup = rect(0, 0, 1000, 1000, '#F2F2F2') + drawProduct(slug, side, colour);
  if (slug !== 'cushion' || side !== 'back') return { markup, width: 1000, height: 1000 };
  return { markup: place({ scale: 2 }, markup), width: 2000, height: 2000 };
}
