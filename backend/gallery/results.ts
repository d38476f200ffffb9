import sharp from 'sharp';

import type { GalleryTaskInput } from '../../src/features/gallery/tasks/schema';
import { artwork, palettesOf, type StyleName } from '../art/artwork';
import { motifGuest } from '../art/motifs';
import { inColours, mix, type Palette } from '../art/palette';
import type { PhotoLook } from '../art/photo-looks';
import { picture } from '../art/picture';
import { deliverPicture, type Picture } from '../art/pictures';
import { seededRandom } from '../art/random';
import type { Guest, Sheet } from '../art/sheet';
import { el, place, rect } from '../art/svg';
import { isChinese, settable } from '../art/type';
import type { Order } from '../art/wishes/order';
import { openPhoto, photoGuest } from '../art/wishes/photo';
import { photoDrawing } from '../art/wishes/photo-drawing';
import { postcard } from '../art/wishes/postcard';
import { nameIn, staffCard } from '../art/wishes/staff-card';
import { stickerSheet } from '../art/wishes/sticker-sheet';
import type { Uploads } from '../core/uploads';
import { bilingual, inEnglish, inEveryLanguage, inTraditional } from '../core/wording';
import { ratioOf, type Template } from './templates';

type Asked = {
  template: Template;
  input: GalleryTaskInput;
  /** Two generations of the same wish look different. */
  seed: string;
  /** Addresses of the pictures that the wish names. */
  photos: string[];
  /** For the few words that a picture adds itself, where the wish has none that tell. */
  readsEnglish: boolean;
};

/** Photos join a drawn picture in a look that suits its style; in most, in flat colours. */
const LOOKS: Partial<Record<StyleName, PhotoLook>> = {
  cubist: 'planes',
  bauhaus: 'planes',
  poster: 'planes',
  badge: 'planes',
  cutouts: 'planes',
  sunset: 'planes',
  waves: 'planes',
  desert: 'planes',
  city: 'planes',
  riso: 'dots',
  arcana: 'engraving',
  'ink-mountains': 'pen',
  sketch: 'pen',
  birds: 'pen',
  pixels: 'pixels',
  papercut: 'cut',
};
/** In these, drawings of our own go through the look as well. */
const MADE_OVER: readonly StyleName[] = ['sketch', 'pixels', 'papercut'];

/** The templates that are more than a picture of one style. */
const DESIGNS: Record<string, (order: Order) => Promise<string>> = {
  'prompt-mascot': staffCard,
  'prompt-midcentury': (order) => photoDrawing(order, order.text('look')),
  'prompt-stickers': stickerSheet,
  'prompt-village': (order) => postcard(order, order.text('stamp')),
  'style-riso': (order) => photoDrawing(order, 'riso'),
  'style-midcentury': (order) => photoDrawing(order, 'midcentury'),
  'style-sketch': (order) => photoDrawing(order, 'sketch'),
  'style-pixels': (order) => photoDrawing(order, 'pixels'),
  'style-papercut': (order) => photoDrawing(order, 'papercut'),
};
const NEEDS_PHOTO = /^style-|midcentury$/;

/** They have an outline of their own, and lie on cloth without any ground. */
const EMBLEMS = ['prompt-mascot', 'prompt-stickers', 'prompt-badge', 'prompt-papercut'];

const LONGEST_SHAPE = 3;

export type Result = Picture & { contentType: string };

/** What comes of a wish: in its proportions, with its words, its colours and its pictures. */
export async function drawResult(uploads: Uploads, asked: Asked): Promise<Result> {
  const { template, input, seed, photos: addresses } = asked;
  const { style, inputs } = template;
  const ratio = Math.min(LONGEST_SHAPE, Math.max(1 / LONGEST_SHAPE, ratioOf(input.aspectRatio)));
  const [width, height] =
    ratio > 1 ? [1200, Math.round(1200 * ratio)] : [Math.round(1200 / ratio), 1200];

  const ofType = (...types: string[]) => inputs.filter(({ type }) => types.includes(type));
  const prompt = input.promptOverride ?? '';
  const said = prompt ? sayingsIn(template, input, prompt) : undefined;
  const wordsOf = (id: string) => said?.get(id) ?? typedIn(input, id);
  const typed = [prompt, ...ofType('prompt', 'subject').map(({ id }) => wordsOf(id))].join(' ');
  const isEnglish = typed.trim() ? !isChinese(typed) : asked.readsEnglish;
  const text = (id: string) => settable(labelOf(template, id, wordsOf(id), isEnglish));
  const subject = ofType('subject')
    .map(({ id }) => text(id))
    .join(' ');

  const isEmblem = EMBLEMS.includes(template.id);
  const random = seededRandom(seed);
  const palette = random.pick(inColours(`${subject} ${prompt}`, palettesOf(style)));
  const scale = 1000 / Math.min(width, height);
  // What is cut from paper has its one colour.
  const paints =
    style === 'papercut' ? { ...palette, ink: mix(palette.warm[0]!, '#D2232A', 0.6) } : palette;
  const size = { width: width * scale, height: height * scale };
  const sheet: Sheet = { ...palette, ...size, random, subject: '' };
  const photos = await Promise.all(
    addresses.map(async (address) => {
      const answer = await deliverPicture(address, uploads, { width: 1000, type: 'png' });
      return openPhoto(Buffer.from(await answer.arrayBuffer()));
    }),
  );

  const drawn = async () => {
    const design = Object.hasOwn(DESIGNS, template.id) ? DESIGNS[template.id] : undefined;
    if (design && (photos.length || !NEEDS_PHOTO.test(template.id))) {
      const ground = isEmblem ? '' : rect(0, 0, sheet.width, sheet.height, palette.ground);
      return el(
        'svg',
        { width, height, viewBox: `0 0 ${sheet.width} ${sheet.height}` },
        ground,
        await design({ sheet, text, photos, isEnglish }),
      );
    }
    const [written] = ofType('prompt', 'select');
    const look = LOOKS[style] ?? 'flat';
    const rim = style === 'badge' ? '#FFF8EC' : undefined;
    const guest = photos[0]
      ? await photoGuest(photos[0], look, paints, 420, rim)
      : await drawnGuest(
          // A prompt tells how to draw as well, so a field that names the subject comes first.
          subject || prompt,
          sheet,
          paints,
          MADE_OVER.includes(style) ? look : undefined,
        );
    const words = (written && text(written.id)) || nameIn(subject) || titleIn(prompt);
    const wish = { palette, guest, words: words || undefined, isEmblem };
    return artwork({ style, seed }, { x: 0, y: 0, width, height }, wish);
  };
  const image = sharp(picture({ markup: await drawn(), width, height }, width), {
    unlimited: true,
  });
  const type = isEmblem ? 'png' : 'jpeg';
  const file = isEmblem
    ? await image.png({ compressionLevel: 6 }).toBuffer()
    : await image.flatten({ background: '#FFFFFF' }).jpeg({ quality: 90 }).toBuffer();
  const contentType = `image/${type}`;
  const result = new File([new Uint8Array(file)], `result.${type}`, { type: contentType });
  return { url: uploads.keep(result), width, height, contentType };
}

