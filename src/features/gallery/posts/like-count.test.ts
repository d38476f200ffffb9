import { formatLikeCount } from './like-count';

test.each([
  [0, '0'],
  [999, '999'],
  [1000, '1k'],
  [1250, '1.3k'],
  [1500, '1.5k'],
  [9999, '10k'],
  [10_999, '10k'],
  [15_000, '15k'],
])('%i likes read %s', (count, text) => {
  expect(formatLikeCount(count)).toBe(text);
});
