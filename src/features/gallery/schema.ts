import { z } from 'zod';

import { count, listOf, pageOf, text } from '@/data/schema-parts';

// The fields that the app reads. Records keep whatever else the server sends, since screens and
// requests pass them on.

const userSummarySchema = z.looseObject({
  id: z.string(),
  // Not every account has a handle, and its posts and comments are worth showing all the same.
  name: z.string().catch(''),
  username: z.string().catch(''),
  image: text,
});
export type GalleryUserSummary = z.infer<typeof userSummarySchema>;

const aiDisclosure = { aiDisclosure: z.unknown().optional(), isAiGenerated: z.boolean().nullish() };

const postImageSchema = z.looseObject({
  url: z.string(),
  width: z.number().nullish(),
  height: z.number().nullish(),
  ...aiDisclosure,
});
export type GalleryPostImage = z.infer<typeof postImageSchema>;

const postWorkSchema = z.looseObject({
  id: z.string(),
  title: text,
  imageUrl: text,
  imageWidth: z.number().nullish(),
  imageHeight: z.number().nullish(),
  unavailable: z.boolean().nullish(),
  templateId: text,
  ...aiDisclosure,
});
export type GalleryPostWork = z.infer<typeof postWorkSchema>;

const postMedia = {
  images: listOf(postImageSchema).catch([]),
  postWorks: listOf(postWorkSchema).catch([]),
};

const reblogSourceSchema = z.looseObject({
  author: userSummarySchema,
  /** Null once the source can no longer be read; title and preview then stand in for it. */
  root: z
    .looseObject({ id: z.string(), title: text, content: z.string().catch(''), ...postMedia })
    .nullish(),
  title: text,
  contentPreview: text,
});

export const galleryPostSchema = z.looseObject({
  id: z.string(),
  author: userSummarySchema,
  title: text,
  content: z.string().catch(''),
  ...postMedia,
  reblogOf: reblogSourceSchema.nullish(),
  rootPostId: text,
  tags: z.array(z.string()).catch([]),
  pinned: z.boolean().nullish(),
  publishedAt: text,
  createdAt: text,
  viewerLiked: z.boolean().catch(false),
  viewerSaved: z.boolean().catch(false),
  likeCount: count,
  saveCount: count,
  reblogCount: count,
  comments: count,
  commentsEnabled: z.boolean().catch(true),
});
export type GalleryPost = z.infer<typeof galleryPostSchema>;
export const postPageSchema = pageOf(galleryPostSchema);

