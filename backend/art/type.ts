/** Words set in real typefaces, as outlines: they look the same on machines without fonts. */
import { readFileSync } from 'node:fs';

import { parse, type Font } from 'opentype.js';

import { fitWords } from '../meme/drawing/words';
import { el, fill, place } from './svg';

/** The files of each face. What the first one lacks comes from the next. */
const FACES = {
  /** Narrow and loud, for posters. */
  poster: ['anton', 'black'],
  black: ['black'],
  text: ['medium'],
  /** As if written with a fat marker. */
  marker: ['kuaile', 'black'],
} as const;
export type Face = keyof typeof FACES;

const FILES = {
  anton: ['@fontsource/anton/files/anton-latin-400-normal.woff', 1.02],
  black: ['@expo-google-fonts/noto-sans-sc/900Black/NotoSansSC_900Black.ttf', 1],
  medium: ['@expo-google-fonts/noto-sans-sc/500Medium/NotoSansSC_500Medium.ttf', 1],
  kuaile: ['@fontsource/zcool-kuaile/files/zcool-kuaile-chinese-simplified-400-normal.woff', 1.08],
} as const satisfies Record<string, readonly [path: string, scale: number]>;

const fonts = new Map<string, Font>();
export function fontOf(name: keyof typeof FILES): Font {
  // Reads letters only when they are asked for, which saves a second.
  const known =
    fonts.get(name) ?? parse(readFileSync(require.resolve(FILES[name][0])), { lowMemory: true });
  fonts.set(name, known);
  return known;
}

type Letter = { d: string; advance: number; box: readonly [number, number, number, number] };
const letters = new Map<string, Letter | undefined>();

/** One letter at a size of 100, standing on y = 0; nothing if no file of the face has it. */
function letterOf(letter: string, face: Face): Letter | undefined {
  const key = face + letter;
  if (!letters.has(key)) letters.set(key, readLetter(letter, face));
  return letters.get(key);
}

function readLetter(letter: string, face: Face): Letter | undefined {
  for (const name of FACES[face]) {
    const font = fontOf(name);
    const glyph = font.charToGlyph(letter);
    if (!glyph.index) continue;
    const size = 100 * FILES[name][1];
    const { commands } = glyph.getPath(0, 0, size);
    const xs = commands.flatMap(({ x }) => x ?? []);
    const ys = commands.flatMap(({ y }) => y ?? []);
    // The package's own text of a path has holes where a number is all but 0.
    const d = commands
      .map(({ type, x1, y1, x2, y2, x, y }) => {
        const used = [x1, y1, x2, y2, x, y].filter((value) => value !== undefined);
        return type + used.map((value) => value.toFixed(1)).join(' ');
      })
      .join('');
    const box = xs.length
      ? ([Math.min(...xs), Math.min(...ys), Math.max(...xs), Math.max(...ys)] as const)
      : ([0, 0, 0, 0] as const);
    return { d, advance: ((glyph.advanceWidth ?? 0) * size) / font.unitsPerEm, box };
  }
  return undefined;
}

/** What can be set of a text, without emojis and the like; other spaces become plain ones. */
export const settable = (text: string): string =>
  [...text.replace(/\s+/g, ' ').trim()]
    .filter((letter) => letterOf(letter, 'black'))
    .join('')
    .replace(/ +/g, ' ')
    .trim();

export const isChinese = (text: string) => /\p{Script=Han}/u.test(text);

type Row = {
  /** Draws around the middle of what is inked, at the size. */
  draw: (x: number, y: number, size: number, colour: string, rim?: number) => string;
  /** Of what is inked, at a size of 1. */
  width: number;
  height: number;
  /** How far the middle of the ink lies above the line that the letters stand on. */
  middle: number;
};

