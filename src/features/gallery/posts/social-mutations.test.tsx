import { act, waitFor } from '@testing-library/react-native';

import { pageLoader } from '@/data/paging';

import { runGallery } from '../../../../tests/support/unit-gallery';
import { useGalleryFeed, useGalleryTagFeed } from '../feeds/queries';
import {
  useGalleryFollowCounts,
  useGalleryFollowState,
  useGalleryFollowStates,
  useGalleryPost,
  useGalleryUserPosts,
  useMyGalleryFollowing,
  usePostComments,
} from './queries';
import {
  useCreatePostComment,
  useReblogPost,
  useSetGalleryFollowState,
  useSetPostCommentLike,
  useSetPostLike,
} from './social-mutations';

const app = runGallery();
beforeEach(async () => {
  app.seed({
    galleryPosts: {
      clear: true,
      posts: [
        { id: 'a/b?c', author: 'shuyao', content: 'one', tags: ['猫'] },
        { id: 'other', author: 'shuyao', content: 'two', tags: ['猫'] },
      ],
      copies: 30,
    },
  });
  await app.signInAs('linxi');
});

/** For what must not happen. */
const aMoment = () => act(async () => new Promise((resolve) => setTimeout(resolve, 50)));

type Loads = { data?: unknown; refetch: () => unknown }[];
const areLoaded = ({ loads }: { loads: Loads }) => loads.every(({ data }) => data);

/** Every place that shows the post, and the buttons below it. */
function usePostEverywhere() {
  const post = useGalleryPost('a/b?c');
  const feed = useGalleryFeed('community', 'latest');
  const tagFeed = useGalleryTagFeed('猫');
  const userPosts = useGalleryUserPosts('shuyao');
  const copies = [
    post.data,
    ...(feed.data?.pages.flatMap(({ items }) => items) ?? []),
    ...(tagFeed.data?.pages.flatMap(({ items }) => items.map(({ data }) => data)) ?? []),
    ...(userPosts.data?.pages.flatMap(({ items }) => items) ?? []),
  ].filter((copy) => copy?.id === 'a/b?c');
  return {
    loads: [post, feed, tagFeed, userPosts],
    likes: copies.map((copy) => `${copy?.viewerLiked} ${copy?.likeCount}`),
    feed,
    like: useSetPostLike('a/b?c', 'shuyao'),
    likeOther: useSetPostLike('other', 'shuyao'),
  };
}
const UNLIKED = Array(4).fill('false 0');
const LIKED = Array(4).fill('true 1');

test('a like shows everywhere at once, and is taken back from all of it', async () => {
  const { result } = await app.mount(usePostEverywhere, areLoaded);
  expect(result.current.likes).toEqual(UNLIKED);
  const answer = app.hold('PUT /gallery/posts/:id/like', { status: 503 });
  await act(async () => result.current.like.mutate(true));
  await waitFor(() => expect(result.current.likes).toEqual(LIKED));

  // Meanwhile people go on: another like, and the next page.
  await act(async () => result.current.likeOther.mutateAsync(true));
  await act(async () => pageLoader(result.current.feed)());
  await waitFor(() => expect(result.current.feed.data?.pages).toHaveLength(2));

  await answer();
  await waitFor(() => expect(result.current.like.isError).toBe(true));
  expect(result.current.likes).toEqual(UNLIKED);
  const pages = result.current.feed.data?.pages ?? [];
  expect(pages).toHaveLength(2);
  expect(pages[0]?.items.find(({ id }) => id === 'other')).toMatchObject({ viewerLiked: true });

  // What does not hold the post stays the same object, so that it is not drawn again.
  const [before, after] = [pages, () => result.current.feed.data?.pages ?? []];
  await act(async () => result.current.like.mutateAsync(true));
  await waitFor(() => expect(result.current.likes).toEqual(LIKED));
  expect(after()[1]).toBe(before[1]);
  const changed = after()[0]?.items.filter((post, index) => post !== before[0]?.items[index]);
  expect(changed).toMatchObject([{ id: 'a/b?c' }]);
});

test('taps on two screens reach the server in order, and only the last one counts', async () => {
  const { result } = await app.mount(
    () => ({ ...usePostEverywhere(), likeElsewhere: useSetPostLike('a/b?c') }),
    areLoaded,
  );
  const seen: string[] = [];
  const answer = app.hold('PUT /gallery/posts/:id/like');
  await act(async () => result.current.like.mutate(true));
  await act(async () => result.current.likeElsewhere.mutate(false));
  await waitFor(() => expect(result.current.likes).toEqual(UNLIKED));
  await answer();
  await waitFor(() => {
    seen.push(result.current.likes[0]!);
    expect(result.current.likeElsewhere.isSuccess).toBe(true);
  });
  expect(new Set(seen)).toEqual(new Set(['false 0']));
  const methods = app.log.calls.filter(({ path }) => path.endsWith('/like')).map((c) => c.method);
  expect(methods.slice(-2)).toEqual(['PUT', 'DELETE']);
  expect(result.current.likes).toEqual(UNLIKED);
});

