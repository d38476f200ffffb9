/*
 * Casts rays from an eye through each point of some rows of a picture into a set of triangles, and
 * returns how light each point is and what it shows. `plant` first sorts the triangles into a tree
 * of boxes; `trace` needs that tree together with the very solid it was grown from, as the tree
 * holds triangle numbers. For each sample `trace` calls `meet` for the ray from the eye and, on a
 * hit, for rays towards the window and the room. These calls share one hit record and a
 * module-wide stack, so a result must be read before the next call.
 */
import type { Vector } from './figure';

/** Triangles with a direction at each corner, and what each of them is made of. */
export type Solid = {
  /**
   * Nine numbers per triangle, x, y and z of three corners, so triangle 2 begins at 18.
   */
  places: Float32Array;
  normals: Float32Array;
  /**
   * One number per triangle, 0 to 3 for cloth, trim, prop and wall; `trace` adds 1 to it to find
   * the share to raise.
   */
  parts: Uint8Array;
  /** Where the corners lie on the map of seams. */
  flat: Float32Array;
  seams: Seams;
};
/** Heights in cm, too fine for triangles. */
export type Seams = { width: number; height: number; data: Float32Array; scale: number };
export type View = { eye: Vector; aim: Vector; tall: number; width: number; height: number };
/** For each point: its light, its shares of cloth, trim, prop and wall, and how near it is. */
export const SHARES = 6;

/**
 * A node has six numbers in `boxes`, low corner then high corner, and two in `links`. A leaf
 * stores its start in `order` and minus its count; a branch stores the number of its second child
 * and 1. The first child is the very next node, so it needs no link.
 */
type Tree = { boxes: Float32Array; links: Int32Array; order: Uint32Array };

const LEAF = 4;

/** Boxes within boxes, so that a ray meets few triangles. */
export function plant({ places }: Solid): Tree {
  const count = places.length / 9;
  const order = Uint32Array.from({ length: count }, (_, index) => index);
  // Sums of the three corners, left undivided because they are merely compared with each other.
  const middle = [0, 1, 2].map((axis) =>
    Float32Array.from(
      { length: count },
      (_, index) =>
        places[index * 9 + axis]! + places[index * 9 + 3 + axis]! + places[index * 9 + 6 + axis]!,
    ),
  ) as [Float32Array, Float32Array, Float32Array];
  const boxes: number[] = [];
  const links: number[] = [];
  const grow = (from: number, to: number): number => {
    const node = links.length / 2;
    const low = [Infinity, Infinity, Infinity];
    const high = [-Infinity, -Infinity, -Infinity];
    for (let index = from; index < to; index += 1) {
      for (let value = 0; value < 9; value += 1) {
        const place = places[order[index]! * 9 + value]!;
        const axis = value % 3;
        if (place < low[axis]!) low[axis] = place;
        if (place > high[axis]!) high[axis] = place;
      }
    }
    boxes.push(...low, ...high);
    // Every node is entered as a leaf and becomes a branch below if it is split. Its number is
    // taken before the children grow, because they append to the same lists.
    links.push(from, -(to - from));
    if (to - from <= LEAF) return node;
    const spans = high.map((value, axis) => value - low[axis]!);
    const key = middle[spans.indexOf(Math.max(...spans)) as 0 | 1 | 2];
    // `subarray` is a window onto `order` itself, so this sorts the node's own range in place and
    // leaves the rest alone.
    order.subarray(from, to).sort((one, other) => key[one]! - key[other]!);
    // Halving by count ends the recursion even where all middles coincide: 9 triangles become 4
    // and 5, and the 5 become 2 and 3.
    const half = (from + to) >> 1;
    grow(from, half);
    links[node * 2] = grow(half, to);
    links[node * 2 + 1] = 1;
    return node;
  };
  grow(0, count);
  return { boxes: Float32Array.from(boxes), links: Int32Array.from(links), order };
}

/**
 * `u` and `v` weigh the second and third corner, and the first gets what remains of 1.
 */
type Hit = { triangle: number; way: number; u: number; v: number };

