import {
  type InfiniteData,
  type QueryKey,
  queryOptions,
  useQueries,
  useQuery,
  useQueryClient,
  type UseQueryResult,
} from '@tanstack/react-query';
import { useState } from 'react';
import { z } from 'zod';

import { usePages } from '@/data/paging';
import { checkData } from '@/data/read-data';
import { listOf, pageOf } from '@/data/schema-parts';
import { useViewerId } from '@/data/session';
import { useUntilAnswered } from '@/data/until-answered';
import { apiPath } from '@/lib/api-path';
import { queryClient, retryUnlessGone } from '@/lib/query-client';

import { galleryGet, useAuthenticatedGalleryQueryEnabled } from '../api';
import { galleryPages } from '../gallery-pages';
import { type FollowDirection, galleryKeys } from '../keys';
import { findPostCopy } from './post-copies';
import {
  commentPageSchema,
  draftSchema,
  followUserSchema,
  galleryPostSchema,
  postPageSchema,
  userProfileSchema,
} from './schema';

const HALF_A_MINUTE_MS = 30_000;
const COMMENTS_PER_PAGE = 20;
/** The most ids that one question for follow states may name. */
const MAX_FOLLOW_STATE_IDS = 200;

export const postPath = (id: string) => apiPath`/gallery/posts/${id}`;
export const draftPath = (id: string) => apiPath`/gallery/drafts/${id}`;
const userPath = (username: string) => apiPath`/gallery/users/${username}`;

export const fetchGalleryPost = async (id: string) =>
  checkData(galleryPostSchema, await galleryGet(postPath(id)));

/** Opened from a list, a post shows at once what the list has of it. */
export function useGalleryPost(id = '') {
  const queryClient = useQueryClient();
  // The copy goes into the cache, because likes and other changes would not reach a placeholder. It
  // counts as old, so the query loads the post all the same.
  useState(() => {
    const queryKey = galleryKeys.post(id);
    const copy = queryClient.getQueryData(queryKey) === undefined && findPostCopy(queryClient, id);
    if (copy) queryClient.setQueryData(queryKey, copy, { updatedAt: 0 });
  });
  return useQuery({
    queryKey: galleryKeys.post(id),
    queryFn: () => fetchGalleryPost(id),
    retry: retryUnlessGone,
    // A notice may have led here, because the post has changed.
    refetchOnMount: 'always',
    enabled: id !== '',
  });
}

export const usePostComments = (postId = '', pageSize = COMMENTS_PER_PAGE) =>
  usePages({
    ...galleryPages({
      queryKey: galleryKeys.postComments(postId, pageSize),
      path: () => `${postPath(postId)}/comments`,
      params: () => ({ pageSize: String(pageSize) }),
      page: commentPageSchema,
      enabled: postId !== '',
    }),
    refetchOnMount: 'always',
  });

/** The newest comments on a post, or the replies to one of its comments. */
export const commentsBeside = (postId: string, commentId = '') => ({
  queryKey: [...galleryKeys.postCommentsBeside(postId), commentId],
  queryFn: async () => {
    const read = async (cursor?: string | null) => {
      const params = { pageSize: String(COMMENTS_PER_PAGE), ...(cursor && { cursor }) };
      return checkData(commentPageSchema, await galleryGet(`${postPath(postId)}/comments`, params));
    };
    const { comments, nextCursor } = await read(cursorOf(postId, commentId));
    if (!commentId) return comments;
    const isThis = ({ id }: { id: string }) => id === commentId;
    // Newer comments may have moved it to the next page.
    const comment =
      comments.find(isThis) ?? (nextCursor ? (await read(nextCursor)).comments.find(isThis) : null);
    return comment?.replies ?? [];
  },
});

type CommentList = InfiniteData<z.output<typeof commentPageSchema>, string | null>;

/** Where the page begins on which a list shows the comment. */
function cursorOf(postId: string, commentId: string): string | null | undefined {
  const queryKey = galleryKeys.postCommentsAll(postId);
  for (const [, list] of queryClient.getQueriesData<CommentList>({ queryKey })) {
    const index = list?.pages.findIndex(({ comments }) =>
      comments.some(({ id }) => id === commentId),
    );
    if (index !== undefined && index >= 0) return list?.pageParams[index];
  }
}

export const useGalleryUserProfile = (username = '') =>
  useQuery({
    queryKey: galleryKeys.userProfile(username),
    queryFn: async () => checkData(userProfileSchema, await galleryGet(userPath(username))),
    retry: retryUnlessGone,
    enabled: username !== '',
  });

export const useGalleryUserPosts = (username = '') =>
  usePages(
    galleryPages({
      queryKey: galleryKeys.userPosts(username),
      path: () => `${userPath(username)}/posts`,
      page: postPageSchema,
      enabled: username !== '',
    }),
  );

/** The first posts on somebody's page. Who has no handle has no page. */
export const firstPosts = (username = '') => ({
  queryKey: [...galleryKeys.users(), 'first-posts', username],
  queryFn: async () =>
    username
      ? checkData(postPageSchema, await galleryGet(`${userPath(username)}/posts`)).items
      : [],
});

