import { serveStatic } from '@hono/node-server/serve-static';

import { HERE } from '../core/answers';
import { deliver, readSize, type Size } from '../core/delivery';
import type { Feature } from '../core/feature';
import type { Uploads } from '../core/uploads';
import { bilingual } from '../core/wording';
import { artwork, isStyleName, print, STYLE_NAMES, type Art, type Frame } from './artwork';
import { campaign, CAMPAIGNS, deck, groupCode, isCampaign, type CampaignName } from './covers';
import { isClothColour, type Garment } from './garments';
import { portrait } from './people';
import { isPhotoName, photographPrint, PHOTO_SIZE, type PhotoName } from './photograph';
import type { Drawn } from './picture';
import { seededRandom } from './random';
import { cut, FULL_SCREENS } from './section';

/** As records name it. The address itself says what to draw, so no picture has to be stored. */
export type Picture = { url: string; width: number; height: number };

const address = (...parts: (string | number)[]) =>
  `${HERE}/pictures/${parts.map(encodeURIComponent).join('/')}`;

/** An artwork; `ratio` is its height divided by its width. */
export function artPicture({ style, seed }: Art, ratio = 4 / 3): Picture {
  const [width, height] =
    ratio > 1 ? [1200, Math.round(1200 * ratio)] : [Math.round(1200 / ratio), 1200];
  return { url: address('art', style, seed, `${width}x${height}.jpg`), width, height };
}

/** The same artwork on a transparent ground. */
export function cutOutPicture({ style, seed }: Art): Picture {
  return { url: address('cut-out', style, `${seed}.png`), width: 1200, height: 1200 };
}

/** A product with an artwork on it. */
export function productPicture(wanted: Garment, { style, seed }: Art): Picture {
  const { product, colour, side = 'front', shot = 'flat' } = wanted;
  const name = [product, colour, side, shot].join('.');
  const size = shot === 'whole' ? { width: 1080, height: 1920 } : { width: 1200, height: 1600 };
  return { url: address('product', name, style, `${seed}.jpg`), ...size };
}

export const portraitPicture = (seed: string | number) => address('person', `${seed}.jpg`);

/** A cover made of three artworks in some of the styles, with room for words below them. */
export function coverPicture(seed: string | number, styles: readonly string[] = []): Picture {
  return { url: address('cover', styles.join('.') || 'any', `${seed}.jpg`), ...coverSize(seed) };
}
/** Some are taller, so that a wall of covers has a rhythm. */
const coverSize = (seed: string | number) => ({
  width: 1500,
  height: seededRandom(`cover-size-${seed}`).pick([1750, 2000]),
});

/** Whoever reads English gets another address, and so a picture with other words. */
export const bannerPicture = (name: CampaignName) =>
  bilingual(address('banner', `${name}.jpg`), address('banner', name, 'english.jpg'));
const GROUP_CODES = {
  square: { name: 'BETA CLUB', page: 'beta', height: 900 },
  tall: { name: 'BETA CLUB', page: 'beta', height: 1200 },
  creators: { name: 'CREATORS', page: 'creators', height: 900 },
} as const;
/** A code to scan: square for the screen, tall for the photo album. */
export const groupCodePicture = (code: keyof typeof GROUP_CODES) =>
  address('group-code', `${code}.png`);
export const BANNER_FILM = {
  film: bilingual(address('film', 'banner.mp4'), address('film', 'banner-english.mp4')),
  still: bilingual(address('film', 'banner.webp'), address('film', 'banner-english.webp')),
};

const sheet = (width: number, height: number): Frame => ({ x: 0, y: 0, width, height });
const oneOf = <Name extends string>(names: readonly Name[], name?: string) =>
  names.find((known) => known === name);

const WALLS = ['#DAD6D0', '#D3DADD', '#E2D6CB', '#D6DDD2', '#DFD8E2', '#E3DCC8'];

/** What was photographed of a product comes closest to what is wanted. */
const photoOf = (product: string, side = 'front', shot = 'flat'): PhotoName | undefined =>
  (side === 'back' ? ['back'] : [shot, 'front'])
    .map((view) => `${product}.${view}`)
    .find(isPhotoName);