/**
 * Kept between calls so that a ray allocates no stack. One node at most waits per level of the
 * tree, and halving keeps the levels few.
 */
const stack = new Int32Array(96);

/** The first triangle on the way, or with `any` whichever is found first. */
function meet(
  { places }: Solid,
  { boxes, links, order }: Tree,
  [ox, oy, oz]: Vector,
  [dx, dy, dz]: Vector,
  most: number,
  any: boolean,
  hit: Hit,
): boolean {
  // A direction of 0 along an axis gives Infinity. Where that turns into NaN further down, `enter
  // > leave` is false, so the box is searched rather than lost.
  const [ix, iy, iz] = [1 / dx, 1 / dy, 1 / dz];
  let nearest = most;
  hit.triangle = -1;
  let depth = 0;
  stack[depth++] = 0;
  while (depth) {
    const node = stack[--depth]!;
    const box = node * 6;
    const x1 = (boxes[box]! - ox) * ix;
    const x2 = (boxes[box + 3]! - ox) * ix;
    const y1 = (boxes[box + 1]! - oy) * iy;
    const y2 = (boxes[box + 4]! - oy) * iy;
    const z1 = (boxes[box + 2]! - oz) * iz;
    const z2 = (boxes[box + 5]! - oz) * iz;
    const enter = Math.max(Math.min(x1, x2), Math.min(y1, y2), Math.min(z1, z2), 0);
    // `nearest` shrinks with each hit, which rules out boxes lying wholly beyond it.
    const leave = Math.min(Math.max(x1, x2), Math.max(y1, y2), Math.max(z1, z2), nearest);
    if (enter > leave) continue;
    const size = links[node * 2 + 1]!;
    if (size > 0) {
      stack[depth++] = links[node * 2]!;
      stack[depth++] = node + 1;
      continue;
    }
    const from = links[node * 2]!;
    // `size` is zero or negative in a leaf, so subtracting it gives the end of the range.
    for (let index = from; index < from - size; index += 1) {
      const at = order[index]! * 9;
      const [ax, ay, az] = [places[at]!, places[at + 1]!, places[at + 2]!];
      const e1x = places[at + 3]! - ax;
      const e1y = places[at + 4]! - ay;
      const e1z = places[at + 5]! - az;
      const e2x = places[at + 6]! - ax;
      const e2y = places[at + 7]! - ay;
      const e2z = places[at + 8]! - az;
      const px = dy * e2z - dz * e2y;
      const py = dz * e2x - dx * e2z;
      const pz = dx * e2y - dy * e2x;
      const det = e1x * px + e1y * py + e1z * pz;
      // The ray runs along the triangle, or the triangle has no area. The sign of `det` is not
      // tested, so triangles are met from both sides.
      if (Math.abs(det) < 1e-12) continue;
      const inverse = 1 / det;
      const tx = ox - ax;
      const ty = oy - ay;
      const tz = oz - az;
      const u = (tx * px + ty * py + tz * pz) * inverse;
      if (u < 0 || u > 1) continue;
      const qx = ty * e1z - tz * e1y;
      const qy = tz * e1x - tx * e1z;
      const qz = tx * e1y - ty * e1x;
      const v = (dx * qx + dy * qy + dz * qz) * inverse;
      if (v < 0 || u + v > 1) continue;
      const way = (e2x * qx + e2y * qy + e2z * qz) * inverse;
      if (way < 1e-3 || way >= nearest) continue;
      nearest = way;
      hit.triangle = order[index]!;
      hit.way = way;
      hit.u = u;
      hit.v = v;
      if (any) return true;
    }
  }
  return hit.triangle >= 0;
}

/** A large window, up on the left and in front. */
const WINDOW = {
  corner: [-330, 190, 150] as Vector,
  across: [150, 0, 170] as Vector,
  up: [20, 190, 0] as Vector,
};
const SUN = 0.8;
const ROOM = 0.46;

