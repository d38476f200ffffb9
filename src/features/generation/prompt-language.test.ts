/*
 * Checks how a template's prompt is cut into text and placeholders, how the values of its inputs
 * fill those placeholders, and what text stands in for an empty input. Most tests share one list
 * of inputs and one prompt, chosen so that their placeholders reach different branches. Tokenizing
 * comes first in each path: resolving walks the tokens, and the search for a fallback looks
 * through them for literals once the slot defaults have given nothing.
 */
import { galleryTemplateSchema, type TemplateInput } from '@/features/gallery/templates/schema';

import {
  getTemplateInputLiteralFallback,
  resolveTemplatePrompt,
  type TemplateInputValues,
  tokenizeTemplatePrompt,
} from './prompt-language';

const base = { label: '', required: false };
/**
 * The default text is a parameter because one test needs a blank one. The {{count}} in promptValue
 * is replaced by the number of pictures and isn't a placeholder of the template.
 */
const pet = (defaultValue: string): TemplateInput => ({
  ...base,
  id: 'pet',
  type: 'subject',
  required: true,
  text: { defaultValue, suggestions: [], allowCustom: true },
  image: {
    enabled: true,
    sourceOptions: [],
    maxCount: 4,
    promptValue: 'the animal in the {{count}} reference images',
  },
});
/**
 * An input called "constructor" shows that values are looked up as own properties: a plain lookup
 * on {} would find the function that objects inherit.
 */
const inputs: TemplateInput[] = [
  pet('a small dog'),
  {
    ...base,
    id: 'look',
    type: 'select',
    options: [
      { value: 'ink', label: '', payload: { en: ' ink wash painting ' } },
      { value: 'neon', label: '', payload: {} },
    ],
  },
  { ...base, id: 'extra', type: 'prompt' },
  { ...base, id: 'photo', type: 'image', required: true, maxCount: 1 },
  { ...base, id: 'constructor', type: 'prompt' },
];
/**
 * No input is called "backdrop", so that placeholder passes through as written.
 */
const promptTemplate =
  'Portrait of {{ pet }}, {{ look.en | "watercolour" }} style, {{ extra }} {{ backdrop }}';

test('a prompt is text with fields, and what names no single input stays as it is', () => {
  expect(tokenizeTemplatePrompt({ inputs, promptTemplate })).toEqual([
    { kind: 'text', text: 'Portrait of ' },
    {
      kind: 'input',
      inputId: 'pet',
      terms: [{ kind: 'input', payloadKey: null }],
      raw: '{{ pet }}',
    },
    { kind: 'text', text: ', ' },
    {
      kind: 'input',
      inputId: 'look',
      terms: [
        { kind: 'input', payloadKey: 'en' },
        { kind: 'literal', value: 'watercolour' },
      ],
      raw: '{{ look.en | "watercolour" }}',
    },
    { kind: 'text', text: ' style, ' },
    {
      kind: 'input',
      inputId: 'extra',
      terms: [{ kind: 'input', payloadKey: null }],
      raw: '{{ extra }}',
    },
    { kind: 'text', text: ' ' },
    { kind: 'automatic', raw: '{{ backdrop }}' },
  ]);
});

// Two different inputs, or none, make a placeholder automatic, and so does a key on an input that
// isn't a select. The bar splits even inside quotes, so "a|b" leaves a part that is neither
// literal nor reference. Empty braces don't match, as at least one character is needed between
// them. With three braces the match starts at the second, which leaves one brace of text on either
// side.
test.each([
  ['{{ pet | look }}', 'automatic'],
  ['{{ "sunset" }}', 'automatic'],
  ['{{ extra.en }}', 'automatic'],
  ['{{ "a|b" | extra }}', 'automatic'],
  ['{{   }}', 'automatic'],
  ['{{ look.en | look.zh | look }}', 'input'],
  ['{{}}', 'text'],
  ['{{{extra}}}', 'text input text'],
  ['{{pet}}{{extra}}', 'input input'],
])('%s is %s', (text, kinds) => {
  // The result is null just for an empty template, and no row has one.
  const tokens = tokenizeTemplatePrompt({ inputs, promptTemplate: text })!;
  expect(tokens.map(({ kind }) => kind).join(' ')).toBe(kinds);
});

