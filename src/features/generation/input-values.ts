import type { TemplateInput } from '@/features/gallery/templates/schema';
import { i18n } from '@/lib/i18n/i18n';

import {
  firstTextOf,
  getSelectOptionPayloadValue,
  orNull,
  subjectOf,
  subjectTextOf,
  type TemplateInputValue,
  type TemplatePromptTerm,
} from './prompt-language';

type Value = TemplateInputValue | undefined;

/** What a value says to people: the label of an option, and words in place of pictures. */
export function getDisplayInputValue(
  input: TemplateInput,
  value: Value,
  payloadKey: string | null,
): string | null {
  switch (input.type) {
    case 'select':
      if (typeof value !== 'string' || !value) return null;
      if (payloadKey !== null) return getSelectOptionPayloadValue(input, value, payloadKey);
      return input.options.find((option) => option.value === value)?.label ?? value;
    case 'image':
      return picturesOf(value).length > 0 ? i18n._('XG2ypO' /* Image chosen */) : null;
    case 'subject':
      if (picturesOf(value).length > 0) return i18n._('XGvyY5' /* Subject in image */);
      return subjectTextOf(input, value);
    case 'prompt':
      return typeof value === 'string' ? orNull(value) : null;
  }
}

/** What the field of an input shows: as near as can be what it will put into the prompt. */
export function getInputDisplayValue(
  input: TemplateInput,
  value: Value,
  terms: TemplatePromptTerm[] = [],
): string {
  return (
    firstTextOf(terms, (key) => getDisplayInputValue(input, value, key)) ??
    getDisplayInputValue(input, value, null) ??
    input.label
  );
}

/** The pictures in a value, the newest last. */
export function picturesOf(value: Value): string[] {
  if (Array.isArray(value)) return value;
  const subject = subjectOf(value);
  return subject?.mode === 'image' ? subject.assetIds : [];
}

export const getInputPreviewAssetId = (input: TemplateInput, value: Value): string | undefined =>
  input.type === 'image' || input.type === 'subject' ? picturesOf(value)[0] : undefined;

export const inputSupportsImage = (input: TemplateInput): boolean =>
  input.type === 'image' ||
  (input.type === 'subject' && input.image.enabled && input.image.sourceOptions.length > 0);

/** Where the pictures of an input may come from. */
export const pictureSourcesOf = (input: TemplateInput) => ({
  device:
    input.type === 'image' ||
    (input.type === 'subject' && input.image.sourceOptions.includes('upload')),
  materials: input.type === 'subject' && input.image.sourceOptions.includes('asset_library'),
});

/** The value with one more picture. Where there is no more room, the oldest one goes. */
export function addPicture(
  input: TemplateInput,
  value: Value,
  assetId: string,
): TemplateInputValue | null {
  if (input.type !== 'image' && input.type !== 'subject') return null;
  const most = Math.max(1, input.type === 'image' ? input.maxCount : input.image.maxCount);
  const others = picturesOf(value).filter((id) => id !== assetId);
  const assetIds = [...others, assetId].slice(-most);
  return input.type === 'image' ? assetIds : { mode: 'image', assetIds };
}

export const textValue = (input: TemplateInput, text: string): TemplateInputValue =>
  input.type === 'subject' ? { mode: 'text', value: text } : text;

type Candidate = { label: string; value: string };

const same = (text: string): Candidate => ({ label: text, value: text });

/** The values that are offered. `fallback` is what the template itself says, if anything. */
export function getCandidateOptions(input: TemplateInput, fallback: string): Candidate[] {
  if (input.type === 'image') return [];
  if (input.type === 'select') return input.options.map(({ label, value }) => ({ label, value }));
  const suggestions = input.type === 'prompt' ? input.suggestions : input.text.suggestions;
  const options = (suggestions ?? []).map(same);
  const usual = fallback.trim();
  const isListed = !usual || options.some(({ value }) => value === usual);
  return isListed ? options : [same(usual), ...options];
}

const writtenText = (input: TemplateInput, value: Value): string => {
  if (input.type !== 'subject') return typeof value === 'string' ? value : '';
  const subject = subjectOf(value);
  return subject?.mode === 'text' ? subject.value : '';
};

export const getCandidateSelectedValue = (
  input: TemplateInput,
  value: Value,
  fallback: string,
): string =>
  input.type === 'subject' && subjectOf(value)?.mode === 'image'
    ? ''
    : writtenText(input, value) || fallback;

/** The text that a field for free text begins with, or null for an input without one. */
export function getEditableValue(
  input: TemplateInput,
  value: Value,
  fallback: string,
): string | null {
  if (input.type === 'prompt') {
    const text = writtenText(input, value);
    return text.trim() ? text : fallback;
  }
  if (input.type !== 'subject' || !input.text.allowCustom) return null;
  return getCandidateSelectedValue(input, value, fallback);
}
