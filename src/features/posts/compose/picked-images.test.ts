/*
 * Checks that picks add up to one list with no repeats and no more than the limit, and that sizes
 * become whole pixels.
 */
import type { PickedPicture } from '@/lib/pick-pictures';

import { addPickedImages, wholePixels } from './picked-images';

const photo = (name: string, assetId?: string): PickedPicture => ({
  uri: `file:///${name}.jpg`,
  assetId,
  width: 4,
  height: 3,
});
/**
 * Each pick goes into the list that the one before it left, beginning with an empty list.
 */
const add = (...picks: PickedPicture[][]) =>
  picks.reduce<ReturnType<typeof addPickedImages>>(addPickedImages, []).map(({ uri }) => uri);

test('the same photo is added once, though each pick gives it another file', () => {
  // `c` has another file than `a` but shares its id `1`, so it drops out.
  expect(add([photo('a', '1'), photo('b', '2')], [photo('c', '1'), photo('d', '3')])).toEqual(
    ['a', 'b', 'd'].map((name) => `file:///${name}.jpg`),
  );
  // The system's own picker gives no ids.
  expect(add([photo('a'), photo('b')], [photo('c')])).toHaveLength(3);
});

test('of more photos than there is room for, the first ones are taken', () => {
  // Seven and four make eleven for nine places: `q2` and `q3` are left out.
  const many = Array.from({ length: 7 }, (_, index) => photo(`p${index}`));
  const more = Array.from({ length: 4 }, (_, index) => photo(`q${index}`));
  expect(add(many, more).slice(-2)).toEqual(['file:///q0.jpg', 'file:///q1.jpg']);
});

test.each([
  [0, 1],
  [0.4, 1],
  [2.5, 3],
  [1200, 1200],
])('%s pixels count as %s', (size, whole) => {
  expect(wholePixels(size)).toBe(whole);
});
