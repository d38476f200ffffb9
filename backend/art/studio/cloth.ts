/*
 * Turns flat sewing patterns into a mesh of triangles and lets that fall onto a body, which is
 * known only as a function for the distance to it. `sew` comes first: it completes both halves,
 * fills them with triangles and lets them share corners along the seams. `drape` then moves the
 * corners of that mesh in place, in small steps of falling, pulling links back to their length and
 * pushing cloth out of the body. The lengths come from the flat pattern, which therefore must stay
 * as it was sewn while the places change.
 */
import type { Point } from '../svg';

/** Part of a pattern's outline. Edges that are sewn join the front to the back. */
export type Edge = { points: readonly Point[]; sewn: boolean };
/** One half of a garment, from the middle outwards, round to the middle again. */
export type Pattern = { front: readonly Edge[]; back: readonly Edge[] };

/**
 * Corner number i has its place at 3i, its spot on the pattern at 2i and its side at i, so the
 * arrays must keep the same order.
 */
export type Mesh = {
  /** Three numbers for each corner. */
  places: Float64Array;
  /** Where each corner lies on the flat pattern; the back is marked by its side. */
  flat: Float64Array;
  /**
   * 1 is the front and -1 the back. Corners on a seam exist once and count as front, because that
   * half is sewn first.
   */
  side: Int8Array;
  triangles: Uint32Array;
};

const SPAN = 1;

/** Steps of equal length along an edge, without its last point. */
function walk({ points, sewn }: Edge): { point: Point; sewn: boolean }[] {
  const lengths = points
    .slice(1)
    .map((point, index) => Math.hypot(point[0] - points[index]![0], point[1] - points[index]![1]));
  const total = lengths.reduce((sum, length) => sum + length, 0);
  // A whole number of steps: a length of 10.4 gets 10 steps of 1.04. Equal steps meet the same
  // points from either end, which lets `sew` match the seams of front and back.
  const count = Math.max(1, Math.round(total / SPAN));
  return Array.from({ length: count }, (_, step) => {
    let rest = (step / count) * total;
    let index = 0;
    // Stopping at the last piece keeps a rounding error from running past the end.
    while (rest > lengths[index]! && index < lengths.length - 1) rest -= lengths[index++]!;
    const share = rest / lengths[index]!;
    const [from, to] = [points[index]!, points[index + 1]!];
    return {
      point: [from[0] + (to[0] - from[0]) * share, from[1] + (to[1] - from[1]) * share],
      sewn,
    };
  });
}

/**
 * Closes a half into a ring by adding its mirror image across x = 0. Edges and their points are
 * both reversed, so that the mirrored way starts where the half ended and leads back to its
 * beginning.
 */
function outline(half: readonly Edge[]) {
  const mirrored = half
    .map(({ points, sewn }) => ({
      sewn,
      points: points.map(([x, y]): Point => [-x, y]).reverse(),
    }))
    .reverse();
  const steps = [...half, ...mirrored].flatMap(walk);
  // A seam ends in a point that is sewn as well.
  return steps.map(({ point, sewn }, index) => ({
    point,
    sewn: sewn || steps.at(index - 1)!.sewn,
  }));
}

/**
 * Counts the edges that a line to the right crosses; an odd number means inside. Comparing with
 * `>` at both ends counts a shared corner once and skips level edges, so there is no division by
 * zero.
 */
const isInside = ([x, y]: Point, around: readonly Point[]) => {
  let inside = false;
  around.forEach(([ax, ay], index) => {
    const [bx, by] = around.at(index - 1)!;
    if (ay > y !== by > y && x < ((bx - ax) * (y - ay)) / (by - ay) + ax) inside = !inside;
  });
  return inside;
};

/** Covers an outline with triangles of about equal size. */
function cover(around: readonly Point[]): { points: Point[]; triangles: number[][] } {
  // The outline has to come first: `sew` finds the seam points by the same index in both lists.
  const points = [...around];
  const [xs, ys] = [around.map(([x]) => x), around.map(([, y]) => y)];
  const row = (SPAN * Math.sqrt(3)) / 2;
  let odd = false;
  for (let y = Math.min(...ys); y < Math.max(...ys); y += row) {
    odd = !odd;
    for (let x = Math.min(...xs) + (odd ? 0 : SPAN / 2); x < Math.max(...xs); x += SPAN) {
      // A perfect lattice would let the cloth fold along its lines.
      const point: Point = [
        x + Math.sin(x * 12.9 + y * 78.2) * 0.16,
        y + Math.sin(x * 39.3 + y * 11.1) * 0.16,
      ];
      // Points too close to the outline would make thin slivers of triangles there.
      const isFree = around.every(
        ([ox, oy]) => Math.hypot(ox - point[0], oy - point[1]) > SPAN * 0.72,
      );
      if (isFree && isInside(point, around)) points.push(point);
    }
  }
  // The triangulation also fills hollows of the outline, such as between sleeve and body.
  // Triangles whose centre lies outside are dropped.
  const triangles = delaunay(points).filter((corners) => {
    const [a, b, c] = corners.map((corner) => points[corner]!) as [Point, Point, Point];
    return isInside([(a[0] + b[0] + c[0]) / 3, (a[1] + b[1] + c[1]) / 3], around);
  });
  return { points, triangles };
}

