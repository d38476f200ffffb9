/**
 * A mug on a table. Cloth is drawn as a relief, but what is round and shiny needs rays of light: each
 * pixel walks into the scene until it meets something, and from there looks for the window.
 */
import { createField, type Field } from './field';
import type { Material } from './relief';

type Vector = readonly [x: number, y: number, z: number];

const dot = (one: Vector, other: Vector) =>
  one[0] * other[0] + one[1] * other[1] + one[2] * other[2];
const along = (from: Vector, way: Vector, length: number): Vector => [
  from[0] + way[0] * length,
  from[1] + way[1] * length,
  from[2] + way[2] * length,
];
function unit(vector: Vector): Vector {
  const length = Math.hypot(...vector);
  return [vector[0] / length, vector[1] / length, vector[2] / length];
}
const smooth = (from: number, to: number, value: number) => {
  const share = Math.min(1, Math.max(0, (value - from) / (to - from)));
  return share * share * (3 - 2 * share);
};

/** The body is 2 wide and stands on y = 0; the handle points to the right. */
const HEIGHT = 2.3;
const WALL = 0.085;
const FLOOR = 0.2;

/** How far a point is from a box with round corners, seen in a plane. */
function roundBox(x: number, y: number, wide: number, high: number, corner: number): number {
  const [across, up] = [Math.abs(x) - wide + corner, Math.abs(y) - high + corner];
  return (
    Math.hypot(Math.max(across, 0), Math.max(up, 0)) + Math.min(Math.max(across, up), 0) - corner
  );
}

function toMug([x, y, z]: Vector): number {
  const radius = Math.hypot(x, z);
  const outside = roundBox(radius, y - HEIGHT / 2 - 0.5, 1, HEIGHT / 2 + 0.5, 0.16);
  const inside = roundBox(radius, y - HEIGHT / 2 - FLOOR - 0.5, 1 - WALL, HEIGHT / 2 + 0.5, 0.14);
  // The lip is as round as the wall is thick.
  const cup = Math.max(outside, -inside);
  const lip = Math.hypot(radius - 1 + WALL / 2, y - HEIGHT + WALL / 2) - WALL / 2;
  const body = y > HEIGHT - WALL / 2 ? lip : cup;
  const bow = Math.abs(roundBox(x - 0.98, y - 1.14, 0.72, 0.66, 0.5));
  const handle = radius < 0.96 ? 1 : Math.hypot(bow, z * 0.82) - 0.125;
  // Where both meet, the clay is smoothed over.
  const blend = Math.max(0, 0.12 - Math.abs(body - handle)) / 0.12;
  return Math.min(body, handle) - blend * blend * 0.03;
}

const towards: Vector = unit([-0.62, 0.78, 0.72]);
/** A window is no point: its light comes from several places, so that shadows end softly. */
const WINDOW = [-0.16, -0.08, 0, 0.08, 0.16].flatMap((aside) =>
  [-0.14, 0, 0.14].map((above) =>
    unit([towards[0] + aside, towards[1] + above, towards[2] - aside * 0.8]),
  ),
);
const EYE_HEIGHT = 0.15;

/** The share of the window that a point sees past the mug. */
const sunAt = (point: Vector) =>
  WINDOW.reduce((sum, way) => sum + unblocked(point, way), 0) / WINDOW.length;

function unblocked(point: Vector, way: Vector): number {
  let seen = 1;
  for (let length = 0.02; length < 5;) {
    const free = toMug(along(point, way, length));
    seen = Math.min(seen, (free * 16) / length);
    if (seen <= 0.01) return 0;
    length += Math.max(0.02, free * 0.85);
  }
  return smooth(0, 1, seen);
}

/** Corners and hollows see less of the room. */
function opennessAt(point: Vector, normal: Vector): number {
  let hidden = 0;
  for (const [reach, weight] of [
    [0.06, 2.2],
    [0.16, 1.1],
    [0.4, 0.5],
    [0.9, 0.22],
  ] as const) {
    const away = along(point, normal, reach);
    hidden += Math.max(0, reach - Math.min(toMug(away), away[1] + 0.001)) * weight;
  }
  return Math.max(0.15, 1 - hidden);
}

