/*
 * Checks that `silhouette` makes a mask that is solid over the cut-out and its rim, and clear
 * beyond.
 */
import sharp from 'sharp';

import { silhouette } from './photo';

test('a cut-out gets a solid rim around it', async () => {
  const size = { width: 200, height: 200 };
  const svg = '<svg viewBox="0 0 200 200"><circle cx="100" cy="100" r="80" fill="red"/></svg>';
  const disc = await sharp(Buffer.from(svg)).resize(size).png().toBuffer();
  const markup = await silhouette(disc, size, 20, '#FFFFFF');
  const png = Buffer.from(/base64,([^"]+)/.exec(markup)![1]!, 'base64');
  const { data, info } = await sharp(png).raw().toBuffer({ resolveWithObject: true });
  const opacity = (fromMiddle: number) =>
    data[((info.height / 2) * info.width + info.width / 2 + fromMiddle) * 4 + 3];
  // The disc ends at 80 and its rim near 100, so 90 tests the rim and 115 the clear part.
  expect([0, 79, 90, 115].map(opacity)).toEqual([255, 255, 255, 0]);
});
