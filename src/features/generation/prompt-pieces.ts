const MARKS = '，。！？、；：,.!?;:';
const WORD = new RegExp(`\\n\\s*|[^\\s${MARKS}]*[${MARKS}]*[^\\S\\n]*`, 'g');
const FIRST_MARKS = new RegExp(`^[${MARKS}]+`);
const CHINESE = /[\u3400-\u9fff]/;
const PAIR = new RegExp(`[^\\s${MARKS}]{1,2}[${MARKS}]*\\s*|.+`, 'gsu');

/**
 * A text in pieces between which a row may break: words, and two characters of Chinese. Marks and
 * spaces stay with what is before them, since no row should begin with them.
 */
export const cutPromptText = (text: string): string[] =>
  (text.match(WORD) ?? [])
    .filter(Boolean)
    .flatMap((piece) => (CHINESE.test(piece) ? (piece.match(PAIR) ?? []) : piece));

/** The marks that a text begins with. They belong to what stands before the text. */
export const firstMarks = (text: string): string => text.match(FIRST_MARKS)?.[0] ?? '';
