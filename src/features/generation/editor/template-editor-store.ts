/*
 * Holds what is being edited for one template in a global zustand store, so components can
 * subscribe to it and other code can read it through getState. A visit begins with initialize or
 * restore, which replace the fields as a whole and set templateId; the setters then change parts
 * of that state. Writing an input value drops the full prompt, so a caller that wants to keep the
 * prompt has to set it again afterwards.
 */
import { create } from 'zustand';

import type { GalleryTaskInput } from '@/features/gallery/tasks/schema';
import type { GalleryTemplate } from '@/features/gallery/templates/schema';

import type { TemplateInputValue } from '../prompt-language';
import {
  initializeTemplateEditor,
  restoreTemplateEditor,
  type TemplateEditorState,
} from '../template-editor-model';

type EditorFields = TemplateEditorState & {
  /** The template that the rest is about. */
  templateId: string | null;
  /** The input that is being changed. */
  selectedInputId: string | null;
  /** Where the chosen pictures are, by asset id. */
  assetUrls: Record<string, string>;
};

type EditorActions = {
  initialize: (
    template: GalleryTemplate,
    sourceAssetId?: string,
    useReference?: boolean,
    preferredInputId?: string,
    sourceAssetUrl?: string,
  ) => void;
  restore: (template: GalleryTemplate, input: GalleryTaskInput) => void;
  /** The inputs make the prompt anew, so one that was written as a whole goes. */
  setValue: (inputId: string, value: TemplateInputValue) => void;
  setAssetUrl: (assetId: string, url: string) => void;
  selectInput: (inputId: string | null) => void;
  setAspectRatio: (aspectRatio: string) => void;
  setPromptOverride: (promptOverride: string) => void;
  setUseReference: (useReference: boolean) => void;
  reset: () => void;
};

/**
 * Shared by the first state, initialize, restore and reset. The setters copy values and assetUrls
 * instead of changing them in place, which keeps these objects empty.
 */
const INITIAL: EditorFields = {
  templateId: null,
  values: {},
  aspectRatio: '1:1',
  promptOverride: '',
  useReference: false,
  referencedAssetIds: [],
  selectedInputId: null,
  assetUrls: {},
};

export type TemplateEditorStore = EditorFields & EditorActions;

/** What the user has chosen in the template editor. Each visit fills it anew. */
export const useTemplateEditorStore = create<TemplateEditorStore>()((set) => ({
  ...INITIAL,
  // The order of the spreads matters: INITIAL clears what an earlier template left, then the
  // model's result goes over it. A source picture enters assetUrls when both its id and its URL
  // are given; id 'a1' without a URL leaves the map empty.
  initialize: (template, sourceAssetId, useReference = false, preferredInputId, sourceAssetUrl) =>
    set({
      ...INITIAL,
      ...initializeTemplateEditor(template, sourceAssetId, preferredInputId),
      templateId: template.id,
      useReference,
      assetUrls: sourceAssetId && sourceAssetUrl ? { [sourceAssetId]: sourceAssetUrl } : {},
    }),
  restore: (template, input) =>
    set({ ...INITIAL, ...restoreTemplateEditor(template, input), templateId: template.id }),
  setValue: (inputId, value) =>
    set(({ values }) => ({ values: { ...values, [inputId]: value }, promptOverride: '' })),
  setAssetUrl: (assetId, url) =>
    set(({ assetUrls }) => ({ assetUrls: { ...assetUrls, [assetId]: url } })),
  selectInput: (selectedInputId) => set({ selectedInputId }),
  setAspectRatio: (aspectRatio) => set({ aspectRatio }),
  setPromptOverride: (promptOverride) => set({ promptOverride }),
  setUseReference: (useReference) => set({ useReference }),
  // set merges, so the actions stay in place while the fields go back.
  reset: () => set(INITIAL),
}));
