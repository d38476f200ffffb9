/** @jest-environment ./tests/support/drawing-environment.js */
import { Skia } from '@shopify/react-native-skia';

import { colourAt, drawnPicture } from '../../../tests/support/drawn-picture';
import { drawPlaced, type PlacedPicture } from './placed-picture';

const NOTHING = '#00000000';
const [RED, GREEN, BLUE, WHITE] = ['#ff0000ff', '#00ff00ff', '#0000ffff', '#ffffffff'] as const;

const picture = drawnPicture(40, 20, [
  [RED, 0, 0, 20, 10],
  [GREEN, 20, 0, 20, 10],
  [BLUE, 0, 10, 20, 10],
  [WHITE, 20, 10, 20, 10],
]);

function draw(placed: Partial<PlacedPicture>) {
  const surface = Skia.Surface.Make(100, 100)!;
  const box = { cx: 50, cy: 50, width: 80, height: 40, rotation: 0 };
  drawPlaced(surface.getCanvas(), [{ image: picture, ...box, ...placed }]);
  return surface.makeImageSnapshot();
}

const wide = { left: 30, right: 70, top: 40, bottom: 60 };
const tall = { left: 40, right: 60, top: 30, bottom: 70 };

test.each([
  ['as it is', {}, wide, [RED, GREEN, BLUE, WHITE]],
  ['mirrored', { flipX: true }, wide, [GREEN, RED, WHITE, BLUE]],
  ['upside down', { flipY: true }, wide, [BLUE, WHITE, RED, GREEN]],
  ['turned clockwise', { rotation: 90 }, tall, [BLUE, RED, WHITE, GREEN]],
  ['mirrored, then turned', { rotation: 90, flipX: true }, tall, [WHITE, GREEN, BLUE, RED]],
])('%s', (_case, placed, { left, right, top, bottom }, colours) => {
  const drawn = draw(placed);
  const corners = [colourAt(drawn, left, top), colourAt(drawn, right, top)];
  corners.push(colourAt(drawn, left, bottom), colourAt(drawn, right, bottom));
  expect(corners).toEqual(colours);
});

test('a picture of another shape is drawn whole in the middle of its box', () => {
  const drawn = draw({ width: 40, height: 80 });
  expect([39, 41, 59, 61].map((y) => colourAt(drawn, 35, y))).toEqual([
    NOTHING,
    RED,
    BLUE,
    NOTHING,
  ]);
});

test('a picture can let half of what is below it through', () => {
  expect(colourAt(draw({ opacity: 0.5 }), 30, 40)).toBe('#ff000080');
});
