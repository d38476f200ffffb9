/*
 * Lists the product photos that a design can be laid onto, and serves the pictures that help to
 * blend it in. `photosOf` turns a product into one entry for each side, colour and kind that has a
 * photo, and `mapsOf` adds the addresses of the light, cloth and depth maps. Those addresses lead
 * back to the map route below, so its path and the one built in `mapsOf` must change together.
 */
import { clothLook } from '../art/photograph';
import { hash } from '../art/random';
import { HERE, ok } from '../core/answers';
import { deliver, readSize } from '../core/delivery';
import type { Feature } from '../core/feature';
import {
  clothOf,
  isKind,
  mockupPhoto,
  mockupQuad,
  mockupShot,
  type Kind,
  type Side,
} from '../quick-design/product-photos';
import { PRODUCTS, type Product } from '../quick-design/products';
import { drawMap, isMapName, type MapName } from './photo-maps';

const SIDES = ['front', 'back'] as const;
/**
 * The order decides which photo comes first, and so which one the detail picture copies.
 */
const KINDS: Kind[] = ['flat', 'model', 'fullscreen_model'];

/** The bag as a rectangle, and the shirt that somebody wears as a polygon. */
const BODIES: Record<string, number[] | [number, number][]> = {
  'canvasbag flat': [240, 550, 720, 880],
  'tshirt model': [
    [468, 516],
    [732, 516],
    [936, 588],
    [1032, 960],
    [888, 1480],
    [307, 1480],
    [151, 960],
    [264, 588],
  ],
};

/** Two products have no maps of their light, as happens with new photographs: the phone makes them. */
const UNMAPPED = ['cushion', 'sticker'];

function mapsOf(slug: string, side: Side, colour: string, kind: Kind) {
  // The colour is encoded because a name may hold a slash: `heather/grey` must stay one part of
  // the path.
  const map = (name: MapName) =>
    `${HERE}/mockup/maps/${slug}/${side}/${encodeURIComponent(colour)}/${kind}/${name}.png`;
  if (UNMAPPED.includes(slug)) return {};
  const common = { lightMapUrl: map('light'), photoLowUrl: map('low') };
  const masks = { clothMaskUrl: map('cloth'), hairMaskUrl: map('hair') };
  // Its laces hang over the print.
  if (slug === 'hoodie' && side === 'front') return { ...common, ...masks };
  // A mug is round, and its glaze shines over the print.
  if (slug === 'mug') return { ...common, ...masks, depthMacroUrl: map('depth') };
  if (slug !== 'tshirt' || kind === 'flat') return common;
  // Hoodie fronts and mugs have returned by now, so this is a worn shirt. The full-screen kind
  // gets the masks alone.
  if (kind === 'fullscreen_model') return masks;
  // One depth picture stands in for three maps.
  const depth = map('depth');
  return { ...common, ...masks, depthMacroUrl: depth, depthFineUrl: depth, smoothMapUrl: depth };
}

function photosOf({ slug, colours, areas, photosBySide }: Product) {
  const photos = SIDES.flatMap((side) => {
    // A side without a print area yields no photos.
    const area = areas[side];
    if (!area) return [];
    // The back photo of a product may have more pixels, and its drawing has not.
    const scale = area.printAreaOriginalWidth >= 1000 ? 0.5 : 1;
    // An area 1200 wide at x 400 becomes 600 wide at x 200; one 999 wide stays as it is.
    const frame = {
      x: area.printAreaOriginalX * scale,
      y: area.printAreaOriginalY * scale,
      width: area.printAreaOriginalWidth * scale,
      height: area.printAreaOriginalHeight * scale,
    };
    // Kinds without a shot are dropped first, since the colour is read from the shot with a `!`
    // and would fail without one.
    return colours.flatMap(({ id: colour }) =>
      KINDS.filter((kind) => mockupShot(slug, side, kind)).map((kind) => ({
        id: `${slug}.${side}.${colour}.${kind}`,
        kind,
        category: slug,
        side,
        color: colour,
        imageUrl: mockupPhoto(slug, side, colour, kind),
        target_quad: mockupQuad(slug, side, kind, frame),
        bodyRect: BODIES[`${slug} ${kind}`],
        prebuilt: {
          assetsVersion: 1,
          derivedStats: {
            garmentRgb: clothLook(mockupShot(slug, side, kind)![0], clothOf(colour)!),
            sceneRgb: [206, 203, 197],
            garmentClass: colour === 'white' || colour === 'black' ? colour : 'color',
          },
          ...mapsOf(slug, side, colour, kind),
        },
      })),
    );
  });
  // Undefined when no side has photos, and then no detail is added.
  const [first] = photos;
  // A picture of a detail, which takes no print.
  return first && photosBySide
    ? [...photos, { ...first, id: `${slug}.detail`, target_quad: undefined }]
    : photos;
}

const GRID = 33;

/** How ink looks beside light: a little greyer, neither quite black nor quite white. */
function proofTable(): Uint8Array {
  const header = Buffer.alloc(16);
  header.write('PLUT');
  header.writeUInt16LE(1, 4);
  header.writeUInt16LE(GRID, 6);
  const colours = Buffer.alloc(GRID ** 3 * 4);
  // Red runs fastest, then green, then blue: entry 34 is red 1, green 1, blue 0.
  for (let entry = 0; entry < GRID ** 3; entry += 1) {
    const light = [
      entry % GRID,
      Math.floor(entry / GRID) % GRID,
      Math.floor(entry / GRID ** 2),
    ].map((step) => (step + 0.5) / GRID);
    const [red = 0, green = 0, blue = 0] = light;
    const grey = 0.3 * red + 0.59 * green + 0.11 * blue;
    // The grey weights add up to 1, so a grey stays grey. Results run from 31 to 247 and need no
    // clamping.
    const ink = light.map((value) => 28 + 222 * (value * 0.86 + grey * 0.14));
    colours.set([...ink.map(Math.round), 255], entry * 4);
  }
  return new Uint8Array(Buffer.concat([header, colours]));
}

/** The photographs that designs are put onto, in no order. */
export const mockups: Feature = ({ api, site }) => {
  site.get('/mockup/maps/:slug/:side/:colour/:kind/:file', (call) => {
    const { slug, side, colour, kind, file } = call.req.param();
    const map = file.replace(/\.png$/, '');
    // An unknown side, kind or map name draws nothing. The checks also narrow the types for
    // `drawMap`.
    const isKnown = (side === 'front' || side === 'back') && isKind(kind) && isMapName(map);
    return deliver(
      call.req.path,
      async () => (isKnown ? drawMap(slug, side, colour, kind, map) : undefined),
      {
        type: 'png',
        ...readSize(call),
      },
    );
  });
  site.get('/mockup/cmyk/:name', () => new Response(proofTable() as BodyInit));
  api.get('/mockups', (call) => {
    const { category, kind } = call.req.query();
    // A missing or unknown category gives an empty list, while a missing kind gives all kinds.
    const wanted = PRODUCTS.filter(({ slug }) => slug === category)
      .flatMap(photosOf)
      .filter((photo) => !kind || photo.kind === kind)
      .sort((one, other) => hash(one.id) - hash(other.id));
    return ok({ mockups: wanted });
  });
};