type Result = Drawn | Buffer | undefined;
/** Each kind of picture, drawn from the parts of its address. */
const KINDS: Record<string, (parts: string[], width: number) => Result | Promise<Result>> = {
  art([style = '', seed = '', size = '']) {
    const [width = 0, height = 0] = size.split('x').map(Number);
    if (!isStyleName(style) || !(width > 0 && height > 0 && width + height < 9999)) return;
    return { markup: artwork({ style, seed }, sheet(width, height)), width, height };
  },
  'cut-out'([style = '', seed = '']) {
    if (!isStyleName(style)) return;
    const markup = print({ style, seed }, sheet(1200, 1200), '#FFFFFF');
    return { markup, width: 1200, height: 1200 };
  },
  async product([name = '', style = '', seed = ''], width) {
    const [product = '', colour = '', sideName, shotName] = name.split('.');
    const side = oneOf(['front', 'back'], sideName);
    const shot = oneOf(['flat', 'hanging', 'worn', 'whole'], shotName);
    if (!isClothColour(colour) || !isStyleName(style)) return;
    const wall = seededRandom(`wall-${seed}`).pick(WALLS);
    const [whole, section] = (shot === 'whole' && FULL_SCREENS[product]?.[side ?? 'front']) || [];
    if (whole && section) {
      return cut(await photographPrint(whole, colour, { style, seed }, { wall }), section);
    }
    const photo = photoOf(product, side, shot);
    return photo && photographPrint(photo, colour, { style, seed }, { wall, width });
  },
  person([seed = '']) {
    return { markup: portrait(seed), width: 1000, height: 1000 };
  },
  cover([styles = '', seed = '']) {
    const wanted = styles.split('.').filter(isStyleName);
    const mixed = seededRandom(`cover-${seed}`).mixed(wanted.length ? wanted : STYLE_NAMES);
    const art = (index: 0 | 1 | 2): Art => ({ style: mixed[index], seed: `${seed}${index}` });
    const arts = [art(0), art(1), art(2)] as const;
    const { width, height } = coverSize(seed);
    return { markup: deck(arts, sheet(width, height), seed), width, height };
  },
  async banner([name = '', language]) {
    if (!isCampaign(name)) return undefined;
    const markup = await campaign(CAMPAIGNS[name], sheet(1500, 1000), language === 'english');
    return { markup, width: 1500, height: 1000 };
  },
  'group-code'([code]) {
    const known = oneOf(Object.keys(GROUP_CODES) as (keyof typeof GROUP_CODES)[], code);
    if (!known) return;
    const { name, page, height } = GROUP_CODES[known];
    const markup = groupCode(name, `https://parvelo.invalid/${page}`, sheet(900, height));
    return { markup, width: 900, height };
  },
};

/** An address says what to draw: a kind of picture first, and then what that needs to know. */
export const partsOf = (path: string): string[] =>
  path
    .replace(/^\/pictures\/|\.\w+$/g, '')
    .split('/')
    .map(decodeURIComponent);

function draw(path: string, { width = PHOTO_SIZE.width }: Size): Result | Promise<Result> {
  const [kind = '', ...parts] = partsOf(path);
  return Object.hasOwn(KINDS, kind) ? KINDS[kind]?.(parts, width) : undefined;
}

/** Any picture of this host by the address that a record has, be it drawn or uploaded. */
export async function deliverPicture(address: string, uploads: Uploads, size: Size) {
  const { pathname } = new URL(address);
  const file = uploads.read(address);
  return deliver(
    pathname,
    async () => (file ? Buffer.from(await file.arrayBuffer()) : draw(pathname, size)),
    size,
  );
}

export const pictures: Feature = ({ site }) => {
  site.get(
    '/pictures/film/:name{banner(-english)?\\.(mp4|webp)}',
    serveStatic({
      root: 'backend/art',
      rewriteRequestPath: (path) => path.replace('/pictures/film', ''),
    }),
  );
  site.get('/pictures/*', (call) => {
    const { path } = call.req;
    const size = readSize(call);
    const type = path.endsWith('.png') ? 'png' : 'jpeg';
    return deliver(path, async () => draw(path, size), { type, ...size });
  });
};
