import type { GalleryPost, GalleryPostComment } from '../../src/features/gallery/posts/schema';
import type { GalleryWork, GalleryWorkSummary } from '../../src/features/gallery/works/schema';
import { type Call, HERE } from '../core/answers';
import type { Toolkit } from '../core/feature';
import { pageByCursor } from '../core/paging';
import type { Person } from '../core/people';
import type { Comment, Post, Work } from './records';
import { createGallery } from './store';
import { createTemplates } from './templates';

type Viewer = Person | null;

const time = (moment: number | null) => (moment === null ? null : new Date(moment).toISOString());

/** How the records look in answers: with their authors, and as the viewer sees them. */
export function createAnswers(toolkit: Toolkit) {
  const { people } = toolkit;
  const { posts, works } = toolkit.shared(createGallery);
  const templates = toolkit.shared(createTemplates);
  const isPublished = (id: string) => posts.get(id)?.status === 'PUBLISHED';

  const postWork = (id: string) => {
    const work = works.get(id);
    return {
      id,
      title: work?.title ?? '',
      imageUrl: work?.picture.url ?? '',
      imageWidth: work?.picture.width ?? 0,
      imageHeight: work?.picture.height ?? 0,
      templateId: work?.templateId ?? null,
      unavailable: work?.status !== 'PUBLISHED',
      aiDisclosure: work?.templateId ? 'declared' : 'none',
      isAiGenerated: Boolean(work?.templateId),
    };
  };

  const content = ({ id, title, content, images, workIds }: Post) => ({
    id,
    title,
    content,
    images: images.map((image) => ({ ...image, aiDisclosure: 'none' })),
    postWorks: workIds.map(postWork),
  });

  const post = (record: Post, viewer: Viewer): GalleryPost => {
    const { source, strangers, likedBy, savedBy, comments } = record;
    const reblogs = [...posts.values()].filter((other) => other.source?.id === record.id).length;
    return {
      ...content(record),
      author: people.card(record.authorId),
      communityId: record.communityId,
      reblogOf: source && {
        author: people.card(source.authorId),
        root: isPublished(source.id) ? content(posts.get(source.id)!) : null,
        title: source.title,
        contentPreview: source.contentPreview,
      },
      rootPostId: source?.id ?? '',
      tags: record.tags,
      pinned: record.pinned,
      commentsEnabled: record.commentsEnabled,
      publishedAt: record.status === 'PUBLISHED' ? time(record.createdAt) : null,
      createdAt: time(record.createdAt),
      viewerLiked: Boolean(viewer && likedBy.has(viewer.id)),
      viewerSaved: Boolean(viewer && savedBy.has(viewer.id)),
      likeCount: strangers.likes + likedBy.size,
      saveCount: strangers.saves + savedBy.size,
      reblogCount: strangers.reblogs + reblogs,
      comments: comments.length,
    };
  };

  const postPage = (call: Call, records: Post[]) => {
    const { items, nextCursor } = pageByCursor(call, records);
    return { items: items.map((record) => post(record, call.var.viewer)), nextCursor };
  };

  const comment = (record: Comment, all: Comment[], viewer: Viewer): GalleryPostComment => ({
    id: record.id,
    parentId: record.parentId,
    author: people.card(record.authorId),
    content: record.content,
    createdAt: time(record.createdAt),
    replyToUser: record.replyToUserId ? people.card(record.replyToUserId) : null,
    viewerLiked: Boolean(viewer && record.likedBy.has(viewer.id)),
    likeCount: record.likedBy.size,
    replies: all
      .filter(({ parentId }) => parentId === record.id)
      .sort((one, other) => one.createdAt - other.createdAt)
      .map((reply) => comment(reply, [], viewer)),
  });

  /** The published post that shows a work. */
  const postOf = (work: Work) =>
    [...posts.values()].find(({ id, workIds }) => workIds.includes(work.id) && isPublished(id));

  const work = (record: Work): GalleryWork => {
    const { name, username, image } = people.card(record.authorId);
    const { width, height, url } = record.picture;
    return {
      id: record.id,
      title: record.title,
      image: url,
      ratio: height / width,
      status: record.status,
      rejectReason: record.rejectReason,
      draftPostId: record.draftPostId,
      sourceTaskId: record.sourceTaskId,
      templateId: record.templateId,
      ...(record.templateId && templates.recipe(record.templateId)),
      tags: record.tags,
      communityId: record.communityId,
      commentsEnabled: record.commentsEnabled,
      generationInfo: record.prompt === null ? null : { prompt: record.prompt },
      author: { id: record.authorId, username, name, avatar: image },
      authorName: name,
      authorAvatar: image,
      aiDisclosure: record.templateId ? 'declared' : 'none',
      isAiGenerated: Boolean(record.templateId),
      publishedAt: time(record.publishedAt),
      createdAt: time(record.createdAt),
    };
  };

  /** The short form of grids: found works and the items of a topic. */
  const workSummary = (record: Work): GalleryWorkSummary => {
    const shown = postOf(record);
    const { name, image } = people.card(record.authorId);
    return {
      id: record.id,
      title: record.title,
      image: record.picture.url,
      ratio: record.picture.height / record.picture.width,
      authorName: name,
      authorAvatar: image ?? '',
      likes: shown ? shown.strangers.likes + shown.likedBy.size : 0,
      postId: shown?.id,
      publishedAt: time(record.publishedAt) ?? undefined,
    };
  };

  return { post, postPage, comment, work, workSummary, postOf };
}

/** Addresses that come back from the app name the host as the app sees it. */
export const withoutHost = (url: string) =>
  url.replace(/^https?:\/\/[^/]+(?=\/(uploads|pictures)\/)/, HERE);
