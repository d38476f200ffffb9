/** Each photo as a sticker of its own, cut around its subject or in a shape that suits a face. */
import { motifOf } from '../motifs';
import { mix, visible } from '../palette';
import type { Sheet } from '../sheet';
import { around, circle, clipped, curve, fill, place, rect, soft, star, times } from '../svg';
import { lockup } from '../type';
import type { Order } from './order';
import { photoImage, silhouette, standing, type Photo } from './photo';

/**
 * Measured on the finished sheet, so whatever is scaled later must be given a rim divided by that
 * scale.
 */
const RIM = 24;
const INK = '#2B2430';

/** Shapes of about 200 by 200 around the origin. */
const SHAPES = [
  circle(0, 0, 100, 'black'),
  fill(
    curve(
      around(24, (index) => (index % 2 ? 93 : 103)),
      true,
    ),
    'black',
  ),
  rect(-92, -98, 184, 196, 'black', { rx: 58 }),
  fill('M-92 98V-10A92 92 0 0 1 92 -10V98Q92 100 84 100H-84Q-92 100 -92 98Z', 'black'),
];

/**
 * Works on the text of the markup. A fill or stroke of "none" is kept, or hollow outlines would
 * turn into solid shapes.
 */
const inOneColour = (markup: string, colour: string) =>
  markup.replace(/(fill|stroke)="(?!none)[^"]+"/g, `$1="${colour}"`);

/** Everything wider by a rim, as a white sheet below, with its shadow. */
function onRim(markup: string, scale: number): string {
  // Twice the rim, since half of a stroke falls inside the outline, and divided by the scale that
  // follows. At a scale of 0.5 it is 96, which shrinks to 48 and shows 24 outside.
  const rim = (RIM * 2) / scale;
  // Strokes that are there grow by the rim, and shapes without one get a stroke of that width. The
  // second step passes over whatever has a stroke, so nothing is widened twice.
  const wider = inOneColour(markup, '#FFFFFF')
    .replace(/stroke-width="([\d.]+)"/g, (_text, wide) => `stroke-width="${Number(wide) + rim}"`)
    .replace(
      /<(path|circle|ellipse|rect)(?![^>]*stroke=)/g,
      `<$1 stroke="#FFFFFF" stroke-width="${rim}" stroke-linejoin="round"`,
    );
  // The shadow is the same widened form in a translucent dark, 9 lower on the sheet whatever the
  // scale.
  return place({ y: 9 / scale }, inOneColour(wider, '#00000022')) + wider;
}

/**
 * Drawn around the origin; `stickerSheet` moves and turns it.
 */
async function photoSticker(photo: Photo, sheet: Sheet, size: number, index: number) {
  if (photo.cutOut) {
    const { markup, png, size: own } = await standing(photo, 'flat', sheet, size);
    // The silhouette needs the size that `standing` returns, which is rounded, or rim and picture
    // would not line up.
    return (await silhouette(png, own, RIM, '#FFFFFF')) + markup;
  }
  // By the place in the row, so four photos without a cut-out get four different shapes.
  const shape = SHAPES[index % SHAPES.length]!;
  const image = await photoImage(photo, 'flat', sheet, { width: size, height: size });
  return (
    place({ y: 10 }, soft(14, '#1B2330', 0.16, place({ scale: size / 184 }, shape))) +
    place({ scale: (size + RIM * 2) / 200 }, inOneColour(shape, '#FFFFFF')) +
    // Groups do not clip, so the scale goes onto the shape itself.
    clipped(
      shape.replace('/>', ` transform="scale(${size / 200})"/>`),
      place({ x: -size / 2, y: -size / 2 }, image),
    )
  );
}

function wordSticker(words: string, sheet: Sheet, size: number): string {
  const { random, tones, ground } = sheet;
  const drawn = motifOf(words)?.(sheet);
  // Words that name a motif become its drawing. The same scale goes to `onRim`, so its rim ends up
  // as wide as that of the photos.
  if (drawn) return place({ scale: size / 800 }, onRim(drawn, size / 800), drawn);
  const [colour] = random.mixed(visible(tones, ground));
  const set = lockup(
    words,
    { x: -size * 0.42, y: -size * 0.3, width: size * 0.84, height: size * 0.6 },
    'poster',
  );
  // From the widest to the narrowest: each layer covers the middle of the one before, which leaves
  // a white rim, a dark outline and the coloured letters.
  return place(
    { turn: -5 },
    set.draw('#FFFFFF', { rim: 64 }),
    set.draw(INK, { rim: 26 }),
    set.draw(mix(colour, '#FFF8EC', 0.35)),
  );
}

