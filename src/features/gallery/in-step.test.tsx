/*
 * Checks that after somebody acts, the screens already show what the server would answer now. Each
 * case seeds a small gallery, mounts many queries at once, sends one act and then refetches the
 * active queries; one whose data changes by that was left outdated. The acts run in two rounds,
 * one with normal answers and one with lost ones.
 */
import { act } from '@testing-library/react-native';

import { useGalleryFeatures, useHomeGalleryFeatures } from '@/features/topics/queries';
import { queryClient } from '@/lib/query-client';

import { runGallery } from '../../../tests/support/unit-gallery';
import {
  useCommunityPosts,
  useGalleryCatalog,
  useGalleryFeatureItems,
  useGalleryFeed,
  useGalleryTagFeed,
  useGalleryWorkSearch,
} from './feeds/queries';
import { useCreateGalleryPost, useDeleteOwnGalleryPost } from './posts/mutations';
import {
  useGalleryFollowCounts,
  useGalleryPost,
  useGalleryUserFollows,
  useGalleryUserPosts,
  useGalleryUserProfile,
  useMyGalleryFollowers,
  useMyGalleryFollowing,
  useMyLikedPosts,
  usePostComments,
} from './posts/queries';
import {
  useCreatePostComment,
  useReblogPost,
  useSetGalleryFollowState,
  useSetPostLike,
  useSetPostSave,
} from './posts/social-mutations';
import { useArchiveOwnGalleryWork, usePublishOwnGalleryWork } from './works/mutations';
import { useMyGalleryWorks } from './works/queries';

const app = runGallery();

/**
 * Ties the seeded works and posts to the tag feed, the search and the new post, so that the acts
 * touch these lists.
 */
const TAG = 'crane';

/** All that can be on a screen, or below it, while somebody acts. */
function useScreens(topic: string, authorId: string) {
  const screens = [
    useGalleryPost('theirs'),
    usePostComments('theirs'),
    useGalleryFeed('community', 'latest'),
    useGalleryFeed('community', 'following'),
    useGalleryTagFeed(TAG),
    useCommunityPosts({ communityId: 'pets', pageSize: 20 }),
    useGalleryCatalog({ works: '1' }),
    useGalleryFeatures(),
    useHomeGalleryFeatures(),
    useGalleryFeatureItems(topic),
    useGalleryWorkSearch(TAG),
    useGalleryUserProfile('linxi'),
    useGalleryUserProfile('shuyao'),
    useGalleryUserPosts('linxi'),
    useMyGalleryWorks(),
    useMyLikedPosts(),
    useGalleryFollowCounts(authorId),
    useMyGalleryFollowers(),
    useMyGalleryFollowing(),
    useGalleryUserFollows('akin', 'following'),
  ];
  // Ready means that each query has data. Otherwise a first load that ends during the comparison
  // would look like a change.
  return {
    isReady: screens.every(({ data }) => data),
    acts: {
      like: useSetPostLike('theirs', 'shuyao').mutateAsync,
      save: useSetPostSave('theirs').mutateAsync,
      comment: useCreatePostComment('theirs').mutateAsync,
      reblog: useReblogPost('theirs').mutateAsync,
      follow: useSetGalleryFollowState().mutateAsync,
      write: useCreateGalleryPost().mutateAsync,
      publish: usePublishOwnGalleryWork().mutateAsync,
      takeDown: useDeleteOwnGalleryPost('mine').mutateAsync,
      archive: useArchiveOwnGalleryWork('shown').mutateAsync,
    },
  };
}

/** The keys of all data that another look at the server changes. */
async function findOutdated(): Promise<unknown[]> {
  // Lets the act's own refreshes finish first, so that only what they missed can differ below.
  await app.settled();
  const queries = queryClient.getQueryCache().findAll({ type: 'active' });
  const shown = queries.map(({ state }) => state.data);
  // A plain refetch keeps the shuffle seeds, so the shuffled feeds are asked for in the same order
  // and do not differ by chance.
  await act(async () => queryClient.refetchQueries({ type: 'active' }));
  await app.settled();
  // Equal data stays the same object.
  return queries.filter(({ state }, index) => state.data !== shown[index]).map((q) => q.queryKey);
}

type Acts = ReturnType<typeof useScreens>['acts'];
const publication = { title: 'Fold', postText: '', tags: [TAG], commentsEnabled: true };

/**
 * The ids match the seeded ones: `draft` with `task-draft` is what gets published. The author's id
 * comes as an argument, since it is looked up only inside the test.
 */
const ACTS: [string, (acts: Acts, authorId: string) => Promise<unknown>][] = [
  ['a like', ({ like }) => like(true)],
  ['a save', ({ save }) => save(true)],
  ['a comment', ({ comment }) => comment({ content: 'Well folded' })],
  ['a reblog', ({ reblog }) => reblog()],
  ['a follow', ({ follow }, targetUserId) => follow({ targetUserId, following: true })],
  [
    'a new post',
    ({ write }) => write({ communityId: 'pets', content: `#${TAG}`, status: 'PUBLISHED' }),
  ],
  [
    'a publication',
    ({ publish }) => publish({ ...publication, workId: 'draft', taskId: 'task-draft' }),
  ],
  ['a post that is taken down', ({ takeDown }) => takeDown()],
  ['a work that is deleted', ({ archive }) => archive()],
];

describe.each([
  ['shows on every screen', {}],
  ['shows on every screen, also when its answer is lost', { loseAnswer: true, times: 2 }],
])('what somebody does %s', (_when, fate) => {
  test.each(ACTS)('%s', async (_case, send) => {
    await app.signInAs('linxi');
    const style = 'mascot' as const;
    const work = { tags: [TAG], style, communityId: 'pets' };
    // `theirs` is by somebody whom the viewer does not follow yet; `mine` and `shown` are the
    // viewer's own, to be taken down and archived. `akin` already follows `shuyao`, so a follow by
    // `linxi` concerns a person in a third one's list.
    app.seed({
      galleryWorks: {
        works: [
          { ...work, id: 'seen', author: 'shuyao', title: 'Seen', status: 'PUBLISHED' },
          { ...work, id: 'shown', author: 'linxi', title: 'Shown', status: 'PUBLISHED' },
          { ...work, id: 'draft', author: 'linxi', title: 'Draft', sourceTaskId: 'task-draft' },
        ],
      },
      galleryPosts: {
        clear: true,
        posts: [
          { id: 'theirs', author: 'shuyao', workIds: ['seen'], tags: [TAG], communityId: 'pets' },
          { id: 'mine', author: 'linxi', workIds: ['shown'], tags: [TAG], communityId: 'pets' },
        ],
      },
      galleryPeople: { following: { linxi: [], akin: ['shuyao'], shuyao: ['linxi'] } },
    });
    const authorId = app.people.named('shuyao').id;
    const { result, unmount } = await app.mount(
      () => useScreens('workday', authorId),
      ({ isReady }) => isReady,
    );
    // Armed only after the mount, and not for GET, so the first load and the refetches run
    // undisturbed.
    for (const method of ['POST', 'PUT', 'PATCH']) app.switches.arm(`${method} /gallery/*`, fate);
    // An act whose answer is lost may reject. That is swallowed here, because the test asks about
    // the screens and not about the promise.
    await act(async () => send(result.current.acts, authorId).catch(() => {}));
    expect(await findOutdated()).toEqual([]);
    // The cases share one query client, so queries still mounted would count as active in the next
    // one.
    await unmount();
  });
});