type Circle = { corners: [number, number, number]; x: number; y: number; square: number };

/**
 * Adds the points from left to right. Each one removes the triangles whose circumcircle holds it
 * and is joined to the rim of the hole. Three far corners enclose everything at the start; their
 * numbers begin at `count`, by which their triangles are removed at the end.
 */
function delaunay(points: readonly Point[]): number[][] {
  const all: Point[] = [...points, [-9e3, -9e3], [9e3, -9e3], [0, 9e3]];
  const circle = (a: number, b: number, c: number): Circle => {
    const [[ax, ay], [bx, by], [cx, cy]] = [all[a]!, all[b]!, all[c]!];
    const twice = 2 * (ax * (by - cy) + bx * (cy - ay) + cx * (ay - by));
    const [as, bs, cs] = [ax * ax + ay * ay, bx * bx + by * by, cx * cx + cy * cy];
    const x = (as * (by - cy) + bs * (cy - ay) + cs * (ay - by)) / twice;
    const y = (as * (cx - bx) + bs * (ax - cx) + cs * (bx - ax)) / twice;
    return { corners: [a, b, c], x, y, square: (ax - x) ** 2 + (ay - y) ** 2 };
  };
  const order = points.map((_, index) => index).sort((a, b) => all[a]![0] - all[b]![0]);
  const count = points.length;
  let open = [circle(count, count + 1, count + 2)];
  const done: Circle[] = [];
  for (const index of order) {
    const [x, y] = all[index]!;
    const edges = new Map<string, [number, number]>();
    const kept: Circle[] = [];
    for (const one of open) {
      const across = x - one.x;
      // Later points are further to the right and cannot reach it any more.
      if (across > 0 && across * across > one.square) {
        done.push(one);
      } else if (across * across + (y - one.y) ** 2 > one.square) {
        kept.push(one);
      } else {
        const [a, b, c] = one.corners;
        for (const [from, to] of [
          [a, b],
          [b, c],
          [c, a],
        ] as const) {
          // Two removed neighbours run along their common edge in opposite directions, so it
          // cancels out and only the rim remains. This needs all triangles to turn the same way,
          // which the order `from, to, index` below preserves.
          if (!edges.delete(`${to} ${from}`)) edges.set(`${from} ${to}`, [from, to]);
        }
      }
    }
    open = kept;
    for (const [from, to] of edges.values()) open.push(circle(from, to, index));
  }
  return [...done, ...open]
    .map(({ corners }) => corners)
    .filter((corners) => corners.every((corner) => corner < count));
}

/** Sews front and back together, blown up like a pillow so that somebody fits between them. */
export function sew({ front, back }: Pattern, top: number, most: number): Mesh {
  const places: number[] = [];
  const flat: number[] = [];
  const side: number[] = [];
  const triangles: number[] = [];
  // Corners on seams by their rounded spot on the pattern. The front enters them and the back
  // finds them again, and that sharing is the whole seam.
  const sewn = new Map<string, number>();
  for (const [sign, half] of [
    [1, front],
    [-1, back],
  ] as const) {
    const around = outline(half);
    const seam = around.filter((one) => one.sewn).map(({ point }) => point);
    const cloth = cover(around.map(({ point }) => point));
    const corners = cloth.points.map(([x, y], index) => {
      const key = around[index]?.sewn ? `${x.toFixed(2)} ${y.toFixed(2)}` : undefined;
      const known = key === undefined ? undefined : sewn.get(key);
      if (known !== undefined) return known;
      const near = seam.reduce(
        (least, [sx, sy]) => Math.min(least, Math.hypot(sx - x, sy - y)),
        99,
      );
      const corner = side.length;
      // The depth grows with the distance from the seam up to `most`, around the plane z = -1. At
      // 2 from the seam and a `most` of 10, the front lies at 3 - 1 = 2 and the back at -3 - 1 =
      // -4.
      places.push(x, top + y, sign * Math.min(near * 1.5, most) - 1);
      flat.push(x, y);
      side.push(sign);
      if (key !== undefined) sewn.set(key, corner);
      return corner;
    });
    for (const triangle of cloth.triangles) {
      const [a, b, c] = triangle as [number, number, number];
      const [[ax, ay], [bx, by], [cx, cy]] = [cloth.points[a]!, cloth.points[b]!, cloth.points[c]!];
      // The back is turned the other way round, so that the triangles of both halves face
      // outwards.
      const isLeft = (bx - ax) * (cy - ay) - (by - ay) * (cx - ax) > 0;
      const turned = isLeft === sign > 0 ? [a, b, c] : [a, c, b];
      triangles.push(...turned.map((corner) => corners[corner]!));
    }
  }
  return {
    places: Float64Array.from(places),
    flat: Float64Array.from(flat),
    side: Int8Array.from(side),
    triangles: Uint32Array.from(triangles),
  };
}

