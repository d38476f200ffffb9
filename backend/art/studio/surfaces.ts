/*
 * Everything here ends as loose triangles: three numbers per corner for the place and three for
 * the normal, with corners repeated instead of shared. The triangles come from a distance-like
 * function, from a cloth mesh, from a fixed profile or from a row of points. Cloth also carries a
 * flat position per corner, which has to match the picture that drawSeams paints, so both take
 * their layout from MAP.
 */
import sharp from 'sharp';

import { el } from '../svg';
import { slope, type Mesh } from './cloth';
import { blur } from './field';
import type { Vector } from './figure';
import type { Seams } from './trace';
import type { Garment } from './wardrobe';

type Shape = (x: number, y: number, z: number) => number;
/** Triangles, corner by corner. */
export type Surface = { places: number[]; normals: number[]; flat?: number[] };

/** Triangles around a shape, from the cells of a lattice that its surface crosses. */
export function skin(far: Shape, cell: number): Surface {
  // The shape has to fit well inside this box. Crossings in the outermost layer of the lattice
  // make no triangles, so a shape that reaches it stays open there.
  const [low, high] = [
    [-42, 0, -18],
    [42, 180, 20],
  ] as const;
  const [nx, ny, nz] = [0, 1, 2].map((axis) => Math.ceil((high[axis]! - low[axis]!) / cell)) as [
    number,
    number,
    number,
  ];
  const value = new Float32Array((nx + 1) * (ny + 1) * (nz + 1));
  const at = (x: number, y: number, z: number) => (z * (ny + 1) + y) * (nx + 1) + x;
  for (let z = 0; z <= nz; z += 1)
    for (let y = 0; y <= ny; y += 1)
      for (let x = 0; x <= nx; x += 1)
        value[at(x, y, z)] = far(low[0] + x * cell, low[1] + y * cell, low[2] + z * cell);
  // Cells are remembered by their lattice index, so that neighbouring quads share exactly the same
  // point and the costly search runs once per cell.
  const corner = new Map<number, number[]>();
  const places: number[] = [];
  const normals: number[] = [];
  const pointIn = (x: number, y: number, z: number): number[] => {
    const key = at(x, y, z);
    const known = corner.get(key);
    if (known) return known;
    let place: [number, number, number] = [
      low[0] + (x + 0.5) * cell,
      low[1] + (y + 0.5) * cell,
      low[2] + (z + 0.5) * cell,
    ];
    // From the middle of the cell, the point walks along the slope by the value found there. This
    // settles on the surface as long as the function is close to a true distance; nothing holds
    // the point inside its cell.
    for (let round = 0; round < 4; round += 1) {
      const away = far(...place);
      const [sx, sy, sz] = slope(far, ...place);
      place = [place[0] - sx * away, place[1] - sy * away, place[2] - sz * away];
    }
    const found = [...place, ...slope(far, ...place)];
    corner.set(key, found);
    return found;
  };
  // Four points in a ring become two triangles, 0 1 2 and 0 2 3. Each point holds its place in the
  // first three numbers and its normal in the rest.
  const add = (...points: number[][]) => {
    for (const index of [0, 1, 2, 0, 2, 3]) {
      places.push(...points[index]!.slice(0, 3));
      normals.push(...points[index]!.slice(3));
    }
  };
  for (let z = 1; z < nz; z += 1)
    for (let y = 1; y < ny; y += 1)
      for (let x = 1; x < nx; x += 1) {
        // Below zero is inside. Where the two ends of a lattice edge differ, the four cells around
        // that edge are joined by a quad. The order of its corners is the same whichever end is
        // inside, so the normals alone tell which way it faces.
        const inside = value[at(x, y, z)]! < 0;
        if (inside !== value[at(x + 1, y, z)]! < 0)
          add(
            pointIn(x, y - 1, z - 1),
            pointIn(x, y, z - 1),
            pointIn(x, y, z),
            pointIn(x, y - 1, z),
          );
        if (inside !== value[at(x, y + 1, z)]! < 0)
          add(
            pointIn(x - 1, y, z - 1),
            pointIn(x, y, z - 1),
            pointIn(x, y, z),
            pointIn(x - 1, y, z),
          );
        if (inside !== value[at(x, y, z + 1)]! < 0)
          add(
            pointIn(x - 1, y - 1, z),
            pointIn(x, y - 1, z),
            pointIn(x, y, z),
            pointIn(x - 1, y, z),
          );
      }
  return { places, normals };
}

