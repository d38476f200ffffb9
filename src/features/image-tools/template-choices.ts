import { z } from 'zod';

import type { GalleryTaskInput } from '@/features/gallery/tasks/schema';
import type { GalleryTemplate, matchedTemplateSchema } from '@/features/gallery/templates/schema';
import { i18n } from '@/lib/i18n/i18n';

/** A template as the tools offer it. Pending generations keep it on the device. */
export const imageTemplateChoiceSchema = z.object({
  id: z.string(),
  kind: z.enum(['PROMPT', 'STYLE_REF']),
  /** The input that takes the picture of a style. */
  imageInputId: z.string().optional(),
  name: z.string(),
  prompt: z.string(),
  thumbnail: z.object({ uri: z.string() }),
  defaultRatio: z.string(),
  source: z.literal('recommended'),
});
export type ImageTemplateChoice = z.infer<typeof imageTemplateChoiceSchema>;

type MatchedTemplate = z.infer<typeof matchedTemplateSchema>;
type Described = Pick<
  MatchedTemplate,
  'title' | 'description' | 'editablePrompt' | 'defaultAspectRatio'
>;

const describe = ({ title, description, editablePrompt, defaultAspectRatio }: Described) => ({
  name: title,
  prompt: editablePrompt?.trim() || description?.trim() || '',
  defaultRatio: defaultAspectRatio ?? '1:1',
  source: 'recommended' as const,
});

const promptChoice = (id: string, template: Described, uri?: string | null) => {
  const described = describe(template);
  const prompt =
    described.prompt ||
    i18n._('SUIjJT' /* Generate an image in the style of “{0}” */, { 0: template.title });
  return { ...described, id, kind: 'PROMPT' as const, prompt, thumbnail: { uri: uri ?? '' } };
};

/** For a template that the server found to suit a picture. It comes with a picture of its own. */
export const choiceFromMatch = (match: MatchedTemplate): ImageTemplateChoice =>
  promptChoice(match.templateId, match, match.displayImage || match.cover);

export const choiceFromPopular = (template: GalleryTemplate): ImageTemplateChoice =>
  promptChoice(template.id, template, template.cover);

export const choiceFromStyle = (template: GalleryTemplate): ImageTemplateChoice => ({
  ...describe(template),
  id: template.id,
  kind: 'STYLE_REF',
  imageInputId: template.inputs.find(({ type }) => type === 'image')?.id,
  thumbnail: { uri: template.cover ?? '' },
});

export const buildStyleReferenceTaskInput = (
  templateId: string,
  imageInputId: string,
  assetId: string,
  aspectRatio: string,
): GalleryTaskInput => ({
  templateId,
  values: { [imageInputId]: { mode: 'image', assetIds: [assetId] } },
  aspectRatio,
});

type WithKind = { kind?: string | null };

export const isPromptImageTemplate = ({ kind }: WithKind): boolean => kind === 'PROMPT';

/** Each batch takes the place of the one before, unless it has nothing to show. */
export function getLatestPromptImageTemplateBatch<Template extends WithKind>(
  batches: { results: Template[] }[],
): Template[] {
  const prompts = batches.map(({ results }) => results.filter(isPromptImageTemplate));
  return prompts.findLast((results) => results.length > 0) ?? [];
}

type Matching = {
  /** Only a picture in the user's library can be matched. */
  assetId?: string | null;
  resultCount: number;
  isFetching: boolean;
  isError: boolean;
  isSuccess: boolean;
};

export const shouldEnablePopularImageTemplateFallback = ({
  assetId,
  resultCount,
  isFetching,
  isError,
  isSuccess,
}: Matching): boolean => !assetId || (resultCount === 0 && !isFetching && (isError || isSuccess));

export const shouldShowMatchedImageTemplateLoading = ({
  assetId,
  resultCount,
  isFetching,
  isError,
  isSuccess,
}: Matching): boolean =>
  Boolean(assetId) && resultCount === 0 && (isFetching || !(isError || isSuccess));
