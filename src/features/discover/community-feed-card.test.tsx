/*
 * Renders three posts whose pictures share a width and differ in height, hands the picture props
 * to `picturesLeft` as successive updates, and expects only the last picture's address to be left.
 */
import { screen } from '@testing-library/react-native';

import { picturesLeft } from '../../../tests/support/native-picture-view';
import { renderScreen } from '../../../tests/support/render-screen';
import { runGallery } from '../../../tests/support/unit-gallery';
import { galleryPostSchema } from '../gallery/posts/schema';
import { CommunityFeedCard } from './community-feed-card';

runGallery();

test.each([
  ['', 1],
  [' that is too large', 30],
])('the picture of a post%s shows, however soon its cell is reused', async (_case, scale) => {
  const author = { id: 'linxi', name: 'Lin Xi', username: 'linxi' };
  const heights = [200, 300, 400];
  // Both sides grow alike: at 30 the post of height 200 has a file of 9000 by 6000, still 3 to 2,
  // so the cases differ in size and not in shape.
  const fileOf = (height: number) => ({ width: 300 * scale, height: height * scale });
  const posts = heights.map((height) => {
    const image = { url: `https://a.test/${height}.png`, ...fileOf(height) };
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
    return { properties: picture.props, height, file: fileOf(height) };
  });
  expect(picturesLeft(updates, { everyMs: 100 })).toEqual(['https://a.test/400.png']);
});