/** Cloth as triangles, each split in four that follow its bend. */
export function clothSurface({ places, triangles, flat, side }: Mesh): Surface {
  // The cross products are summed without being scaled first. Their length is twice the triangle's
  // area, so large triangles count for more in a corner's normal.
  const normals = new Float64Array(places.length);
  for (let first = 0; first < triangles.length; first += 3) {
    const [a, b, c] = [0, 1, 2].map((turn) => triangles[first + turn]! * 3) as [
      number,
      number,
      number,
    ];
    const [ux, uy, uz] = [0, 1, 2].map((axis) => places[b + axis]! - places[a + axis]!) as [
      number,
      number,
      number,
    ];
    const [vx, vy, vz] = [0, 1, 2].map((axis) => places[c + axis]! - places[a + axis]!) as [
      number,
      number,
      number,
    ];
    const normal = [uy * vz - uz * vy, uz * vx - ux * vz, ux * vy - uy * vx];
    for (const corner of [a, b, c])
      normal.forEach((value, axis) => (normals[corner + axis] = normals[corner + axis]! + value));
  }
  const result = { places: [] as number[], normals: [] as number[], flat: [] as number[] };
  type Corner = { place: number[]; normal: number[]; flat: number[] };
  const length = (vector: number[]) => Math.hypot(...vector) || 1;
  // The pattern's height runs up and the map's runs down. A pattern point at 10, -20 lands at 60,
  // 24 on the front and at 160, 24 on the back.
  const cornerAt = (index: number, back: boolean): Corner => {
    const normal = [0, 1, 2].map((axis) => normals[index * 3 + axis]!);
    const size = length(normal);
    return {
      place: [0, 1, 2].map((axis) => places[index * 3 + axis]!),
      normal: normal.map((value) => value / size),
      flat: [flat[index * 2]! + (back ? 3 : 1) * MAP.half, MAP.top - flat[index * 2 + 1]!],
    };
  };
  // The middle of an edge is lifted off the straight line as the normals at its ends suggest. For
  // ends 2 apart along x, with normals -0.6, 0.8 and 0.6, 0.8, it rises by 0.24; normals square to
  // the edge leave it in place. Swapping the ends gives the same point, so neighbouring triangles
  // stay joined.
  const between = (one: Corner, other: Corner): Corner => {
    const way = one.place.map((value, axis) => other.place[axis]! - value);
    const along = (normal: number[]) =>
      way.reduce((sum, value, axis) => sum + value * normal[axis]!, 0);
    const [rise, fall] = [along(one.normal), along(other.normal)];
    const sum = one.normal.map((value, axis) => value + other.normal[axis]!);
    const size = length(sum);
    return {
      place: one.place.map(
        (value, axis) =>
          (value + other.place[axis]!) / 2 +
          (fall * other.normal[axis]! - rise * one.normal[axis]!) / 8,
      ),
      normal: sum.map((value) => value / size),
      flat: one.flat.map((value, axis) => (value + other.flat[axis]!) / 2),
    };
  };
  for (let first = 0; first < triangles.length; first += 3) {
    const corners = triangles.subarray(first, first + 3);
    // Corners on a seam belong to both sides.
    const back = corners.some((corner) => side[corner]! < 0);
    const [a, b, c] = Array.from(corners, (corner) => cornerAt(corner, back)) as [
      Corner,
      Corner,
      Corner,
    ];
    const [ab, bc, ca] = [between(a, b), between(b, c), between(c, a)];
    // Three triangles at the corners and one in the middle, all turning the same way as the
    // original.
    for (const corner of [a, ab, ca, ab, b, bc, ca, bc, c, ab, bc, ca]) {
      result.places.push(...corner.place);
      result.normals.push(...corner.normal);
      result.flat.push(...corner.flat);
    }
  }
  return result;
}

/** Front and back of a pattern lie side by side on the map of its seams. */
const MAP = { half: 50, top: 4, width: 200, height: 82, scale: 14 };

