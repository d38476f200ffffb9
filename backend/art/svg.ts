/**
 * Builds SVG markup as plain strings, with each element written by `el`. Pieces nest by handing
 * finished strings on as children, as `place`, `clipped` and `soft` do. Path makers such as
 * `polygon`, `curve` and `leaf` return only the text of a `d` attribute, which `fill` or `line`
 * turns into an element. Definitions draw their ids from one counter in the module, and their
 * markup has to land in the same picture as whatever uses their reference.
 */
export type Point = readonly [x: number, y: number];

type Attributes = Record<string, string | number | undefined>;

/**
 * Keeps one decimal, so 12.345 becomes "12.3" and 4 stays "4".
 */
const short = (value: number) => String(Math.round(value * 10) / 10);

/** One element; attributes in camelCase, as in `el('path', { d, strokeWidth: 4 })`. */
export function el(name: string, attributes: Attributes, ...children: string[]): string {
  let text = `<${name}`;
  for (const [key, value] of Object.entries(attributes)) {
    if (value === undefined) continue;
    // `strokeWidth` becomes `stroke-width`, but names in `KEPT_CASE` are case-sensitive in SVG and
    // would be ignored if hyphenated.
    const attribute = KEPT_CASE.has(key) ? key : key.replace(/[A-Z]/g, '-$&').toLowerCase();
    // Opacity keeps its decimals, for one layer of `soft` at 0.167 would otherwise become 0.2.
    text += ` ${attribute}="${typeof value === 'number' && key !== 'opacity' ? short(value) : value}"`;
  }
  return children.length ? `${text}>${children.join('')}</${name}>` : `${text}/>`;
}

const KEPT_CASE = new Set(['viewBox', 'patternUnits', 'patternTransform', 'stdDeviation']);

/**
 * `more` is spread last here and in the helpers below, so it can override the attributes before
 * it.
 */
export const circle = (x: number, y: number, r: number, fill: string, more?: Attributes) =>
  el('circle', { cx: x, cy: y, r, fill, ...more });
export const ellipse = (
  x: number,
  y: number,
  rx: number,
  ry: number,
  fill: string,
  more?: Attributes,
) => el('ellipse', { cx: x, cy: y, rx, ry, fill, ...more });
export const rect = (
  x: number,
  y: number,
  width: number,
  height: number,
  fill: string,
  more?: Attributes,
) => el('rect', { x, y, width, height, fill, ...more });
export const fill = (d: string, colour: string, more?: Attributes) =>
  el('path', { d, fill: colour, ...more });
export const line = (d: string, colour: string, strokeWidth: number, more?: Attributes) =>
  el('path', {
    d,
    fill: 'none',
    stroke: colour,
    strokeWidth,
    strokeLinecap: 'round',
    strokeLinejoin: 'round',
    ...more,
  });

type Placement = { x?: number; y?: number; turn?: number; scale?: number; flip?: boolean };

/** Draws around the origin first and puts the result in its place afterwards. */
export function place(
  { x = 0, y = 0, turn = 0, scale = 1, flip = false }: Placement,
  ...content: string[]
) {
  // Three decimals, because `short` would turn a scale of 0.25 into 0.3.
  const size = Math.round(scale * 1000) / 1000;
  // SVG applies the list from right to left: content is mirrored and scaled, then turned, then
  // moved.
  const transform =
    `translate(${short(x)} ${short(y)})` +
    (turn ? ` rotate(${short(turn)})` : '') +
    (size !== 1 || flip ? ` scale(${flip ? -size : size} ${size})` : '');
  return el('g', { transform }, ...content);
}

export const polygon = (points: readonly Point[]) =>
  `M${points.map(([x, y]) => `${short(x)} ${short(y)}`).join('L')}Z`;