/** What the words name, drawn; with a look, as if it had been a photo of the drawing. */
async function drawnGuest(
  about: string,
  sheet: Sheet,
  paints: Palette,
  look: PhotoLook | undefined,
): Promise<Guest | undefined> {
  const guest = motifGuest(about, sheet);
  if (!guest || !look) return guest;
  const size = 900;
  const markup = place({ x: size / 2, y: size / 2 }, guest.draw(size / 2, true));
  const photo = await openPhoto(
    await sharp(picture({ markup, width: size, height: size }, size))
      .png()
      .toBuffer(),
  );
  return photoGuest(photo, look, paints, 420);
}

function typedIn({ values }: Pick<GalleryTaskInput, 'values'>, id: string): string {
  const value = Object.hasOwn(values, id) ? values[id] : undefined;
  if (typeof value === 'string') return value;
  return typeof value === 'object' && 'value' in value ? value.value : '';
}

/** What somebody asked for, for those who look at the work later. */
export function wishOf(template: Template, input: GalleryTaskInput): string {
  if (input.promptOverride) return input.promptOverride;
  const said = template.inputs
    .map(({ id }) => labelOf(template, id, typedIn(input, id), false))
    .filter(Boolean);
  if (said.length === 0) return template.title;
  const listed = (wording: (text: string) => string) => {
    const words = said.map(wording);
    return words.join(words.some(isChinese) ? '，' : ', ');
  };
  return bilingual(listed(String), listed(inEnglish), listed(inTraditional));
}

/**
 * What a prompt that was written in full says in place of each field. What stood there before it was
 * changed is not drawn.
 */
export function sayingsIn(
  { inputs, promptTemplate = '' }: Pick<Template, 'inputs' | 'promptTemplate'>,
  input: Pick<GalleryTaskInput, 'values'>,
  prompt: string,
): Map<string, string> {
  const said = new Map<string, string>();
  for (const { id, type } of inputs) {
    // Lists are also how a picture is to look, which a prompt need not repeat.
    if (type !== 'select' && !prompt.includes(typedIn(input, id))) said.set(id, '');
  }
  // Whoever has changed only what a field had put there leaves the text around it as it was.
  for (const wording of inEveryLanguage(promptTemplate)) {
    const [start = '', ...parts] = wording.split(/\{\{\s*(\w+)[^}]*\}\}/);
    let rest = prompt.startsWith(start) ? prompt.slice(start.length) : null;
    for (let place = 0; rest !== null && place < parts.length; place += 2) {
      const [id = '', next = ''] = parts.slice(place);
      const end: number = next ? rest.indexOf(next) : rest.length;
      if (said.has(id) && end >= 0) said.set(id, rest.slice(0, end));
      rest = end < 0 ? null : rest.slice(end + next.length);
    }
  }
  for (const { id, type } of inputs) {
    if (type === 'subject' && said.get(id) === '') said.set(id, firstPhrase(prompt));
  }
  return said;
}

/** People begin with what the picture is about, and go on with how it is to look. */
const firstPhrase = (prompt: string) => prompt.trim().split(/[,.;:，。；：\n]/, 1)[0] ?? '';

const LONGEST_TITLE = 40;
function titleIn(prompt: string): string {
  const quoted = /["“「『](.+?)["”」』]/u.exec(prompt)?.[1];
  const title = settable(quoted ?? nameIn(firstPhrase(prompt)));
  return title.length <= LONGEST_TITLE ? title : '';
}

/** What was chosen from a list, as people read it there; the names of styles stay as they are. */
function labelOf({ inputs }: Template, id: string, value: string, isEnglish: boolean): string {
  const field = inputs.find((one) => one.id === id);
  if (field?.type !== 'select') return value;
  const option = field.options.find((one) => one.value === value);
  if (!option || option.thumbnail) return value;
  return isEnglish ? inEnglish(option.label) : option.label;
}
