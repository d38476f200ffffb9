import { inEveryLanguage } from './wording';

/** In small letters, with blanks around words, also between Latin and Chinese ones: T恤, T 恤. */
const plain = (text: string) =>
  ` ${text
    .toLowerCase()
    .replace(/[^\p{L}\p{N}]+/gu, ' ')
    .replace(/(?<=\p{Script=Han})(?=[a-z\d])|(?<=[a-z\d])(?=\p{Script=Han})/gu, ' ')} `;

const known = new Map<string, string>();
/** Each search goes through the same texts, and there are many. */
function inAllForms(text: string): string {
  const forms = known.get(text) ?? inEveryLanguage(text).map(plain).join('');
  known.set(text, forms);
  return forms;
}

const segmenter = new Intl.Segmenter('zh', { granularity: 'word' });
const FILLERS = new Set(['的', 'a', 'an', 'the', 'and', 'for', 'of', 'on', 'with']);

/** What somebody looks for. Of a Latin word the beginning has to be right, and a plural is fine. */
function wordsOf(q: string): string[] {
  const words = [...segmenter.segment(plain(q))]
    .map(({ segment }) => segment.trim())
    .filter(Boolean);
  const telling = words.filter((word) => !FILLERS.has(word));
  return (telling.length ? telling : words).map((word) =>
    /^[a-z\d]/.test(word) ? ` ${word.replace(/(?<=..[^s])s$/, '')}` : word,
  );
}

/** Tells of texts whether together they have, in whatever language, every word of `q`. */
export function finderFor(q: string) {
  const words = wordsOf(q);
  return (...texts: (string | null | undefined)[]): boolean => {
    const all = texts.map((text) => (text ? inAllForms(text) : '')).join('');
    return words.length > 0 && words.every((word) => all.includes(word));
  };
}
