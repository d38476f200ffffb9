import { z } from 'zod';

import type { GalleryCreditQuote, GalleryTaskInput } from '@/features/gallery/tasks/schema';
import type { GalleryTemplate, TemplateInput } from '@/features/gallery/templates/schema';
import type { GalleryWork } from '@/features/gallery/works/schema';
import { i18n } from '@/lib/i18n/i18n';
import { isUpTo } from '@/lib/text-length';

import {
  getTemplateInputLiteralFallback,
  resolveTemplatePrompt,
  type TemplateInputValue,
  type TemplateInputValues,
} from './prompt-language';

export type TemplateEditorState = {
  values: TemplateInputValues;
  aspectRatio: string;
  /** The whole prompt as the user wrote it; empty while the inputs make it. */
  promptOverride: string;
  /** Whether a source work serves as a reference. */
  useReference: boolean;
  /** Further pictures that no input holds. */
  referencedAssetIds: string[];
};

/** The user's own picture is part of the task: the input that took it cannot be changed. */
export type PreparedTemplateGeneration = { editor: TemplateEditorState; lockedInputIds: string[] };

export const LONGEST_PROMPT = 4000;

export const templateEditorPromptSchema = z.string().refine(isUpTo(LONGEST_PROMPT), {
  error: () => i18n._('pxMBRE' /* The prompt is too long */),
});

const takesPictures = (input: TemplateInput) =>
  input.type === 'image' || (input.type === 'subject' && input.image.enabled);

/**
 * How a template begins. A picture that the user came with goes into the first input that takes one,
 * or only into that of the given id, and is a further reference when none has room for it.
 */
export function initializeTemplateEditor(
  template: GalleryTemplate,
  sourceAssetId?: string,
  preparedInputId?: string,
): TemplateEditorState {
  const { inputs, defaultAspectRatio } = template;
  const receiver =
    sourceAssetId &&
    inputs.find(
      (input) => takesPictures(input) && (!preparedInputId || input.id === preparedInputId),
    );
  const valueOf = (input: TemplateInput): TemplateInputValue => {
    const assetIds = input === receiver && sourceAssetId ? [sourceAssetId] : [];
    switch (input.type) {
      case 'prompt':
        return getTemplateInputLiteralFallback(template, input.id) ?? '';
      case 'select':
        return input.options[0]?.value ?? '';
      case 'image':
        return assetIds;
      case 'subject':
        return assetIds.length > 0
          ? { mode: 'image', assetIds }
          : { mode: 'text', value: input.text.defaultValue ?? '' };
    }
  };
  return {
    values: Object.fromEntries(inputs.map((input) => [input.id, valueOf(input)])),
    aspectRatio: defaultAspectRatio ?? '1:1',
    promptOverride: '',
    useReference: false,
    referencedAssetIds: sourceAssetId && !receiver ? [sourceAssetId] : [],
  };
}

/** The editor as it was when an earlier task was sent. */
export function restoreTemplateEditor(
  template: GalleryTemplate,
  saved: GalleryTaskInput,
): TemplateEditorState {
  const initial = initializeTemplateEditor(template);
  return {
    values: { ...initial.values, ...saved.values },
    aspectRatio: saved.aspectRatio || initial.aspectRatio,
    promptOverride: saved.promptOverride ?? '',
    useReference: saved.useReference ?? false,
    referencedAssetIds: [...(saved.referencedAssetIds ?? [])],
  };
}

function isEmpty(value: TemplateInputValue | undefined): boolean {
  if (value === undefined || value === null || typeof value === 'string') return !value;
  if (Array.isArray(value)) return value.length === 0;
  return value.mode === 'text' ? !value.value.trim() : value.assetIds.length === 0;
}

