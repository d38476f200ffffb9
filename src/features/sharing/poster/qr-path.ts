import { encode } from 'uqr';

export type QrLook = {
  /** How wide the place without modules in the middle is, as a share of the whole. */
  clear?: number;
  /** That place is a circle and not a square. */
  isClearRound?: boolean;
  /** Dots with this much space between them, as a share of the whole; otherwise squares. */
  dotGap?: number;
};

const FINDER = 7;

/** The code as one shape in a square of side 1, to be filled by the even-odd rule. */
export function qrPath(
  value: string,
  { clear = 0, isClearRound = false, dotGap }: QrLook = {},
): string {
  const { data, size } = encode(value, { ecc: 'H', border: 0 });
  const module = 1 / size;
  const isDotted = dotGap !== undefined;
  const isInFinder = (row: number, column: number) => {
    const near = (index: number) => index < FINDER;
    const far = (index: number) => index >= size - FINDER;
    return (near(row) && (near(column) || far(column))) || (far(row) && near(column));
  };
  // Half a module would be read as any colour, so one that the clear place touches goes altogether.
  const fromMiddle = (index: number) =>
    Math.max(0, Math.abs((index + 0.5) * module - 0.5) - module / 2);
  const isClear = (row: number, column: number) => {
    const [x, y] = [fromMiddle(column), fromMiddle(row)];
    return (isClearRound ? Math.hypot(x, y) : Math.max(x, y)) < clear / 2;
  };

  const shapes = data.flatMap((line, row) =>
    line.map((isDark, column) => {
      if (!isDark || isClear(row, column)) return '';
      if (!isDotted) return box(column * module, row * module, module);
      if (isInFinder(row, column)) return '';
      return box(column * module + dotGap / 2, row * module + dotGap / 2, module - dotGap, 0.5);
    }),
  );
  const corners = [
    [0, 0],
    [1 - FINDER * module, 0],
    [0, 1 - FINDER * module],
  ] as const;
  const finders = corners.flatMap(([x, y]) =>
    [7, 5, 3].map((side) => {
      const inset = ((FINDER - side) / 2) * module;
      return box(x + inset, y + inset, side * module, 0.25);
    }),
  );
  return [...shapes, ...(isDotted ? finders : [])].join('');
}

const short = (length: number) => String(Number(length.toFixed(5)));

/** A square; its corners are rounded by a share of its side, up to a circle at 0.5. */
function box(x: number, y: number, side: number, rounding = 0): string {
  const radius = side * rounding;
  const straight = side - 2 * radius;
  if (radius === 0)
    return `M${short(x)} ${short(y)}h${short(side)}v${short(side)}h${short(-side)}z`;
  const [line, curve] = [short(straight), short(radius)];
  const turn = (dx: string, dy: string) => `a${curve} ${curve} 0 0 1 ${dx} ${dy}`;
  return [
    `M${short(x + radius)} ${short(y)}`,
    `h${line}${turn(curve, curve)}`,
    `v${line}${turn(`-${curve}`, curve)}`,
    `h-${line}${turn(`-${curve}`, `-${curve}`)}`,
    `v-${line}${turn(curve, `-${curve}`)}z`,
  ].join('');
}
