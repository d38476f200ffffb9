/*
 * Checks the written content of the meme feature together with the code that uses it. The first
 * test walks through all templates, series and collections and looks for texts that do not fit;
 * the next two follow generate through several rounds and through awkward subjects. Then random
 * texts go through fitWords on a real canvas, and both quizzes are answered. Much of this depends
 * on the data: a new line, template or question can make a test fail though no logic changed.
 */
import { createCanvas } from '@napi-rs/canvas';

import { isTemplateUsable } from '../../src/features/meme/maker/template-rules';
import { inEnglish } from '../core/wording';
import { fitWords } from './drawing/words';
import { generate, LONGEST_SUBJECT } from './generation';
import { COLLECTIONS, defaultsOf, SERIES, templateNamed } from './series';
import { quizOf, resultOf } from './quizzes';

const templates = SERIES.flatMap((series) => series.templates);
/**
 * The values as they are stored, and the same ones in English. Both have to be checked, as a text
 * that fits in one language can be too long in the other.
 */
const bothWordings = (values: Record<string, string>) => [
  values,
  Object.fromEntries(Object.entries(values).map(([key, text]) => [key, inEnglish(text)])),
];

test('every written text fits a template of its series, in both wordings', () => {
  const tooLong: string[] = [];
  // Collects failures instead of stopping at the first, so that one run lists every text that
  // needs shortening. A text passes if at least one of the given templates can take it; callers
  // who mean one particular template pass a list of one.
  const check = (
    fitting: typeof templates,
    values: Record<string, string>,
    { about, end } = { about: '', end: '' },
  ) => {
    for (const worded of bothWordings(values)) {
      // The ending goes behind each slot, although generate adds the emoji to the last text only.
      // The check is therefore a little stricter than what users get.
      const wording = Object.fromEntries(
        Object.entries(worded).map(([key, text]) => [key, text.replaceAll('{about}', about) + end]),
      );
      if (!fitting.some((template) => isTemplateUsable(template, wording)))
        tooLong.push(Object.values(wording).join(' / '));
    }
  };
  for (const template of templates) check([template], defaultsOf(template.slots));
  for (const series of SERIES) {
    const keys = series.templates[0]?.slots.map(({ key }) => key) ?? [];
    const subject = series.inputSchema?.fields.find(({ key }) => key === 'about');
    // The longest subject that can arrive, since generate cuts it to LONGEST_SUBJECT. A series
    // without a field for the subject gives a length of 0, and {about} is then replaced by
    // nothing.
    const longest = 'x'.repeat(Math.min(subject?.maxLen ?? 0, LONGEST_SUBJECT));
    // What is generated must not throw anybody out of the template that they chose.
    for (const template of series.templates) {
      for (const { emoji = '', lines } of series.lines ?? []) {
        // Texts go to slots by position, as in generate, and a slot without a text stays empty.
        for (const line of lines)
          check([template], Object.fromEntries(keys.map((key, at) => [key, line[at] ?? ''])), {
            about: longest,
            end: emoji && ` ${emoji}`,
          });
      }
    }
  }
  for (const { templateId, seriesKey, slotValues } of COLLECTIONS.flatMap(({ cases }) => cases)) {
    const own = SERIES.find(({ key }) => key === seriesKey)?.templates ?? [];
    const named = templateId && templateNamed(templateId);
    // A case that names a known template must fit that one; otherwise any template of its series
    // will do. Cases whose series has no templates are skipped.
    if (own.length > 0) check(named ? [named] : own, slotValues);
  }
  expect(tooLong).toEqual([]);
});

test('a shuffle brings new lines until there are none left', () => {
  const series = SERIES.find(({ key }) => key === 'work')!;
  const wish = { mood: 'Tired', about: 'Kevin', withEmoji: true };
  const shown: string[] = [];
  // With 14 lines, the rounds find 14, 9, 4 and 0 that are still unseen. The message appears as
  // soon as five or fewer are left, so the third round has it and the second does not.
  const rounds = [0, 1, 2, 3].map((turn) => {
    const answer = generate(series, { ...wish, exclude: [...shown], turn }, inEnglish);
    shown.push(...answer.candidates.map(({ display }) => display));
    return [answer.candidates.length, answer.message && inEnglish(answer.message)];
  });
  expect(rounds).toEqual([
    [5, undefined],
    [5, undefined],
    [4, 'These are the last ones'],
    [0, 'All used up. Change something and try again.'],
  ]);
  expect(new Set(shown).size).toBe(14);
  expect(shown[0]).toBe('Kevin? Love it / Just kidding 😴');
});