/** A soft curve through all points. */
export function curve(points: readonly Point[], closed = false, tension = 1 / 6): string {
  const count = points.length;
  // A closed curve wraps, so index -1 is the last point; an open one repeats its end points. At
  // least one point is needed.
  const at = (index: number) =>
    closed ? points[(index + count) % count]! : points[Math.min(Math.max(index, 0), count - 1)]!;
  let d = `M${short(at(0)[0])} ${short(at(0)[1])}`;
  for (let index = 0; index < (closed ? count : count - 1); index += 1) {
    const [before, from, to, after] = [at(index - 1), at(index), at(index + 1), at(index + 2)];
    // Each handle runs parallel to the line between its point's two neighbours. With points 6
    // apart in a row, the default tension puts it 2 away, a third of the way.
    const numbers = [
      from[0] + (to[0] - before[0]) * tension,
      from[1] + (to[1] - before[1]) * tension,
      to[0] - (after[0] - from[0]) * tension,
      to[1] - (after[1] - from[1]) * tension,
      to[0],
      to[1],
    ];
    d += `C${numbers.map(short).join(' ')}`;
  }
  return closed ? `${d}Z` : d;
}

/**
 * As y grows downwards in SVG, degrees run clockwise from the right, and 90 is the bottom.
 */
export const polar = (radius: number, degrees: number): Point => [
  radius * Math.cos((degrees * Math.PI) / 180),
  radius * Math.sin((degrees * Math.PI) / 180),
];

/** `count` points around the origin, the first one at the top. */
export const around = (count: number, radius: (index: number) => number): Point[] =>
  Array.from({ length: count }, (_, index) => polar(radius(index), (index * 360) / count - 90));

export const times = (count: number, draw: (index: number) => string) =>
  Array.from({ length: count }, (_, index) => draw(index)).join('');

/**
 * Even indexes are the tips, so the first tip points up.
 */
export const star = (points: number, outer: number, inner: number) =>
  polygon(around(points * 2, (index) => (index % 2 ? inner : outer)));

/** A pointed leaf or petal that grows from the origin upwards. */
export const leaf = (length: number, width: number, belly = 0.45) =>
  `M0 0C${[-width, -length * belly * 0.6, -width * 0.8, -length * 0.85, 0, -length].map(short).join(' ')}` +
  `C${[width * 0.8, -length * 0.85, width, -length * belly * 0.6, 0, 0].map(short).join(' ')}Z`;

let lastId = 0;
/** A paint or mask and the reference to it. Ids only have to differ within one picture. */
export function defined(name: string, attributes: Attributes, ...children: string[]) {
  // Wraps around, so two definitions share an id only when 100000 calls lie between them.
  const id = `d${(lastId = (lastId + 1) % 100000)}`;
  return {
    markup: el('defs', {}, el(name, { id, ...attributes }, ...children)),
    ref: `url(#${id})`,
  };
}

export function gradient(from: string, to: string, degrees = 90) {
  // Half a unit either way from the centre: 90 degrees gives 50% 0% to 50% 100%, top to bottom.
  const [x, y] = polar(0.5, degrees);
  const percent = (value: number) => `${Math.round((0.5 + value) * 100)}%`;
  return defined(
    'linearGradient',
    { x1: percent(-x), y1: percent(-y), x2: percent(x), y2: percent(y) },
    el('stop', { offset: '0', stopColor: from }),
    el('stop', { offset: '1', stopColor: to }),
  );
}

export function clipped(shape: string, ...content: string[]) {
  const clip = defined('clipPath', {}, shape);
  return clip.markup + el('g', { clipPath: clip.ref }, ...content);
}

const LAYERS = 6;
/**
 * Soft edges: the same shapes over and over, each time with a thinner rim. Filters blur better, but
 * a picture would take five times as long.
 */
export function soft(
  rim: number,
  colour: string,
  opacity: number,
  content: string,
  core = 0,
): string {
  // A rim of 12 with no core gives widths of 20, 16, 12, 8, 4 and 0, half of each outside the
  // shape. Shapes inherit the stroke, so one that sets its own gets no soft edge.
  return times(LAYERS, (layer) =>
    el(
      'g',
      {
        opacity: Math.round((opacity * 1000) / LAYERS) / 1000,
        stroke: colour,
        strokeWidth: core + (rim * 2 * (LAYERS - 1 - layer)) / LAYERS,
        strokeLinecap: 'round',
        strokeLinejoin: 'round',
      },
      content,
    ),
  );
}