/** What is wrong, as texts by input id, and under `promptOverride` for the whole prompt. */
export function validateTemplateEditor(
  template: GalleryTemplate,
  { values, promptOverride }: TemplateEditorState,
): Record<string, string> {
  const hasPrompt = promptOverride.trim() !== '';
  const errors: [string, string][] = [];
  for (const input of template.inputs) {
    const value = Object.hasOwn(values, input.id) ? values[input.id] : undefined;
    if (!input.required || !isEmpty(value)) continue;
    const isWords = input.type === 'prompt' || input.type === 'select';
    if (isWords && (hasPrompt || getTemplateInputLiteralFallback(template, input.id))) continue;
    errors.push([input.id, i18n._('uQ0ZNy' /* {0} is required */, { 0: input.label })]);
  }
  const { error } = templateEditorPromptSchema.safeParse(promptOverride);
  if (error) {
    const message = error.issues[0]?.message;
    errors.push(['promptOverride', message || i18n._('qk6maC' /* Check the full prompt */)]);
  }
  return Object.fromEntries(errors);
}

export function buildTaskInput(
  { id }: GalleryTemplate,
  { values, aspectRatio, promptOverride, useReference, referencedAssetIds }: TemplateEditorState,
  sourceWorkId?: string,
): GalleryTaskInput {
  return {
    templateId: id,
    values,
    aspectRatio,
    ...(promptOverride.trim() && { promptOverride }),
    ...(referencedAssetIds.length > 0 && { referencedAssetIds }),
    ...(sourceWorkId && { sourceWorkId, useReference }),
  };
}

/**
 * What somebody who wants to write the whole prompt begins with: an earlier text, else what the
 * template or its inputs say. Null when there is nothing.
 */
export const startingPrompt = (
  template: GalleryTemplate,
  values: TemplateInputValues,
  ...earlier: (string | null | undefined)[]
): string | null =>
  earlier.map((text) => text?.trim()).find(Boolean) ??
  [template.editablePrompt, resolveTemplatePrompt(template, values)].find((text) => text?.trim()) ??
  null;

/** A work is made again from the template as it was then. */
export function resolveTemplateForSourceWork<Template extends GalleryTemplate | undefined>(
  template: Template,
  work: GalleryWork | undefined,
): Template {
  const pinned = work?.pinnedTemplate;
  if (!template || !pinned || work.templateId !== template.id) return template;
  const { inputs, defaultAspectRatio, promptTemplate, editablePrompt, promptMeta } = pinned;
  return {
    ...template,
    inputs,
    defaultAspectRatio,
    promptTemplate,
    editablePrompt,
    promptMeta,
    kind: work.templateKind || template.kind,
  };
}

export function prepareGalleryTemplateGeneration(
  template: GalleryTemplate,
  sourceAssetId: string,
): PreparedTemplateGeneration {
  const inputs = template.inputs.filter(takesPictures);
  const locked = inputs.find(({ type }) => type === 'subject') ?? inputs[0];
  return {
    editor: initializeTemplateEditor(template, sourceAssetId, locked?.id),
    lockedInputIds: locked ? [locked.id] : [],
  };
}

export function buildLockedGalleryTemplateTaskInput(
  template: GalleryTemplate,
  { editor, lockedInputIds }: PreparedTemplateGeneration,
  state: TemplateEditorState,
): GalleryTaskInput {
  const locked = lockedInputIds.map((id) => [id, editor.values[id]]);
  return buildTaskInput(template, {
    ...state,
    values: { ...state.values, ...Object.fromEntries(locked) },
    promptOverride: state.promptOverride.trim(),
    referencedAssetIds: editor.referencedAssetIds,
  });
}

/** How many generations the balance covers, or null when they cost nothing. */
export function getGalleryGenerationRemainingUses({
  balance,
  cost,
}: Pick<GalleryCreditQuote, 'balance' | 'cost'>): number | null {
  if (!Number.isFinite(cost) || cost <= 0) return null;
  return Number.isFinite(balance) && balance > 0 ? Math.floor(balance / cost) : 0;
}
