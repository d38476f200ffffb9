import { z } from 'zod';

import { listOf, text } from '@/data/schema-parts';

const caseSchema = z.object({
  id: z.string(),
  title: z.string(),
  imageUrl: z.string(),
  seriesKey: z.string(),
  /** Absent for what the quizzes make. */
  templateId: text.transform((id) => id ?? null),
  slotValues: z.record(z.string(), z.string()).catch({}),
});
/** A finished meme, as an example. */
export type MemeCase = z.infer<typeof caseSchema>;

const templateSchema = z.object({
  id: z.string(),
  title: z.string(),
  previewUrl: z.string(),
  canvasUrl: z.string(),
  slots: listOf(
    z.object({ key: z.string(), maxLen: z.number(), defaultValue: z.string().catch('') }),
  ),
});
export type MemeTemplate = z.infer<typeof templateSchema>;
/** Slot keys to the texts in them. */
export type SlotValues = Record<string, string>;

const fieldSchema = z.object({
  key: z.string(),
  label: z.string(),
  /** "select", "toggle", or any other for a text. */
  type: z.string(),
  options: z
    .array(z.string())
    .nullish()
    .transform((options) => options ?? []),
  default: z.union([z.string(), z.boolean()]).nullish(),
  required: z.boolean().nullish(),
  maxLen: z.number().nullish(),
});
export type MemeInputField = z.infer<typeof fieldSchema>;

const inputSchema = z.object({
  supportsExclude: z.boolean().nullish(),
  supportsRandom: z.boolean(),
  fields: listOf(fieldSchema),
});
/** The form that the text generator of a series asks for. */
export type MemeInputSchema = z.infer<typeof inputSchema>;

const seriesSchema = z.object({
  key: z.string(),
  title: z.string(),
  subtitle: text,
  /** "form" for texts that can be generated, "custom" for the quizzes. */
  interaction: z.string(),
  goodCases: listOf(caseSchema),
  /** The home page leaves them out. */
  templates: listOf(templateSchema).nullish(),
  inputSchema: inputSchema.nullish(),
});
export type MemeSeries = z.infer<typeof seriesSchema>;

const section = { key: z.string(), title: z.string() };
const sectionSchema = z.discriminatedUnion('kind', [
  z.object({ kind: z.literal('series'), ...section, series: seriesSchema }),
  z.object({
    kind: z.literal('collection'),
    ...section,
    subtitle: text,
    cases: listOf(caseSchema),
  }),
]);
export type MemeHomeSection = z.infer<typeof sectionSchema>;
export type SeriesSection = Extract<MemeHomeSection, { kind: 'series' }>;
export type CollectionSection = Extract<MemeHomeSection, { kind: 'collection' }>;

export const homeSchema = z.object({ sections: listOf(sectionSchema) });
export const seriesAnswerSchema = z.object({ series: seriesSchema });

type Sections = MemeHomeSection[] | undefined;

export const homeSeriesList = (sections: Sections): MemeSeries[] =>
  sections?.flatMap((one) => (one.kind === 'series' ? [one.series] : [])) ?? [];

export const findHomeCollection = (sections: Sections, key: string) =>
  sections?.find((one): one is CollectionSection => one.kind === 'collection' && one.key === key);

/** How a tap on an example goes on. Its series need not be on the home page. */
export function resolveCaseInteraction(sections: Sections, example: MemeCase): string {
  const series = homeSeriesList(sections).find(({ key }) => key === example.seriesKey);
  return series?.interaction ?? (example.templateId === null ? 'custom' : 'form');
}

const candidateSchema = z.object({
  id: z.string(),
  display: z.string(),
  slots: z.record(z.string(), z.string()),
  meta: z.looseObject({ origin: text, original: text }).nullish().catch(null),
});
/** Texts that the server wrote for the slots of a template. */
export type MemeCandidate = z.infer<typeof candidateSchema>;

export const generationSchema = z.object({ candidates: listOf(candidateSchema), message: text });
export type MemeGenerateResult = z.infer<typeof generationSchema>;
