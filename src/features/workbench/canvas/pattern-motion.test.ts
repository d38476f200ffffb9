/*
 * Checks the arithmetic of moving a picture with plain numbers, without gestures or a canvas. Most
 * cases share one area and one picture size, chosen so that the expected places can be worked out
 * by hand. They cluster around the limits where snapping, the least size and the tolerance at the
 * edges begin or end.
 */
import {
  leastScale,
  leaves,
  move,
  pinchPattern,
  pullCorner,
  snapPosition,
  snapRotation,
} from './pattern-motion';

/**
 * The area runs to 300, 400. At scale 1 the picture is centred at 150, 225 and touches the far
 * edges at 200, 350.
 */
const area = { x: 100, y: 100, width: 200, height: 300 };
const size = { width: 100, height: 50 };
const at = (translateX: number, translateY: number, scale = 1, rotation = 0) => ({
  ...{ translateX, translateY, scale, rotation },
});

// The reach of 5 is exclusive: 154.9 snaps to 150, 155 does not. At scale 1.98 the width is 198,
// so the middle is at 101 and wins over the edge at 100, as it is tried first.
test.each([
  ['near the middle', at(154.9, 400), at(150, 400), { x: 'middle', y: null }],
  ['not near enough', at(155, 400), at(155, 400), { x: null, y: null }],
  ['near an edge', at(103, 96), at(100, 100), { x: 'start', y: 'start' }],
  ['near the far edges', at(203, 348), at(200, 350), { x: 'end', y: 'end' }],
  ['turned, near an edge', at(103, 400, 1, 45), at(103, 400, 1, 45), { x: null, y: null }],
  ['both edges and the middle', at(101, 400, 1.98), at(101, 400, 1.98), { x: 'middle', y: null }],
])('a picture %s', (_case, transform, expected, guides) => {
  expect(snapPosition(transform, size, area)).toEqual({ transform: expected, guides });
});

// Here the reach of 5 is inclusive. 185 first wraps to -175, which is 5 from -180.
test.each([
  [43, 45],
  [47, 45],
  [50.5, 50.5],
  [5, 0],
  [5.01, 5.01],
  [-177, -180],
  [185, -180],
  [176, 180],
])('%p degrees come to rest at %p', (degrees, expected) => {
  expect(snapRotation(degrees)).toBe(expected);
});

test('a picture leaves a guide as soon as the finger carries it out of reach', () => {
  const start = at(150, 400);
  expect(move(start, { x: 4, y: 0 }, size, area).transform.translateX).toBe(150);
  expect(move(start, { x: 6, y: 0 }, size, area).transform.translateX).toBe(156);
});

test('the corner scales and turns about the middle, and holds at the size that fits', () => {
  const start = at(150, 200);
  // The centre is 200, 225, so the finger takes hold 50, 25 from it. At 300, 275 it is 100, 50
  // away: twice as far, same angle.
  const pulled = (x: number, y: number) =>
    pullCorner(start, { x: 250, y: 250 }, { x, y }, size, area);
  expect(pulled(300, 275)).toEqual(at(100, 175, 2));
  // 2 is the fit, and 2.06 is within its reach.
  expect(pulled(303, 276.5).scale).toBe(2);
  // From the centre this is -25, 50: as far as before, a quarter turn on.
  expect(pulled(175, 275)).toMatchObject({ rotation: 90, scale: 1 });
});

test('two fingers move, scale and turn at once', () => {
  const grip = {
    transform: at(150, 200),
    rawRotation: 0,
    fingers: [
      { x: 150, y: 225 },
      { x: 250, y: 225 },
    ] as [{ x: number; y: number }, { x: number; y: number }],
  };
  const { transform, rawRotation } = pinchPattern(
    grip,
    [
      { x: 330, y: 225 },
      { x: 330, y: 425 },
    ],
    size,
    area,
  );
  // The distance grows from 100 to 200 and the middle moves by 130, 100. The centre goes to 330,
  // 325, and half of 200 by 100 is taken off.
  expect(transform).toEqual(at(230, 275, 2, 90));
  expect(rawRotation).toBe(90);
});

// The least of 24 / shorter side, the starting scale and 0.8 of the fit. The last banner fits at
// 0.2, hence 0.16.
test.each([
  ['a square', { width: 100, height: 100 }, 1, 0.24],
  ['a banner that begins smaller than a finger', { width: 1000, height: 100 }, 0.1, 0.1],
  ['a banner that would not fit at that size', { width: 1000, height: 50 }, 1, 0.16],
])('%s stays at least so large', (_case, picture, startScale, expected) => {
  expect(leastScale(picture, area, startScale)).toBeCloseTo(expected);
});

test('a turned picture counts with its corners', () => {
  // The left edge is at 99.4, which is 0.6 outside and beyond the tolerance of 0.5; 99.6 is within
  // it.
  expect(leaves(at(100.4 - 1, 100), size, area)).toBe(true);
  expect(leaves(at(99.6, 100), size, area)).toBe(false);
  expect(leaves(at(110, 140, 1, 45), size, area)).toBe(false);
  // Turned about its centre at 150, 125, the picture is 100 high and reaches up to 75.
  expect(leaves(at(100, 100, 1, 90), size, area)).toBe(true);
});
