/*
 * Checks the category rules and the geometry of the print's quad on plain values, without drawing
 * a picture. The category tables cover the printed sides, the fusion with the cloth and the bend
 * round a body; the later tests share one quad.
 */
import {
  allowedSidesForCategory,
  isSingleSideCategory,
  resolveClothFusion,
  usesModelProfile,
} from './mockup-categories';
import { normalizeQuadAspect, photoToPatternUV, type Quad } from './quad';

// Only a to z and digits count in a category, so both spellings of the bag become "canvasbag",
// while 帆布包 leaves an empty key and gets the defaults.
test.each([
  ['Canvas Bag', ['front'], false],
  ['canvas-bag', ['front'], false],
  ['tshirt', ['front', 'back'], true],
  ['帆布包', ['front', 'back'], true],
  [undefined, ['front', 'back'], true],
])('%s is printed on %j', (category, sides, fuses) => {
  expect(allowedSidesForCategory(category)).toEqual(sides);
  expect(isSingleSideCategory(category)).toBe(sides.length === 1);
  expect(resolveClothFusion({ category: category ?? '', clothFusion: null })).toBe(fuses);
  // A set clothFusion wins over the category, whichever way it points.
  expect(resolveClothFusion({ category: category ?? '', clothFusion: !fuses })).toBe(!fuses);
});

test.each([
  ['model', 'tshirt', true],
  ['fullscreen_model', 'tshirt', true],
  ['flat', 'tshirt', false],
  ['model', 'canvasbag', false],
])('a %s photo of a %s bends the print: %p', (kind, category, expected) => {
  expect(usesModelProfile({ kind, category })).toBe(expected);
});

const quad: Quad = { tl: [100, 100], tr: [300, 100], br: [310, 520], bl: [100, 500] };

test('a quad takes on the shape of the print, unless one of them has none', () => {
  // The top edge is 200 long, so an aspect of 2 gives a height of 100 and puts the lower corners
  // at y 200.
  expect(normalizeQuadAspect(quad, 2)).toEqual({ ...quad, br: [300, 200], bl: [100, 200] });
  expect(normalizeQuadAspect(quad, 0)).toBe(quad);
  const thin: Quad = { ...quad, tr: [100.5, 100] };
  expect(normalizeQuadAspect(thin, 2)).toBe(thin);
});

test.each([
  [quad.tl, [0, 0]],
  [quad.tr, [1, 0]],
  [quad.bl, [0, 1]],
  [
    [300, 500],
    [1, 1],
  ],
] as const)('the point %j of the photo is %j of the print', ([x, y], expected) => {
  expect(photoToPatternUV(quad, [x, y])).toEqual(expected);
});
