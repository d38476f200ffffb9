/** @jest-environment ./tests/support/drawing-environment.js */
import { drawnPicture } from '../../../tests/support/drawn-picture';
import type { Quad } from './quad';
import { computeShadingStretch, sampleQuadLumaPercentiles } from './quad-luma';

const rectangle = (x: number, y: number, width: number, height: number): Quad => ({
  tl: [x, y],
  tr: [x + width, y],
  br: [x + width, y + height],
  bl: [x, y + height],
});

/** Four columns: black, dark, bright and white. */
const photo = drawnPicture(80, 40, [
  ['#000000ff', 0, 0, 20, 40],
  ['#404040ff', 20, 0, 20, 40],
  ['#c0c0c0ff', 40, 0, 20, 40],
  ['#ffffffff', 60, 0, 20, 40],
]);

// The columns have lumas of about 0, 64, 192 and 255, and each fills a quarter of the photo. Over
// the whole of it the middle entry of the sorted samples is therefore the first bright one, 192.
// Samples beyond the edge are left out, not counted as black, and a quad that misses the photo
// gets the neutral values.
test.each([
  ['the whole photo', rectangle(0, 0, 80, 40), { p10: 0, p50: 192, p90: 255 }],
  ['one column', rectangle(21, 5, 18, 20), { p10: 64, p50: 64, p90: 64 }],
  ['half beyond the edge', rectangle(60, 0, 40, 40), { p10: 255, p50: 255, p90: 255 }],
  ['nothing of the photo', rectangle(200, 0, 40, 40), { p10: 0, p50: 128, p90: 255 }],
])('a quad over %s', (_case, quad, expected) => {
  const found = sampleQuadLumaPercentiles(photo, quad);
  for (const name of ['p10', 'p50', 'p90'] as const)
    expect(found[name]).toBeCloseTo(expected[name]);
});

// The limits themselves: a spread of exactly 10 is still stretched, by 110 / 10 = 11, but a p50 of
// exactly 80 or a spread of 9.9 is not.
test.each([
  [
    { p10: 40, p50: 45, p90: 50 },
    { active: true, p10: 40, scale: 11 },
  ],
  [
    { p10: 70, p50: 80, p90: 95 },
    { active: false, p10: 0, scale: 1 },
  ],
  [
    { p10: 20, p50: 24, p90: 29.9 },
    { active: false, p10: 0, scale: 1 },
  ],
])('cloth of %j is stretched by %j', (percentiles, expected) => {
  expect(computeShadingStretch(percentiles)).toEqual(expected);
});