/**
 * `body` is called once a frame and may give another pose each time. Its distances must be
 * negative inside, or the cloth would not be pushed out.
 */
type Wearing = {
  /** How far a point is from who wears it, at a time from 0 to 1. */
  body: (time: number) => (x: number, y: number, z: number) => number;
  seconds: number;
  /** How hard it is to bend: 0 is silk, 1 is felt. */
  stiff: number;
  /** What stays where it touches the body, such as a waistband. */
  isHeld?: (x: number, y: number) => boolean;
  /**
   * A factor for the length of links at a spot on the pattern: 0.9 pulls the cloth together by a
   * tenth there.
   */
  knit?: (x: number, y: number) => number;
};

const STEPS = 18;

/** Lets the cloth fall onto who wears it. */
export function drape(mesh: Mesh, { body, seconds, stiff, isHeld, knit }: Wearing): void {
  const { places, flat } = mesh;
  const count = places.length / 3;
  // Speed is not stored: it is the difference between a place and the one before. Starting with a
  // copy means starting at rest.
  const before = places.slice();
  // Also the share in which a corner gives way to a link, so 0 leaves it where it is.
  const free = Float64Array.from({ length: count }, (_, corner) =>
    isHeld?.(flat[corner * 2]!, flat[corner * 2 + 1]!) ? 0 : 1,
  );
  const links = linksOf(mesh, knit);
  const step = 1 / 60 / STEPS;
  // Softens the links against bending only: about 600 at a `stiff` of 0, where they hardly correct
  // anything, and about 0.6 at 1.
  const give = (0.02 / (stiff + 0.001)) * 30;
  const frames = Math.round(seconds * 60);
  for (let frame = 0; frame < frames; frame += 1) {
    // The body reaches its last pose after 60% of the frames, at frame 72 of 120. The remaining
    // ones let the cloth settle.
    const far = body(Math.min(1, frame / (frames * 0.6)));
    // At first the pillow shrinks onto the body, which must not throw it about.
    const drag = frame < 30 ? 0.9 : 0.9975;
    for (let part = 0; part < STEPS; part += 1) {
      for (let corner = 0; corner < count; corner += 1) {
        if (!free[corner]) continue;
        for (let axis = 0; axis < 3; axis += 1) {
          const at = corner * 3 + axis;
          const here = places[at]!;
          // The limit for each step keeps a corner from shooting deep into the body between two
          // checks.
          const speed = Math.max(-0.4, Math.min(0.4, (here - before[at]!) * drag));
          before[at] = here;
          places[at] = here + speed - (axis === 1 ? 981 * step * step : 0);
        }
      }
      for (let link = 0; link < links.length; link += 4) {
        const [a, b] = [links[link]! * 3, links[link + 1]! * 3];
        const dx = places[b]! - places[a]!;
        const dy = places[b + 1]! - places[a + 1]!;
        const dz = places[b + 2]! - places[a + 2]!;
        const length = Math.sqrt(dx * dx + dy * dy + dz * dz) || 1e-9;
        const [fa, fb] = [free[links[link]!]!, free[links[link + 1]!]!];
        const weight = fa + fb;
        // Two held corners cannot move, and dividing by their weight would fail.
        if (!weight) continue;
        const bends = links[link + 3]!;
        // A link of length 1.2 that should be 1, with both ends free, gives 0.2 / 2 / 1.2, which
        // moves each end by 0.1. Later links already see these new places.
        const pull = (length - links[link + 2]!) / (weight + bends * give) / length;
        places[a] = places[a]! + dx * pull * fa;
        places[a + 1] = places[a + 1]! + dy * pull * fa;
        places[a + 2] = places[a + 2]! + dz * pull * fa;
        places[b] = places[b]! - dx * pull * fb;
        places[b + 1] = places[b + 1]! - dy * pull * fb;
        places[b + 2] = places[b + 2]! - dz * pull * fb;
      }
      // With an even `STEPS` the last part of a frame ends here, so links do not pull cloth back
      // into the body afterwards.
      if (part % 2) rest(places, before, free, far);
    }
  }
}

