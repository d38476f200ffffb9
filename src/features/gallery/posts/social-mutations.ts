import { useMutationState } from '@tanstack/react-query';
import { z } from 'zod';

import { type Change, change } from '@/data/edits';
import { makeOnce, useReadBefore } from '@/data/make-once';
import { mapItems, mapPages, type PagedList } from '@/data/paged-list';
import { checkData } from '@/data/read-data';
import { getViewerId, useSession } from '@/data/session';
import { type Outdated, refreshQueries, useWrite } from '@/data/write';
import { isApiErrorCode } from '@/lib/api-errors';
import { apiPath } from '@/lib/api-path';
import { mapKept } from '@/lib/map-kept';
import { queryClient } from '@/lib/query-client';

import { galleryDelete, galleryPost, galleryPut } from '../api';
import { galleryKeys, placesOfFollows, placesOfPosts } from '../keys';
import { changeLikesOfWorks, changePost, findPostCopy } from './post-copies';
import {
  fetchGalleryPost,
  commentsBeside,
  firstPosts,
  type FollowCounts,
  postPath,
} from './queries';
import type { GalleryFollowUser, GalleryPost, GalleryPostComment } from './schema';

const count = z.number().int().min(0);
const likeAnswer = z.looseObject({ liked: z.boolean(), likeCount: count });
const saveAnswer = z.looseObject({ saved: z.boolean(), savedCount: count });
const commentLikeAnswer = z.looseObject({ liked: z.boolean(), likeCount: count.nullish() });

const commentPath = (postId: string, id: string) =>
  apiPath`/gallery/posts/${postId}/comments/${id}`;
const followPath = (userId: string) => apiPath`/gallery/follows/${userId}`;

/** One more or one less, but never below none. */
const step = (value: number, isUp: boolean) => Math.max(0, value + (isUp ? 1 : -1));

/** The post or its comment is gone since, or the author has turned comments off. */
function readIfOutdated(postId: string, error: unknown): void {
  const isOutdated = ['FORBIDDEN', 'NOT_FOUND'].some((code) => isApiErrorCode(error, code));
  if (isOutdated) void refreshQueries([galleryKeys.post(postId), ...placesOfPosts()]);
}

type Toggle = {
  flag: 'viewerLiked' | 'viewerSaved';
  counter: 'likeCount' | 'saveCount';
  send: (postId: string, on: boolean) => Promise<{ on: boolean; count: number }>;
  /** What else tells the count. */
  alsoCounts?: (postId: string, count: number) => Change[];
  outdates: Outdated[];
};

/** A mark that the viewer sets on a post. It shows at once, in every copy of the post. */
function usePostToggle(postId: string, { flag, counter, send, alsoCounts, outdates }: Toggle) {
  const confirm = ({ on, count }: Awaited<ReturnType<typeof send>>) => [
    ...changePost(postId, () => ({ [flag]: on, [counter]: count })),
    ...(alsoCounts?.(postId, count) ?? []),
  ];
  return useWrite({
    mutationKey: [...galleryKeys.post(postId), flag],
    subject: () => `post ${postId} ${flag}`,
    // Without a network, it waits and is sent later.
    networkMode: 'online',
    repeatable: 'change',
    send: (on: boolean) => send(postId, on),
    preview: (on) =>
      changePost(postId, (post) =>
        post[flag] === on ? {} : { [flag]: on, [counter]: step(post[counter], on) },
      ),
    apply: confirm,
    lookUp: async () => {
      const post = await fetchGalleryPost(postId);
      return confirm({ on: post[flag], count: post[counter] });
    },
    outdates: () => outdates,
    onError: (error) => readIfOutdated(postId, error),
  });
}

export const useSetPostLike = (postId: string, authorUsername?: string) =>
  usePostToggle(postId, {
    flag: 'viewerLiked',
    counter: 'likeCount',
    send: async (id, on) => {
      const path = `${postPath(id)}/like`;
      const { liked, likeCount } = checkData(
        likeAnswer,
        await (on ? galleryPut(path) : galleryDelete(path)),
      );
      return { on: liked, count: likeCount };
    },
    alsoCounts: changeLikesOfWorks,
    outdates: [
      galleryKeys.likedPostsAll(),
      // Found works tell the likes of a post, but not which post that is.
      galleryKeys.workSearches(),
      // Only the profile itself counts likes. The author's works have keys that begin like its own.
      ...(authorUsername
        ? [{ queryKey: galleryKeys.userProfile(authorUsername), exact: true }]
        : []),
    ],
  });