export function useMyLikedPosts(pageSize = 20) {
  return usePages(
    galleryPages({
      queryKey: galleryKeys.likedPosts(pageSize),
      path: () => '/gallery/me/liked-posts',
      params: () => ({ pageSize: String(pageSize) }),
      page: postPageSchema,
      enabled: useAuthenticatedGalleryQueryEnabled(),
    }),
  );
}

/** @later */
export function useMyPostDrafts() {
  return useQuery({
    queryKey: galleryKeys.drafts(),
    queryFn: async () => checkData(listOf(draftSchema), await galleryGet('/gallery/drafts')),
    enabled: useAuthenticatedGalleryQueryEnabled(),
  });
}

/** @later */
export function useMyPostDraft(id = '') {
  return useQuery({
    queryKey: galleryKeys.draft(id),
    queryFn: async () => checkData(draftSchema, await galleryGet(draftPath(id))),
    enabled: useAuthenticatedGalleryQueryEnabled(id !== ''),
  });
}

export const galleryFollowStateSchema = z.array(z.string().min(1)).max(MAX_FOLLOW_STATE_IDS);

const followState = (viewerId: string, userIds: readonly string[], enabled: boolean) => {
  const ids = [...new Set(userIds)].filter(Boolean).sort().slice(0, MAX_FOLLOW_STATE_IDS);
  return queryOptions({
    queryKey: galleryKeys.followState(viewerId, ids),
    queryFn: async () =>
      checkData(
        galleryFollowStateSchema,
        await galleryGet('/gallery/follows/state', { ids: ids.join(',') }),
      ),
    enabled: enabled && ids.length > 0,
    staleTime: HALF_A_MINUTE_MS,
  });
};

/** Which of these people the viewer follows; of more than 200, only some are asked about. */
export function useGalleryFollowState(userIds: readonly string[], enabled = true) {
  const isForViewer = useAuthenticatedGalleryQueryEnabled(enabled);
  return useQuery(followState(useViewerId() ?? '', userIds, isForViewer));
}

/**
 * The same for a list that grows without end. People are asked about in groups, by their order, so
 * that a new page leaves the answers for the full groups as they are.
 */
export function useGalleryFollowStates(userIds: readonly string[], enabled = true) {
  const isForViewer = useAuthenticatedGalleryQueryEnabled(enabled);
  const viewerId = useViewerId() ?? '';
  const ids = [...new Set(userIds)].filter(Boolean);
  const groups = Array.from({ length: Math.ceil(ids.length / MAX_FOLLOW_STATE_IDS) }, (_, index) =>
    ids.slice(index * MAX_FOLLOW_STATE_IDS, (index + 1) * MAX_FOLLOW_STATE_IDS),
  );
  return useQueries({
    queries: groups.map((group) => followState(viewerId, group, isForViewer)),
    combine: joinFollowStates,
  });
}

function joinFollowStates(states: UseQueryResult<string[]>[]) {
  const answers = states.flatMap(({ data }) => (data ? [data] : []));
  return {
    isPending: states.length === 0 || states.some((state) => state.isPending),
    // With one answer missing, people whom the viewer follows would look like strangers.
    data: answers.length > 0 && answers.length === states.length ? answers.flat() : undefined,
    refetch: () => Promise.all(states.map((state) => state.refetch())),
  };
}

const followCount = z.number().int().min(0);
export const galleryFollowCountsSchema = z.object({
  followers: followCount,
  following: followCount,
});
export type FollowCounts = z.infer<typeof galleryFollowCountsSchema>;

export const useGalleryFollowCounts = (targetUserId = '', enabled = true) =>
  useUntilAnswered(
    useQuery({
      queryKey: galleryKeys.followCounts(targetUserId),
      queryFn: async () =>
        checkData(
          galleryFollowCountsSchema,
          await galleryGet('/gallery/follows/counts', { targetUserId }),
        ),
      enabled: enabled && targetUserId !== '',
      staleTime: HALF_A_MINUTE_MS,
    }),
  );

/** The server sends some of these lists whole and some in pages; we keep pages. */
const followPageSchema = z.preprocess(
  (answer) => (Array.isArray(answer) ? { items: answer, nextCursor: null } : answer),
  pageOf(followUserSchema),
);

const followPages = (
  queryKey: QueryKey,
  path: () => string,
  enabled: boolean,
  params?: () => Record<string, string>,
) => galleryPages({ queryKey, path, params, page: followPageSchema, enabled });

export function useMyGalleryFollowing() {
  const enabled = useAuthenticatedGalleryQueryEnabled();
  return usePages(followPages(galleryKeys.following(), () => '/gallery/me/following', enabled));
}

export function useMyGalleryFollowers() {
  const enabled = useAuthenticatedGalleryQueryEnabled();
  return usePages(followPages(galleryKeys.followers(), () => '/gallery/me/followers', enabled));
}

export const useGalleryUserFollows = (
  username: string | undefined,
  direction: FollowDirection,
  enabled = true,
) =>
  usePages(
    followPages(
      galleryKeys.userFollows(username ?? '', direction),
      () => `${userPath(username ?? '')}/follows`,
      enabled && Boolean(username),
      () => ({ direction }),
    ),
  );