const THICK = 0.35;

/** Whoever is below keeps the cloth outside, and holds it a little. */
function rest(
  places: Float64Array,
  before: Float64Array,
  free: Float64Array,
  far: (x: number, y: number, z: number) => number,
): void {
  for (let at = 0; at < places.length; at += 3) {
    if (!free[at / 3]) continue;
    const [x, y, z] = [places[at]!, places[at + 1]!, places[at + 2]!];
    const away = far(x, y, z) - THICK;
    if (away >= 0) continue;
    const [nx, ny, nz] = slope(far, x, y, z);
    // What lies deep inside comes out over several checks rather than in one jump.
    const push = Math.min(-away, 0.6);
    places[at] = x + nx * push;
    places[at + 1] = y + ny * push;
    places[at + 2] = z + nz * push;
    for (let axis = 0; axis < 3; axis += 1) {
      // Moving the earlier place 35% of the way along leaves 65% of the speed, sideways too, which
      // acts as friction.
      before[at + axis] = before[at + axis]! + (places[at + axis]! - before[at + axis]!) * 0.35;
    }
  }
}

/**
 * The direction in which the distance grows fastest, with length 1, measured by three small steps.
 * Where the distance does not change it is zero instead of NaN.
 */
export function slope(
  far: (x: number, y: number, z: number) => number,
  x: number,
  y: number,
  z: number,
): [number, number, number] {
  const reach = 0.05;
  const here = far(x, y, z);
  const [dx, dy, dz] = [
    far(x + reach, y, z) - here,
    far(x, y + reach, z) - here,
    far(x, y, z + reach) - here,
  ];
  const length = Math.sqrt(dx * dx + dy * dy + dz * dz) || 1;
  return [dx / length, dy / length, dz / length];
}

/** Pairs of corners with their distance on the pattern: neighbours, and those that resist bending. */
function linksOf({ flat, triangles }: Mesh, knit?: Wearing['knit']): Float64Array {
  // Remembers the third corner of the first triangle at an edge. When a second triangle meets that
  // edge, the two opposite corners get a link against bending.
  const across = new Map<string, number>();
  const links: [number, number, number, number][] = [];
  const flatLength = (a: number, b: number) =>
    Math.hypot(flat[a * 2]! - flat[b * 2]!, flat[a * 2 + 1]! - flat[b * 2 + 1]!);
  for (let first = 0; first < triangles.length; first += 3) {
    for (let turn = 0; turn < 3; turn += 1) {
      const [a, b, c] = [0, 1, 2].map((corner) => triangles[first + ((corner + turn) % 3)]!) as [
        number,
        number,
        number,
      ];
      const key = a < b ? `${a} ${b}` : `${b} ${a}`;
      const other = across.get(key);
      if (other === undefined) {
        across.set(key, c);
        links.push([a, b, flatLength(a, b), 0]);
      } else {
        // Over a seam the pattern is folded: the way is that of the opened one.
        const [ax, ay] = [flat[a * 2]!, flat[a * 2 + 1]!];
        const edge = flatLength(a, b) || 1;
        const [ex, ey] = [(flat[b * 2]! - ax) / edge, (flat[b * 2 + 1]! - ay) / edge];
        const from = (corner: number) => {
          const [x, y] = [flat[corner * 2]! - ax, flat[corner * 2 + 1]! - ay];
          return { along: x * ex + y * ey, off: Math.abs(ex * y - ey * x) };
        };
        const [one, two] = [from(c), from(other)];
        // The distance with both triangles laid flat. For two equilateral ones with sides of 1 it
        // is 0.866 + 0.866 = 1.732, even if both lie on the same side of the edge in the pattern.
        const rest = Math.hypot(one.off + two.off, one.along - two.along);
        links.push([c, other, rest, 1]);
      }
    }
  }
  // In mixed order, so that no direction is favoured.
  links.sort(
    (one, another) => ((one[0] * 7919 + one[1]) % 1009) - ((another[0] * 7919 + another[1]) % 1009),
  );
  if (knit) {
    for (const link of links) {
      const [a, b] = [link[0] * 2, link[1] * 2];
      link[2] *= knit((flat[a]! + flat[b]!) / 2, (flat[a + 1]! + flat[b + 1]!) / 2);
    }
  }
  // Four numbers for each link, as `drape` reads them: two corners, the length at rest, and 1 if
  // it resists bending.
  return Float64Array.from(links.flat());
}
