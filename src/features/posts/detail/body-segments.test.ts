/*
 * Checks which tags of a post become links inside its text and which are added at its end.
 * `written` folds the segments into one string, so that each case reads as a line.
 */
import { resolveDetailBodySegments } from './body-segments';

/** Texts stand as they are, and tags as [what is shown→where it leads]. */
const written = (body: string | null, tags: string[]) =>
  resolveDetailBodySegments(body, tags)
    .map((segment) =>
      segment.type === 'tag' ? `[${segment.value}→${segment.tag}]` : `‹${segment.value}›`,
    )
    .join('');

// In '#new york trip' the longer tag wins and uses up its characters, so `new` counts as unused
// and follows at the end. In '#cat#dog' the second "#" comes after a word character and starts no
// tag.
test.each([
  [
    'Love this #Cat and #cats!',
    ['cat', '#Cats', 'dog'],
    '‹Love this ›[#Cat→cat]‹ and ›[#cats→Cats]‹! ›[#dog→dog]',
  ],
  ['#new york trip', ['new york', 'new'], '[#new york→new york]‹ trip ›[#new→new]'],
  ['#cat#dog', ['cat', 'dog'], '[#cat→cat]‹#dog ›[#dog→dog]'],
  ['a#cat', ['cat'], '‹a#cat ›[#cat→cat]'],
  ['#category', ['cat'], '‹#category ›[#cat→cat]'],
  ['#Cat-lover', ['cat'], '‹#Cat-lover ›[#cat→cat]'],
  ['##cat', ['cat'], '‹#›[#cat→cat]'],
  [null, ['a', 'b'], '[#a→a]‹ ›[#b→b]'],
  ['x', ['Cat', 'cat', ' #cat '], '‹x ›[#Cat→Cat]'],
  ['end with space ', ['z'], '‹end with space ›[#z→z]'],
  ['#猫和#猫', ['猫'], '‹#猫和#猫 ›[#猫→猫]'],
  ['#cat, #CAT', ['cat'], '[#cat→cat]‹, ›[#CAT→cat]'],
  ['', [' # ', ''], ''],
])('"%s" with the tags %j', (body, tags, expected) => {
  expect(written(body, tags)).toBe(expected);
});
