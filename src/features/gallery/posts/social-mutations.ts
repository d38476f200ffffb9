import {
  type MutationKey,
  type QueryClient,
  type QueryKey,
  useMutation,
  useMutationState,
  useQueryClient,
} from '@tanstack/react-query';
import { z } from 'zod';

import {
  type CacheSnapshot,
  editQueries,
  mapItems,
  mapKept,
  noteLoads,
  type PagedList,
  refreshQueries,
  restoreSnapshot,
} from '@/data/cache-edits';
import { galleryDelete, galleryPost, galleryPut, readAnswer } from '@/data/gallery-api';
import { useGalleryWrite } from '@/data/gallery-write';
import { trackViewer, useSession, useViewerId } from '@/data/session';
import { apiPath } from '@/lib/api-path';

import { galleryKeys } from '../keys';
import type { GalleryFollowUser, GalleryPostComment } from '../schema';
import {
  getGalleryPostCacheTargets,
  optimisticallyUpdateGalleryPostCaches,
  restorePostFields,
  updateGalleryPostCaches,
} from './post-caches';
import type { FollowCounts } from './post-queries';

const count = z.number().int().min(0);
const likeAnswer = z.looseObject({ liked: z.boolean(), likeCount: count });
const saveAnswer = z.looseObject({ saved: z.boolean(), savedCount: count });
const commentLikeAnswer = z.looseObject({ liked: z.boolean(), likeCount: count.nullish() });

/** One more or one less, but never below none. */
const step = (value: number, isUp: boolean) => Math.max(0, value + (isUp ? 1 : -1));

type Toggle = {
  flag: 'viewerLiked' | 'viewerSaved';
  counter: 'likeCount' | 'saveCount';
  send: (postId: string, on: boolean) => Promise<{ on: boolean; count: number }>;
  refresh: (queryClient: QueryClient) => void;
};

/** A mark that the viewer sets on a post. It shows at once, in every copy of the post. */
function usePostToggle(postId: string, { flag, counter, send, refresh }: Toggle) {
  const queryClient = useQueryClient();
  const mutationKey: MutationKey = [...galleryKeys.post(postId), flag, useViewerId() ?? ''];
  /** Whatever comes of an earlier tap, the last one is what the viewer wants to see. */
  const isLastTap = () => queryClient.isMutating({ mutationKey }) <= 1;
  return useMutation({
    mutationKey,
    // Several screens show the same post; the server gets their taps in order.
    scope: { id: mutationKey.join() },
    // Taken back and forth in a tunnel, it still reaches the server.
    networkMode: 'online',
    mutationFn: (on: boolean) => send(postId, on),
    onMutate: async (on) => {
      const isSameViewer = trackViewer();
      const places = getGalleryPostCacheTargets(postId).map(([prefix]) => prefix);
      const restartLoads = noteLoads(queryClient, places);
      const snapshot = await optimisticallyUpdateGalleryPostCaches(queryClient, postId, (post) =>
        post[flag] === on ? post : { ...post, [flag]: on, [counter]: step(post[counter], on) },
      );
      return { snapshot, isSameViewer, restartLoads };
    },
    onError: (_error, _on, context) => {
      // After a change of account, the cache belongs to somebody else.
      if (!context?.isSameViewer() || !isLastTap()) return;
      restorePostFields(queryClient, postId, context.snapshot, [flag, counter]);
    },
    onSuccess: (answer, _on, { isSameViewer }) => {
      if (!isSameViewer() || !isLastTap()) return;
      updateGalleryPostCaches(queryClient, postId, (post) => ({
        ...post,
        [flag]: answer.on,
        [counter]: answer.count,
      }));
      refresh(queryClient);
    },
    onSettled: (_answer, _error, _on, context) => context?.restartLoads(),
  });
}

export const useSetPostLike = (postId: string, authorUsername?: string) =>
  usePostToggle(postId, {
    flag: 'viewerLiked',
    counter: 'likeCount',
    send: async (id, on) => {
      const path = apiPath`/api/gallery/posts/${id}/like`;
      const { liked, likeCount } = readAnswer(
        likeAnswer,
        await (on ? galleryPut(path) : galleryDelete(path)),
      );
      return { on: liked, count: likeCount };
    },
    refresh: (queryClient) => {
      void queryClient.invalidateQueries({ queryKey: galleryKeys.likedPostsAll() });
      if (!authorUsername) return;
      const queryKey = galleryKeys.userProfile(authorUsername);
      void queryClient.invalidateQueries({ queryKey, exact: true });
    },
  });

