import { screen } from '@testing-library/react-native';

import { picturesLeft } from '../../../tests/support/native-picture-view';
import { renderScreen } from '../../../tests/support/render-screen';
import { runGallery } from '../../../tests/support/unit-gallery';
import { galleryPostSchema } from '../gallery/posts/schema';
import { CommunityFeedCard } from './community-feed-card';

runGallery();

test('the picture of a post shows, however soon its cell is reused', async () => {
  const author = { id: 'linxi', name: 'Lin Xi', username: 'linxi' };
  const heights = [200, 300, 400];
  const posts = heights.map((height) => {
    const image = { url: `https://a.test/${height}.png`, width: 300, height };
    return galleryPostSchema.parse({ id: `${height}`, author, images: [image] });
  });
  await renderScreen(
    <>
      {posts.map((post) => (
        <CommunityFeedCard key={post.id} post={post} />
      ))}
    </>,
  );
  const updates = heights.map((height) => {
    const picture = screen.getByTestId(`discover-community-image-${height}`);
    return { properties: picture.props, height };
  });
  expect(picturesLeft(updates, { everyMs: 100 })).toEqual(['https://a.test/400.png']);
});
