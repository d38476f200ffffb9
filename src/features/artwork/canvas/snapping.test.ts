/*
 * Pins down where layers snap, which angles they take and how large their frames and bounds are,
 * mostly with values just on either side of a limit.
 */
import {
  computeArtworkLayerFrame,
  getArtworkSnapBounds,
  snapArtworkPosition,
  snapArtworkRotation,
} from './snapping';

/**
 * Upright and 100 wide, so its edges lie 50 from its middle.
 */
const layerAt = (centerX: number, centerY: number) =>
  getArtworkSnapBounds({ centerX, centerY, width: 100, height: 100, scale: 1, rotation: 0 });
const other = (left: number) => ({
  ...{ left, right: left + 60, top: 150, bottom: 250 },
  centerX: left + 30,
  centerY: 200,
});
const TO_MIDDLE = { position: 150, start: 0, end: 300 };

// In the case of the nearer edge, the right side lies at 198 and the other layer begins at 199.5.
// That distance of 1.5 beats the 2 to the middle of the canvas.
test.each([
  ['to the middle of the canvas', 148, 1, [], 150, TO_MIDDLE],
  ['from as far as 5 points', 145, 1, [], 150, TO_MIDDLE],
  ['from no further', 144.99, 1, [], 144.99, null],
  ['from half as far at twice the size', 147, 2, [], 147, null],
  ['to the canvas before a layer at the same distance', 148, 1, [other(200)], 150, TO_MIDDLE],
  [
    'to the nearer edge of a layer',
    148,
    1,
    [other(199.5)],
    149.5,
    { position: 199.5, start: 10, end: 250 },
  ],
  ['to nothing that lies outside', 128, 1, [other(-60)], 128, null],
])('a layer is drawn %s', (_case, x, viewportScale, targets, centerX, vertical) => {
  const canvas = { canvasWidth: 300, canvasHeight: 300, targets, viewportScale };
  // At 60 down, no horizontal line is within 5 points, so only x can snap.
  const snapped = snapArtworkPosition({ bounds: layerAt(x, 60), ...canvas });
  expect(snapped).toEqual({ centerX, centerY: 60, vertical, horizontal: null });
});

// A turn of −3 rounds to −0, which `toEqual` tells apart from 0.
test.each([
  [43, 45, true],
  [50, 45, true],
  [50.5, 50.5, false],
  [185, 180, true],
  [186, -174, false],
  [-186, 174, false],
  [-180, 180, true],
  [360, 0, true],
  [-3, 0, true],
])('%d degrees become %d', (degrees, rotation, snapped) => {
  expect(snapArtworkRotation(degrees)).toEqual({ rotation, snapped });
});

// The canvas has the proportion 0.75, which also stands in for unusable values.
test.each([
  [2, 300, 150],
  [0.5, 200, 400],
  [null, 300, 400],
  [NaN, 300, 400],
  [-1, 300, 400],
])('a picture of the proportion %d is shown whole', (imageAspectRatio, width, height) => {
  const canvas = { canvasWidth: 300, canvasHeight: 400 };
  expect(computeArtworkLayerFrame({ ...canvas, imageAspectRatio })).toEqual({ width, height });
});

// At 45 degrees, half the height is (200 + 100) × 0.7071 / 2, or 106.07.
test('a turned layer takes the room of its corners', () => {
  const box = { centerX: 0, centerY: 0, width: 100, height: 50, scale: 2 };
  expect(getArtworkSnapBounds({ ...box, rotation: 90 }).right).toBeCloseTo(50);
  expect(getArtworkSnapBounds({ ...box, rotation: 45 }).bottom).toBeCloseTo(106.07);
});
