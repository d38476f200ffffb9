import { blur, createField, type Field } from './field';
import type { Relief } from './relief';

/** From the upper left, a little in front of the wall. */
const SUN = { x: -0.6, y: -0.62, z: 0.62 };
/** A window is no point: its light comes from several places, so that shadows end softly. */
const WINDOW = [-0.18, -0.12, -0.06, 0, 0.06, 0.12, 0.18].flatMap((turn) =>
  [0.48, 0.58, 0.7, 0.84, 1].map((height) => ({ turn, height })),
);
const REACH = 190;

/** How light every point is: 1 is a flat surface in the open. */
export function shine({ height, top }: Relief, scale: number, sheen = 0): Field {
  const { width, data } = height;
  const light = createField(width, height.height);
  const open = openness(height, scale);
  const seen = unshaded(height, scale);
  const length = Math.hypot(SUN.x, SUN.y, SUN.z);
  for (let y = 1; y < height.height - 1; y += 1) {
    for (let x = 1; x < width - 1; x += 1) {
      const index = y * width + x;
      const here = data[index]!;
      // The edge of a piece is no slope.
      const at = (other: number) =>
        Math.abs(top.data[other]! - top.data[index]!) < 0.01 ? data[other]! : here;
      const across = (at(index + 1) - at(index - 1)) / 2;
      const down = (at(index + width) - at(index - width)) / 2;
      const steep = Math.hypot(across, down, 1);
      const facing = (-across * SUN.x - down * SUN.y + SUN.z) / (length * steep);
      // Cloth lets some light around its edges.
      const lit = Math.max(0, (facing + 0.18) / 1.18);
      const glance = sheen * Math.max(0, facing) ** 24;
      light.data[index] =
        (0.2 + 0.1 / steep) * open.data[index]! + 1.0 * lit * seen.data[index]! + glance;
    }
  }
  return light;
}

/** Hollows see less of the room. */
function openness(height: Field, scale: number): Field {
  const open = createField(height.width, height.height);
  open.data.fill(1);
  for (const [radius, strength] of [
    [5, 0.035],
    [16, 0.016],
    [46, 0.0085],
  ] as const) {
    const around = blur(height, radius * scale);
    around.data.forEach((value, index) => {
      const hollow = Math.max(0, value - height.data[index]!) / scale;
      open.data[index] = open.data[index]! * Math.max(0.25, 1 - hollow * strength * 2);
    });
  }
  return open;
}

/** The share of the window that each point can see past what stands in front of it. */
function unshaded(height: Field, scale: number): Field {
  const { width, data } = height;
  const seen = createField(width, height.height);
  const rays = WINDOW.map(({ turn, height: slope }) => {
    const angle = Math.atan2(SUN.y, SUN.x) + turn;
    return { x: Math.cos(angle), y: Math.sin(angle), slope };
  });
  const stride = 2.4 * scale;
  const top = data.reduce((most, value) => Math.max(most, value), 0);
  for (let y = 0; y < height.height; y += 1) {
    for (let x = 0; x < width; x += 1) {
      const from = data[y * width + x]! + 0.35 * scale;
      let free = 0;
      for (const ray of rays) {
        let blocked = 0;
        for (let way = stride; way < REACH * scale; way += stride * (1 + way / (60 * scale))) {
          const level = from + way * ray.slope;
          if (level > top) break;
          const column = Math.round(x + ray.x * way);
          const row = Math.round(y + ray.y * way);
          if (column < 0 || row < 0 || column >= width || row >= height.height) break;
          if (data[row * width + column]! > level) {
            blocked = 1;
            break;
          }
        }
        free += 1 - blocked;
      }
      seen.data[y * width + x] = free / rays.length;
    }
  }
  return blur(seen, 1.2 * scale);
}