test('a list that was asked for before a like shows it all the same', async () => {
  const showFeed = app.hold('GET /gallery/feed');
  const { result } = await app.mount(
    () => ({ feed: useGalleryFeed('community', 'latest'), like: useSetPostLike('other') }),
    () => app.calls('GET /gallery/feed').length > 0,
  );
  await act(async () => result.current.like.mutateAsync(true));
  // The server read the feed before.
  app.seed({ galleryPosts: { posts: [{ id: 'other', author: 'shuyao', content: 'two' }] } });
  await showFeed();
  const other = () => result.current.feed.data?.pages[0]?.items.find(({ id }) => id === 'other');
  await waitFor(() => expect(other()).toMatchObject({ viewerLiked: true, likeCount: 1 }));
});

test('a like that fails after a change of account leaves the new one alone', async () => {
  const { result } = await app.mount(usePostEverywhere, areLoaded);
  const answer = app.hold('PUT /gallery/posts/:id/like', { status: 500 });
  await act(async () => result.current.like.mutate(true));
  await act(async () => app.signInAs('shuyao'));
  await act(async () => result.current.loads.map(({ refetch }) => void refetch()));
  await waitFor(() => expect(result.current.likes).toEqual(UNLIKED));
  await act(async () => result.current.like.mutateAsync(true));
  await answer();
  await waitFor(() =>
    expect(app.calls('PUT /gallery/posts/:id/like').map(({ status }) => status)).toContain(500),
  );
  await aMoment();
  expect(result.current.likes).toEqual(LIKED);
});

test.each([
  ['comment', 'comments', 'comments', 'GET /gallery/posts/other/comments'],
  ['reblog', 'reblog', 'reblogCount', 'GET /gallery/users/linxi/posts'],
] as const)('a %s whose answer is lost exists once', async (name, path, counter, hidesIn) => {
  const { result } = await app.mount(
    () => ({
      post: useGalleryPost('other').data,
      comment: useCreatePostComment('other'),
      reblog: useReblogPost('other'),
    }),
    ({ post }) => Boolean(post),
  );
  const before = result.current.post![counter];
  const send = () => act(async () => result.current[name].mutate({ content: 'mine' }));
  const isNow = (count: number) =>
    waitFor(() => expect(result.current.post?.[counter]).toBe(before + count));
  app.switches.arm(`POST /gallery/posts/other/${path}`, { loseAnswer: true, hidesIn });
  await send();
  await waitFor(() => expect(result.current[name].isError).toBe(true));
  await isNow(1);
  await send();
  await waitFor(() => expect(result.current[name].isSuccess).toBe(true));
  await isNow(1);
  // Said once more after that, it is meant as another.
  await send();
  await isNow(2);
});

test('a reblog counts on its own post, though its card shows another one by now', async () => {
  let postId = 'other';
  const { result, rerender } = await app.mount(
    () => ({
      counts: ['other', 'a/b?c'].map((id) => useGalleryPost(id).data?.reblogCount ?? -1),
      reblog: useReblogPost(postId),
    }),
    ({ counts }) => !counts.includes(-1),
  );
  const [other = 0, first = 0] = result.current.counts;
  const answer = app.hold('POST /gallery/posts/:id/reblog');
  await act(async () => result.current.reblog.mutate());
  postId = 'a/b?c';
  await rerender({});
  expect(result.current.reblog.isPending).toBe(false);
  await answer();
  await waitFor(() => expect(result.current.counts).toEqual([other + 1, first]));
});

test('likes of comments and replies: several at once, one refused', async () => {
  const { result } = await app.mount(
    () => ({
      comments: usePostComments('other'),
      comment: useCreatePostComment('other'),
      like: useSetPostCommentLike('other'),
      elsewhere: useSetPostCommentLike('other').pendingCommentIds,
    }),
    ({ comments }) => Boolean(comments.data),
  );
  const roots = () => result.current.comments.data?.pages.flatMap(({ comments }) => comments) ?? [];
  await act(async () => result.current.comment.mutateAsync({ content: 'root' }));
  await waitFor(() => expect(roots()).toHaveLength(1));
  const parentId = roots()[0]!.id;
  await act(async () => result.current.comment.mutateAsync({ content: 'reply', parentId }));
  await waitFor(() => expect(roots()[0]?.replies).toHaveLength(1));
  const replyId = roots()[0]!.replies[0]!.id;
  const likes = () => [roots()[0]!, roots()[0]!.replies[0]!].map(({ likeCount }) => likeCount);

  const answers = [
    app.hold(`PUT /gallery/posts/:id/comments/${replyId}/like`, { status: 429 }),
    app.hold(`PUT /gallery/posts/:id/comments/${parentId}/like`),
  ];
  await act(async () => result.current.like.mutate({ commentId: replyId, liked: true }));
  await act(async () => result.current.like.mutate({ commentId: parentId, liked: true }));
  await waitFor(() => expect(likes()).toEqual([1, 1]));
  await waitFor(() => expect(result.current.elsewhere).toEqual([replyId, parentId]));
  for (const answer of answers) await answer();
  await waitFor(() => expect(result.current.elsewhere).toEqual([]));
  expect(likes()).toEqual([1, 0]);
});

