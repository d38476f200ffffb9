import { getAvatarRefetchInterval } from '../avatar/queries';
import { codeOptions } from '../avatar/code-options';
import { resolveCaseInteraction } from '../schema';
import { dimensionKeys } from './dimension-row';
import { segmentOf, stageOf } from './quiz-progress';
import { isSbtiResult, quizResultSchema } from './schema';

test.each([
  ['first of 23', 0, 23, 0, 3, 0.1],
  ['tenth of 23', 9, 23, 0, 3, 1],
  ['eleventh of 23', 10, 23, 1, 3, 0.1],
  ['21st of 23', 20, 23, 2, 3, 1 / 3],
  ['more questions than the total says', 12, 10, 1, 1, 1],
  ['a total of none', 0, 0, 0, 0, 1],
])('progress: %s', (_case, index, total, current, count, fill) => {
  expect(segmentOf(index, total)).toEqual({ current, count, fill });
});

test('the last stage goes on to the end', () => {
  expect([0, 9, 10, 20, 57].map((index) => stageOf(index, 3))).toEqual([0, 0, 1, 2, 2]);
});

const mbti = { mbti: 'INTJ', preferenceStrength: { EI: 0.5 }, dimensionPref: { EI: 'I' } };
const sbti = { primary: { code: 'ZZZZ', matchScore: 5 }, allMatches: [] };
test.each([
  ['a pattern', { ...sbti, userPattern: 'HML' }, true],
  ['an empty pattern', { ...sbti, userPattern: null }, true],
  ['no pattern', mbti, false],
])('a result with %s', (_case, answer, expected) => {
  expect(isSbtiResult(quizResultSchema.parse(answer))).toBe(expected);
});

test('known dimensions come first, in the order of the letters', () => {
  expect(dimensionKeys({ AT: 1, JP: 1, EI: 1 })).toEqual(['EI', 'JP', 'AT']);
});

const codes = JSON.stringify([{ code: 'X' }, null, { code: 5 }, { code: 'Y', cn: null }]);
test.each([
  ['the matches of a quiz, as far as they are readable', 'sbti', undefined, codes, 'X'],
  ['nothing for a broken link', 'sbti', undefined, '[', ''],
  ['what the server says, as soon as it does', 'sbti', [{ code: 'Z' }], codes, 'Z'],
] as const)('types to choose from: %s', (_case, kind, personas, param, expected) => {
  const options = codeOptions(kind, personas && [...personas], param);
  expect(options.map(({ code }) => code).join()).toBe(expected);
});
test('the sixteen types are known without the server', () => {
  expect(new Set(codeOptions('mbti', undefined).map(({ code }) => code)).size).toBe(16);
});

const task = { status: 'IMAGE_RUNNING', needsContinuePolling: true };
test.each([
  [undefined, 3000],
  [task, 3000],
  [{ ...task, pollIntervalMs: 500 }, 1000],
  [{ ...task, pollIntervalMs: 5000 }, 5000],
  [{ ...task, needsContinuePolling: false }, false],
])('after %p, the next question comes in %p ms', (last, expected) => {
  expect(getAvatarRefetchInterval(last)).toBe(expected);
});

test.each([
  ['its series says', 'quiz', 't1', 'custom'],
  ['without the series, a template means the maker', 'gone', 't1', 'form'],
  ['without either, it is from a quiz', 'gone', null, 'custom'],
])('how an example goes on: %s', (_case, seriesKey, templateId, expected) => {
  const series = { key: 'quiz', title: '', interaction: 'custom', goodCases: [] };
  const sections = [{ kind: 'series' as const, key: 's', title: '', series }];
  const example = { id: 'c', title: '', imageUrl: '', seriesKey, templateId, slotValues: {} };
  expect(resolveCaseInteraction(sections, example)).toBe(expected);
});
