/** Patterns of what is worn, in cm: one half each, from the middle of the neck. */
import type { Point } from '../svg';
import type { Mesh, Pattern } from './cloth';

/**
 * `rise` has a sign: the stitched lines here are sunk into the cloth with negative values, while
 * bands and hems stand up with positive ones.
 */
export type Seam = { d: string; width: number; rise: number; soft: number };
export type Garment = {
  pattern: Pattern;
  /**
   * Drawn in the same coordinates as the pattern, with many lines beginning at -0.3 so that they
   * cross the middle.
   */
  seams: Record<'front' | 'back', Seam[]>;
  /** How much narrower the cloth is knitted at a point, as in cuffs. */
  knit?: (x: number, y: number) => number;
  stiff: number;
};

/**
 * Thirteen points on a quadratic curve, ends included. The middle one, index 6, weighs its three
 * points 0.25, 0.5 and 0.25, so the front neck of the tee passes through 6.25, -7.5.
 */
const bow = (from: Point, over: Point, to: Point): Point[] =>
  Array.from({ length: 13 }, (_, index): Point => {
    const share = index / 12;
    const [a, b, c] = [(1 - share) ** 2, 2 * share * (1 - share), share ** 2];
    return [from[0] * a + over[0] * b + to[0] * c, from[1] * a + over[1] * b + to[1] * c];
  });
const path = (points: readonly Point[]) =>
  `M${points.map(([x, y]) => `${x.toFixed(2)} ${y.toFixed(2)}`).join('L')}`;
const groove = (d: string): Seam => ({ d, width: 0.16, rise: -0.07, soft: 0.05 });
const joint = (d: string): Seam => ({ d, width: 0.24, rise: -0.12, soft: 0.08 });
/**
 * An edge is a run of points, marked by whether it is joined to the other piece. Each run starts
 * at the point where the one before it ended.
 */
const open = (...points: Point[]) => ({ points, sewn: false });
const sewn = (...points: Point[]) => ({ points, sewn: true });

const teeRest = [
  sewn([9, 0], [25, -6], [43, -20]),
  open([43, -20], [30.6, -35.4]),
  sewn([30.6, -35.4], ...bow([28, -32], [26.8, -32], [26.8, -38]), [26.6, -69]),
  open([26.6, -69], [0, -69]),
];
const teeNeck = { front: bow([0, -10], [8, -10], [9, 0]), back: bow([0, -2.4], [7, -2.4], [9, 0]) };
/**
 * The first point of the neck lies on the middle line and gives its depth, -10 in front and -2.4
 * behind. The stitching around it is derived from the same points, so both follow when the neck
 * changes.
 */
const teeSeams = (neck: readonly Point[]): Seam[] => {
  const low = neck[0]![1];
  const around = bow([-0.3, low - 2.7], [neck[6]![0] * 1.5 + 2.4, low - 2.7], [11.8, -0.8]);
  return [
    { d: path([[-0.4, low], ...neck]), width: 4.4, rise: 0.14, soft: 0.1 },
    groove(path(around)),
    joint('M24.4 -5.6Q23.4 -20 26.8 -36'),
    groove('M-0.3 -66.8H27M-0.3 -66.4H27'),
    groove('M41.6 -18.2L28.8 -34.2'),
  ];
};
export const tee: Garment = {
  pattern: {
    front: [open(...teeNeck.front), ...teeRest],
    back: [open(...teeNeck.back), ...teeRest],
  },
  seams: { front: teeSeams(teeNeck.front), back: teeSeams(teeNeck.back) },
  stiff: 0.12,
};

/**
 * Down the outer side, across the hem and up the inner side to the crotch at -32; front and back
 * use the same outline.
 */
