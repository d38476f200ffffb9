import { screen } from '@testing-library/react-native';

import { galleryPostSchema } from '@/features/gallery/posts/schema';

import { renderScreen } from '../../../../tests/support/render-screen';
import { PublicPostMasonryCell } from '../../gallery/masonry/public-post-masonry-cell';
import { resolvePostView } from './post-view';

const size = { width: 3, height: 4, imageWidth: 3, imageHeight: 4 };

test.each([
  ['photo', { images: [{ ...size, url: 'https://site.test/photo.png' }] }],
  ['work', { postWorks: [{ ...size, id: 'koi', imageUrl: 'https://site.test/koi.png' }] }],
])(
  'the phone keeps the %s of a grid where the page of its post looks for it',
  async (_case, media) => {
    const post = galleryPostSchema.parse({ id: 'post', author: { id: 'akin' }, ...media });
    await renderScreen(<PublicPostMasonryCell post={post} />);
    const [source] = screen.getByTestId('public-post-masonry-media-post').props.source;
    expect(source.cacheKey ?? source.uri).toBe(resolvePostView(post).pages[0]?.preview);
  },
);
