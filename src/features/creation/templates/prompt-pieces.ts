const MARKS = '，。！？、；：,.!?;:';
const WORD = new RegExp(`\\n\\s*|[^\\s${MARKS}]*[${MARKS}]*[^\\S\\n]*`, 'g');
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