const unit = ([x, y, z]: Vector): Vector => {
  const length = Math.sqrt(x * x + y * y + z * z) || 1;
  return [x / length, y / length, z / length];
};
const cross = ([ax, ay, az]: Vector, [bx, by, bz]: Vector): Vector => [
  ay * bz - az * by,
  az * bx - ax * bz,
  ax * by - ay * bx,
];
const dot = (a: Vector, b: Vector) => a[0] * b[0] + a[1] * b[1] + a[2] * b[2];

/** Seams are shown by how the light falls on them. */
function sewn(
  { places, flat, seams }: Solid,
  triangle: number,
  u: number,
  v: number,
  normal: Vector,
) {
  const { data, width, height, scale } = seams;
  const at = triangle * 6;
  const [s, t, s1, t1, s2, t2] = flat.subarray(at, at + 6) as unknown as number[];
  const [a, b, c, d] = [s1! - s!, t1! - t!, s2! - s!, t2! - t!];
  const column = Math.round((s! + a * u + c * v) * scale);
  const row = Math.round((t! + b * u + d * v) * scale);
  const area = a * d - b * c;
  if (column < 1 || row < 1 || column >= width - 1 || row >= height - 1 || !area) return normal;
  const index = row * width + column;
  // Slope between the two neighbours, which lie two cells apart: at a scale of 10, a difference of
  // 0.02 gives 0.1.
  const across = ((data[index + 1]! - data[index - 1]!) * scale) / 2;
  const down = ((data[index + width]! - data[index - width]!) * scale) / 2;
  if (!across && !down) return normal;
  const from = triangle * 9;
  // Solves for the steps in space that match one step across and one down the map, then leans the
  // normal away from the rising side. Dividing by `area` needs it to be nonzero, hence the return
  // above.
  const bent = [0, 1, 2].map((axis) => {
    const one = places[from + 3 + axis]! - places[from + axis]!;
    const two = places[from + 6 + axis]! - places[from + axis]!;
    return normal[axis]! - (across * (one * d - two * b) + down * (two * a - one * c)) / area;
  });
  return unit(bent as unknown as Vector);
}

