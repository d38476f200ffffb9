/*
 * Plays ten rounds of commenting and liking through the app's own hooks while requests are
 * delayed, fail or lose their answer. After each round it waits until everything has settled and
 * compares what the hooks show with what the server returns. The choices come from a random source
 * with a fixed seed.
 */
import { act } from '@testing-library/react-native';

import { galleryGet } from '@/features/gallery/api';
import {
  fetchGalleryPost,
  useGalleryPost,
  usePostComments,
} from '@/features/gallery/posts/queries';
import type { GalleryPostComment } from '@/features/gallery/posts/schema';
import {
  useCreatePostComment,
  useSetPostCommentLike,
} from '@/features/gallery/posts/social-mutations';
import { joinPages } from '@/lib/joined-pages';

import { seededRandom } from '../../../../backend/art/random';
import { runGallery } from '../../../../tests/support/unit-gallery';
import { replyAddress } from './comment-form';

const app = runGallery();

const commentsOf = (page: { comments: GalleryPostComment[] }) => page.comments;
/**
 * Puts each root directly before its answers. One level is enough, because replyAddress places an
 * answer to an answer under the same root.
 */
const withReplies = (roots: GalleryPostComment[]) =>
  roots.flatMap((root) => [root, ...(root.replies as GalleryPostComment[])]);
/**
 * Narrows a comment to what must agree on both sides, so that other fields cannot fail the
 * comparison.
 */
const facts = (comments: GalleryPostComment[]) =>
  comments.map(({ id, content, viewerLiked, likeCount }) => ({
    id,
    content,
    viewerLiked,
    likeCount,
  }));

/**
 * Two of the five entries are empty, so about two requests in five meet nothing worse than a
 * delay.
 */
const TROUBLES = [{}, {}, { loseAnswer: true }, { status: 500 }, { status: 429 }];

test('whatever becomes of the connection, each comment is there once, with its likes', async () => {
  const random = seededRandom('comments');
  await app.signInAs('linxi');
  app.seed({
    galleryPosts: {
      posts: [{ id: 'talk', author: 'shuyao', content: 'Talk' }],
      comments: [{ post: 'talk', author: 'akin', content: 'First' }],
    },
  });
  const { result } = await app.mount(
    () => ({
      post: useGalleryPost('talk').data,
      list: usePostComments('talk'),
      create: useCreatePostComment('talk'),
      like: useSetPostCommentLike('talk'),
    }),
    ({ list, post }) => Boolean(list.data && post),
  );
  const shown = () => withReplies(joinPages(result.current.list.data?.pages, commentsOf));
  const disturb = (route: string) =>
    app.switches.arm(route, { delay: random.whole(0, 20), ...random.pick(TROUBLES) });

  const sent = ['First'];
  /** As people do it: the same text again, until it has gone through. */
  const say = async (content: string) => {
    // Chosen once, outside the loop, so that each repeat has the same text and the same target.
    const target = random.chance(0.6) ? random.pick(shown()) : null;
    // Noted once, however many tries follow. A repeat that stored the comment a second time would
    // therefore show up as one too many.
    sent.push(content);
    for (let isSent = false; !isSent;) {
      disturb('POST /gallery/posts/:id/comments');
      isSent = await result.current.create
        .mutateAsync({ content, ...replyAddress(target) })
        .then(() => true)
        .catch(() => false);
    }
  };
  // Starts the like without waiting for it; a failed one is not repeated.
  const like = (liked: boolean) => {
    disturb(`${liked ? 'PUT' : 'DELETE'} /gallery/posts/:id/comments/:commentId/like`);
    result.current.like.mutate({ commentId: random.pick(shown()).id, liked });
  };

  for (let round = 0; round < 10; round += 1) {
    await act(async () => {
      like(random.chance(0.7));
      // Not awaited yet, so that the second like is started while the comment is still on its way.
      const saying = say(`Comment ${round}`);
      like(random.chance(0.5));
      await saying;
    });
    await app.settled();

    const { comments } = (await galleryGet('/gallery/posts/talk/comments')) as {
      comments: GalleryPostComment[];
    };
    // The round stands on both sides only so that a failure tells in which round it happened.
    expect({ round, comments: facts(shown()) }).toEqual({
      round,
      comments: facts(withReplies(comments)),
    });
    // Sorted, since only the number of each text counts here. The copy of sent is needed because
    // sort works in place and the list grows in later rounds.
    expect(
      shown()
        .map(({ content }) => content)
        .sort(),
    ).toEqual([...sent].sort());
    // The post keeps a comment count of its own, which must agree with a fresh read as well.
    expect(result.current.post?.comments).toBe((await fetchGalleryPost('talk')).comments);
  }
});