export const useSetPostSave = (postId: string) =>
  usePostToggle(postId, {
    flag: 'viewerSaved',
    counter: 'saveCount',
    send: async (id, on) => {
      const path = apiPath`/api/gallery/posts/${id}/save`;
      const { saved, savedCount } = readAnswer(
        saveAnswer,
        await (on ? galleryPut(path) : galleryDelete(path)),
      );
      return { on: saved, count: savedCount };
    },
    refresh: (queryClient) =>
      void queryClient.invalidateQueries({ queryKey: galleryKeys.savedPostsAll() }),
  });

/** Something new under a post, which counts there. */
const addTo = (postId: string, counter: 'reblogCount' | 'comments') => (queryClient: QueryClient) =>
  updateGalleryPostCaches(queryClient, postId, (post) => ({
    ...post,
    [counter]: post[counter] + 1,
  }));

export const useReblogPost = (postId: string) =>
  useGalleryWrite({
    send: (body: object | void) =>
      galleryPost(apiPath`/api/gallery/posts/${postId}/reblog`, body ?? {}),
    apply: addTo(postId, 'reblogCount'),
    outdates: () => [galleryKeys.feedAll(), galleryKeys.communityPostsAll()],
  });

type NewComment = { content: string; parentId?: string; replyToUserId?: string };

export const useCreatePostComment = (postId: string) =>
  useGalleryWrite({
    send: (body: NewComment) => galleryPost(apiPath`/api/gallery/posts/${postId}/comments`, body),
    apply: addTo(postId, 'comments'),
    outdates: () => [galleryKeys.postCommentsAll(postId)],
  });

type AnyComment = Pick<GalleryPostComment, 'id' | 'viewerLiked' | 'likeCount'> & {
  replies?: AnyComment[];
};

/** Changes a comment if it has this id, or the one of its replies that has it. */
function changeComment(
  comment: AnyComment,
  id: string,
  change: (comment: AnyComment) => Partial<AnyComment>,
): AnyComment {
  if (comment.id === id) return { ...comment, ...change(comment) };
  if (!comment.replies) return comment;
  const replies = mapKept(comment.replies, (reply) => changeComment(reply, id, change));
  return replies === comment.replies ? comment : { ...comment, replies };
}

