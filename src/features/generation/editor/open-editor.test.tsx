/*
 * Checks how the editor opens for different visits, which pictures of a link it accepts, and that
 * coming back to it does not start it anew. Each case looks at two places that must agree: the
 * opening that is returned and the store that was filled on the way. The store is shared by all
 * cases, and each opening fills it again.
 */
import { act, render } from '@testing-library/react-native';
import { Activity } from 'react';

import { galleryTemplateSchema } from '@/features/gallery/templates/schema';
import { ASSET_ORIGIN } from '@/lib/config';

import { type EditorVisit, openEditor, useEditorOpening } from './open-editor';
import { useTemplateEditorStore } from './template-editor-store';

const inputs = [
  { id: 'mood', type: 'prompt', label: 'Mood' },
  { id: 'photo', type: 'image', label: 'Photo', required: true },
];
const parse = (more: object) => galleryTemplateSchema.parse({ id: 't', inputs, ...more });
const template = parse({ promptTemplate: 'A {{ mood }} cat' });
/**
 * An earlier generation. Without a `promptOverride` its prompt is built from the values: `A {{
 * mood }} cat` with `shy` gives `A shy cat`, and with no mood `A  cat`, with both spaces left.
 */
const sent = { templateId: 't', values: { mood: 'shy' }, aspectRatio: '9:16' };

/**
 * Ids of messages in the catalog, which `openEditor` returns as `problem` without translating
 * them.
 */
const CLOSED = 'mciO-J';
const EMPTY = 'm8To0T';

test.each<[string, Partial<EditorVisit>, { mode: string; fullPrompt: string; problem?: string }]>([
  ['as usual', {}, { mode: 'quick', fullPrompt: '' }],
  ['to write', { initialMode: 'free' }, { mode: 'free', fullPrompt: 'A  cat' }],
  ['with a prompt', { initialPrompt: 'A dog' }, { mode: 'free', fullPrompt: 'A dog' }],
  [
    'to change what was written',
    { resultAction: 'edit-prompt', restored: { ...sent, promptOverride: ' A fox ' } },
    { mode: 'free', fullPrompt: 'A fox' },
  ],
  [
    'to write about what was filled in',
    { resultAction: 'edit-prompt', restored: sent },
    { mode: 'free', fullPrompt: 'A shy cat' },
  ],
  [
    'to go on with what was filled in',
    { resultAction: 'continue', restored: sent },
    { mode: 'quick', fullPrompt: '' },
  ],
  [
    'to write where nobody may',
    {
      template: parse({ promptTemplate: 'A cat', hidePromptEditor: true }),
      initialPrompt: 'A dog',
    },
    { mode: 'quick', fullPrompt: '', problem: CLOSED },
  ],
  [
    'to write without anything to begin with',
    { template: parse({ promptTemplate: '{{ photo }}' }), initialMode: 'free' },
    { mode: 'quick', fullPrompt: '', problem: EMPTY },
  ],
])('the editor opens %s', (_case, visit, expected) => {
  expect(openEditor({ template, initialMode: 'quick', ...visit })).toEqual(expected);
  const { promptOverride } = useTemplateEditorStore.getState();
  // In quick mode the override must be empty, also when a free prompt was asked for and could not
  // be given.
  expect(promptOverride).toBe(expected.mode === 'free' ? expected.fullPrompt : '');
});

// The origin must match as a whole. A name that merely begins with the right host fails, and so
// does one that puts it behind an `@`. An address without a scheme can't be parsed and counts as
// foreign.
test.each([
  [`${ASSET_ORIGIN}/pictures/moss.jpg`, true],
  ['https://pictures.invalid/moss.jpg', false],
  [`${ASSET_ORIGIN}.pictures.invalid/moss.jpg`, false],
  [`${ASSET_ORIGIN.replace('//', '//moss@pictures.invalid/')}/moss.jpg`, false],
  ['//pictures.invalid/moss.jpg', false],
  ['data:image/svg+xml,moss', false],
])('the picture %s of a link is shown: %s', (sourceImageUrl, isShown) => {
  openEditor({ template, initialMode: 'quick', assetId: 'moss', sourceImageUrl });
  const { assetUrls } = useTemplateEditorStore.getState();
  expect(assetUrls).toEqual(isShown ? { moss: sourceImageUrl } : {});
});

test('what was filled in is still there after other screens have frozen the editor', async () => {
  function Editor() {
    useEditorOpening({ template, initialMode: 'quick' });
    return null;
  }
  const screen = (mode: 'visible' | 'hidden') => (
    <Activity mode={mode}>
      <Editor />
    </Activity>
  );
  const { rerender } = await render(screen('visible'));
  await act(() => useTemplateEditorStore.getState().setValue('mood', 'shy'));
  // A hidden `Activity` keeps its state but ends its effects, and they run again once it is
  // visible. Only the check for an existing opening then keeps `mood` from being reset.
  await rerender(screen('hidden'));
  await rerender(screen('visible'));
  expect(useTemplateEditorStore.getState().values.mood).toBe('shy');
});