/** Some rows of a picture: how light each point is, and its shares of the parts. */
export function trace(
  solid: Solid,
  tree: Tree,
  { eye, aim, tall, width, height }: View,
  [top, bottom]: readonly [number, number],
  samples: number,
): Float32Array {
  const result = new Float32Array((bottom - top) * width * SHARES);
  const ahead = unit([aim[0] - eye[0], aim[1] - eye[1], aim[2] - eye[2]]);
  const right = unit(cross(ahead, [0, 1, 0]));
  const up = cross(right, ahead);
  const away = Math.hypot(aim[0] - eye[0], aim[1] - eye[1], aim[2] - eye[2]);
  // Width of one point at distance 1: 100 tall over 1000 rows, seen from 500 away, gives 0.0002.
  const grain = tall / height / away;
  const hit: Hit = { triangle: -1, way: 0, u: 0, v: 0 };
  // The seed depends on the first row alone, so the same rows repeat exactly, while other cuts of
  // the picture get other noise.
  let seed = top * 7919 + 17;
  const random = () => {
    seed = (Math.imul(seed, 1664525) + 1013904223) >>> 0;
    return seed / 4294967296;
  };
  // Samples form a square grid, so 10 become 9. At least 1 is needed, or the shares would be
  // divided by zero.
  const grid = Math.round(Math.sqrt(samples));
  for (let pixel = 0; pixel < (bottom - top) * width; pixel += 1) {
    const [column, row] = [pixel % width, top + Math.floor(pixel / width)];
    const [turn, other] = [random(), random()];
    let light = 0;
    let taken = 0;
    for (let sample = 0; sample < grid * grid; sample += 1) {
      // A bare wall is smoothed afterwards.
      if (taken === 3 && result[pixel * SHARES + 4] === 3) break;
      taken += 1;
      const [cellX, cellY] = [(sample % grid) / grid, Math.floor(sample / grid) / grid];
      const x = (column + cellX + random() / grid - width / 2) * grain;
      const y = (height / 2 - row - cellY - random() / grid) * grain;
      const ray = unit([
        ahead[0] + right[0] * x + up[0] * y,
        ahead[1] + right[1] * x + up[1] * y,
        ahead[2] + right[2] * x + up[2] * y,
      ]);
      if (!meet(solid, tree, eye, ray, 1e5, false, hit)) {
        result[pixel * SHARES + 4]! += 1;
        light += 0.95;
        continue;
      }
      const { triangle, way, u, v } = hit;
      // Nearness comes from the first sample alone and is positive in front of the aim; if that
      // sample meets nothing it stays 0.
      if (!sample) result[pixel * SHARES + 5] = away - way;
      result[pixel * SHARES + 1 + solid.parts[triangle]!]! += 1;
      const at = triangle * 9;
      const { normals } = solid;
      const w = 1 - u - v;
      let normal = unit([
        normals[at]! * w + normals[at + 3]! * u + normals[at + 6]! * v,
        normals[at + 1]! * w + normals[at + 4]! * u + normals[at + 7]! * v,
        normals[at + 2]! * w + normals[at + 5]! * u + normals[at + 8]! * v,
      ]);
      if (solid.parts[triangle] === 0) normal = sewn(solid, triangle, u, v, normal);
      // Turned towards the eye, so that the back of a cloth is lit like its front.
      if (dot(normal, ray) > 0) normal = [-normal[0], -normal[1], -normal[2]];
      // Lifted slightly off the surface, or the next rays could meet the triangle they start from.
      const from: Vector = [
        eye[0] + ray[0] * way + normal[0] * 0.08,
        eye[1] + ray[1] * way + normal[1] * 0.08,
        eye[2] + ray[2] * way + normal[2] * 0.08,
      ];
      // Places in the window are spread evenly over the samples of a pixel.
      const [a, b] = [(cellX + turn + random() / grid) % 1, (cellY + other + random() / grid) % 1];
      const { corner, across, up: high } = WINDOW;
      const to: Vector = [
        corner[0] + across[0] * a + high[0] * b - from[0],
        corner[1] + across[1] * a + high[1] * b - from[1],
        corner[2] + across[2] * a + high[2] * b - from[2],
      ];
      const distance = Math.sqrt(dot(to, to));
      const toWindow = unit(to);
      const facing = dot(normal, toWindow);
      const isOpen = facing > 0 && !meet(solid, tree, from, toWindow, distance, true, hit);
      // Light falls with the square of the distance: facing the window fully it adds 1 at 330 and
      // 0.25 at 660.
      if (isOpen) light += SUN * facing * (330 / distance) ** 2 * 1.25;
      const [spin, lean] = [
        2 * Math.PI * ((cellX + other + random() / grid) % 1),
        (cellY + turn + random() / grid) % 1,
      ];
      // The helper axis must not run along the normal, or the cross product would vanish.
      const side = unit(cross(normal, Math.abs(normal[0]) > 0.6 ? [0, 1, 0] : [1, 0, 0]));
      const last = cross(normal, side);
      // The square roots favour glances near the normal just as much as such light counts, so no
      // further factor for the angle is needed.
      const [flat, rise] = [Math.sqrt(lean), Math.sqrt(1 - lean)];
      const [one, two] = [Math.cos(spin) * flat, Math.sin(spin) * flat];
      const glance: Vector = [
        side[0] * one + last[0] * two + normal[0] * rise,
        side[1] * one + last[1] * two + normal[1] * rise,
        side[2] * one + last[2] * two + normal[2] * rise,
      ];
      if (!meet(solid, tree, from, glance, 400, false, hit)) {
        light += ROOM * (0.82 + 0.24 * glance[1] - 0.12 * glance[0]);
      } else {
        // What stands near gives some of its own light back.
        const isWall = solid.parts[hit.triangle] === 3;
        light += ROOM * (isWall ? 0.62 : 0.34);
      }
    }
    // Divided by the samples really taken, since a bare wall stops after three.
    result[pixel * SHARES] = light / taken;
    for (let part = 1; part < 5; part += 1) result[pixel * SHARES + part]! /= taken;
  }
  return result;
}