function normalAt(point: Vector): Vector {
  const [x, y, z] = point;
  const step = 0.002;
  return unit([
    toMug([x + step, y, z]) - toMug([x - step, y, z]),
    toMug([x, y + step, z]) - toMug([x, y - step, z]),
    toMug([x, y, z + step]) - toMug([x, y, z - step]),
  ]);
}

/** What a glaze mirrors: a tall window on the left, and a paler one on the right. */
function gloss(way: Vector, normal: Vector): number {
  const turn = 2 * dot(way, normal);
  const [x, y, z] = [
    way[0] - normal[0] * turn,
    way[1] - normal[1] * turn,
    way[2] - normal[2] * turn,
  ];
  const side = Math.atan2(x, z);
  const up = Math.asin(Math.max(-1, Math.min(1, y)));
  const pane = (from: number, to: number, low: number, high: number) =>
    smooth(from - 0.05, from + 0.05, side) *
    (1 - smooth(to - 0.05, to + 0.05, side)) *
    smooth(low - 0.08, low + 0.08, up) *
    (1 - smooth(high - 0.1, high + 0.1, up));
  const facing = Math.max(0, -dot(way, normal));
  const mirror = 0.5 + 0.5 * (1 - facing) ** 3;
  return mirror * (0.85 * pane(-1.5, -1.12, -0.5, 0.75) + 0.3 * pane(1.5, 1.75, -0.4, 0.6));
}

/** How light and how near each point is, and how much of it is mug or gloss. */
export function photographMug(scale: number): Record<Material | 'light' | 'depth', Field> {
  const [width, height] = [Math.round(900 * scale), Math.round(1200 * scale)];
  const fields = () => createField(width, height);
  const result = {
    light: fields(),
    depth: fields(),
    cloth: fields(),
    trim: fields(),
    prop: fields(),
  };
  // From far away, a little above the middle of the mug.
  const back = unit([0, EYE_HEIGHT, 1]);
  const up = unit([0, 1, -EYE_HEIGHT]);
  const unitsPerPixel = 1 / (208 * scale);
  for (let row = 0; row < height; row += 1) {
    for (let column = 0; column < width; column += 1) {
      const index = row * width + column;
      const right = (column - 372 * scale) * unitsPerPixel;
      const high = (616 * scale - row) * unitsPerPixel;
      const aim: Vector = [right, 1.13 + high * up[1], high * up[2]];
      const eye = along(aim, back, 30);
      const way = unit([aim[0] * 1 - eye[0] * 0.985, aim[1] - eye[1], aim[2] - eye[2]]);
      let reached = 26;
      let found = false;
      if (Math.abs(right) < 2.2) {
        for (let steps = 0; steps < 160 && reached < 34; steps += 1) {
          const free = toMug(along(eye, way, reached));
          if (free < 0.0008) {
            found = true;
            break;
          }
          reached += free * 0.85;
        }
      }
      const toTable = way[1] < 0 ? -eye[1] / way[1] : Infinity;
      if (found && reached < toTable) {
        const point = along(eye, way, reached);
        const normal = normalAt(point);
        const facing = Math.max(0, dot(normal, towards));
        const lit = facing * sunAt(along(point, normal, 0.012));
        const open = opennessAt(point, normal);
        // The table throws some light back, and the room lights everything that faces it.
        const room = 0.27 + 0.06 * normal[2] + 0.06 * Math.max(0, -normal[1]);
        result.light.data[index] = room * open + 0.9 * lit;
        result.depth.data[index] = 0.4 + 0.5 * Math.max(0, point[2]);
        const shine = Math.min(0.9, gloss(way, normal) * Math.min(1, open + 0.1));
        result.trim.data[index] = shine;
        result.cloth.data[index] = 1 - shine;
      } else {
        // The table rises softly into the wall, so that no line parts them.
        const point = along(eye, way, Math.min(toTable, 60));
        const wall = smooth(-2.5, -9, point[2]);
        const flat: Vector = [point[0], 0.002, point[2]];
        const near = point[2] > -7;
        const sun = near ? sunAt(flat) : 1;
        const open = near ? opennessAt(flat, [0, 1, 0]) : 1;
        const fall = 1 - 0.05 * smooth(-3, 3, right) - 0.06 * smooth(0, -3, high);
        result.light.data[index] = (0.4 * open + 0.52 * sun + 0.03 * wall) * fall;
      }
    }
  }
  return result;
}
