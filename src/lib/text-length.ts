/**
 * A schema's limit that counts what text fields count, UTF-16 units; the library's own one does not:
 * z.string().trim().refine(isUpTo(20), …)
 */
export const isUpTo = (limit: number) => (text: string) => text.length <= limit;

const JOINER = 0x200d;

/** At most so many UTF-16 units from the start, without half an emoji at the end. */
export function cutText(text: string, limit: number): string {
  let end = Math.min(text.length, limit);
  while (end > 0 && end < text.length && isInsideCharacter(text, end)) end -= 1;
  return text.slice(0, end);
}

function isInsideCharacter(text: string, index: number): boolean {
  const next = text.codePointAt(index) ?? 0;
  if (isBetween(next, 0xdc00, 0xdfff)) return true;
  // Accents, variations, skin tones and joined emoji belong to what stands before them.
  return (
    next === JOINER ||
    text.charCodeAt(index - 1) === JOINER ||
    isBetween(next, 0x0300, 0x036f) ||
    isBetween(next, 0xfe00, 0xfe0f) ||
    next === 0x20e3 ||
    isBetween(next, 0x1f3fb, 0x1f3ff) ||
    isBetween(next, 0xe0020, 0xe007f) ||
    (isFlagLetter(next) && flagLettersBefore(text, index) % 2 === 1)
  );
}

/** Two of these letters make one flag. */
function isFlagLetter(codePoint: number | undefined): boolean {
  return isBetween(codePoint ?? 0, 0x1f1e6, 0x1f1ff);
}

function flagLettersBefore(text: string, index: number): number {
  let count = 0;
  while (index >= 2 * (count + 1) && isFlagLetter(text.codePointAt(index - 2 * (count + 1)))) {
    count += 1;
  }
  return count;
}

function isBetween(value: number, lowest: number, highest: number): boolean {
  return value >= lowest && value <= highest;
}
