import { bilingual, inEveryLanguage } from '../core/wording';
import type { Series } from './series';

const AT_ONCE = 5;
const LAST_ONES = bilingual('只剩这几句了', 'These are the last ones');
const NOTHING_LEFT = bilingual(
  '都写完了，换个说法再试',
  'All used up. Change something and try again.',
);

export type Wish = {
  mood: string;
  /** What the user wants to laugh about, in their own words. */
  about: string;
  withEmoji: boolean;
  /** Texts that were shown before. */
  exclude: string[];
  /** Moves on with each wish, so that the same one brings something new. */
  turn: number;
};

/** Of what the user wrote, the first words, as many as a meme can be read with. */
export const LONGEST_SUBJECT = 30;
/** What would read badly with more text behind it, and at the end of a phrase that was cut. */
const FULL_STOP = /[\s.,;:。，；：]+$/;
const LOOSE_END =
  /(\s(and|or|but|the|an?|my|your|of|to|in|on|at|for|with|that)|[\s.,;:。，；：])+$/i;
const segmenter = new Intl.Segmenter('zh', { granularity: 'word' });
function firstWords(text: string): string {
  let start = '';
  for (const { segment } of segmenter.segment(text)) {
    if (start.length + segment.length > LONGEST_SUBJECT) break;
    start += segment;
  }
  const end = start === text ? FULL_STOP : LOOSE_END;
  return start.trim().replace(end, '') || text.slice(0, LONGEST_SUBJECT);
}

/** Stands in for the language model: takes lines that were written before, in the user's language. */
export function generate(
  { lines: groups = [], templates, usualSubject = '' }: Series,
  { mood, about, withEmoji, exclude, turn }: Wish,
  wording: (text: string) => string,
) {
  const wanted = groups.filter((group) => inEveryLanguage(group.mood).includes(mood));
  const all = (wanted.length > 0 ? wanted : groups).flatMap((group) =>
    group.lines.map((line) => ({ ...group, parts: line.map(wording) })),
  );
  const start = (turn * AT_ONCE) % Math.max(all.length, 1);
  const turned = [...all.slice(start), ...all.slice(0, start)];
  // What the user wrote about should be heard of first.
  const isAbout = ({ parts }: (typeof all)[number]) => parts.join().includes('{about}');
  const sorted = about
    ? [...turned.filter(isAbout), ...turned.filter((line) => !isAbout(line))]
    : turned;

  const keys = templates[0]?.slots.map(({ key }) => key) ?? [];
  const subject = firstWords(about || wording(usualSubject));
  const fresh = sorted
    .map((line) => {
      const texts = line.parts.map((part) =>
        capitalised(part.replaceAll('{about}', () => subject)),
      );
      if (withEmoji && line.emoji) texts[texts.length - 1] += ` ${line.emoji}`;
      return {
        display: texts.join(' / '),
        slots: Object.fromEntries(keys.map((key, place) => [key, texts[place] ?? ''])),
        meta: line.mood ? { origin: wording(line.mood) } : undefined,
      };
    })
    .filter(({ display }) => !exclude.includes(display));
  return {
    candidates: fresh
      .slice(0, AT_ONCE)
      .map((line, index) => ({ id: `line-${turn}-${index}`, ...line })),
    message: fresh.length === 0 ? NOTHING_LEFT : fresh.length <= AT_ONCE ? LAST_ONES : undefined,
  };
}

/** An English line may begin with what the user wrote, or with "work". */
const capitalised = (text: string) => text.charAt(0).toUpperCase() + text.slice(1);