// The first subject has exactly 30 characters and stays whole. The second is cut after "and",
// which is then dropped as a loose end. "Plan A" was not cut, so its "A" must survive, and the
// dollar signs must not be read as replacement patterns. A single word of 60 letters has no place
// to break and is simply cut at 30.
test.each([
  ["my neighbour's new leaf blower", "My neighbour's new leaf blower? Love it"],
  ["my neighbour's leaf blower and its noise", "My neighbour's leaf blower? Love it"],
  ['My cat walks over my keyboard.', 'My cat walks over my keyboard? Love it'],
  ['Plan A', 'Plan A? Love it'],
  ['saving $$$', 'Saving $$$? Love it'],
  ['x'.repeat(60), `X${'x'.repeat(29)}? Love it`],
])('a meme about "%s" reads well', (about, upper) => {
  const series = SERIES.find(({ key }) => key === 'work')!;
  const wish = { mood: 'Tired', about, withEmoji: false, exclude: [], turn: 0 };
  expect(generate(series, wish, inEnglish).candidates[0]?.slots.top).toBe(upper);
});

/** The same texts in each run. */
function randomTexts(count: number, longest: number): string[] {
  // Spreading the first string gives single characters. The others are units that are hard to
  // break: punctuation, a line break, an emoji joined from several, and long words without spaces.
  const parts = [
    ...'今天也是元气满满的一天不想上班只想睡觉',
    ...['，', '。', '！', '“', '”', ' ', '\n', '😭', '👨‍👩‍👧', 'OK', 'Monday ', 'bureaucratically '],
    'Donaudampfschifffahrt',
    'https://example.com/a/very/long/path',
  ];
  let seed = 7;
  const next = (below: number) => {
    // A multiplicative generator with a fixed seed. Starting from 7, the first value is 7 × 48271
    // = 337897, and its remainder by 24 is 1, so the first text has two parts. The products stay
    // far below 2^53 and are therefore exact.
    seed = (seed * 48271) % 2147483647;
    return seed % below;
  };
  return Array.from({ length: count }, () => {
    const text = Array.from({ length: 1 + next(24) }, () => parts[next(parts.length)]).join('');
    // slice counts UTF-16 units, so a text may end in half an emoji. That half must be kept, too.
    return text.slice(0, longest);
  });
}

test.each(templates.map(({ id, look, slots }) => [id, look.words, slots] as const))(
  'whatever people write stays inside its place: %s',
  (_id, words, slots) => {
    const context = createCanvas(10, 10).getContext('2d') as unknown as CanvasRenderingContext2D;
    const font = (size: number) => `${size}px sans-serif`;
    for (const { slot, box, largest } of words) {
      const [, , width, height] = box;
      const { maxLen } = slots.find(({ key }) => key === slot)!;
      for (const text of randomTexts(200, maxLen)) {
        const fitted = fitWords(context, text, { width, height, largest, font });
        context.font = font(fitted.size);
        const widest = Math.max(...fitted.lines.map((line) => context.measureText(line).width));
        // The small tolerances, 1% in width and one unit in height, allow for rounding in the
        // measurements.
        const isInside =
          widest <= width * 1.01 && fitted.lines.length * fitted.lineHeight <= height + 1;
        // Nothing is left out either.
        const kept = fitted.lines.join('').replace(/\s/g, '') === text.replace(/\s/g, '');
        expect([text, isInside, kept]).toEqual([text, true, true]);
      }
    }
  },
);

test.each([
  ['mbti', 23],
  ['sbti', 12],
] as const)('%s has %i questions, and any answers lead to somebody', (type, total) => {
  const { questions } = quizOf(type);
  expect(questions).toHaveLength(total);
  const first = questions.map(({ options }) => options[0]!.index);
  expect(resultOf(type, first)).toEqual(expect.any(Object));
  expect(resultOf(type, first.slice(1))).toBeNull();
  // Options are numbered from 1, so 0 is no answer to anything. One answer too few is refused as
  // well.
  expect(resultOf(type, first.with(0, 0))).toBeNull();
});