export const useSetPostSave = (postId: string) =>
  usePostToggle(postId, {
    flag: 'viewerSaved',
    counter: 'saveCount',
    send: async (id, on) => {
      const path = `${postPath(id)}/save`;
      const { saved, savedCount } = checkData(
        saveAnswer,
        await (on ? galleryPut(path) : galleryDelete(path)),
      );
      return { on: saved, count: savedCount };
    },
    outdates: [galleryKeys.savedPostsAll()],
  });

type Addition<Body> = {
  name: string;
  counter: 'reblogCount' | 'comments';
  send: (body: Body) => Promise<unknown>;
  outdates: Outdated[];
};

/** Adds a comment or a reblog to a post, which counts them. */
function usePostAddition<Body>(postId: string, { name, counter, send, outdates }: Addition<Body>) {
  const post = { queryKey: galleryKeys.post(postId), exact: true };
  return useWrite({
    mutationKey: [...galleryKeys.post(postId), name],
    repeatable: false,
    send,
    apply: () => changePost(postId, (shown) => ({ [counter]: shown[counter] + 1 })),
    lookUp: async () => {
      const post = await fetchGalleryPost(postId);
      return changePost(postId, () => ({ [counter]: post[counter] }));
    },
    // What is found at the second try is in the count already, and `apply` counts one too many.
    outdates: () => [post, ...outdates],
    onError: (error) => readIfOutdated(postId, error),
  });
}

/** What a repost shows, which a repost of a repost shows as well. */
const sourceOf = ({ rootPostId, reblogOf }: GalleryPost) => rootPostId || reblogOf?.root?.id;

export function useReblogPost(postId: string, isAskedFor = true) {
  const ownPosts = firstPosts(useSession().data?.user.username ?? undefined);
  useReadBefore(ownPosts, isAskedFor);
  return usePostAddition<object | void>(postId, {
    name: 'reblog',
    counter: 'reblogCount',
    send: (body = {}) =>
      makeOnce({
        subject: ['reblog', postId],
        content: body,
        send: () => galleryPost(`${postPath(postId)}/reblog`, body),
        place: ownPosts,
        alike: (posts) => {
          const shown = findPostCopy(queryClient, postId);
          const sources = [postId, shown && sourceOf(shown)].filter(Boolean);
          return posts.filter((post) => sources.includes(sourceOf(post)));
        },
      }),
    outdates: placesOfPosts(),
  });
}

type NewComment = { content: string; parentId?: string; replyToUserId?: string };

export const useCreatePostComment = (postId: string) =>
  usePostAddition<NewComment>(postId, {
    name: 'comments',
    counter: 'comments',
    send: (comment) =>
      makeOnce({
        subject: ['comment', postId, comment.parentId, comment.content],
        content: comment.replyToUserId,
        send: () => galleryPost(`${postPath(postId)}/comments`, comment),
        place: commentsBeside(postId, comment.parentId),
        alike: (comments) =>
          comments.filter(
            ({ author, content }) => author.id === getViewerId() && content === comment.content,
          ),
      }),
    outdates: [galleryKeys.postCommentsAll(postId), galleryKeys.postCommentsBeside(postId)],
  });

type AnyComment = Pick<GalleryPostComment, 'id' | 'viewerLiked' | 'likeCount'> & {
  replies?: AnyComment[];
};

/** Changes a comment if it has this id, or the one of its replies that has it. */
function changeComment(
  comment: AnyComment,
  id: string,
  apply: (comment: AnyComment) => AnyComment,
): AnyComment {
  if (comment.id === id) return apply(comment);
  if (!comment.replies) return comment;
  const replies = mapKept(comment.replies, (reply) => changeComment(reply, id, apply));
  return replies === comment.replies ? comment : { ...comment, replies };
}

