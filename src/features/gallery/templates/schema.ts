import { z } from 'zod';

import { count, listOf, text } from '@/data/schema-parts';

const subjectInputSchema = z.looseObject({
  text: z.looseObject({
    defaultValue: text,
    suggestions: z.array(z.string()).catch([]),
    allowCustom: z.boolean().catch(true),
    placeholder: text,
  }),
  image: z.looseObject({
    enabled: z.boolean().catch(false),
    sourceOptions: z.array(z.string()).catch([]),
    maxCount: z.number().catch(1),
    promptValue: text,
    hint: text,
  }),
});

/** Texts by name. Whatever else is among them takes nothing away from the template. */
const textsByName = z
  .record(z.string(), z.unknown())
  .transform((values) =>
    Object.fromEntries(
      Object.entries(values).filter(
        (entry): entry is [string, string] => typeof entry[1] === 'string',
      ),
    ),
  )
  .nullish()
  .catch(null);

const inputFields = {
  id: z.string(),
  label: z.string().catch(''),
  required: z.boolean().catch(false),
};
const templateInputSchema = z.discriminatedUnion('type', [
  z.looseObject({
    type: z.literal('prompt'),
    ...inputFields,
    placeholder: text,
    suggestions: z.array(z.string()).nullish(),
  }),
  z.looseObject({
    type: z.literal('select'),
    ...inputFields,
    options: z.array(
      z.looseObject({
        value: z.string(),
        label: z.string(),
        thumbnail: text,
        payload: textsByName,
      }),
    ),
  }),
  z.looseObject({
    type: z.literal('image'),
    ...inputFields,
    hint: text,
    maxCount: z.number().catch(1),
  }),
  z.looseObject({ type: z.literal('subject'), ...inputFields, ...subjectInputSchema.shape }),
]);
export type TemplateInput = z.infer<typeof templateInputSchema>;

/** What a work remembers of its template, so that it can be made again after the template changes. */
export const templateRecipe = {
  inputs: listOf(templateInputSchema).catch([]),
  defaultAspectRatio: text,
  promptTemplate: text,
  editablePrompt: text,
  promptMeta: z.looseObject({ promptSlotDefaults: textsByName }).nullish().catch(null),
};

export const galleryTemplateSchema = z.looseObject({
  id: z.string(),
  title: z.string().catch(''),
  description: text,
  cover: text,
  coverWidth: z.number().nullish(),
  coverHeight: z.number().nullish(),
  kind: text,
  hidePromptEditor: z.boolean().nullish(),
  ...templateRecipe,
});
export type GalleryTemplate = z.infer<typeof galleryTemplateSchema>;

/** In a topic, which may give only what a card shows. With its inputs, it is a whole template. */
export const topicTemplateSchema = galleryTemplateSchema.extend({
  inputs: listOf(templateInputSchema).optional().catch(undefined),
});
export type TopicTemplate = z.infer<typeof topicTemplateSchema>;

export const popularTemplateSchema = z.looseObject({
  templateId: z.string(),
  creatorCount: count,
});

export const styleFamilySchema = z.looseObject({ key: z.string(), name: z.string() });

export const matchedTemplateSchema = z.looseObject({
  templateId: z.string(),
  kind: text,
  title: z.string().catch(''),
  description: text,
  editablePrompt: text,
  displayImage: text,
  cover: text,
  defaultAspectRatio: text,
});
