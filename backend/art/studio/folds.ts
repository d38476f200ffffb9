/*
 * A crease is built by sampling 15 places along a smooth curve, pushing each one out to both
 * sides, and filling the closed outline. The result is drawing markup, which other code lays over
 * cloth as height.
 */
import { curve, fill, type Point } from '../svg';

/** A crease along some points, widest in its middle and thin at both ends. */
export function crease(points: readonly Point[], width: number): string {
  const steps = 14;
  const along = Array.from({ length: steps + 1 }, (_, step) => pointOn(points, step / steps));
  const sides = along.map(([x, y], step) => {
    const [before, after] = [along[Math.max(0, step - 1)]!, along[Math.min(steps, step + 1)]!];
    const [across, down] = [after[0] - before[0], after[1] - before[1]];
    const length = Math.hypot(across, down) || 1;
    // At step 7 of 14 the sine is 1 and the half width is width / 2; at both ends it is
    // practically 0, so the sides meet.
    const half = (width / 2) * Math.sin((Math.PI * step) / steps) ** 0.7;
    return {
      left: [x - (down / length) * half, y + (across / length) * half] as Point,
      right: [x + (down / length) * half, y - (across / length) * half] as Point,
    };
  });
  const outline = [...sides.map(({ left }) => left), ...sides.map(({ right }) => right).reverse()];
  return fill(curve(outline, true), 'white');
}

/** A smooth way through the points, at a share of its length. */
function pointOn(points: readonly Point[], share: number): Point {
  // The share counts gaps between points, not distance: with three points, 0.5 is the second,
  // however they are spaced.
  const place = share * (points.length - 1);
  // At share 1 the index stays on the last gap and rest becomes 1.
  const index = Math.min(points.length - 2, Math.floor(place));
  const rest = place - index;
  const at = (which: number) => points[Math.min(Math.max(which, 0), points.length - 1)]!;
  const [a, b, c, d] = [at(index - 1), at(index), at(index + 1), at(index + 2)];
  const mix = (axis: 0 | 1) =>
    0.5 *
    (2 * b[axis] +
      (c[axis] - a[axis]) * rest +
      (2 * a[axis] - 5 * b[axis] + 4 * c[axis] - d[axis]) * rest ** 2 +
      (3 * b[axis] - a[axis] - 3 * c[axis] + d[axis]) * rest ** 3);
  return [mix(0), mix(1)];
}