const legs = [
  open([0, 0], [21.4, 0]),
  sewn([21.4, 0], [23.4, -18], [24, -60], [23.6, -97]),
  open([23.6, -97], [3.4, -97]),
  sewn([3.4, -97], [2.4, -62], [1, -34], [0, -32]),
];
export const trousers: Garment = {
  pattern: { front: legs, back: legs },
  seams: { front: [], back: [] },
  stiff: 0.5,
};

const hoodieRest = [
  sewn([10, 0], [26, -6], [70, -42.5]),
  open([70, -42.5], [62.5, -51.5]),
  sewn([62.5, -51.5], ...bow([36, -33], [29.5, -29], [29.5, -38]), [29, -66]),
  open([29, -66], [0, -66]),
];
const hoodieNeck = {
  front: bow([0, -9], [8.6, -9], [10, 0]),
  back: bow([0, -2.4], [8, -2.4], [10, 0]),
};
/** How far along the sleeve a point is: 0 where it begins, 1 at its end. */
const alongSleeve = (x: number, y: number) => ((x - 26) * 0.77 - (y + 6) * 0.64) / 57;
/**
 * Joins all ribs into one path, so that a whole cuff or hem is a single seam.
 */
const ribs = (count: number, at: (index: number) => string): Seam => ({
  d: Array.from({ length: count }, (_, index) => at(index)).join(''),
  width: 0.2,
  rise: -0.09,
  soft: 0.07,
});
const hoodieSeams: Seam[] = [
  joint('M25.4 -5.8Q24.6 -20 29 -36'),
  joint('M-0.3 -60.4H30'),
  joint('M65.4 -38.7L57.6 -47.9'),
  ribs(66, (index) => `M${index * 0.45} -60.6V-66`),
  ribs(28, (index) => `M${65.6 - index * 0.29} ${-38.9 - index * 0.34}l5.4 -4.5`),
];
export const hoodie: Garment = {
  pattern: {
    front: [open(...hoodieNeck.front), ...hoodieRest],
    back: [open(...hoodieNeck.back), ...hoodieRest],
  },
  seams: {
    front: [
      ...hoodieSeams,
      { d: 'M-0.3 -50.6H13L20 -60.4', width: 0.5, rise: 0.14, soft: 0.1 },
      groove('M-0.3 -51.5H12.4M13.4 -52.4L19 -60.4'),
    ],
    back: hoodieSeams,
  },
  // Sizes are shares of the full width. `Math.abs` treats both halves alike: at 66, -47
  // `alongSleeve` gives about 1, so the cuff is knitted to 0.82, and the hem below -60.4 to 0.84.
  knit: (x, y) =>
    y < -60.4 && Math.abs(x) < 31 ? 0.84 : alongSleeve(Math.abs(x), y) > 0.9 ? 0.82 : 1,
  stiff: 0.5,
};

/**
 * The top stays open; one sewn run goes down the side and along the bottom.
 */
const bag = [open([0, 0], [19.5, 0]), sewn([19.5, 0], [19.5, -42], [0, -42])];
export const tote: Garment = {
  pattern: { front: bag, back: bag },
  seams: {
    front: [
      { d: 'M-0.3 -1.4H20', width: 2.8, rise: 0.1, soft: 0.08 },
      groove('M-0.3 -2.5H20'),
      groove('M6.5 -0.6V-4.4H10.1V-0.6ZM6.5 -0.6L10.1 -4.4M10.1 -0.6L6.5 -4.4'),
      { d: 'M8.3 0V-4.6', width: 4, rise: 0.12, soft: 0.08 },
    ],
    back: [],
  },
  stiff: 1,
};

const HOOD = { columns: 64, rows: 40, deep: 31, tall: 39.5 };