/** Places for a number of stickers: their middles and sizes as shares of a sheet that lies. */
const PLACES: [x: number, y: number, size: number][][] = [
  [],
  [[0.5, 0.5, 0.74]],
  [
    [0.31, 0.47, 0.66],
    [0.73, 0.56, 0.52],
  ],
  [
    [0.24, 0.38, 0.54],
    [0.72, 0.32, 0.46],
    [0.47, 0.76, 0.4],
  ],
  [
    [0.25, 0.29, 0.44],
    [0.7, 0.28, 0.44],
    [0.3, 0.74, 0.42],
    [0.74, 0.73, 0.44],
  ],
  [
    [0.2, 0.28, 0.42],
    [0.53, 0.26, 0.38],
    [0.83, 0.35, 0.36],
    [0.31, 0.74, 0.42],
    [0.68, 0.74, 0.44],
  ],
];

export async function stickerSheet({ sheet, text, photos }: Order): Promise<string> {
  const { width, height, random, tones } = sheet;
  const extra = text('extra');
  // Four photos and the extra make five, the most that `PLACES` and the list of turns below
  // provide for. Raising this needs entries in both.
  const shown = photos.slice(0, 4);
  const count = shown.length + (extra ? 1 : 0);
  const isUpright = height > width;
  const [long, short] = [Math.max(width, height), Math.min(width, height)];
  // An upright sheet swaps the two shares, so the layout for a lying one is mirrored along its
  // diagonal. The size is reduced up to a ratio of about 1.22: a square sheet gets 0.82 of it, and
  // 3 to 2 the full size.
  const places = PLACES[count]!.map(([x, y, size]) => ({
    x: isUpright ? y * width : x * width,
    y: isUpright ? x * height : y * height,
    // In a narrow sheet two would touch where they do not in a wide one.
    size: size * short * Math.min(1, (long / short) * 0.82),
  }));
  // `Promise.all` keeps the order, so each sticker still matches its place by index, and the extra
  // has the last one.
  const stickers = await Promise.all([
    ...shown.map((photo, index) => photoSticker(photo, sheet, places[index]!.size, index)),
    ...(extra ? [wordSticker(extra, sheet, places[count - 1]!.size)] : []),
  ]);
  const small = [
    (colour: string) => fill(star(5, 44, 21), colour),
    (colour: string) => fill('M0 38Q-52 0 -40 -28Q-20 -48 0 -22Q20 -48 40 -28Q52 0 0 38Z', colour),
    (colour: string) => circle(0, 0, 26, colour),
    (colour: string) => fill(star(4, 46, 12), colour),
  ];
  // Little ones go where there is most room left.
  const taken = places.map(({ x, y, size }) => ({ x, y, r: size * 0.56 }));
  // Each of up to eleven tries 60 random spots and keeps the one farthest from everything taken.
  // Under 62 of room it is left out; otherwise it joins `taken`, so the next ones keep away from
  // it too.
  const fillers = times(11, (index) => {
    const spots = Array.from({ length: 60 }, () => ({
      x: random.between(70, width - 70),
      y: random.between(70, height - 70),
    }));
    const room = (spot: { x: number; y: number }) =>
      Math.min(...taken.map(({ x, y, r }) => Math.hypot(spot.x - x, spot.y - y) - r));
    const best = spots.sort((one, other) => room(other) - room(one))[0]!;
    if (room(best) < 62) return '';
    taken.push({ ...best, r: 52 });
    const drawn = small[index % small.length]!(random.pick(visible(tones, '#FFFFFF')));
    // Nothing is scaled here; the 1.6 only makes the rim thinner, 48 / 1.6 = 30, of which 15
    // shows.
    return place({ ...best, turn: random.between(-20, 20) }, onRim(drawn, 1.6), drawn);
  });
  // The fillers go below, so a sticker covers them should they meet.
  return (
    fillers +
    stickers
      .map((sticker, index) =>
        place(
          { x: places[index]!.x, y: places[index]!.y, turn: [-5, 4, -3, 6, 3][index] },
          sticker,
        ),
      )
      .join('')
  );
}