/** What a garment's seams look like, as heights. */
export async function drawSeams({ seams }: Garment): Promise<Seams> {
  // The map is 2800 by 1148 pixels, 14 for each unit of the pattern.
  const [width, height] = [MAP.width * MAP.scale, MAP.height * MAP.scale];
  const data = new Float32Array(width * height);
  for (const [side, x] of [
    ['front', MAP.half],
    ['back', 3 * MAP.half],
  ] as const) {
    for (const { d, width: strokeWidth, rise, soft } of seams[side]) {
      const path = el('path', {
        d,
        fill: 'none',
        stroke: 'white',
        style: `stroke-width:${strokeWidth}`,
      });
      // Each path is drawn twice, once mirrored about the middle line of its side. The shift and
      // the flipped height are those that cornerAt uses.
      const both = [1, -1].map((turn) =>
        el('g', { transform: `translate(${x} ${MAP.top}) scale(${turn} -1)` }, path),
      );
      const size = { width, height, viewBox: `0 0 ${MAP.width} ${MAP.height}` };
      const svg = el('svg', { xmlns: 'http://www.w3.org/2000/svg', ...size }, ...both);
      const pixels = await sharp(Buffer.from(svg)).extractChannel('alpha').raw().toBuffer();
      const drawn = blur({ width, height, data: Float32Array.from(pixels) }, soft * MAP.scale);
      // Seams add up where they cross, and a negative rise sinks in. Alpha goes up to 255, hence
      // the division.
      drawn.data.forEach((value, index) => (data[index] = data[index]! + (value / 255) * rise));
    }
  }
  return { width, height, data, scale: MAP.scale };
}

/** A wall that runs into the floor without an edge. */
export function studio(back: number): Surface {
  // Each profile entry is y, z and the normal's y and z. The curve starts on the floor at z = back
  // + 70, facing up, and ends 70 high on the wall, facing forward.
  const [bend, wide] = [70, 600];
  const profile = [
    [0, 500, 0, 1],
    ...Array.from({ length: 25 }, (_, index) => {
      const turn = (index / 24) * (Math.PI / 2);
      return [
        bend - bend * Math.cos(turn),
        back + bend - bend * Math.sin(turn),
        Math.cos(turn),
        Math.sin(turn),
      ];
    }),
    [700, back, 0, 1],
  ] as [number, number, number, number][];
  // The outer end of the floor faces up like the start of the curve, so the normal stays the same
  // across the whole floor.
  profile[0] = [0, 500, 1, 0];
  const result = { places: [] as number[], normals: [] as number[] };
  profile.slice(1).forEach((to, index) => {
    const from = profile[index]!;
    for (const [[y, z, ny, nz], x] of [
      [from, -wide],
      [to, -wide],
      [to, wide],
      [from, -wide],
      [to, wide],
      [from, wide],
    ] as const) {
      result.places.push(x, y, z);
      result.normals.push(0, ny, nz);
    }
  });
  return result;
}

/** A cord or a band along some points, which lie side by side as the camera sees them. */
export function cord(points: readonly Vector[], wide: number, thick = wide): Surface {
  // The two widths are measured from the middle, so wide 2 makes a cord 4 across. The tube is open
  // at both ends, and fewer than two points give no triangles.
  const result = { places: [] as number[], normals: [] as number[] };
  const SIDES = 12;
  const ring = (index: number, side: number) => {
    const [before, after] = [points[Math.max(0, index - 1)]!, points[index + 1] ?? points[index]!];
    const [right, up] = [after[0] - before[0], after[1] - before[1]];
    // Neighbours with the same x and y give no direction. The 1 avoids dividing by zero, but the
    // ring then collapses to a line along z.
    const length = Math.hypot(right, up) || 1;
    const turn = (side / SIDES) * 2 * Math.PI;
    const [across, ahead] = [Math.cos(turn), Math.sin(turn)];
    const [x, y, z] = points[index]!;
    const [nx, ny] = [-up / length, right / length];
    // The normal of an ellipse divides by the radii where the place multiplies. With wide 4 and
    // thick 1, an eighth of a turn gives 0.18 sideways against 0.71 ahead, before scaling to
    // length 1.
    const size = Math.hypot(across / wide, ahead / thick);
    return {
      place: [x + nx * across * wide, y + ny * across * wide, z + ahead * thick],
      normal: [(nx * across) / wide, (ny * across) / wide, ahead / thick].map((one) => one / size),
    };
  };
  for (let index = 0; index < points.length - 1; index += 1) {
    for (let side = 0; side < SIDES; side += 1) {
      const [a, b, c, d] = [
        ring(index, side),
        ring(index, side + 1),
        ring(index + 1, side + 1),
        ring(index + 1, side),
      ] as const;
      for (const { place, normal } of [a, b, c, a, c, d]) {
        result.places.push(...place);
        result.normals.push(...normal);
      }
    }
  }
  return result;
}
