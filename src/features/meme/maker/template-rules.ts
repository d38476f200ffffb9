import type { MemeCandidate, MemeTemplate, SlotValues } from '../schema';

/** Whether every text fits into its slot. Texts that the template has no slot for do not count. */
export const isTemplateUsable = ({ slots }: Pick<MemeTemplate, 'slots'>, values: SlotValues) =>
  slots.every(({ key, maxLen }) => !Object.hasOwn(values, key) || values[key]!.length <= maxLen);

export const templateDefaultValues = ({ slots }: Pick<MemeTemplate, 'slots'>): SlotValues =>
  Object.fromEntries(slots.map(({ key, defaultValue }) => [key, defaultValue]));

/** The template that was asked for, else one that can hold the texts of the example. */
export const pickInitialTemplate = (
  templates: MemeTemplate[],
  templateId: string | undefined,
  caseValues: SlotValues | undefined,
): MemeTemplate | undefined =>
  templates.find(({ id }) => id === templateId) ??
  (caseValues && templates.find((template) => isTemplateUsable(template, caseValues))) ??
  templates[0];

/** What the user is making. */
export type MemeDraft = {
  template: MemeTemplate;
  values: SlotValues;
  /** The generated text that was chosen last. */
  candidateId: string | null;
};

/** Texts that are there already stay; the template fills in what is missing. */
export const withTemplate = (draft: MemeDraft, template: MemeTemplate): MemeDraft => ({
  ...draft,
  template,
  values: { ...templateDefaultValues(template), ...draft.values },
});

/** Takes over generated texts, and goes to a template that can hold them if this one cannot. */
export function withCandidate(
  draft: MemeDraft,
  { id, slots }: MemeCandidate,
  templates: MemeTemplate[],
): MemeDraft {
  const fits = (template: MemeTemplate) => isTemplateUsable(template, slots);
  const { template } = draft;
  return {
    template: fits(template) ? template : (templates.find(fits) ?? template),
    values: { ...draft.values, ...slots },
    candidateId: id,
  };
}
