import { CONTROL_REACH, controlPlaces } from './control-places';
import { type View, WHOLE_VIEW } from './live-pattern';
import { cornersOf, type Point, type Size } from './pattern-motion';

const canvas = { width: 390, height: 548 };
const TURNS = [0, 20, 45, 90, 135, 180, -90, -30];
const VIEWS = [WHOLE_VIEW, { scale: 3, x: -200, y: -300 }];

/** A picture of this size on the screen, around this point of it. */
const patternAt = ({ x, y }: Point, { width, height }: Size, rotation: number, view: View) => ({
  translateX: (x - width / 2 - view.x) / view.scale,
  translateY: (y - height / 2 - view.y) / view.scale,
  ...{ scale: 1 / view.scale, rotation },
});

/** How far a point is from the middle half of the picture. */
function awayFromMiddle(point: Point, centre: Point, { width, height }: Size, rotation: number) {
  const angle = (-rotation * Math.PI) / 180;
  const [dx, dy] = [point.x - centre.x, point.y - centre.y];
  const across = Math.abs(dx * Math.cos(angle) - dy * Math.sin(angle)) - width / 4;
  const down = Math.abs(dx * Math.sin(angle) + dy * Math.cos(angle)) - height / 4;
  return Math.hypot(Math.max(0, across), Math.max(0, down));
}

test.each([
  ['in the middle', { x: 195, y: 200 }],
  ['at the top', { x: 195, y: 4 }],
  ['at the right', { x: 386, y: 200 }],
  ['in the top right corner', { x: 386, y: 4 }],
  ['in the bottom right corner', { x: 386, y: 480 }],
  ['in the bottom left corner', { x: 4, y: 480 }],
])('a picture %s can be taken by its middle, and both controls be reached', (_case, centre) => {
  const sizes = [
    { width: 38, height: 38 },
    { width: 28, height: 38 },
    { width: 4, height: 4 },
    { width: 120, height: 6 },
    { width: 6, height: 120 },
    { width: 160, height: 200 },
  ];
  const faults = sizes.flatMap((size) =>
    TURNS.flatMap((rotation) =>
      VIEWS.flatMap((view) => {
        const pattern = patternAt(centre, size, rotation, view);
        const { remove, turn } = controlPlaces(pattern, size, view, canvas);
        const isReachable = [remove, turn].every(
          ({ x, y }) => x >= 24 && x <= canvas.width - 24 && y >= 24 && y <= canvas.height - 84,
        );
        const free = Math.min(
          awayFromMiddle(remove, centre, size, rotation),
          awayFromMiddle(turn, centre, size, rotation),
        );
        const fromCentre = Math.min(
          ...[remove, turn].map(({ x, y }) => Math.hypot(x - centre.x, y - centre.y)),
        );
        const apart = Math.hypot(remove.x - turn.x, remove.y - turn.y);
        const isGood =
          isReachable && free > CONTROL_REACH - 0.01 && fromCentre > 39.99 && apart > 27.99;
        return isGood ? [] : [{ size, rotation, view, remove, turn }];
      }),
    ),
  );
  expect(faults).toEqual([]);
});

test('on a large picture they sit on its corners', () => {
  const size = { width: 160, height: 200 };
  for (const rotation of TURNS) {
    const pattern = patternAt({ x: 195, y: 200 }, size, rotation, WHOLE_VIEW);
    const [, topRight, bottomRight] = cornersOf(pattern, size);
    const { remove, turn } = controlPlaces(pattern, size, WHOLE_VIEW, canvas);
    expect([remove, turn]).toEqual([topRight, bottomRight].map(closeTo));
  }
});

const closeTo = (point?: Point) => ({
  x: expect.closeTo(point?.x ?? 0),
  y: expect.closeTo(point?.y ?? 0),
});