/** One row of letters. `spacing` is a share of the size. */
export function row(text: string, face: Face, spacing = 0): Row {
  let x = 0;
  const shapes: string[] = [];
  let [left, top, right, bottom] = [Infinity, Infinity, -Infinity, -Infinity];
  for (const one of text) {
    const letter = letterOf(one, face);
    if (!letter) continue;
    const { d, advance, box } = letter;
    if (d) {
      shapes.push(place({ x }, el('path', { d })));
      left = Math.min(left, x + box[0]);
      right = Math.max(right, x + box[2]);
      top = Math.min(top, box[1]);
      bottom = Math.max(bottom, box[3]);
    }
    x += advance + spacing * 100;
  }
  if (!shapes.length) return { draw: () => '', width: 0, height: 0, middle: 0 };
  const centre = { x: -(left + right) / 2, y: -(top + bottom) / 2 };
  return {
    draw: (atX, atY, size, colour, rim = 0) =>
      place(
        { x: atX, y: atY },
        el(
          'g',
          {
            transform: `scale(${(size / 100).toFixed(4)})`,
            fill: colour,
            ...(rim && {
              stroke: colour,
              strokeWidth: (rim * 100) / size,
              strokeLinejoin: 'round',
            }),
          },
          place(centre, ...shapes),
        ),
      ),
    width: (right - left) / 100,
    height: (bottom - top) / 100,
    middle: centre.y / 100,
  };
}

type Box = { x: number; y: number; width: number; height: number };
type Look = {
  face: Face;
  colour: string;
  /** The size of a short text. */
  largest: number;
  align?: 'start' | 'middle';
  /** Where the lines stand in a box that is higher than they are. */
  stand?: 'top' | 'middle';
};

/** A text in lines of one size, as large as its box allows. */
export function paragraph(text: string, box: Box, look: Look) {
  const { x, y, width, height } = box;
  const { face, colour, largest, align = 'middle', stand = 'middle' } = look;
  const measureText = (line: string) => ({ width: row(line, face).width * largest });
  const room = { width, height, largest, font: String };
  const { size, lines, lineHeight } = fitWords({ font: '', measureText }, text, room);
  const high = lines.length * lineHeight;
  const top = stand === 'top' ? y : y + (height - high) / 2;
  const markup = lines
    .map((line, index) => {
      const set = row(line, face);
      const middle = align === 'middle' ? x + width / 2 : x + (set.width * size) / 2;
      // All lines stand alike, whichever letters they have.
      const foot = top + (index + 0.5) * lineHeight + size * (isChinese(text) ? 0.38 : 0.35);
      return set.draw(middle, foot - set.middle * size, size, colour);
    })
    .join('');
  return { markup, size, top, height: high, lines };
}

const segmenter = new Intl.Segmenter('zh', { granularity: 'word' });
const isMark = (text: string) => /^[^\p{L}\p{N}]+$/u.test(text);

/** Words with the marks and spaces that follow them. */
function wordsOf(text: string): string[] {
  const words: string[] = [];
  for (const { segment } of segmenter.segment(text)) {
    if (words.length && isMark(segment)) words[words.length - 1] += segment;
    else words.push(segment);
  }
  return words;
}

/** Longer texts are broken greedily, for they have too many ways. */
const MOST_WORDS = 13;

/** Every way to spread words over a number of lines. */
function* waysToBreak(words: string[], count: number): Generator<string[]> {
  if (count === 1) {
    yield [words.join('')];
    return;
  }
  for (let end = 1; end <= words.length - count + 1; end += 1) {
    for (const rest of waysToBreak(words.slice(end), count - 1))
      yield [words.slice(0, end).join(''), ...rest];
  }
}

/** Pairs of neighbours become one word, until there are few enough. */
function joined(words: string[]): string[] {
  if (words.length <= MOST_WORDS) return words;
  const pairs = words.flatMap((word, index) =>
    index % 2 ? [] : [word + (words[index + 1] ?? '')],
  );
  return joined(pairs);
}

const LEAD = 0.13;
const MOST_LINES = 6;
/** Poster lines need no commas at their ends. */
const trimmed = (line: string) => line.trim().replace(/[，。、；：,;]$/u, '');

/**
 * Lines of different sizes that are all as wide as the box, as on a poster. Of all ways to break the
 * text, the one is taken that fills the box best, with lines that differ little and end where its
 * phrases do.
 */
