import type { GalleryTaskInput } from '@/features/gallery/tasks/schema';
import type { GalleryTemplate, TemplateInput } from '@/features/gallery/templates/schema';

type PromptSource = Pick<GalleryTemplate, 'promptTemplate' | 'inputs' | 'promptMeta'>;
export type TemplateInputValues = GalleryTaskInput['values'];
export type TemplateInputValue = TemplateInputValues[string];
type SelectInput = Extract<TemplateInput, { type: 'select' }>;

export type TemplatePromptTerm =
  | { kind: 'literal'; value: string }
  /** The value of the placeholder's input, or what its option has under this key. */
  | { kind: 'input'; payloadKey: string | null };

/** `raw` is the placeholder as it is written, with its braces. */
export type TemplatePromptToken =
  | { kind: 'text'; text: string }
  | { kind: 'input'; inputId: string; terms: TemplatePromptTerm[]; raw: string }
  /** Stands for nothing that can be filled in here, and goes to the server as it is. */
  | { kind: 'automatic'; raw: string };

// White space is cut off later: matched here, a long run of it without an end would take minutes.
const PLACEHOLDER = /\{\{([^{}]+)\}\}/g;
const REFERENCE = /^([a-zA-Z][a-zA-Z0-9_-]*)(?:\.([a-zA-Z0-9_.-]+))?$/;

/** Ids come with the template, and "constructor" is as good as any other. */
export const ownValue = <Value>(record: Record<string, Value> | null | undefined, key: string) =>
  record && Object.hasOwn(record, key) ? record[key] : undefined;

export const orNull = (text: string | null | undefined) => text?.trim() || null;

export const subjectOf = (value: TemplateInputValue | undefined) =>
  typeof value === 'object' && !Array.isArray(value) ? value : null;

/** What the user has written of a subject, or else what the template says. */
export function subjectTextOf(
  { text }: Extract<TemplateInput, { type: 'subject' }>,
  value: TemplateInputValue | undefined,
): string | null {
  const subject = subjectOf(value);
  return (subject?.mode === 'text' && orNull(subject.value)) || orNull(text.defaultValue);
}

/** Without a prompt, its inputs are a form. */
export const hasPrompt = ({ promptTemplate }: PromptSource) => Boolean(promptTemplate);

/** A prompt as text and the fields in it, or null for a template without one. */
export function tokenizeTemplatePrompt({
  promptTemplate,
  inputs,
}: PromptSource): TemplatePromptToken[] | null {
  if (!promptTemplate) return null;
  const tokens: TemplatePromptToken[] = [];
  let end = 0;
  const addText = (to?: number) => {
    const text = promptTemplate.slice(end, to);
    if (text) tokens.push({ kind: 'text', text });
  };
  for (const { index, 0: raw, 1: expression = '' } of promptTemplate.matchAll(PLACEHOLDER)) {
    addText(index);
    const reference = resolveExpressionInput(expression, inputs);
    tokens.push(reference ? { kind: 'input', ...reference, raw } : { kind: 'automatic', raw });
    end = index + raw.length;
  }
  addText();
  return tokens;
}

export const buildTemplateEditorTokens = (template: PromptSource) =>
  tokenizeTemplatePrompt(template) ?? [];

/** The one input that a placeholder refers to, with the ways to its text in the order to try them. */
function resolveExpressionInput(expression: string, inputs: TemplateInput[]) {
  const terms: TemplatePromptTerm[] = [];
  const ids = new Set<string>();
  for (const part of expression.split('|').map((each) => each.trim())) {
    if (!part) continue;
    if (part.length > 1 && part.startsWith('"') && part.endsWith('"')) {
      terms.push({ kind: 'literal', value: part.slice(1, -1) });
      continue;
    }
    const [, id, payloadKey = null] = REFERENCE.exec(part) ?? [];
    const input = inputs.find((each) => each.id === id);
    if (!input || (payloadKey !== null && input.type !== 'select')) return null;
    ids.add(input.id);
    terms.push({ kind: 'input', payloadKey });
  }
  const [inputId, ...others] = ids;
  return inputId !== undefined && others.length === 0 ? { inputId, terms } : null;
}

/** What an option says in a certain place of the prompt, such as its name in another language. */
export function getSelectOptionPayloadValue(
  { options }: SelectInput,
  value: string,
  payloadKey: string,
): string | null {
  return orNull(ownValue(options.find((option) => option.value === value)?.payload, payloadKey));
}

function getPromptInputValue(
  input: TemplateInput,
  value: TemplateInputValue | undefined,
  payloadKey: string | null,
): string | null {
  switch (input.type) {
    case 'prompt':
      return typeof value === 'string' ? orNull(value) : null;
    case 'select':
      if (typeof value !== 'string' || !value) return null;
      return payloadKey === null ? value : getSelectOptionPayloadValue(input, value, payloadKey);
    case 'subject': {
      const subject = subjectOf(value);
      if (subject?.mode === 'image' && subject.assetIds.length > 0) {
        const count = String(subject.assetIds.length);
        return input.image.promptValue?.replaceAll('{{count}}', count) || null;
      }
      return subjectTextOf(input, value);
    }
    case 'image':
      return null;
  }
}

/** The finished prompt, or null while a required input has nothing to put in its place. */
export function resolveTemplatePrompt(
  template: PromptSource,
  values: TemplateInputValues,
): string | null {
  const tokens = tokenizeTemplatePrompt(template);
  if (!tokens) return null;
  let prompt = '';
  for (const token of tokens) {
    if (token.kind === 'text') prompt += token.text;
    else if (token.kind === 'automatic') prompt += token.raw;
    else {
      const input = template.inputs.find(({ id }) => id === token.inputId);
      const value = ownValue(values, token.inputId);
      const text =
        input && firstTextOf(token.terms, (key) => getPromptInputValue(input, value, key));
      if (!text && input?.required !== false) return null;
      prompt += text ?? '';
    }
  }
  return prompt;
}

/** A placeholder says what the first of its terms says that says anything. */
export function firstTextOf(
  terms: TemplatePromptTerm[],
  textOfInput: (payloadKey: string | null) => string | null,
): string | null {
  for (const term of terms) {
    const text = term.kind === 'literal' ? orNull(term.value) : textOfInput(term.payloadKey);
    if (text) return text;
  }
  return null;
}

/** What an input says when the user leaves it empty, as the template writes it. */
export function getTemplateInputLiteralFallback(
  template: PromptSource,
  inputId: string,
): string | null {
  const slotDefault = ownValue(template.promptMeta?.promptSlotDefaults, inputId);
  if (orNull(slotDefault)) return orNull(slotDefault);
  for (const token of buildTemplateEditorTokens(template)) {
    if (token.kind !== 'input' || token.inputId !== inputId) continue;
    for (const term of token.terms) {
      const literal = term.kind === 'literal' && orNull(term.value);
      if (literal) return literal;
    }
  }
  return null;
}
