import { act } from '@testing-library/react-native';

import { runGallery } from '../../../../tests/support/unit-gallery';
import { galleryGet } from '../api';
import { useCreateGalleryPost } from './mutations';

const app = runGallery();
beforeAll(() => app.signInAs('linxi'));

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
