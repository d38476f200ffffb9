export type Point = [x: number, y: number];
/** Four corners in pixels of a photo, from the top left clockwise. */
export type Quad = { tl: Point; tr: Point; br: Point; bl: Point };

export const quadFromTargetQuad = ([tl, tr, br, bl]: [Point, Point, Point, Point]): Quad => ({
  tl,
  tr,
  br,
  bl,
});

/**
 * The quad with its left side as long as the print needs it for its top. The result is always a
 * parallelogram: the two lower corners only tell the direction.
 */
export function normalizeQuadAspect(quad: Quad, aspect: number): Quad {
  const { tl, tr, bl } = quad;
  const width = Math.hypot(tr[0] - tl[0], tr[1] - tl[1]);
  const height = Math.hypot(bl[0] - tl[0], bl[1] - tl[1]);
  if (!(aspect > 0) || width < 1 || height < 1) return quad;
  const factor = width / aspect / height;
  const down = ([x, y]: Point): Point => [
    x + (bl[0] - tl[0]) * factor,
    y + (bl[1] - tl[1]) * factor,
  ];
  return { tl, tr, br: down(tr), bl: down(tl) };
}

/** Where a point of the photo lies on the print, from 0 to 1 along its top and its left side. */
export function photoToPatternUV({ tl, tr, bl }: Quad, [x, y]: Point): Point {
  const [ax, ay] = [tr[0] - tl[0], tr[1] - tl[1]];
  const [bx, by] = [bl[0] - tl[0], bl[1] - tl[1]];
  const [dx, dy] = [x - tl[0], y - tl[1]];
  const area = ax * by - ay * bx;
  return [(dx * by - dy * bx) / area, (ax * dy - ay * dx) / area];
}

/** @later */
export function scaleQuad({ tl, tr, br, bl }: Quad, factor: number): Quad {
  const scale = ([x, y]: Point): Point => [x * factor, y * factor];
  return { tl: scale(tl), tr: scale(tr), br: scale(br), bl: scale(bl) };
}
