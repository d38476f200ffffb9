/** A shop-window figure, described by how far every point is from its surface. All lengths in cm. */
export type Vector = readonly [x: number, y: number, z: number];
/**
 * `arms` is how far they are spread from hanging straight down, in degrees. The hands are folded
 * behind the back or in front, so that the camera does not see them.
 */
export type Pose = { arms: number; hands?: 'behind' | 'before' | 'down' };
type Distance = (x: number, y: number, z: number) => number;

/** The built-in one is ten times slower, and this runs a billion times. */
const size = (x: number, y: number, z: number) => Math.sqrt(x * x + y * y + z * z);
const soften = (one: number, other: number, reach: number) => {
  const mix = Math.max(reach - Math.abs(one - other), 0) / reach;
  return Math.min(one, other) - mix * mix * reach * 0.25;
};

/** A bone with flesh around it, thicker at one end than at the other. */
export function limb(from: Vector, to: Vector, thick: number, thin: number): Distance {
  const [ax, ay, az] = from;
  const [bx, by, bz] = [to[0] - ax, to[1] - ay, to[2] - az];
  const length = bx * bx + by * by + bz * bz;
  return (x, y, z) => {
    const px = x - ax;
    const py = y - ay;
    const pz = z - az;
    const along = Math.min(1, Math.max(0, (px * bx + py * by + pz * bz) / length));
    const away = size(px - bx * along, py - by * along, pz - bz * along);
    return away - (thick + (thin - thick) * along);
  };
}

function egg([cx, cy, cz]: Vector, [rx, ry, rz]: Vector): Distance {
  return (x, y, z) => {
    const px = (x - cx) / rx;
    const py = (y - cy) / ry;
    const pz = (z - cz) / rz;
    const out = size(px, py, pz);
    const slope = size(px / rx, py / ry, pz / rz);
    return slope < 1e-6 ? -Math.min(rx, ry, rz) : (out * (out - 1)) / slope;
  };
}

/** The trunk from below upwards: height, half its width and depth, and how far forward it is. */
const TRUNK = [
  [80, 13.4, 9.4, -1],
  [87, 17, 11, -1.5],
  [94, 16.6, 11, -1],
  [104, 13.8, 9.4, 0],
  [112, 13.8, 9.4, 0.2],
  [122, 15.8, 10.8, 0.3],
  [131, 16.8, 11.4, 0],
  [138, 15.6, 9.6, -0.8],
  [144, 11, 7, -1.6],
  [148, 7, 5.6, -1.8],
] as const;

function trunk(x: number, y: number, z: number): number {
  const inside = Math.min(Math.max(y, 80), 147.99);
  let index = 0;
  while (TRUNK[index + 1]![0] <= inside) index += 1;
  const low = TRUNK[index]!;
  const high = TRUNK[index + 1]!;
  const share = (inside - low[0]) / (high[0] - low[0]);
  const ease = share * share * (3 - 2 * share) * 0.5 + share * 0.5;
  const wide = low[1] + (high[1] - low[1]) * ease;
  const deep = low[2] + (high[2] - low[2]) * ease;
  const forward = z - low[3] - (high[3] - low[3]) * ease;
  const out = Math.sqrt((x / wide) ** 2 + (forward / deep) ** 2);
  const away = (out - 1) * Math.min(wide, deep) * 0.95;
  return y === inside ? away : size(Math.max(away, 0), y - inside, 0);
}

const head = egg([0, 167.6, 0.6], [7.5, 10.4, 9.2]);
const jaw = egg([0, 161, 3.2], [5.7, 6.8, 6.2]);
const neck = limb([0, 144, -2.6], [0, 160, -0.8], 5.9, 4.9);
const shoulder = limb([4, 145.4, -2], [17.4, 141.4, -1.6], 4.6, 5.4);
const thigh = limb([8.8, 84, -1], [10.6, 48, 0], 9.2, 6.2);
const shin = limb([10.6, 48, 0], [12, 9, -2.4], 6.2, 3.8);
const shoe = limb([12.2, 4.6, -4.4], [14.2, 3.4, 12], 4.4, 3.6);
const heel = limb([12, 10, -3], [12.2, 4, -4], 4.5, 4.7);

/** Nobody stands quite straight: hips, shoulders and head are each turned a little. */
function turnAt(height: number): number {
  const ease = (from: number, to: number) => {
    const share = Math.min(1, Math.max(0, (height - from) / (to - from)));
    return share * share * (3 - 2 * share);
  };
  return 0.07 - 0.12 * ease(88, 138) - 0.2 * ease(148, 162);
}

/** Only one half is described; the other one is its mirror image. */
export function figure({ arms, hands }: Pose): Distance {
  const turn = (arms * Math.PI) / 180;
  const joint: Vector = [18, 140.6, -1.6];
  const elbow: Vector = [
    joint[0] + Math.sin(turn) * 29,
    joint[1] - Math.cos(turn) * 29,
    joint[2] + { behind: -5, before: 5, down: 0.6 }[hands ?? 'behind'],
  ];
  const upper = limb(joint, elbow, 5.3, 4.1);
  const wrists: Record<string, Vector> = {
    behind: [5, 93, -21],
    before: [5, 93, 21],
    down: [elbow[0] + Math.sin(turn) * 42, elbow[1] - Math.cos(turn) * 42, 0.6],
  };
  const lower = hands && limb(elbow, wrists[hands]!, 4.1, hands === 'down' ? 1.3 : 2.9);
  return (right, y, ahead) => {
    const angle = turnAt(y);
    const [sine, cosine] = [Math.sin(angle), Math.cos(angle)];
    const x = Math.abs(right * cosine - ahead * sine);
    const z = ahead * cosine + right * sine;
    let body = soften(trunk(x, y, z), neck(x, y, z), 5);
    body = soften(body, shoulder(x, y, z), 5);
    if (y > 148) return soften(body, soften(head(x, y, z), jaw(x, y, z), 5), 1.6);
    const arm = lower ? soften(upper(x, y, z), lower(x, y, z), 2) : upper(x, y, z);
    body = soften(body, arm, 3);
    if (y > 100) return body;
    const leg = soften(thigh(x, y, z), shin(x, y, z), 4);
    const foot = soften(shoe(x, y, z), heel(x, y, z), 4);
    return Math.min(soften(body, leg, 3), Math.max(foot, -y));
  };
}
