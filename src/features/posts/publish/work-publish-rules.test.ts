/*
 * Checks the tag rules and the schema, mostly with tables of input and expected result. Where a
 * function takes the tags already held, the tests derive them from the same text with
 * extractWorkHashtags, so that the two agree. The schema cases change one valid set of values and
 * compare the first message.
 */
import { changeLocale } from '@/lib/i18n/i18n';

import {
  createWorkPublishSchema,
  extractWorkHashtags,
  getActiveWorkTagQuery,
  insertWorkHashtag,
  mergeWorkTags,
  normalizeWorkTag,
  removeWorkHashtag,
  suggestWorkTags,
  toggleWorkHashtag,
} from './work-publish-rules';

const numbers = (count: number) => Array.from({ length: count }, (_, index) => `t${index}`);
const tooLong = 'a'.repeat(31);

// A tag starts after whitespace or at the start of the text and ends at the first character
// outside letters, digits, "_" and "-". Of the two long runs of "a", the one of 31 is dropped and
// the one of 30 is kept.
test.each([
  ['#cat #Cat #dog', ['cat', 'dog']],
  ['a#b #c', ['c']],
  ['#a#b', ['a']],
  ['#cat. #dog,', ['cat', 'dog']],
  ['#x_y-z', ['x_y-z']],
  ['你好 #猫咪\n#ねこ', ['猫咪', 'ねこ']],
  [`#${tooLong} #${tooLong.slice(1)} #b`, [tooLong.slice(1), 'b']],
  [
    numbers(12)
      .map((tag) => `#${tag}`)
      .join(' '),
    numbers(10),
  ],
  ['', []],
])('the text "%s" holds %j', (text, tags) => {
  expect(extractWorkHashtags(text)).toEqual(tags);
});

test.each([
  ['hello #ca', 'ca'],
  ['hello #', ''],
  ['hello#ca', null],
  ['hello #ca ', null],
  ['#ca', 'ca'],
  ['x #c.a', 'c.a'],
  ['', null],
])('at the end of "%s" stands %j', (text, query) => {
  expect(getActiveWorkTagQuery(text)).toBe(query);
});

// The last row needs the replacement to be a function: in a replacement string, "$&" and "$1"
// would be expanded.
test.each([
  ['', 'cat', '#cat '],
  ['hello', 'cat', 'hello #cat '],
  ['hello ', 'cat', 'hello #cat '],
  ['hello #', 'cat', 'hello #cat '],
  ['hello #ca', '#cat', 'hello #cat '],
  ['hello\n#ca', 'cat', 'hello\n#cat '],
  ['hello', ' # ', 'hello'],
  ['pay #', '$& $1', 'pay #$& $1 '],
])('"%s" with the tag "%s" becomes "%s"', (text, tag, expected) => {
  expect(insertWorkHashtag(text, tag)).toBe(expected);
});

test.each([
  ['#a #b #c', 'b', '#a #c'],
  ['#a #b', 'a', ' #b'],
  ['#a #b', 'b', '#a'],
  ['x #Cat y #cat', 'cat', 'x y'],
  ['#cats #cat', 'cat', '#cats'],
  ['#cat, ok', 'cat', '#cat, ok'],
  ['a.b #a.b', 'a.b', 'a.b'],
  ['line\n  #a\n#b', 'a', 'line\n\n#b'],
  ['#x_y-z #b', 'x_y-z', ' #b'],
  ['#a', '  ', '#a'],
])('"%s" without the tag "%s" becomes "%s"', (text, tag, expected) => {
  expect(removeWorkHashtag(text, tag)).toBe(expected);
});

test('lists of tags are merged in their order, up to ten', () => {
  expect(mergeWorkTags(['#a', 'A', ' b ', tooLong, '', 'c'], ['d', 'a'])).toEqual([
    'a',
    'b',
    'c',
    'd',
  ]);
  // The first list gives t0 to t5; the second repeats those and fills up to t9, where merging
  // stops.
  expect(mergeWorkTags(numbers(6), numbers(15))).toEqual(numbers(10));
  expect(mergeWorkTags('cat', ['dog'])).toEqual(['cat', 'dog']);
  // Trimming comes before the "#" is taken off, so the space behind it stays.
  expect(normalizeWorkTag('  # cat  dog ')).toBe(' cat dog');
});

// In "#ca" the tag "ca" is already held, so "cat" is added behind it instead of replacing it.
test.each([
  ['#a #b', 'c', '#a #b #c '],
  ['Nice work #', 'cat', 'Nice work #cat '],
  ['#ca', 'cat', '#ca #cat '],
  ['#a #b', 'b', '#a'],
])('after "%s", a press on "%s" gives "%s"', (text, tag, expected) => {
  expect(toggleWorkHashtag(text, tag, extractWorkHashtags(text))).toBe(expected);
});

test('suggestions follow what is being written, until it is a tag', () => {
  const candidates = ['cat', 'c.art', 'dog'];
  const suggest = (text: string) => suggestWorkTags(candidates, text, extractWorkHashtags(text));
  expect(suggest('#c')).toEqual(candidates);
  // Extraction stops at the dot and holds "C", so "C.a" is not yet a tag and still filters.
  expect(suggest('#C.a')).toEqual(['c.art']);
  expect(suggest('done ')).toEqual(candidates);
});

const valid = { title: 'A cat', postText: '', tags: [], commentsEnabled: true };

test.each([
  [{ title: '  ' }, 'Enter a work title'],
  [{ title: 'a'.repeat(121) }, 'Titles can be up to 120 characters'],
  // Text fields count each of these as two.
  [{ title: '𠮷'.repeat(61) }, 'Titles can be up to 120 characters'],
  [{ title: `${'a'.repeat(120)}  ` }, undefined],
  [{ tags: numbers(11) }, 'You can add up to 10 tags'],
  [{ tags: [' '] }, "A tag can't be empty"],
  [{ tags: [tooLong] }, 'Each tag can be up to 30 characters'],
  [{ postText: 'a'.repeat(5001) }, 'Descriptions can be up to 5,000 characters'],
])('%j is answered with %s', (changes, message) => {
  // Messages are looked up when the schema is made, so the locale is set first.
  changeLocale('en');
  const { error } = createWorkPublishSchema().safeParse({ ...valid, ...changes });
  expect(error?.issues[0]?.message).toBe(message);
});
