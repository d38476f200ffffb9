/*
 * Checks in tables what the field of an input shows, what it offers to choose from, which text can
 * be edited, and what becomes of a value when a picture is added. Four inputs, one of each type,
 * serve all the tables, and small helpers build the values and prompt terms for the rows. The
 * functions under test return new results from their arguments, so the rows don't depend on each
 * other. What they do share is the language, which is set before the first row runs.
 */
import type { TemplateInput } from '@/features/gallery/templates/schema';
import { changeLocale } from '@/lib/i18n/i18n';

import {
  addPicture,
  getCandidateOptions,
  getCandidateSelectedValue,
  getEditableValue,
  getInputDisplayValue,
} from './input-values';
import type { TemplateInputValue, TemplatePromptTerm } from './prompt-language';

// Rows such as 'Image chosen' expect the English wording that i18n returns.
beforeAll(() => changeLocale('en'));

const base = { label: 'Label', required: true };
const mood: TemplateInput = { ...base, id: 'mood', type: 'prompt', suggestions: ['wild', 'shy'] };
/**
 * "ink" has words under the key "en" and "neon" has no payload, so the rows can reach both the
 * payload and the step back to the label.
 */
const look: TemplateInput = {
  ...base,
  id: 'look',
  type: 'select',
  options: [
    { value: 'ink', label: 'Ink', payload: { en: 'ink wash' } },
    { value: 'neon', label: 'Neon' },
  ],
};
const photos: TemplateInput = { ...base, id: 'photos', type: 'image', maxCount: 3 };
/**
 * Room for one picture makes a second one replace the first, and allowCustom is what lets
 * getEditableValue return text here instead of null.
 */
const pet: TemplateInput = {
  ...base,
  id: 'pet',
  type: 'subject',
  text: { defaultValue: 'a cat', suggestions: ['a dog'], allowCustom: true },
  image: { enabled: true, sourceOptions: ['upload'], maxCount: 1 },
};
const words = (value: string) => ({ mode: 'text' as const, value });
const pictures = (...assetIds: string[]) => ({ mode: 'image' as const, assetIds });
const literal = (value: string): TemplatePromptTerm => ({ kind: 'literal', value });
const own = (payloadKey: string | null = null): TemplatePromptTerm => ({
  kind: 'input',
  payloadKey,
});

// The terms are tried first, then the value without a key, then the label. For "neon" the key "en"
// gives null, and the second step finds the label 'Neon'. "oil" matches no option, so the stored
// value itself is shown.
test.each<[string, TemplateInput, TemplateInputValue | undefined, TemplatePromptTerm[], string]>([
  ['what was typed', mood, ' calm ', [own(), literal('wild')], 'calm'],
  ['what the template says otherwise', mood, '', [own(), literal('wild')], 'wild'],
  ['the name of the input when nothing does', mood, ' ', [own()], 'Label'],
  ['the words of an option', look, 'ink', [own('en')], 'ink wash'],
  ['its name when it has none', look, 'neon', [own('en')], 'Neon'],
  ['an option that is gone', look, 'oil', [own()], 'oil'],
  ['pictures', photos, ['a', 'b'], [own()], 'Image chosen'],
  ['the usual subject', pet, words(' '), [own()], 'a cat'],
  ['the subject of a picture', pet, pictures('a'), [own()], 'Subject in image'],
])('a field shows %s', (_case, input, value, terms, expected) => {
  expect(getInputDisplayValue(input, value, terms)).toBe(expected);
});

// After the value and the fallback come the offered values, the selected one and the editable
// text. A fallback that is already listed, like 'wild', isn't repeated, while 'a fox' goes in
// front of the suggestions. A subject in pictures gives '' rather than its fallback, so no words
// look chosen beside a picture.
test.each<[string, TemplateInput, TemplateInputValue, string, string[], string, string | null]>([
  ['a suggestion of the template', mood, '', 'wild', ['wild', 'shy'], 'wild', 'wild'],
  ['a text of its own', mood, '', ' calm ', ['calm', 'wild', 'shy'], ' calm ', ' calm '],
  ['what was written', mood, 'mine', 'calm', ['calm', 'wild', 'shy'], 'mine', 'mine'],
  ['options', look, 'ink', '', ['ink', 'neon'], 'ink', null],
  ['a subject in words', pet, words(''), 'a fox', ['a fox', 'a dog'], 'a fox', 'a fox'],
  ['a subject in pictures', pet, pictures('a'), 'a fox', ['a fox', 'a dog'], '', ''],
  ['pictures', photos, ['a'], '', [], '', null],
])('what is offered for %s', (_case, input, value, fallback, options, selected, editable) => {
  expect(getCandidateOptions(input, fallback).map((option) => option.value)).toEqual(options);
  expect(getCandidateSelectedValue(input, value, fallback)).toBe(selected);
  expect(getEditableValue(input, value, fallback)).toBe(editable);
});

// An id that is already there is taken out before it is appended, so adding "b" to a, b, c loses
// nothing. Adding "d" makes four, and the last three are kept. A subject in words holds no
// pictures, so it changes to image mode.
test.each<[string, TemplateInput, TemplateInputValue, string, TemplateInputValue | null]>([
  ['the oldest makes room', photos, ['a', 'b', 'c'], 'd', ['b', 'c', 'd']],
  ['one that is there moves to the end', photos, ['a', 'b', 'c'], 'b', ['a', 'c', 'b']],
  ['words give way', pet, words('a dog'), 'a', pictures('a')],
  ['only one has room', pet, pictures('a'), 'b', pictures('b')],
  ['none has room', mood, 'wild', 'a', null],
])('another picture: %s', (_case, input, value, assetId, expected) => {
  expect(addPicture(input, value, assetId)).toEqual(expected);
});
