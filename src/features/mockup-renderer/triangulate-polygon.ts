import type { Point } from './quad';

/**
 * Cuts a polygon into triangles, given as indices of its points. Corner by corner is cut off; what
 * is left when no corner can be, as with points on one line, becomes a fan.
 */
export function triangulatePolygon(points: Point[]): number[] {
  if (points.length < 3) return [];
  const left = points.map((_point, index) => index);
  if (signedArea(points) < 0) left.reverse();

  const triangles: number[] = [];
  while (left.length > 3) {
    const ear = left.findIndex((_index, position) => isEar(points, left, position));
    if (ear < 0) break;
    triangles.push(...cornerAt(left, ear));
    left.splice(ear, 1);
  }
  for (let next = 1; next < left.length - 1; next += 1) {
    triangles.push(left[0]!, left[next]!, left[next + 1]!);
  }
  return triangles;
}

const signedArea = (points: Point[]): number =>
  points.reduce((sum, [x, y], index) => {
    const [nextX, nextY] = points[(index + 1) % points.length]!;
    return sum + x * nextY - nextX * y;
  }, 0);

const cornerAt = (left: number[], position: number): [number, number, number] => [
  left[(position + left.length - 1) % left.length]!,
  left[position]!,
  left[(position + 1) % left.length]!,
];

/** Positive when the corner at b turns in the same direction as the polygon. */
const turn = ([ax, ay]: Point, [bx, by]: Point, [cx, cy]: Point): number =>
  (bx - ax) * (cy - ay) - (by - ay) * (cx - ax);

function isEar(points: Point[], left: number[], position: number): boolean {
  const corner = cornerAt(left, position);
  const [a, b, c] = corner.map((index) => points[index]!) as [Point, Point, Point];
  if (!(turn(a, b, c) > 0)) return false;
  return !left.some((index) => {
    const point = points[index]!;
    const isInside = turn(a, b, point) >= 0 && turn(b, c, point) >= 0 && turn(c, a, point) >= 0;
    return isInside && !corner.includes(index);
  });
}