test('quick follows: what the user sees never goes back, except where the server refuses', async () => {
  const [viewerId, shuyao, akin] = ['linxi', 'shuyao', 'akin'].map(
    (name) => app.people.named(name).id,
  );
  app.seed({ galleryPeople: { following: { linxi: [] } } });
  const seen: string[] = [];
  const { result } = await app.mount(() => {
    const state = useGalleryFollowState([shuyao!, akin!, '']);
    const following = useMyGalleryFollowing();
    const counts = useGalleryFollowCounts(viewerId);
    const names = [shuyao, akin].map((id) => (state.data?.includes(id!) ? '+' : '-')).join('');
    if (seen.at(-1) !== names) seen.push(names);
    return {
      loads: [state, following, counts],
      counts,
      following,
      follow: useSetGalleryFollowState(),
    };
  }, areLoaded);
  const follow = (targetUserId: string, following = true) =>
    act(async () => result.current.follow.mutate({ targetUserId, following }));

  const late = app.hold('POST /gallery/follows');
  await follow(akin!);
  await follow(shuyao!);
  await waitFor(() => expect(result.current.counts.data?.following).toBe(2));
  await aMoment();
  await late();
  await waitFor(() => expect(result.current.following.data?.pages[0]?.items).toHaveLength(2));
  expect(seen).toEqual(['--', '-+', '++']);

  const refusal = app.hold(`DELETE /gallery/follows/${akin}`, { status: 500 });
  await follow(akin!, false);
  await follow(shuyao!, false);
  await waitFor(() => expect(result.current.following.data?.pages[0]?.items).toEqual([]));
  await refusal();
  await waitFor(() => expect(result.current.counts.data?.following).toBe(1));
  await waitFor(() => expect(result.current.follow.isPending).toBe(false));
  expect(seen).toEqual(['--', '-+', '++', '+-', '--', '-+']);

  // With only the answer lost, there is nothing to report.
  app.switches.arm(`DELETE /gallery/follows/${akin}`, { loseAnswer: true });
  const unfollow = { targetUserId: akin!, following: false };
  await act(() => result.current.follow.mutateAsync(unfollow));
  expect(seen.at(-1)).toBe('--');
});

test('a question about follows that fails makes nobody look unfollowed', async () => {
  const ids = ['shuyao', 'akin'].map((name) => app.people.named(name).id);
  app.switches.arm('GET /gallery/follows/state', { status: 500, times: 3 });
  const { result } = await app.mount(
    () => useGalleryFollowStates(ids),
    ({ isPending }) => !isPending,
  );
  expect(result.current.data).toBeUndefined();
  await act(async () => result.current.refetch());
  await waitFor(() => expect(result.current.data).toBeDefined());
});

test('a reply far down is made once, though its answer is lost', async () => {
  const many = { post: 'other', author: 'shuyao', content: 'Comment', times: 30 };
  app.seed({ galleryPosts: { comments: [many] } });
  const { result, unmount } = await app.mount(
    () => ({ list: usePostComments('other'), reply: useCreatePostComment('other') }),
    ({ list }) => list.data !== undefined,
  );
  await act(() => result.current.list.fetchNextPage());
  await waitFor(() => expect(result.current.list.data?.pages).toHaveLength(2));
  const parentId = result.current.list.data?.pages[1]?.comments[0]?.id;
  app.switches.arm('POST /gallery/posts/other/comments', { loseAnswer: true });
  await act(() => result.current.reply.mutateAsync({ content: 'Far down', parentId }));
  await waitFor(() => {
    const replies = result.current.list.data?.pages[1]?.comments[0]?.replies;
    expect(replies).toMatchObject([{ content: 'Far down' }]);
  });
  const reads = app.calls('GET /gallery/posts/other/comments').map(({ path }) => path);
  expect(reads.filter((path) => !path.includes('pageSize=20'))).toEqual([]);

  // On to the next page, with the oldest of them.
  app.seed({ galleryPosts: { comments: [{ ...many, times: 15 }] } });
  const oldest = result.current.list.data?.pages[1]?.comments.at(-1)?.id;
  app.switches.arm('POST /gallery/posts/other/comments', { loseAnswer: true });
  await act(() => result.current.reply.mutateAsync({ content: 'Further down', parentId: oldest }));
  await unmount();
});
