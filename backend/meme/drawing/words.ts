const segmenter = new Intl.Segmenter('zh', { granularity: 'word' });

const NEVER_FIRST = /^[，。！？、；：…～~”’」』）)\]》,.!?;:%]/;
const NEVER_LAST = /[“‘「『（([《]$/;
const GOOD_END = /[，。！？、；：…,.!?;:]$/;
/** As long as a line that is empty by 100 letters, so that fewer lines always win. */
const COST_OF_LINE = 1e4;
const COST_OF_BREAK_IN_PHRASE = 16;
const LINE_HEIGHT = 1.16;
/** How much smaller a text may get, if its lines then end where its phrases do. */
const SIZES_FOR_PHRASES = [1, 0.93, 0.87, 0.81];
const SMALLEST = 12;

/** What stays together on a line: words with the marks that belong to them. */
function piecesOf(text: string): string[] {
  const pieces: string[] = [];
  for (const { segment } of segmenter.segment(text)) {
    const last = pieces.at(-1);
    const belongs = last !== undefined && (NEVER_FIRST.test(segment) || NEVER_LAST.test(last));
    if (belongs) pieces[pieces.length - 1] = last + segment;
    else pieces.push(segment);
  }
  return pieces;
}

/** The fewest lines that a paragraph takes, as even as they can be; null if a word is too wide. */
function breakParagraph(text: string, isFree: (line: string) => number): string[] | null {
  const pieces = piecesOf(text);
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
  return found ? (found.length > 0 ? found : ['']) : null;
}

/** Cuts what has no place to break, such as a long row of letters. */
const letterByLetter = (text: string) =>
  Array.from(new Intl.Segmenter('zh').segment(text), ({ segment }) => segment);

function breakAnywhere(text: string, isFree: (line: string) => number): string[] {
  const lines = [''];
  for (const letter of letterByLetter(text)) {
    const longer = lines.at(-1) + letter;
    if (isFree(longer) < 0 && lines.at(-1)) lines.push(letter.trimStart());
    else lines[lines.length - 1] = longer;
  }
  return lines;
}

export type Fitted = { size: number; lines: string[]; lineHeight: number };

/** The largest size at which a text fits into a box, and its lines. `font` gives the CSS font. */
export function fitWords(
  context: CanvasRenderingContext2D,
  text: string,
  { width, height, largest, font }: Room,
): Fitted {
  const paragraphs = text.split('\n');
  const linesAt = (size: number, mayCut: boolean): string[] | null => {
    context.font = font(size);
    const isFree = (line: string) => (width - context.measureText(line).width) / size;
    const lines: string[] = [];
    for (const paragraph of paragraphs) {
      const broken =
        breakParagraph(paragraph, isFree) ?? (mayCut ? breakAnywhere(paragraph, isFree) : null);
      if (!broken) return null;
      lines.push(...broken);
    }
    return lines.length * size * LINE_HEIGHT <= height ? lines : null;
  };
  const largestOf = (mayCut: boolean) => {
    let [low, high] = [SMALLEST, largest];
    let lines = linesAt(high, mayCut);
    if (lines) return { size: high, lines };
    lines = linesAt(low, mayCut);
    while (lines && high - low > 1) {
      const size = (low + high) / 2;
      const fitting = linesAt(size, mayCut);
      if (fitting) [low, lines] = [size, fitting];
      else high = size;
    }
    return lines && { size: low, lines };
  };
  const whole = largestOf(false);
  // A word that would make everything tiny is cut instead.
  const found = whole && whole.size >= largest / 4 ? whole : (largestOf(true) ?? whole);
  const { size, lines } = found
    ? withPhrases(found, linesAt)
    : { size: SMALLEST, lines: paragraphs };
  return { size, lines, lineHeight: size * LINE_HEIGHT };
}

type Broken = { size: number; lines: string[] };

function withPhrases(
  largest: Broken,
  linesAt: (size: number, mayCut: boolean) => string[] | null,
): Broken {
  const cutPhrases = ({ lines }: Broken) =>
    lines.slice(0, -1).filter((line) => !GOOD_END.test(line)).length;
  const others = SIZES_FOR_PHRASES.map((share) => {
    const size = largest.size * share;
    return { size, lines: linesAt(size, false) ?? largest.lines };
  });
  return others.reduce(
    (best, other) => (cutPhrases(other) < cutPhrases(best) ? other : best),
    largest,
  );
}

type Room = { width: number; height: number; largest: number; font: (size: number) => string };