export function lockup(text: string, box: Box, face: Face) {
  const shown = isChinese(text) ? text : text.toUpperCase();
  const letters = [...shown];
  const isShort = isChinese(text) && letters.length < 5;
  const words = joined(isShort ? letters : wordsOf(shown));
  const widths = new Map<string, Row>();
  const rowOf = (line: string) => {
    const known = widths.get(line) ?? row(line, face);
    widths.set(line, known);
    return known;
  };
  let best: { score: number; lines: string[] } | undefined;
  for (let count = 1; count <= Math.min(words.length, MOST_LINES); count += 1) {
    for (const way of waysToBreak(words, count)) {
      const lines = way.map(trimmed).filter(Boolean);
      const { sizes, whole } = sizesOf(lines.map(rowOf), box);
      const shrink = Math.min(1, box.height / whole);
      const ink = lines.reduce((sum, line, index) => {
        const { width, height } = rowOf(line);
        return sum + width * height * (sizes[index]! * shrink) ** 2;
      }, 0);
      const uneven = Math.max(...sizes) / Math.min(...sizes) - 1;
      const cutPhrases = lines.filter((line) =>
        /[，。、；：,;!?！？]/u.test(line.slice(0, -1)),
      ).length;
      const score =
        ink / (box.width * box.height) - uneven * (isShort ? 1 : 0.16) - cutPhrases * 0.2;
      if (!best || score > best.score) best = { score, lines };
    }
  }
  const rows = (best?.lines ?? []).map(rowOf);
  const { sizes, whole, lead } = sizesOf(rows, box);
  const shrink = Math.min(1, box.height / (whole || 1));
  const top = box.y + (box.height - whole * shrink) / 2;
  return {
    top,
    height: whole * shrink,
    /** `aside` moves all of it to the right and down, as the shadow of another. */
    draw(colour: string, { aside = 0, rim = 0 } = {}): string {
      let y = top;
      return rows
        .map((line, index) => {
          const size = sizes[index]! * shrink;
          const middle = y + (line.height * size) / 2;
          y += line.height * size + lead * shrink;
          return line.draw(box.x + box.width / 2 + aside, middle + aside, size, colour, rim);
        })
        .join('');
    },
  };
}

/** What makes each row as wide as the box, though none much taller than a part of it. */
function sizesOf(rows: Row[], box: Box) {
  const tallest = box.height * 0.7;
  const sizes = rows.map(({ width, height }) => Math.min(box.width / width, tallest / height));
  const heights = rows.map(({ height }, index) => height * sizes[index]!);
  const lead = rows.length ? LEAD * Math.min(...heights) : 0;
  const whole = heights.reduce((sum, height) => sum + height, 0) + lead * (rows.length - 1);
  return { sizes, lead, whole };
}

/** Two lines of about the same length, between words where there are any. */
export function halves(text: string): string[] {
  const uneven = (lines: string[]) =>
    Math.abs(row(lines[0]!, 'black').width - row(lines[1]!, 'black').width);
  const words = wordsOf(text);
  const ways = [...waysToBreak(words.length > 1 ? words : [...text], 2)];
  return (ways.sort((one, other) => uneven(one) - uneven(other))[0] ?? [text]).map(trimmed);
}

/** Letters along a circle around the origin, above it or, readable as well, below it. */
export function arc(
  text: string,
  {
    radius,
    size,
    face,
    colour,
    spacing = 0.06,
    below = false,
  }: {
    /** Of the line through the middle of the letters. */
    radius: number;
    size: number;
    face: Face;
    colour: string;
    spacing?: number;
    below?: boolean;
  },
): string {
  const set = [...text].map((one) => letterOf(one, face)).filter((letter) => !!letter);
  const whole = arcAngle(text, { radius, size, face, spacing });
  // Letters with and without strokes below the line stand on one circle.
  const rise = (isChinese(text) ? 0.38 : face === 'poster' ? 0.44 : 0.36) * size;
  let turn = -whole / 2;
  return set
    .map(({ d, advance }) => {
      const own = (((advance / 100) * size + spacing * size) / radius) * (180 / Math.PI);
      const angle = turn + own / 2;
      turn += own;
      if (!d) return '';
      const glyph = place(
        { x: (-advance / 200) * size, y: below ? radius + rise : -radius + rise },
        el('g', { transform: `scale(${(size / 100).toFixed(4)})` }, fill(d, colour)),
      );
      return place({ turn: below ? -angle : angle }, glyph);
    })
    .join('');
}

/** How many degrees letters along a circle take. */
export function arcAngle(
  text: string,
  {
    radius,
    size,
    face,
    spacing = 0.06,
  }: { radius: number; size: number; face: Face; spacing?: number },
): number {
  const length = [...text].reduce(
    (sum, one) => sum + (letterOf(one, face)?.advance ?? -spacing * 100) / 100 + spacing,
    0,
  );
  return ((length * size) / radius) * (180 / Math.PI);
}
