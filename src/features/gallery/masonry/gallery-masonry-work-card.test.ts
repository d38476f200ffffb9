import { galleryRatioToAspectRatio } from './gallery-masonry-work-card';

test.each([
  [0.5, 2],
  [undefined, 0.75],
  [0, 0.75],
  [-2, 0.75],
  [Infinity, 0.75],
])('a height of %p for each width is drawn at %d', (ratio, aspectRatio) => {
  expect(galleryRatioToAspectRatio(ratio, 0.75)).toBe(aspectRatio);
});