export function useSetPostCommentLike(postId: string) {
  const queryClient = useQueryClient();
  const queryKey = galleryKeys.postCommentsAll(postId);
  const mutationKey: MutationKey = [...queryKey, 'like'];
  const update = (id: string, change: (comment: AnyComment) => Partial<AnyComment>) =>
    editQueries<PagedList<'comments', AnyComment>>(queryClient, queryKey, (data) =>
      mapItems(data, 'comments', (comment) => changeComment(comment, id, change)),
    );
  /** Without a count from the server, the number that is shown moves by one. */
  const mark = (liked: boolean, likeCount?: number | null) => (comment: AnyComment) => ({
    viewerLiked: liked,
    likeCount:
      likeCount ??
      (comment.viewerLiked === liked ? comment.likeCount : step(comment.likeCount, liked)),
  });

  const mutation = useMutation({
    mutationKey,
    networkMode: 'online',
    mutationFn: async ({ commentId, liked }: { commentId: string; liked: boolean }) => {
      const path = apiPath`/api/gallery/posts/${postId}/comments/${commentId}/like`;
      return readAnswer(commentLikeAnswer, await (liked ? galleryPut(path) : galleryDelete(path)));
    },
    onMutate: async ({ commentId, liked }) => {
      const isSameViewer = trackViewer();
      const restartLoads = noteLoads(queryClient, [queryKey]);
      await queryClient.cancelQueries({ queryKey });
      let before: Pick<AnyComment, 'viewerLiked' | 'likeCount'> | undefined;
      update(commentId, (comment) => {
        before ??= { viewerLiked: comment.viewerLiked, likeCount: comment.likeCount };
        return mark(liked)(comment);
      });
      return { before, isSameViewer, restartLoads };
    },
    onError: (_error, { commentId }, context) => {
      const { before, isSameViewer } = context ?? {};
      if (before && isSameViewer?.()) update(commentId, () => before);
    },
    onSuccess: ({ liked, likeCount }, { commentId }, { isSameViewer }) => {
      if (isSameViewer()) update(commentId, mark(liked, likeCount));
    },
    onSettled: (_answer, _error, _input, context) => context?.restartLoads(),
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
  const queryClient = useQueryClient();
  const { data: session } = useSession();
  const viewerId = session?.user.id ?? '';
  const username = session?.user.username ?? '';

  const states = { queryKey: galleryKeys.followStateAll(viewerId) };
  const lists: QueryKey[] = [galleryKeys.following()];
  if (username) lists.push(galleryKeys.userFollows(username, 'following'));
  const countsOf = (targetUserId: string): QueryKey[] => [
    ...(viewerId ? [galleryKeys.followCounts(viewerId)] : []),
    galleryKeys.followCounts(targetUserId),
  ];

  const mutationKey: MutationKey = [...galleryKeys.follows(), 'set'];

  return useMutation({
    mutationKey,
    networkMode: 'online',
    mutationFn: ({ targetUserId, following }: FollowInput) =>
      following
        ? galleryPost('/api/gallery/follows', { targetUserId })
        : galleryDelete(apiPath`/api/gallery/follows/${targetUserId}`),
    onMutate: async ({ targetUserId, following, target }) => {
      const isSameViewer = trackViewer();
      const single = [...countsOf(targetUserId), ...lists];
      await Promise.all([
        queryClient.cancelQueries(states),
        ...single.map((queryKey) => queryClient.cancelQueries({ queryKey, exact: true })),
      ]);
      const snapshot: CacheSnapshot = single.map((key) => [key, queryClient.getQueryData(key)]);

      const changeCount = (userId: string, field: keyof FollowCounts) =>
        queryClient.setQueryData<FollowCounts>(
          galleryKeys.followCounts(userId),
          (counts) => counts && { ...counts, [field]: step(counts[field], following) },
        );
      if (viewerId) changeCount(viewerId, 'following');
      changeCount(targetUserId, 'followers');

      const wasFollowed = new Map<QueryKey, boolean>();
      for (const [key, followed] of queryClient.getQueriesData<string[]>(states)) {
        const { ids } = key.at(-1) as { ids?: string };
        if (!followed || !ids?.split(',').includes(targetUserId)) continue;
        wasFollowed.set(key, followed.includes(targetUserId));
        queryClient.setQueryData(key, withMember(followed, targetUserId, following));
      }
      for (const key of lists) {
        queryClient.setQueryData<FollowList>(key, (list) =>
          following ? withFollowed(list, target) : withoutFollowed(list, targetUserId),
        );
      }
      return { snapshot, wasFollowed, isSameViewer };
    },
    onError: (_error, { targetUserId }, context) => {
      if (!context?.isSameViewer()) return;
      restoreSnapshot(queryClient, context.snapshot);
      // Others may have been followed since, and their buttons stay as they are.
      for (const [key, was] of context.wasFollowed) {
        queryClient.setQueryData<string[]>(
          key,
          (followed) => followed && withMember(followed, targetUserId, was),
        );
      }
    },
    // Waiting for the refetches keeps the buttons busy until what they show is the server's word.
    onSettled: async () => {
      // While later taps are on their way, the server's lists are older than ours.
      if (queryClient.isMutating({ mutationKey }) > 1) return;
      await refreshQueries(queryClient, [
        galleryKeys.follows(),
        galleryKeys.following(),
        galleryKeys.userFollowLists(),
        galleryKeys.feed('following'),
      ]);
    },
  });
}

function withMember(ids: string[], id: string, isMember: boolean): string[] {
  const others = ids.filter((other) => other !== id);
  return isMember ? [...others, id] : others;
}

function withFollowed(list: FollowList | undefined, target?: GalleryFollowUser) {
  const first = list?.pages[0];
  if (!first || !target) return list;
  if (list.pages.some(({ items }) => items.some(({ id }) => id === target.id))) return list;
  const entry = { ...target, followersCount: step(target.followersCount, true) };
  const pages = [{ ...first, items: [entry, ...first.items] }, ...list.pages.slice(1)];
  return { ...list, pages };
}

function withoutFollowed(list: FollowList | undefined, userId: string) {
  if (!list) return list;
  const pages = mapKept(list.pages, (page) =>
    page.items.some(({ id }) => id === userId)
      ? { ...page, items: page.items.filter(({ id }) => id !== userId) }
      : page,
  );
  return pages === list.pages ? list : { ...list, pages };
}