export function useSetPostCommentLike(postId: string) {
  const prefix = galleryKeys.postCommentsAll(postId);
  const mutationKey = [...prefix, 'like'];
  /** Without a count from the server, the number that is shown moves by one. */
  const mark = (id: string, liked: boolean, likeCount?: number | null) =>
    change(prefix, (list: PagedList<'comments', AnyComment>) =>
      mapItems(list, 'comments', (root) =>
        changeComment(root, id, (comment) => {
          const { viewerLiked, likeCount: shown } = comment;
          const moved = viewerLiked === liked ? shown : step(shown, liked);
          return { ...comment, viewerLiked: liked, likeCount: likeCount ?? moved };
        }),
      ),
    );

  const mutation = useWrite({
    mutationKey,
    subject: ({ commentId }) => `comment ${commentId}`,
    networkMode: 'online',
    repeatable: 'change',
    send: async ({ commentId, liked }: { commentId: string; liked: boolean }) => {
      const path = `${commentPath(postId, commentId)}/like`;
      return checkData(commentLikeAnswer, await (liked ? galleryPut(path) : galleryDelete(path)));
    },
    preview: ({ commentId, liked }) => [mark(commentId, liked)],
    apply: ({ liked, likeCount }, { commentId }) => [mark(commentId, liked, likeCount)],
    onError: (error) => readIfOutdated(postId, error),
  });
  const pendingCommentIds = useMutationState({
    filters: { mutationKey, exact: true, status: 'pending' },
    select: ({ state }) => (state.variables as { commentId: string }).commentId,
  }).filter(Boolean);
  return { ...mutation, pendingCommentIds };
}

type FollowInput = { targetUserId: string; following: boolean; target?: GalleryFollowUser };
type FollowList = PagedList<'items', GalleryFollowUser>;

export function useSetGalleryFollowState() {
  const { data: session } = useSession();
  const viewerId = session?.user.id ?? '';
  const username = session?.user.username ?? '';

  return useWrite({
    subject: ({ targetUserId }) => `follow ${targetUserId}`,
    networkMode: 'online',
    repeatable: 'change',
    send: ({ targetUserId, following }: FollowInput) =>
      following
        ? galleryPost('/gallery/follows', { targetUserId })
        : galleryDelete(followPath(targetUserId)),
    preview: ({ targetUserId, following, target }) => {
      const countOf = (userId: string, field: keyof FollowCounts) =>
        change(galleryKeys.followCounts(userId), (counts: FollowCounts) => ({
          ...counts,
          [field]: step(counts[field], following),
        }));
      const inList = (list: FollowList) =>
        following ? withFollowed(list, target) : withoutFollowed(list, targetUserId);
      return [
        countOf(viewerId, 'following'),
        countOf(targetUserId, 'followers'),
        change(galleryKeys.followStateAll(viewerId), (followed: string[], key) => {
          const { ids } = key.at(-1) as { ids: string };
          return ids.split(',').includes(targetUserId)
            ? withMember(followed, targetUserId, following)
            : followed;
        }),
        change(galleryKeys.following(), inList),
        change(galleryKeys.userFollows(username, 'following'), inList),
      ];
    },
    outdates: placesOfFollows,
    // The buttons stay busy until the server has said what they should show.
    waitsForReads: true,
  });
}

function withMember(ids: string[], id: string, isMember: boolean): string[] {
  const others = ids.filter((other) => other !== id);
  return isMember ? [...others, id] : others;
}

function withFollowed(list: FollowList, target?: GalleryFollowUser): FollowList {
  const first = list.pages[0];
  if (!first || !target) return list;
  if (list.pages.some(({ items }) => items.some(({ id }) => id === target.id))) return list;
  const entry = { ...target, followersCount: step(target.followersCount, true) };
  const pages = [{ ...first, items: [entry, ...first.items] }, ...list.pages.slice(1)];
  return { ...list, pages };
}

const withoutFollowed = (list: FollowList, userId: string) =>
  mapPages(list, 'items', (items) =>
    items.some(({ id }) => id === userId) ? items.filter(({ id }) => id !== userId) : items,
  );
