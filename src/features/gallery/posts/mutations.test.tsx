import { act } from '@testing-library/react-native';

import { runGallery } from '../../../../tests/support/unit-gallery';
import { galleryGet, galleryPatch } from '../api';
import { useCreateGalleryPost } from './mutations';

const app = runGallery();
beforeEach(() => app.signInAs('linxi'));

test('a post whose answer is lost exists once', async () => {
  const { result } = await app.mount(useCreateGalleryPost);
  const post = { communityId: 'pets', content: 'a cat', status: 'PUBLISHED' } as const;
  app.switches.arm('POST /gallery/posts', {
    loseAnswer: true,
    hidesIn: 'GET /gallery/users/linxi/posts',
  });
  await act(async () => expect(result.current.mutateAsync(post)).rejects.toThrow());
  await act(async () =>
    expect(await result.current.mutateAsync(post)).toMatchObject({ content: 'a cat' }),
  );
  // The second call only brought the answer that the first had lost.
  const { items } = (await galleryGet('/gallery/posts', { communityId: 'pets' })) as {
    items: (typeof post)[];
  };
  expect(items.filter(({ content }) => content === post.content)).toHaveLength(1);
});

test('an older post that moves up when another is taken down is not taken for the new one', async () => {
  const posts = Array.from({ length: 21 }, (_, index) => ({
    id: `own-${index}`,
    author: 'linxi',
    content: 'a cat',
    createdAt: Date.now() - index * 1000,
  }));
  app.seed({ galleryPosts: { clear: true, posts } });
  const { result } = await app.mount(useCreateGalleryPost);
  await app.settled();
  const post = { communityId: 'pets', content: 'a cat', status: 'PUBLISHED' } as const;
  app.switches.arm('POST /gallery/posts', { status: 503, times: 2 });
  await act(() => expect(result.current.mutateAsync(post)).rejects.toThrow());
  await galleryPatch('/gallery/posts/own-0', { status: 'DRAFT' });
  await act(() => expect(result.current.mutateAsync(post)).rejects.toThrow());
});
