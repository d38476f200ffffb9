/** Old web views have no segmenter; the pattern cuts as well as a pattern can. */
function cutter(granularity: 'word' | 'grapheme', pattern: RegExp): (text: string) => string[] {
  if (!('Segmenter' in Intl)) return (text) => text.match(pattern) ?? [];
  const segmenter = new Intl.Segmenter('zh', { granularity });
  return (text) => Array.from(segmenter.segment(text), ({ segment }) => segment);
}
const wordsOf = cutter('word', /\p{Script=Han}|\s+|[^\s\p{Script=Han}]+/gu);
const lettersOf = cutter('grapheme', /.(?:\p{M}|\u200d.)*/gsu);

const NEVER_FIRST = /^[，。！？、；：…～~”’」』）)\]》,.!?;:%]/;
const NEVER_LAST = /[“‘「『（([《]$/;
const GOOD_END = /[，。！？、；：…,.!?;:]$/;
/** More than the emptiest line costs, so that fewer lines always win. */
const COST_OF_LINE = 1e4;
const COST_OF_BREAK_IN_PHRASE = 16;
const LINE_HEIGHT = 1.16;
const SMALLEST = 12;
/** How much smaller a text may get, if its lines then end where its phrases do. */
const SIZES_FOR_PHRASES = [0.93, 0.87, 0.81];

/** What stays together on a line: words with the marks that belong to them. */
function piecesOf(text: string): string[] {
  const pieces: string[] = [];
  for (const word of wordsOf(text)) {
    const last = pieces[pieces.length - 1];
    const belongs = last !== undefined && (NEVER_FIRST.test(word) || NEVER_LAST.test(last));
    if (belongs) pieces[pieces.length - 1] = last + word;
    else pieces.push(word);
  }
  return pieces;
}

/** How much room is left on a line, in letters; less than nothing if it is too long. */
type Free = (line: string) => number;

/** The fewest lines that a paragraph takes, as even as they can be; null if a word is too wide. */
function breakParagraph(pieces: string[], isFree: Free): string[] | null {
  const best: ({ cost: number; lines: string[] } | undefined)[] = [{ cost: 0, lines: [] }];
  for (let end = 1; end <= pieces.length; end += 1) {
    for (let start = end - 1; start >= 0; start -= 1) {
      const line = pieces.slice(start, end).join('').trim();
      const free = isFree(line);
      if (free < 0) break;
      const before = best[start];
      if (!before) continue;
      const endsWell = end === pieces.length || GOOD_END.test(line);
      const cost =
        before.cost + COST_OF_LINE + free ** 2 + (endsWell ? 0 : COST_OF_BREAK_IN_PHRASE);
      if (cost < (best[end]?.cost ?? Infinity))
        best[end] = { cost, lines: [...before.lines, line] };
    }
  }
  const found = best[pieces.length]?.lines;
  return found?.length === 0 ? [''] : (found ?? null);
}

/** For what has no place to break, such as a long row of letters. */
function breakAnywhere(text: string, isFree: Free): string[] {
  const lines: string[] = [];
  let line = '';
  for (const letter of lettersOf(text)) {
    if (line && isFree(line + letter) < 0) {
      lines.push(line);
      line = letter.trimStart();
    } else line += letter;
  }
  return [...lines, line];
}

export type Room = {
  width: number;
  height: number;
  /** The size of a short text. */
  largest: number;
  /** The CSS font of a size. */
  font: (size: number) => string;
};
type Fitted = { size: number; lines: string[] };

/** A canvas, or whatever else knows how wide a text becomes. */
type Ruler = { font: string; measureText: (text: string) => { width: number } };

/** The largest size at which a text fits into its place, and its lines. */
export function fitWords(
  context: Ruler,
  text: string,
  { width, height, largest, font }: Room,
): Fitted & { lineHeight: number } {
  const paragraphs = text
    .split('\n')
    .map((paragraph) => ({ paragraph, pieces: piecesOf(paragraph) }));
  // Letters grow evenly, so each line is measured once and not at every size.
  const measured = new Map<string, number>();
  context.font = font(largest);
  const widthOf = (line: string) => {
    const known = measured.get(line) ?? context.measureText(line).width / largest;
    measured.set(line, known);
    return known;
  };

  const linesAt = (size: number, mayCut: boolean): string[] | null => {
    const isFree: Free = (line) => width / size - widthOf(line);
    const lines: string[] = [];
    for (const { paragraph, pieces } of paragraphs) {
      const broken =
        breakParagraph(pieces, isFree) ?? (mayCut ? breakAnywhere(paragraph, isFree) : null);
      if (!broken) return null;
      lines.push(...broken);
    }
    return lines.length * size * LINE_HEIGHT <= height ? lines : null;
  };

  const largestFit = (mayCut: boolean): Fitted | null => {
    let best: Fitted | null = null;
    let [low, high] = [SMALLEST, largest];
    for (let size = high; high - low > 1; size = (low + high) / 2) {
      const lines = linesAt(size, mayCut);
      if (!lines) high = size;
      else {
        best = { size, lines };
        low = size;
      }
    }
    return best;
  };

  const whole = largestFit(false);
  // A word that would make everything tiny is cut instead.
  const isTiny = !whole || whole.size < largest / 4;
  const found = (isTiny && largestFit(true)) || whole;
  if (!found) return { size: SMALLEST, lines: text.split('\n'), lineHeight: SMALLEST };

  const cutPhrases = ({ lines }: Fitted) =>
    lines.slice(0, -1).filter((line) => !GOOD_END.test(line)).length;
  let best = found;
  for (const share of cutPhrases(found) > 0 ? SIZES_FOR_PHRASES : []) {
    const size = found.size * share;
    const lines = linesAt(size, false);
    if (lines && cutPhrases({ size, lines }) < cutPhrases(best)) best = { size, lines };
  }
  return { ...best, lineHeight: best.size * LINE_HEIGHT };
}
