import { z } from 'zod';

import { count, listOf, pageOf, text } from '@/data/schema-parts';

import { aiDisclosure } from '../works/schema';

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
export type GalleryUserProfile = z.infer<typeof userProfileSchema>;

export const draftSchema = z.looseObject({ id: z.string() });
