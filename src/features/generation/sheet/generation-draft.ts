import { useState } from 'react';

import type { GalleryTemplate, TemplateInput } from '@/features/gallery/templates/schema';

import type { StoredImage } from '../incoming-pictures';
import { addPicture } from '../input-values';
import { hasPrompt, ownValue, type TemplateInputValue } from '../prompt-language';
import {
  prepareGalleryTemplateGeneration,
  startingPrompt,
  type TemplateEditorState,
} from '../template-editor-model';
import type { PromptMode } from '../template-prompt-toolbar';

export type GenerationDraft = {
  editor: TemplateEditorState;
  mode: PromptMode;
  /** What was written in free mode, for the way back there. */
  fullPrompt: string;
  /** Where the chosen pictures are, by asset id. */
  assetUrls: Record<string, string>;
};

/** What the user makes of a template, into which a picture of theirs has been locked. */
export function useGenerationDraft(
  template: GalleryTemplate | undefined,
  { assetId, uri }: { assetId: string; uri: string },
) {
  const prepared = template && prepareGalleryTemplateGeneration(template, assetId);
  const [draft, setDraft] = useState<GenerationDraft | null>(null);
  if (prepared && !draft) {
    const { editor } = prepared;
    setDraft({ editor, mode: 'quick', fullPrompt: '', assetUrls: { [assetId]: uri } });
  }
  const update = (changes: (draft: GenerationDraft) => Partial<GenerationDraft>) =>
    setDraft((before) => before && { ...before, ...changes(before) });

  const isLocked = (inputId: string) => prepared?.lockedInputIds.includes(inputId) ?? true;
  const changeValue = (
    inputId: string,
    change: (before: TemplateInputValue | undefined) => TemplateInputValue | null,
  ) => {
    if (isLocked(inputId)) return;
    update(({ editor }) => {
      const value = change(ownValue(editor.values, inputId));
      if (value === null) return {};
      // A full prompt that was written for the old value no longer fits.
      return {
        editor: { ...editor, values: { ...editor.values, [inputId]: value } },
        fullPrompt: '',
      };
    });
  };

  return {
    prepared,
    draft,
    isLocked,
    setValue: (inputId: string, value: TemplateInputValue) => changeValue(inputId, () => value),
    change: (changes: Partial<TemplateEditorState>) =>
      update(({ editor }) => ({ editor: { ...editor, ...changes } })),

    /** A form has room for several; in a prompt a new picture takes the place of all others. */
    placePicture(input: TemplateInput, image: StoredImage): void {
      const isForm = template !== undefined && !hasPrompt(template);
      changeValue(input.id, (before) =>
        addPicture(input, isForm ? before : undefined, image.assetId),
      );
      update(({ assetUrls }) => ({ assetUrls: { ...assetUrls, [image.assetId]: image.url } }));
    },

    /** False when there is no text to begin with. */
    toggleMode(): boolean {
      if (!template || !draft) return true;
      const { editor, mode, fullPrompt } = draft;
      if (mode === 'free') {
        update(() => ({
          editor: { ...editor, promptOverride: '' },
          mode: 'quick',
          fullPrompt: editor.promptOverride,
        }));
        return true;
      }
      const promptOverride = startingPrompt(template, editor.values, fullPrompt);
      if (promptOverride) update(() => ({ editor: { ...editor, promptOverride }, mode: 'free' }));
      return promptOverride !== null;
    },

    reset(): void {
      if (!template || !prepared) return;
      const { editor } = prepared;
      update(({ mode }) => {
        const text = mode === 'free' ? (startingPrompt(template, editor.values) ?? '') : '';
        return { editor: { ...editor, promptOverride: text }, fullPrompt: text };
      });
    },
  };
}
