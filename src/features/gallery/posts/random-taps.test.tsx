import { act } from '@testing-library/react-native';

import { seededRandom } from '../../../../backend/art/random';
import { runGallery } from '../../../../tests/support/unit-gallery';
import { useGalleryFeed, useGalleryTagFeed } from '../feeds/queries';
import { galleryGet } from '../api';
import {
  fetchGalleryPost,
  useGalleryFollowCounts,
  useGalleryFollowState,
  useGalleryPost,
  useMyGalleryFollowing,
  useMyLikedPosts,
} from './queries';
import { useSetGalleryFollowState, useSetPostLike, useSetPostSave } from './social-mutations';

const app = runGallery();

const POSTS = ['one', 'two'];
const PEOPLE = ['shuyao', 'akin', 'kenji'];

function useEverything(viewerId: string, people: string[]) {
  const loads = {
    details: [useGalleryPost('one'), useGalleryPost('two')],
    feed: useGalleryFeed('community', 'latest'),
    tag: useGalleryTagFeed('猫'),
    liked: useMyLikedPosts(),
    state: useGalleryFollowState(people),
    following: useMyGalleryFollowing(),
    counts: useGalleryFollowCounts(viewerId),
  };
  const { details, feed, tag, liked, state, following, counts } = loads;
  const posts = [
    ...details.map(({ data }) => data),
    ...(feed.data?.pages.flatMap(({ items }) => items) ?? []),
    ...(tag.data?.pages.flatMap(({ items }) => items.map(({ data }) => data)) ?? []),
    ...(liked.data?.pages.flatMap(({ items }) => items) ?? []),
  ];
  return {
    loads,
    /** What each copy of a post shows of it. */
    marksOf: (id: string) => posts.filter((post) => post?.id === id).map(marks),
    followed: people.filter((id) => state.data?.includes(id)),
    listed: people.filter((id) =>
      following.data?.pages.some(({ items }) => items.some((user) => user.id === id)),
    ),
    count: counts.data?.following,
    // The same buttons stand on two screens.
    likes: [useSetPostLike('one', 'shuyao'), useSetPostLike('one'), useSetPostLike('two')],
    saves: [useSetPostSave('one'), useSetPostSave('two')],
    follows: [useSetGalleryFollowState(), useSetGalleryFollowState()],
  };
}

type Marks = Awaited<ReturnType<typeof fetchGalleryPost>>;
const marks = ({ viewerLiked, likeCount, viewerSaved, saveCount }: Partial<Marks> = {}) => ({
  viewerLiked,
  likeCount,
  viewerSaved,
  saveCount,
});

test('whatever is tapped, lost, late or refused, the screen ends with what the server has', async () => {
  const random = seededRandom('taps');
  const viewerId = await app.signInAs('linxi');
  const people = PEOPLE.map((name) => app.people.named(name).id);
  app.seed({
    galleryPosts: {
      clear: true,
      posts: POSTS.map((id) => ({ id, author: 'shuyao', content: id, tags: ['猫'] })),
    },
    galleryPeople: { following: { linxi: [] } },
  });
  const { result } = await app.mount(
    () => useEverything(viewerId, people),
    ({ count }) => count !== undefined,
  );

  const disturb = (route: string) => {
    const trouble = random.pick([
      {},
      {},
      { loseAnswer: true },
      { loseAnswer: true, times: 2 },
      { status: 500 },
      { status: 429 },
    ]);
    app.switches.arm(route, { delay: random.whole(0, 30), ...trouble });
  };
  const tap = () => {
    const on = random.chance(0.5);
    const method = on ? 'PUT' : 'DELETE';
    const { likes, saves, follows, loads } = result.current;
    const choice = random.next();
    if (choice < 0.4) {
      disturb(`${method} /gallery/posts/:id/like`);
      random.pick(likes).mutate(on);
    } else if (choice < 0.6) {
      disturb(`${method} /gallery/posts/:id/save`);
      random.pick(saves).mutate(on);
    } else if (choice < 0.9) {
      disturb(on ? 'POST /gallery/follows' : 'DELETE /gallery/follows/:id');
      random.pick(follows).mutate({ targetUserId: random.pick(people), following: on });
    } else {
      void random.pick([loads.feed, loads.tag, loads.state, loads.following]).refetch();
    }
  };

  for (let round = 0; round < 25; round += 1) {
    for (let taps = random.whole(2, 9); taps > 0; taps -= 1) {
      await act(async () => {
        tap();
        await new Promise((resolve) => setTimeout(resolve, random.whole(0, 20)));
      });
    }
    await app.settled();

    for (const id of POSTS) {
      const truth = marks(await fetchGalleryPost(id));
      const shown = result.current.marksOf(id);
      expect({ round, id, shown }).toEqual({ round, id, shown: shown.map(() => truth) });
    }
    const { followed, listed, count } = result.current;
    const truth = await galleryGet('/gallery/follows/state', { ids: people.join() });
    expect({ round, followed, listed, count }).toEqual({
      round,
      followed: truth,
      listed: truth,
      count: (truth as string[]).length,
    });
  }
});
