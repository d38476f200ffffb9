/*
 * Checks the arithmetic of layer motion without rendering or real gestures: moving by a finger's
 * distance, and turning and scaling by a corner. The corner cases share a helper that takes a grip
 * and works out where the finger must go for a wanted angle and size.
 */
import { gripCorner, moveLayer, pullCorner } from './layer-motion';

const frame = { width: 100, height: 100 };
const middle = { x: 0, y: 0, scale: 1, rotation: 0 };

test.each([
  ['goes with the finger', 1, { x: 40, y: 0 }, { x: 40, y: 0 }],
  ['goes half as far on a canvas that shows twice as large', 2, { x: 40, y: 0 }, { x: 20, y: 0 }],
  ['may leave the canvas', 1, { x: 400, y: 0 }, { x: 400, y: 0 }],
])('a layer %s', (_case, zoom, by, place) => {
  // Without targets, no other layer can draw the moved one aside.
  const canvas = { width: 300, height: 300, targets: [], zoom };
  expect(moveLayer(middle, by, frame, canvas).place).toMatchObject(place);
});

/** Pulls the lower right corner, which lies at 45 degrees, to another angle and distance. */
function pulled(degrees: number, distance: number, zoom = 1) {
  // Any point would do, since the finger's next position is built from the grip's anchor.
  const finger = { x: 500, y: 500 };
  const grip = gripCorner(middle, finger, frame, zoom);
  const angle = ((45 + degrees) * Math.PI) / 180;
  // The corner of the 100 by 100 frame lies about 70.7 from its middle. At zoom 3 and distance 2
  // the finger is about 424 from the anchor, and the scale must still come out as 2.
  const radius = Math.hypot(50, 50) * zoom * distance;
  const { x, y } = grip.anchor;
  return pullCorner(grip, { x: x + radius * Math.cos(angle), y: y + radius * Math.sin(angle) });
}

test.each([
  ['turns and grows with the finger', 30, 2, 1, { scale: 2, rotation: 30 }],
  ['does so at any size of the view', 30, 2, 3, { scale: 2, rotation: 30 }],
  ['is drawn to a round angle', 41, 1, 1, { scale: 1, rotation: 45 }],
  ['turns on past half a turn', -160, 1, 1, { scale: 1, rotation: -160 }],
  ['never gets too small to take hold of', 0, 0.01, 1, { scale: 0.15, rotation: 0 }],
  ['never grows beyond four times the canvas', 0, 9, 1, { scale: 4, rotation: 0 }],
])('by its corner, a layer %s', (_case, degrees, distance, zoom, expected) => {
  const { scale, rotation } = pulled(degrees, distance, zoom).place;
  // Sine and cosine leave small rounding errors, so exact equality could fail.
  expect(scale).toBeCloseTo(expected.scale);
  expect(rotation).toBeCloseTo(expected.rotation);
});
