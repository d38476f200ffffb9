/*
 * Checks how a gallery template becomes editor state, how that state is validated, and how it
 * turns into the input of a task. The shared template `all` has inputs of every kind the cases
 * need, and `usual` holds the values it starts with, so a case names only what differs. Fixtures
 * are parsed by the gallery schemas and so have the shape that the model receives.
 */
import { type GalleryTemplate, galleryTemplateSchema } from '@/features/gallery/templates/schema';
import { galleryWorkSchema } from '@/features/gallery/works/schema';
import { initI18n } from '@/lib/i18n/i18n';

import {
  buildLockedGalleryTemplateTaskInput,
  buildTaskInput,
  getGalleryGenerationRemainingUses,
  initializeTemplateEditor,
  prepareGalleryTemplateGeneration,
  resolveTemplateForSourceWork,
  restoreTemplateEditor,
  validateTemplateEditor,
} from './template-editor-model';

// Validation builds its messages through i18n, so that has to be set up before a test runs.
beforeAll(() => initI18n());

const input = (id: string, type: string, more: object = {}) => ({ id, type, label: id, ...more });
const subject = (id: string, enabled: boolean) =>
  input(id, 'subject', { text: { defaultValue: 'a cat' }, image: { enabled }, required: true });
const template = (...inputs: object[]): GalleryTemplate =>
  galleryTemplateSchema.parse({ id: 't', defaultAspectRatio: '2:3', inputs });
/**
 * The order counts: `words` is a subject that takes no pictures, `photo` is the first input that
 * does, and `pet` is a subject that does but comes later. This tells "first with room" apart from
 * "subject preferred".
 */
const all = template(
  subject('words', false),
  input('photo', 'image', { required: true }),
  subject('pet', true),
  input('look', 'select', { required: true, options: [{ value: 'ink', label: 'Ink' }] }),
  input('extra', 'prompt', { required: true }),
);
const textCat = { mode: 'text', value: 'a cat' };
const usual = { words: textCat, photo: [], pet: textCat, look: 'ink', extra: '' };

// In the last case `extra` is a prompt and takes no pictures, so the asset ends up among the
// further references instead of in `photo`.
test.each([
  ['no picture', undefined, undefined, {}, []],
  ['the first input with room takes it', 'a', undefined, { photo: ['a'] }, []],
  ['the named input takes it', 'a', 'pet', { pet: { mode: 'image', assetIds: ['a'] } }, []],
  ['the named input has no room', 'a', 'extra', {}, ['a']],
])('the start: %s', (_case, assetId, inputId, values, referencedAssetIds) => {
  expect(initializeTemplateEditor(all, assetId, inputId)).toEqual({
    values: { ...usual, ...values },
    aspectRatio: '2:3',
    promptOverride: '',
    useReference: false,
    referencedAssetIds,
  });
});

test('the picture of a locked generation cannot be replaced', () => {
  // `pet` is locked although `photo` comes first, because a subject that takes pictures is
  // preferred.
  const prepared = prepareGalleryTemplateGeneration(all, 'mine');
  expect(prepared.lockedInputIds).toEqual(['pet']);
  // The state tries to turn the locked `pet` back into text and to add a reference; both are
  // overruled below, while `extra` and the trimmed prompt get through.
  const state = {
    ...prepared.editor,
    values: { ...prepared.editor.values, pet: textCat as never, extra: 'moon' },
    promptOverride: ' bright ',
    referencedAssetIds: ['other'],
  };
  expect(buildLockedGalleryTemplateTaskInput(all, prepared, state)).toEqual({
    templateId: 't',
    values: { ...usual, pet: { mode: 'image', assetIds: ['mine'] }, extra: 'moon' },
    aspectRatio: '2:3',
    promptOverride: 'bright',
  });
  const wordsOnly = prepareGalleryTemplateGeneration(template(subject('words', false)), 'mine');
  expect(wordsOnly).toMatchObject({
    lockedInputIds: [],
    editor: { referencedAssetIds: ['mine'] },
  });
});

// A whole prompt excuses the empty `extra` but not the missing photo. A lone space counts as
// filled for a prompt input, yet as empty for a subject's text. The last text is one character
// over the limit of 4000.
test.each([
  [{}, ['extra', 'photo']],
  [{ promptOverride: 'all of it' }, ['photo']],
  [{ values: { ...usual, photo: ['a'], extra: ' ' } }, []],
  [
    { values: { photo: ['a'], extra: 'x', pet: { mode: 'text', value: ' ' } } },
    ['look', 'pet', 'words'],
  ],
  [{ promptOverride: 'x'.repeat(4001) }, ['photo', 'promptOverride']],
])('what is missing: %#', (change, expected) => {
  // `change` replaces `values` as a whole, so the fourth case really lacks `look` and `words`.
  const state = { ...initializeTemplateEditor(all), ...change } as never;
  expect(Object.keys(validateTemplateEditor(all, state)).sort()).toEqual(expected);
});

test('a task says whether its source work is a reference, and only then', () => {
  const state = { ...initializeTemplateEditor(all), promptOverride: '  ', useReference: true };
  expect(buildTaskInput(all, state)).toEqual({
    templateId: 't',
    values: usual,
    aspectRatio: '2:3',
  });
  // With a source work even a false `useReference` is sent; without one the flag is left out, as
  // above.
  const task = buildTaskInput(all, { ...state, useReference: false }, 'w');
  expect(task).toMatchObject({ sourceWorkId: 'w', useReference: false });
  expect(restoreTemplateEditor(all, { ...task, values: { extra: 'moon' } }).values).toEqual({
    ...usual,
    extra: 'moon',
  });
});

test('a work brings the template along that it was made with', () => {
  const pinnedTemplate = { inputs: [input('old', 'prompt')], defaultAspectRatio: '1:1' };
  const work = (templateId: string) =>
    galleryWorkSchema.parse({ id: 'w', templateId, templateKind: 'SKILL', pinnedTemplate });
  expect(resolveTemplateForSourceWork(all, work('t'))).toMatchObject({
    kind: 'SKILL',
    defaultAspectRatio: '1:1',
    inputs: [{ id: 'old' }],
  });
  expect(resolveTemplateForSourceWork(all, work('other'))).toBe(all);
});

// 10 / 3 is rounded down to 3, a free generation has no limit and gives null, and an unusable
// balance counts as 0.
test.each([
  [10, 3, 3],
  [0, 3, 0],
  [10, 0, null],
  [NaN, 3, 0],
])('a balance of %d at a cost of %d is enough for %p', (balance, cost, expected) => {
  expect(getGalleryGenerationRemainingUses({ balance, cost })).toBe(expected);
});