/** A hood stands around the head, and is sewn to the edge of a neck. */
export function hood(neck: readonly (readonly [number, number, number])[]): Mesh {
  const { columns, rows, deep, tall } = HOOD;
  const places: number[] = [];
  const flat: number[] = [];
  const triangles: number[] = [];
  // In the top row a column and its mirror image share one corner: columns 10 and 54 both give 54.
  // This closes the hood without a separate sewing step.
  const corner = (column: number, row: number) => {
    // Both halves meet in the seam over the head.
    const one = row === rows ? Math.max(column, columns - column) : column;
    return row * (columns + 1) + one;
  };
  for (let row = 0; row <= rows; row += 1) {
    for (let column = 0; column <= columns; column += 1) {
      const up = row / rows;
      const side = (column / columns) * 2 - 1;
      const forward = Math.abs(side);
      // Spreads the columns over the neck points however many there are, but at least one is
      // needed. The list must run from the front round the back to the front, as `neckOf` sorts
      // it.
      const [x, y, z] = neck[Math.round((column / columns) * (neck.length - 1))]!;
      // At the neck the hood goes 0.97 of the way round to each side, at the top 0.61, which
      // leaves the face open.
      const turn = side * Math.PI * (0.97 - 0.36 * up);
      // Row 0 lies exactly on the neck; over the lowest third the shape eases into a round of
      // radius 13.
      const ease = Math.min(1, up * 3);
      // Stays close to 1 for long and drops late: 0.98 at half height, 0 at the top, where the
      // sides meet.
      const close = Math.sqrt(Math.max(0, 1 - up ** 5));
      // Around the back of the head, a corner would stand off.
      const back = 1 - forward;
      const high = tall * up * Math.sqrt(1 - back ** 2 / 4);
      places.push(
        x * (1 - ease) + 13 * Math.sin(turn) * close * ease,
        y + high,
        z * (1 - ease) + (1 - 13 * Math.cos(turn)) * ease,
      );
      flat.push(deep * (1 - back * Math.sqrt(1 - up ** 2 / 4)), high);
    }
  }
  for (let row = 0; row < rows; row += 1) {
    for (let column = 0; column < columns; column += 1) {
      const [a, b, c, d] = [
        corner(column, row),
        corner(column + 1, row),
        corner(column + 1, row + 1),
        corner(column, row + 1),
      ];
      // The diagonal changes from square to square, so that the cloth has no favoured slant.
      const split = (row + column) % 2 ? [a, b, c, a, c, d] : [a, b, d, b, c, d];
      triangles.push(...split);
    }
  }
  return {
    places: Float64Array.from(places),
    flat: Float64Array.from(flat),
    side: new Int8Array(places.length / 3).fill(1),
    triangles: Uint32Array.from(triangles),
  };
}
/**
 * Just the bottom row of `hood` has a flat height this low; the next row already lies above 0.8.
 */
export const isHoodSeam = (_x: number, y: number) => y < 0.01;
/** The edge of the neck, from the middle of the front round to it again. */
export function neckOf({ places, flat }: Mesh): [number, number, number][] {
  const edge = [...hoodieNeck.front, ...hoodieNeck.back];
  const near: [number, number, number][] = [];
  for (let corner = 0; corner < flat.length / 2; corner += 1) {
    const [x, y] = [Math.abs(flat[corner * 2]!), flat[corner * 2 + 1]!];
    // The neck reaches down to -9 and out to 10, so other corners are dropped before the costlier
    // search for the nearest edge point.
    if (y < -9.05 || x > 10.05) continue;
    const away = edge.reduce((least, [ex, ey]) => Math.min(least, Math.hypot(ex - x, ey - y)), 9);
    if (away < 0.6)
      near.push([places[corner * 3]!, places[corner * 3 + 1]!, places[corner * 3 + 2]!]);
  }
  const [cx, cz] = [0, 2].map(
    (axis) => near.reduce((sum, one) => sum + one[axis]!, 0) / near.length,
  ) as [number, number];
  // The angle is 0 at the back and half a turn at the front, so ascending order starts and ends at
  // the middle of the front.
  const angle = ([x, , z]: readonly number[]) => Math.atan2(x! - cx, -(z! - cz));
  return near.sort((one, other) => angle(one) - angle(other));
}
