import { galleryTemplateSchema } from '@/features/gallery/templates/schema';
import { initI18n } from '@/lib/i18n/i18n';

import {
  choiceFromMatch,
  choiceFromPopular,
  choiceFromStyle,
  getLatestPromptImageTemplateBatch,
  imageTemplateChoiceSchema,
  shouldEnablePopularImageTemplateFallback,
  shouldShowMatchedImageTemplateLoading,
} from './template-choices';

beforeAll(() => initI18n());

const template = (more: object) =>
  galleryTemplateSchema.parse({ id: 't', title: 'Badge', cover: 'cover', ...more });
const photo = { id: 'photo', type: 'image' };

test('each kind of template becomes a choice that can be stored', () => {
  const match = { templateId: 't', title: 'Badge', editablePrompt: ' Round ', cover: 'cover' };
  const choices = [
    choiceFromMatch({ ...match, displayImage: 'mine' }),
    choiceFromPopular(template({ description: 'A badge', defaultAspectRatio: '3:4' })),
    choiceFromPopular(template({ editablePrompt: ' ' })),
    choiceFromStyle(template({ inputs: [{ id: 'words', type: 'prompt' }, photo] })),
  ];
  expect(choices).toMatchObject([
    { kind: 'PROMPT', prompt: 'Round', thumbnail: { uri: 'mine' }, defaultRatio: '1:1' },
    { kind: 'PROMPT', prompt: 'A badge', thumbnail: { uri: 'cover' }, defaultRatio: '3:4' },
    { kind: 'PROMPT', prompt: expect.stringContaining('Badge') },
    { kind: 'STYLE_REF', prompt: '', imageInputId: 'photo' },
  ]);
  for (const choice of choices) {
    expect(imageTemplateChoiceSchema.parse(JSON.parse(JSON.stringify(choice)))).toEqual(choice);
  }
});

test('the newest batch with prompts counts', () => {
  const [style, prompt] = [{ kind: 'STYLE_REF' }, { kind: 'PROMPT' }];
  const latest = (...batches: { kind: string }[][]) =>
    getLatestPromptImageTemplateBatch(batches.map((results) => ({ results })));
  expect(latest([prompt, style], [style], [])).toEqual([prompt]);
  expect(latest([style])).toEqual([]);
});

const idle = { assetId: 'a', resultCount: 0, isFetching: false, isError: false, isSuccess: false };
test.each([
  ['a picture outside the library', { assetId: null, isFetching: true }, true, false],
  ['matching has not begun', {}, false, true],
  ['matching runs', { isFetching: true }, false, true],
  ['matching failed', { isError: true }, true, false],
  ['nothing matches', { isSuccess: true }, true, false],
  ['the next batch is on its way', { isSuccess: true, isFetching: true }, false, true],
  ['something matches', { isSuccess: true, resultCount: 2 }, false, false],
])('%s', (_case, change, popular, loading) => {
  const matching = { ...idle, ...change };
  expect(shouldEnablePopularImageTemplateFallback(matching)).toBe(popular);
  expect(shouldShowMatchedImageTemplateLoading(matching)).toBe(loading);
});
