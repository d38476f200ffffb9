/** The part of Markdown in which the legal documents are written. */
export type Block =
  | { type: 'divider' }
  | { type: 'heading'; level: number; text: string; anchor: string }
  | { type: 'quote'; text: string }
  | { type: 'table'; header: string[]; rows: string[][] }
  | { type: 'item'; marker: 'bullet' | number; text: string }
  | { type: 'paragraph'; text: string };

export type Piece =
  | { type: 'text' | 'bold' | 'italic' | 'code'; text: string }
  | { type: 'link'; text: string; target: string };

const DIVIDER = /^(-{3,}|\*{3,}|_{3,})$/;
/**
 * Tested on the line as it stands, not trimmed: an indented "# T" is a paragraph, as are "#T" and
 * a line with five marks.
 */
const HEADING = /^(#{1,4})\s+(.*)$/;
const QUOTE = /^\s*> /;
const TABLE_ROW = /^\|.*\|$/;
const BULLET = /^[-*]\s/;
const NUMBERED = /^\d+\.\s+(.*)$/;

const isTableRow = (line: string) => TABLE_ROW.test(line.trim());

/**
 * Each pass of the loop takes one line, or a whole run of quote or table lines. A line that fits
 * no other kind becomes a paragraph of its own, so neighbouring lines are not joined. Empty
 * content gives no blocks.
 */
export function parseMarkdown(content: string): Block[] {
  const lines = content.split(/\r?\n/);
  const blocks: Block[] = [];
  // Numbered by their order since the last break, whatever numbers the text has.
  let count = 0;

  /** The line at `start` and those after it that are of the same kind. */
  const runFrom = (start: number, belongs: (line: string) => boolean) => {
    // The result is -1 when the run reaches the last line, and the slice then goes to the end. The
    // line at `start` is not tested, so a run has at least one line.
    const end = lines.findIndex((line, index) => index > start && !belongs(line));
    return lines.slice(start, end < 0 ? undefined : end);
  };

  for (let index = 0; index < lines.length; index += 1) {
    const line = lines[index] ?? '';
    const trimmed = line.trim();
    const heading = HEADING.exec(line);
    const numbered = NUMBERED.exec(trimmed);
    if (!trimmed) {
      // Bullets and paragraphs start the count afresh too; dividers, headings, quotes and tables
      // leave it as it is.
      count = 0;
    } else if (DIVIDER.test(trimmed)) {
      blocks.push({ type: 'divider' });
    } else if (heading) {
      const [, marks = '', text = ''] = heading;
      blocks.push({ type: 'heading', level: marks.length, text, anchor: anchorOf(text) });
    } else if (QUOTE.test(line)) {
      const run = runFrom(index, (next) => QUOTE.test(next));
      blocks.push({ type: 'quote', text: run.map((each) => each.replace(QUOTE, '')).join('\n') });
      index += run.length - 1;
    } else if (isTableRow(line)) {
      const run = runFrom(index, isTableRow);
      // Separators are dropped wherever they stand, and the first row left is the header. A run of
      // separators alone leaves no header and so no block, but its lines are still passed over.
      const [header, ...rows] = run.map(cellsOf).filter((cells) => !isSeparator(cells));
      if (header) blocks.push({ type: 'table', header, rows });
      index += run.length - 1;
    } else if (BULLET.test(trimmed)) {
      count = 0;
      blocks.push({ type: 'item', marker: 'bullet', text: trimmed.slice(2) });
    } else if (numbered) {
      count += 1;
      blocks.push({ type: 'item', marker: count, text: numbered[1] ?? '' });
    } else {
      count = 0;
      blocks.push({ type: 'paragraph', text: line });
    }
  }
  return blocks;
}

/**
 * The slice takes off the outer bars, which would otherwise add an empty cell at both ends.
 */
const cellsOf = (row: string) =>
  row
    .trim()
    .slice(1, -1)
    .split('|')
    .map((cell) => cell.trim());

const isSeparator = (cells: string[]) => cells.every((cell) => /^[-:]+$/.test(cell));

/** What a link to a heading says after its "#". */
const anchorOf = (heading: string) =>
  parseInline(heading)
    .map(({ text }) => text)
    .join('')
    .trim()
    .toLowerCase()
    .replace(/\s+/g, '-');

/**
 * parseInline reads the groups by their order: label, target, bold, italic, code. matchAll needs
 * the g flag, and works on a copy, so no position is left over for the next text.
 */
const INLINE = /\[([^\]]+)\]\(([^)]+)\)|\*\*([^*]+)\*\*|\*([^*]+)\*|`([^`]+)`/g;

/** Forms do not nest, and marks that complete none stay as they are. */
export function parseInline(text: string): Piece[] {
  const pieces: Piece[] = [];
  // Where the last form stopped. In "a **b** *c*" bold takes 2 to 7, so "a " goes before it, and
  // the space at 7 becomes a text of its own.
  let end = 0;
  for (const match of text.matchAll(INLINE)) {
    if (match.index > end) pieces.push({ type: 'text', text: text.slice(end, match.index) });
    end = match.index + match[0].length;
    const [, label, target, bold, italic, code] = match;
    if (label && target) pieces.push({ type: 'link', text: label, target });
    else if (bold) pieces.push({ type: 'bold', text: bold });
    else if (italic) pieces.push({ type: 'italic', text: italic });
    else if (code) pieces.push({ type: 'code', text: code });
  }
  // A text without any form comes back whole as one piece, and an empty text as no pieces.
  if (end < text.length) pieces.push({ type: 'text', text: text.slice(end) });
  return pieces;
}