const commentFields = {
  id: z.string(),
  parentId: text,
  author: userSummarySchema,
  content: z.string(),
  createdAt: text,
  replyToUser: z.looseObject({ name: z.string() }).nullish(),
  viewerLiked: z.boolean().catch(false),
  likeCount: count,
};
const replySchema = z.looseObject(commentFields);
const galleryCommentSchema = z.looseObject({
  ...commentFields,
  replies: listOf(replySchema).catch([]),
});
export type GalleryPostComment = z.infer<typeof galleryCommentSchema>;
export const commentPageSchema = z.looseObject({
  comments: listOf(galleryCommentSchema),
  nextCursor: text,
});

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
const templateRecipe = {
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
/** Topics send whole templates, though their cards read only a few fields. */
export type GalleryTemplateSummary = GalleryTemplate;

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

export const workStatusSchema = z.enum(['DRAFT', 'PENDING', 'REJECTED', 'PUBLISHED', 'ARCHIVED']);

export const galleryWorkSchema = z.looseObject({
  id: z.string(),
  title: z.string().catch(''),
  image: text,
  /** Height divided by width. */
  ratio: z.number().nullish(),
  // What others see of a work may come without it.
  status: workStatusSchema.catch('PUBLISHED'),
  rejectReason: text,
  draftPostId: text,
  sourceTaskId: text,
  templateId: text,
  templateKind: text,
  pinnedTemplate: z.looseObject(templateRecipe).nullish(),
  communityId: text,
  commentsEnabled: z.boolean().nullish(),
  tags: z.array(z.string()).catch([]),
  generationInfo: z.looseObject({ prompt: text }).nullish(),
  publishedAt: text,
  createdAt: text,
  author: z.looseObject({ id: z.string(), username: text, name: text, avatar: text }).nullish(),
  authorName: text,
  authorAvatar: text,
  ...aiDisclosure,
});
export type GalleryWork = z.infer<typeof galleryWorkSchema>;

export const galleryWorkSummarySchema = z.looseObject({
  id: z.string(),
  title: z.string().catch(''),
  image: text,
  ratio: z.number().nullish(),
  authorName: text,
  authorAvatar: text,
  likes: count,
  postId: text,
  publishedAt: text,
});
export type GalleryWorkSummary = z.infer<typeof galleryWorkSummarySchema>;

export const galleryCategorySchema = z.looseObject({
  key: z.string(),
  name: z.string(),
  sortOrder: z.number().catch(0),
});
export type GalleryCategory = z.infer<typeof galleryCategorySchema>;

const galleryCommunitySchema = z.looseObject({
  id: z.string(),
  title: z.string(),
  subtitle: text,
  tags: z.array(z.string()).catch([]),
  coverUrl: text,
  accent: text,
  postingEnabled: z.boolean().catch(true),
  works: listOf(z.looseObject({ id: z.string(), image: text })).catch([]),
});
export type GalleryCommunity = z.infer<typeof galleryCommunitySchema>;
export const galleryCatalogSchema = z.looseObject({ communities: listOf(galleryCommunitySchema) });
export type GalleryCatalog = z.infer<typeof galleryCatalogSchema>;

export const featureItemSchema = z.discriminatedUnion('type', [
  z.looseObject({ type: z.literal('work'), work: galleryWorkSummarySchema }),
  z.looseObject({ type: z.literal('template'), template: galleryTemplateSchema }),
]);
export type GalleryFeatureItem = z.infer<typeof featureItemSchema>;

export const galleryFeatureSchema = z.looseObject({
  id: z.string(),
  key: z.string(),
  title: z.string().catch(''),
  subtitle: text,
  image: text,
  tag: text,
  items: listOf(featureItemSchema),
});
export type GalleryFeature = z.infer<typeof galleryFeatureSchema>;

export const followUserSchema = z.looseObject({
  ...userSummarySchema.shape,
  displayUsername: text,
  worksCount: count,
  followersCount: count,
});
export type GalleryFollowUser = z.infer<typeof followUserSchema>;

export const userProfileSchema = z.looseObject({
  id: z.string(),
  username: z.string(),
  displayUsername: text,
  name: z.string().catch(''),
  image: text,
  banner: text,
  description: text,
  /** Absent where only works are counted. */
  postsCount: z.number().nullish().catch(null),
  worksCount: count,
  likesReceived: count,
  followersListVisible: z.boolean().catch(true),
  followingListVisible: z.boolean().catch(true),
});

const taskProgressSchema = z.looseObject({
  stage: text,
  queuePosition: z.number().nullish().catch(null),
  expectedTotalMs: z.number().nullish().catch(null),
  expectedRemainingMs: z.number().nullish().catch(null),
  stageIndex: z.number().nullish().catch(null),
  stageCount: z.number().nullish().catch(null),
});
export type GalleryTaskProgress = z.infer<typeof taskProgressSchema>;

export const galleryTaskSchema = z.looseObject({
  id: z.string(),
  /** "running", "succeeded" or "failed". */
  phase: z.string(),
  status: text,
  needsContinuePolling: z.boolean().catch(false),
  progress: taskProgressSchema.nullish(),
  resultUrl: text,
  workId: text,
  workStatus: text,
  errorCode: text,
  credits: z
    .looseObject({ settled: z.boolean().nullish(), charged: count, refunded: count })
    .nullish(),
  templateTitle: text,
  templateCover: text,
  createdAt: text,
  finishedAt: text,
});
export type GalleryTask = z.infer<typeof galleryTaskSchema>;
export const taskListSchema = z.looseObject({
  items: listOf(galleryTaskSchema),
  hasRunning: z.boolean().catch(false),
});
export type GalleryTaskList = z.infer<typeof taskListSchema>;

/** The body that starts a generation. */
export type GalleryTaskInput = {
  templateId: string;
  values: Record<
    string,
    string | string[] | { mode: 'image'; assetIds: string[] } | { mode: 'text'; value: string }
  >;
  aspectRatio: string;
  promptOverride?: string;
  referencedAssetIds?: string[];
  sourceWorkId?: string;
  useReference?: boolean;
};

export const creditQuoteSchema = z.looseObject({
  canAfford: z.boolean(),
  cost: z.number(),
  balance: z.number(),
});
export type GalleryCreditQuote = z.infer<typeof creditQuoteSchema>;

export const userAssetSchema = z.looseObject({
  /** The entry in the person's library. */
  id: z.string(),
  /** The stored picture, which templates and tasks refer to. */
  assetId: z.string(),
  name: text,
  url: z.string(),
  width: z.number().nullish(),
  height: z.number().nullish(),
  contentType: text,
  createdAt: text,
});
export type UserAsset = z.infer<typeof userAssetSchema>;

export const draftSchema = z.looseObject({ id: z.string() });

const emptyAsNull = z
  .string()
  .nullish()
  .transform((value) => value || null);

/** The inbox is all or nothing: a page with one broken message is refused whole. */
export const inboxMessageSchema = z.object({
  id: z.string().min(1),
  type: z.string().min(1),
  category: z
    .enum([
      'ORDER',
      'LOGISTICS',
      'VERIFICATION',
      'WITHDRAW',
      'MARKETING',
      'ANNOUNCEMENT',
      'COMMUNITY',
      'GENERATION',
    ])
    .catch('ANNOUNCEMENT'),
  title: z.string(),
  body: z.string(),
  link: z.string().nullable(),
  imageUrl: emptyAsNull,
  avatarUrl: emptyAsNull,
  actorId: emptyAsNull,
  actorUsername: emptyAsNull,
  actorName: emptyAsNull,
  taskId: emptyAsNull,
  workId: emptyAsNull,
  taskErrorCode: emptyAsNull,
  readAt: z.iso.datetime().nullable(),
  createdAt: z.iso.datetime(),
});
export type InboxMessage = z.infer<typeof inboxMessageSchema>;

export const listInboxMessagesResultSchema = z.object({
  messages: z.array(inboxMessageSchema),
  nextCursor: z.string().min(1).nullable(),
});
export const inboxUnreadCountSchema = z.number().int().min(0);