const photos = { mode: 'image' as const, assetIds: ['a', 'b'] };
const blank = { mode: 'text' as const, value: ' ' };
// In the row of defaults, "neon" has nothing under "en", so the literal steps in, and the optional
// "extra" becomes empty text, which leaves two spaces. The photo is required and an image gives no
// text of its own, so without a literal the whole prompt is null.
test.each<[string, string, TemplateInputValues, string | null]>([
  [
    'every value',
    promptTemplate,
    { pet: photos, look: 'ink', extra: ' at dusk ' },
    'Portrait of the animal in the 2 reference images, ink wash painting style, at dusk {{ backdrop }}',
  ],
  [
    'defaults',
    promptTemplate,
    { pet: blank, look: 'neon', extra: '' },
    'Portrait of a small dog, watercolour style,  {{ backdrop }}',
  ],
  ['an option that is gone', '{{ look }}{{ look.en }}', { look: 'oil' }, 'oil'],
  ['a literal in front hides the value', '{{ "x" | extra }}', { extra: 'y' }, 'x'],
  ['a picture without words', '{{ photo }}', { photo: ['a'] }, null],
  ['a picture with words', '{{ photo | "the photo" }}', { photo: ['a'] }, 'the photo'],
  ['names that every object has', '{{ constructor | "none" }}', {}, 'none'],
  ['no prompt', '', {}, null],
])('resolving: %s', (_case, text, values, expected) => {
  expect(resolveTemplatePrompt({ inputs, promptTemplate: text }, values)).toBe(expected);
});

// Both the written text and the default are blank, and blank text counts as none.
test('a required input without any text leaves no prompt', () => {
  const template = { inputs: [pet(' ')], promptTemplate: '{{ pet }}' };
  expect(resolveTemplatePrompt(template, { pet: blank })).toBeNull();
});

// A slot default wins over the literal in the prompt, unless it is blank. "pet" gives null
// although its input has a default text, because just slot defaults and literals are consulted.
test.each([
  ['look', {}, 'watercolour'],
  ['look', { look: ' oil ' }, 'oil'],
  ['look', { look: ' ' }, 'watercolour'],
  ['pet', {}, null],
  ['constructor', {}, null],
])('the usual text of %s with %j', (id, promptSlotDefaults, expected) => {
  const template = { inputs, promptTemplate, promptMeta: { promptSlotDefaults } };
  expect(getTemplateInputLiteralFallback(template, id)).toBe(expected);
});

// Later code calls trim on these values, which a number doesn't have, so parsing must neither
// throw nor let the numbers through as they are. The weight then says nothing and "plain" takes
// its place, as it does for the slot default of 3.
test('what is no text among the words of a template costs it neither input nor prompt', () => {
  const options = [{ value: 'ink', label: 'Ink', payload: { en: 'ink wash', weight: 2 } }];
  const template = galleryTemplateSchema.parse({
    id: 't',
    inputs: [{ id: 'look', type: 'select', options: [...options, { ...options[0], payload: [] }] }],
    promptTemplate: '{{ look.en }}, {{ look.weight | "plain" }}',
    promptMeta: { promptSlotDefaults: { look: 3 } },
  });
  expect(resolveTemplatePrompt(template, { look: 'ink' })).toBe('ink wash, plain');
  expect(getTemplateInputLiteralFallback(template, 'look')).toBe('plain');
});

// A pattern that matched the white space separately from the expression could divide a long run in
// very many ways before giving up. The limit of one second is wide enough for a slow machine and
// still catches that.
test('braces that never close do not hold up the app', () => {
  const start = performance.now();
  tokenizeTemplatePrompt({ inputs, promptTemplate: `{{${' '.repeat(20_000)}` });
  expect(performance.now() - start).toBeLessThan(1000);
});
