/**
 * Letters drawn with one stroke, for the small words of the styles, beside Chinese ones of the same
 * weight. What people write themselves is set in `type.ts`, which knows every letter.
 */
import { fill, line, place } from './svg';
import { fontOf, isChinese } from './type';

/** Width, then the strokes on a height of 100. */
const LATIN: Record<string, [width: number, strokes: string]> = {
  A: [76, 'M0 100 38 0 76 100M15 64H61'],
  B: [62, 'M0 0V100H35A27 27 0 0 0 35 46H0M0 0H31A23 23 0 0 1 31 46'],
  C: [72, 'M72 20A42 50 0 1 0 72 80'],
  D: [70, 'M0 0V100H24A46 50 0 0 0 24 0Z'],
  E: [54, 'M54 0H0V100H54M0 48H46'],
  F: [52, 'M52 0H0V100M0 50H44'],
  G: [80, 'M72 20A42 50 0 1 0 80 56H48'],
  H: [66, 'M0 0V100M66 0V100M0 50H66'],
  I: [0, 'M0 0V100'],
  J: [44, 'M44 0V72A22 28 0 0 1 0 72'],
  K: [62, 'M0 0V100M60 0 0 58M20 42 62 100'],
  L: [50, 'M0 0V100H50'],
  M: [86, 'M0 100V0L43 66 86 0V100'],
  N: [68, 'M0 100V0L68 100V0'],
  O: [84, 'M42 0A42 50 0 1 0 42 100A42 50 0 1 0 42 0Z'],
  P: [59, 'M0 100V0H32A27 27 0 0 1 32 54H0'],
  Q: [84, 'M42 0A42 50 0 1 0 42 100A42 50 0 1 0 42 0ZM52 72 82 104'],
  R: [60, 'M0 100V0H32A27 27 0 0 1 32 54H0M32 54 60 100'],
  S: [
    58,
    'M55 18C50 5 40 0 30 0 14 0 4 10 4 24 4 38 16 44 30 49 46 54 58 60 58 75 58 90 46 100 30 100 14 100 4 92 0 80',
  ],
  T: [66, 'M0 0H66M33 0V100'],
  U: [66, 'M0 0V67A33 33 0 0 0 66 67V0'],
  V: [72, 'M0 0 36 100 72 0'],
  W: [104, 'M0 0 26 100 52 20 78 100 104 0'],
  X: [68, 'M0 0 68 100M68 0 0 100'],
  Y: [68, 'M0 0 34 50 68 0M34 50V100'],
  Z: [62, 'M0 0H62L0 100H62'],
  0: [64, 'M32 0A32 50 0 1 0 32 100A32 50 0 1 0 32 0Z'],
  1: [22, 'M0 18 22 0V100'],
  2: [58, 'M2 28A28 28 0 1 1 50 46L0 100H58'],
  3: [58, 'M4 0H54L26 38A31 31 0 1 1 0 82'],
  4: [62, 'M46 100V0L0 70H62'],
  5: [58, 'M52 0H10L4 44A31 31 0 1 1 0 82'],
  6: [60, 'M44 0 8 52M30 40A30 30 0 1 0 30.1 40Z'],
  7: [58, 'M0 0H58L20 100'],
  8: [60, 'M30 0A24 24 0 1 0 30.1 0ZM30 46A28 27 0 1 0 30.1 46Z'],
  9: [60, 'M16 100 52 48M30 0A30 30 0 1 0 30.1 0Z'],
  '.': [0, 'M0 98V100'],
  '!': [0, 'M0 0V70M0 98V100'],
  '-': [30, 'M0 52H30'],
  '&': [74, 'M74 100 18 34A19 19 0 1 1 50 26Q44 42 16 54A25 25 0 1 0 66 66'],
  ' ': [34, ''],
};

/** A Chinese letter that fills a box of 100; they are a little smaller than the square they own. */
function outline(letter: string, isHeavy: boolean): string {
  const glyph = fontOf(isHeavy ? 'black' : 'medium').charToGlyph(letter);
  if (!glyph.unicode) throw new Error(`The font has no letter "${letter}"`);
  const size = 100 / 0.96;
  // The square reaches from 0.12 below the line that letters stand on to 0.88 above it.
  const { commands } = glyph.getPath((100 - size) / 2, 50 + size * 0.38, size);
  // The package's own text of a path has holes where a number is all but 0.
  return commands
    .map(({ type, ...numbers }) => {
      const { x1, y1, x2, y2, x, y } = numbers;
      const used = [x1, y1, x2, y2, x, y].filter((value) => value !== undefined);
      return type + used.map((value) => value.toFixed(1)).join(' ');
    })
    .join('');
}

type Look = {
  /** Height of the letters. */
  size: number;
  colour: string;
  /** Stroke width as a share of the height. */
  weight?: number;
  /** Space between letters as a share of the height. */
  spacing?: number;
  /** Square ends look like cut lettering, round ones like a marker. */
  square?: boolean;
  anchor?: 'start' | 'middle' | 'end';
};

const widthOf = (letter: string) => (isChinese(letter) ? 100 : (LATIN[letter]?.[0] ?? 0));

export function wordWidth(
  word: string,
  { size, weight = 0.14, spacing = 0.12 }: Omit<Look, 'colour'>,
) {
  const letters = [...word];
  const inner = letters.reduce((sum, letter) => sum + widthOf(letter) / 100 + weight, 0);
  return (inner + (letters.length - 1) * spacing) * size;
}

/** `x`, `y` is the top of the word at its anchor. Letters that do not exist are an error of ours. */
export function lettering(word: string, x: number, y: number, look: Look): string {
  const { size, colour, weight = 0.14, spacing = 0.12, square = false, anchor = 'middle' } = look;
  const share = { start: 0, middle: 0.5, end: 1 }[anchor];
  let left = x - wordWidth(word, look) * share;
  return [...word]
    .map((letter) => {
      const start = left + (weight / 2) * size;
      left += (widthOf(letter) / 100 + weight + spacing) * size;
      if (isChinese(letter)) {
        return place(
          { x: start, y, scale: size / 100 },
          fill(outline(letter, weight > 0.11), colour),
        );
      }
      const strokes = LATIN[letter]?.[1];
      if (strokes === undefined) throw new Error(`No strokes for "${letter}"`);
      if (!strokes) return '';
      // The stroke stays inside the given height.
      const transform = `scale(1 ${Math.round((1 - weight) * 1000) / 1000})`;
      return place(
        { x: start, y: y + (weight / 2) * size, scale: size / 100 },
        line(strokes, colour, weight * 100, {
          transform,
          ...(square ? { strokeLinecap: 'square', strokeLinejoin: 'miter' } : undefined),
        }),
      );
    })
    .join('');
}
