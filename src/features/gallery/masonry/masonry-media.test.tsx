import { render, screen } from '@testing-library/react-native';

import { picturesLeft } from '../../../../tests/support/native-picture-view';
import { ASSET_ORIGIN } from '../../../lib/config';
import { masonryAspectRatio, MasonryMedia } from './masonry-media';

const media = { id: 'm', uri: 'https://a.test/1.png' };

test.each([
  [{ width: 800, height: 600, aspectRatio: 2 }, 800 / 600],
  [{ width: 0, height: 600, aspectRatio: 0.75 }, 0.75],
])('%j is drawn at %d', (size, ratio) => {
  expect(masonryAspectRatio({ ...media, ...size })).toBe(ratio);
});

test.each([
  ['Missing masonry media URL: m', { uri: '   ', aspectRatio: 1 }],
  ['Invalid masonry media geometry: m', { width: 0, height: 600 }],
])('%s', (message, fault) => {
  expect(() => masonryAspectRatio({ ...media, ...fault })).toThrow(message);
});

test.each([
  ['of known size', 'https://a.test', (height: number) => ({ width: 300, height })],
  ['that comes small', ASSET_ORIGIN, (height: number) => ({ aspectRatio: 300 / height })],
  ['that may be large', 'https://a.test', (height: number) => ({ aspectRatio: 300 / height })],
  [
    'that is too large',
    'https://a.test',
    (height: number) => ({ width: 9000, height: height * 30 }),
  ],
  ['of a whole chat', ASSET_ORIGIN, (height: number) => ({ width: 1080, height: height * 35 })],
])('a picture %s shows, however soon its cell is reused', async (_case, origin, shapeOf) => {
  const heights = [200, 300, 400];
  const tiles = heights.map((height) => {
    const record = { id: `${height}`, uri: `${origin}/${height}.png`, ...shapeOf(height) };
    return <MasonryMedia key={height} imageDelivery="card" media={record} testID={record.id} />;
  });
  await render(<>{tiles}</>);
  const updates = heights.map((height) => {
    const { props: properties } = screen.getByTestId(`${height}`);
    return { properties, height, file: { width: 300, height, ...shapeOf(height) } };
  });
  const left = picturesLeft(updates, { everyMs: 100 });
  expect(left).toEqual([expect.stringContaining('/400.png')]);
});
