import { accumulateExclude } from './candidates';
import { absoluteCanvasUrl, isOwnPage } from './canvas-address';
import { isBlocked, schemaDefaults } from './input-answers';
import {
  isTemplateUsable,
  pickInitialTemplate,
  withCandidate,
  withTemplate,
} from './template-rules';

const template = (id: string, maxLen: number, key = 'top') => ({
  id,
  title: id,
  previewUrl: '',
  canvasUrl: `/canvas/${id}`,
  slots: [{ key, maxLen, defaultValue: id }],
});
const [short, middle, long] = [template('short', 5), template('middle', 8), template('long', 20)];
const templates = [short, middle, long];

test.each([
  [{ top: '12345' }, true],
  [{ top: '123456' }, false],
  [{ top: '12🫠🫠' }, false],
  [{ other: 'whatever it says' }, true],
  [{}, true],
])('%p fits into 5 units: %s', (values, expected) => {
  expect(isTemplateUsable(short, values as Record<string, string>)).toBe(expected);
});

test.each([
  ['the one that was asked for, however long the text', 'short', { top: '123456789' }, 'short'],
  ['the first that holds the example', 'gone', { top: '123456789' }, 'long'],
  ['the first of all, if none does', undefined, { top: '1'.repeat(21) }, 'short'],
  ['the first of all without an example', undefined, undefined, 'short'],
])('the maker opens with %s', (_case, id, values, expected) => {
  expect(pickInitialTemplate(templates, id, values)?.id).toBe(expected);
});

test('texts outlive a change of template, and go where they fit', () => {
  const draft = { template: short, values: { top: 'mine' }, candidateId: null };
  const other = template('other', 9, 'bottom');
  expect(withTemplate(draft, other).values).toEqual({ top: 'mine', bottom: 'other' });

  const candidate = { id: 'c1', display: '', slots: { top: '1234567' } };
  expect(withCandidate(draft, candidate, templates)).toEqual({
    template: middle,
    values: { top: '1234567' },
    candidateId: 'c1',
  });
  const endless = { ...candidate, slots: { top: '1'.repeat(30) } };
  expect(withCandidate(draft, endless, templates).template).toBe(short);
});

test.each([
  [['a', 'b', 'c'], ['c', 'd'], 9, ['a', 'b', 'c', 'd']],
  [['a', 'b', 'c'], ['c', 'd'], 3, ['b', 'c', 'd']],
  [['a', 'b'], ['c', 'a'], 9, ['b', 'c', 'a']],
])('%p, then %p, at most %i: %p', (previous, added, cap, expected) => {
  expect(accumulateExclude(previous, added, cap)).toEqual(expected);
});

test('only a missing text holds the generator up', () => {
  const field = (key: string, type: string) => ({
    key,
    label: key,
    type,
    options: [],
    required: true,
  });
  const schema = {
    supportsRandom: true,
    fields: [field('text', 'text'), field('choice', 'select'), field('switch', 'toggle')],
  };
  const answers = schemaDefaults(schema);
  expect(answers).toEqual({ text: '', choice: '', switch: false });
  expect(isBlocked(schema, { ...answers, text: ' \n' })).toBe(true);
  expect(isBlocked(schema, { ...answers, text: 'x' })).toBe(false);
});

test.each([
  ['/canvas/cat', true],
  ['@other.example/cat', false],
  ['.other.example/cat', false],
])('a canvas at "%s" is ours: %s', (canvasUrl, expected) => {
  expect(isOwnPage(absoluteCanvasUrl(canvasUrl))).toBe(expected);
});
