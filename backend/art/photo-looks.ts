/** Photographs drawn anew: in flat colours, as dots of ink, in pencil, in pixels, cut from paper. */
import sharp, { type Sharp } from 'sharp';

import { lightness, mix, type Palette } from './palette';
import { hash } from './random';

export type Size = { width: number; height: number };
type Rgb = readonly [number, number, number];

/** One number for each pixel. */
type Plane = Float32Array;

/** What a look is made from: a picture without transparent parts, in the size of its place. */
type Sitter = { data: Uint8Array; width: number; height: number };

const rgb = (colour: string): Rgb => [
  Number.parseInt(colour.slice(1, 3), 16),
  Number.parseInt(colour.slice(3, 5), 16),
  Number.parseInt(colour.slice(5, 7), 16),
];
const lightOf = ([red, green, blue]: Rgb) => 0.299 * red + 0.587 * green + 0.114 * blue;

function mixOf({ data, width, height }: Sitter, red: number, green: number, blue: number): Plane {
  const grey = new Float32Array(width * height);
  for (let at = 0; at < grey.length; at += 1)
    grey[at] = red * data[at * 3]! + green * data[at * 3 + 1]! + blue * data[at * 3 + 2]!;
  return grey;
}
const greyOf = (sitter: Sitter) => mixOf(sitter, 0.299, 0.587, 0.114);

/** Three box blurs in a row come close to a Gaussian one. */
function blur(plane: Plane, width: number, height: number, sigma: number): Plane {
  const reach = Math.max(1, Math.round((Math.sqrt(4 * sigma * sigma + 1) - 1) / 2));
  let from = plane;
  for (let round = 0; round < 3; round += 1) {
    const across = new Float32Array(plane.length);
    slide(from, across, width, height, 1, width, reach);
    const down = new Float32Array(plane.length);
    slide(across, down, height, width, width, 1, reach);
    from = down;
  }
  return from;
}

/** Means along rows or columns; what lies beyond the edge is taken to be like the edge. */
function slide(
  from: Plane,
  to: Plane,
  length: number,
  lines: number,
  step: number,
  next: number,
  reach: number,
): void {
  const share = 1 / (2 * reach + 1);
  for (let line = 0; line < lines; line += 1) {
    const start = line * next;
    const last = start + (length - 1) * step;
    let sum = from[start]! * reach;
    for (let index = 0; index < reach; index += 1)
      sum += from[Math.min(start + index * step, last)]!;
    for (let index = 0; index < length; index += 1) {
      sum += from[Math.min(start + (index + reach) * step, last)]!;
      to[start + index * step] = sum * share;
      sum -= from[Math.max(start + (index - reach) * step, start)]!;
    }
  }
}

/**
 * Flattens areas and keeps their edges crisp: each pixel takes the mean of the calmest of the four
 * squares that it is a corner of.
 */
function calm({ data, width, height }: Sitter, reach: number): Sitter {
  const wide = width + 1;
  const [reds, greens, blues, squares] = [0, 1, 2, 3].map(
    () => new Float64Array(wide * (height + 1)),
  ) as [Float64Array, Float64Array, Float64Array, Float64Array];
  // What stands at each point is the sum of all that lies above and to the left of it.
  for (let y = 0, from = 0; y < height; y += 1) {
    let [red, green, blue, square] = [0, 0, 0, 0];
    for (let x = 0; x < width; x += 1, from += 3) {
      const to = (y + 1) * wide + x + 1;
      const grey = 0.299 * data[from]! + 0.587 * data[from + 1]! + 0.114 * data[from + 2]!;
      reds[to] = reds[to - wide]! + (red += data[from]!);
      greens[to] = greens[to - wide]! + (green += data[from + 1]!);
      blues[to] = blues[to - wide]! + (blue += data[from + 2]!);
      squares[to] = squares[to - wide]! + (square += grey * grey);
    }
  }
  const result = new Uint8Array(data.length);
  for (let y = 0, to = 0; y < height; y += 1) {
    for (let x = 0; x < width; x += 1, to += 3) {
      let calmest = Infinity;
      for (let corner = 0; corner < 4; corner += 1) {
        const left = corner & 1 ? x : Math.max(0, x - reach);
        const right = corner & 1 ? Math.min(width, x + reach + 1) : x + 1;
        const top = (corner & 2 ? y : Math.max(0, y - reach)) * wide;
        const bottom = (corner & 2 ? Math.min(height, y + reach + 1) : y + 1) * wide;
        const a = top + left;
        const b = top + right;
        const c = bottom + left;
        const d = bottom + right;
        const share = wide / ((right - left) * (bottom - top));
        const red = (reds[d]! - reds[b]! - reds[c]! + reds[a]!) * share;
        const green = (greens[d]! - greens[b]! - greens[c]! + greens[a]!) * share;
        const blue = (blues[d]! - blues[b]! - blues[c]! + blues[a]!) * share;
        const grey = 0.299 * red + 0.587 * green + 0.114 * blue;
        const unrest =
          (squares[d]! - squares[b]! - squares[c]! + squares[a]!) * share - grey * grey;
        if (unrest >= calmest) continue;
        calmest = unrest;
        result[to] = red;
        result[to + 1] = green;
        result[to + 2] = blue;
      }
    }
  }
  return { data: result, width, height };
}

/** The colours that a picture is made of, the darkest first. */
function coloursOf({ data, width, height }: Sitter, count: number): Rgb[] {
  const step = Math.max(1, Math.floor((width * height) / 5000));
  const points: Rgb[] = [];
  for (let at = 0; at < width * height; at += step)
    points.push([data[at * 3]!, data[at * 3 + 1]!, data[at * 3 + 2]!]);
  points.sort((one, other) => lightOf(one) - lightOf(other));
  let colours = Array.from(
    { length: count },
    (_, index) => points[Math.floor(((index + 0.5) / count) * points.length)]!,
  );
  for (let round = 0; round < 8; round += 1) {
    const sums = colours.map(() => [0, 0, 0, 0]);
    for (const point of points) {
      const sum = sums[nearest(colours, point[0], point[1], point[2])]!;
      for (let channel = 0; channel < 3; channel += 1) sum[channel]! += point[channel]!;
      sum[3]! += 1;
    }
    colours = colours.map((colour, index) => {
      const [red, green, blue, size] = sums[index] as [number, number, number, number];
      return size ? [red / size, green / size, blue / size] : colour;
    });
  }
  return colours.sort((one, other) => lightOf(one) - lightOf(other));
}

function nearest(colours: readonly Rgb[], red: number, green: number, blue: number): number {
  let best = 0;
  let least = Infinity;
  for (let index = 0; index < colours.length; index += 1) {
    const colour = colours[index]!;
    const dr = colour[0] - red;
    const dg = colour[1] - green;
    const db = colour[2] - blue;
    const far = 0.3 * dr * dr + 0.59 * dg * dg + 0.11 * db * db + 0.25 * (dr - db) ** 2;
    if (far >= least) continue;
    least = far;
    best = index;
  }
  return best;
}

/** Gives each pixel the number of the nearest colour. Similar ones are looked up only once. */
function match({ data, width, height }: Sitter, colours: readonly Rgb[]): Uint8Array {
  const known = new Uint8Array(1 << 18).fill(255);
  const result = new Uint8Array(width * height);
  for (let at = 0, from = 0; at < result.length; at += 1, from += 3) {
    const [red, green, blue] = [data[from]!, data[from + 1]!, data[from + 2]!];
    const key = ((red >> 2) << 12) | ((green >> 2) << 6) | (blue >> 2);
    if (known[key] === 255) known[key] = nearest(colours, red, green, blue);
    result[at] = known[key]!;
  }
  return result;
}

/** Stronger, as print wants it. */
function vivid(colour: Rgb, share: number): Rgb {
  const light = lightOf(colour);
  const lift = (value: number) =>
    Math.max(0, Math.min(255, light + (value - light) * share + (light - 118) * 0.12));
  return [lift(colour[0]), lift(colour[1]), lift(colour[2])];
}

/** How much ink a pen leaves at each point, from 0 to 1: lines at edges, and solid shadows. */
function inkLines(grey: Plane, width: number, height: number, fine: number, shadow: number): Plane {
  const near = blur(grey, width, height, fine);
  const far = blur(grey, width, height, fine * 1.9);
  const ink = new Float32Array(grey.length);
  for (let at = 0; at < grey.length; at += 1) {
    const edge = near[at]! + 14 * (near[at]! - far[at]!);
    ink[at] = edge > shadow ? 0 : Math.min(1, (shadow - edge) / 26);
  }
  return ink;
}

/** Spreads the light of a picture over the whole range, so that dim photos work as well. */
function evenLight(grey: Plane): Plane {
  const counts = new Uint32Array(256);
  for (const value of grey) counts[value | 0]! += 1;
  const edge = (share: number) => {
    let sum = 0;
    for (let value = 0; value < 256; value += 1) {
      sum += counts[value]!;
      if (sum >= share * grey.length) return value;
    }
    return 255;
  };
  const [dark, bright] = [edge(0.02), Math.max(edge(0.98), edge(0.02) + 30)];
  return grey.map((value) => Math.max(0, Math.min(255, ((value - dark) * 255) / (bright - dark))));
}

/** Enlarged, with the softness that makes new edges smooth. */
async function enlarge(sitter: Sitter, size: Size): Promise<Sitter> {
  const { data, width, height } = sitter;
  const large = await sharp(data, { raw: { width, height, channels: 3 } })
    .resize({ ...size, fit: 'fill', kernel: 'cubic' })
    .raw()
    .toBuffer();
  return { data: large, ...size };
}

type Draw = (sitter: Sitter, palette: Palette, size: Size) => Promise<Sitter> | Sitter;

/** A new picture from one function for each pixel, which gives the place of a colour in the list. */
function paint(
  size: Size,
  colours: readonly Rgb[],
  colourAt: (at: number, x: number, y: number) => number,
): Sitter {
  const flat = Uint8Array.from(colours.flat());
  const data = new Uint8Array(size.width * size.height * 3);
  for (let y = 0, at = 0; y < size.height; y += 1) {
    for (let x = 0; x < size.width; x += 1, at += 1) {
      const from = colourAt(at, x, y) * 3;
      data[at * 3] = flat[from]!;
      data[at * 3 + 1] = flat[from + 1]!;
      data[at * 3 + 2] = flat[from + 2]!;
    }
  }
  return { data, ...size };
}
const blend = (from: Rgb, to: Rgb, share: number): Rgb => [
  from[0] + (to[0] - from[0]) * share,
  from[1] + (to[1] - from[1]) * share,
  from[2] + (to[2] - from[2]) * share,
];
/** Colours on the way from one to another, so that edges are smooth: `share` is 0 to `SHADES`. */
const SHADES = 16;
const between = (from: Rgb, to: Rgb): Rgb[] =>
  Array.from({ length: SHADES + 1 }, (_, index) => blend(from, to, index / SHADES));
const shade = (share: number) =>
  share <= 0 ? 0 : share >= 1 ? SHADES : (share * SHADES + 0.5) | 0;

/** The palette as steps of light: its ink, a dark and a light tone, and its paper. */
function steps({ ink, ground, tones }: Palette): Rgb[] {
  const all = [ink, ground, ...tones].sort((one, other) => lightness(one) - lightness(other));
  const [darkest = ink, lightest = ground] = [all[0], all.at(-1)];
  const dark = lightness(darkest) > 0.2 ? mix(darkest, '#14121C', 0.6) : darkest;
  const light = lightness(lightest) < 0.88 ? mix(lightest, '#FFF8EC', 0.7) : lightest;
  const near = (goal: number, others: readonly string[]) =>
    [...others].sort(
      (one, other) => Math.abs(lightness(one) - goal) - Math.abs(lightness(other) - goal),
    )[0]!;
  const low = near(0.4, tones);
  const high = near(
    0.68,
    tones.filter((tone) => tone !== low),
  );
  /** A colour of the palette, moved to the light that its step needs. */
  const at = (tone: string, goal: number) => {
    const off = goal - lightness(tone);
    return mix(tone, off > 0 ? light : dark, Math.min(0.7, Math.abs(off) * 1.3));
  };
  return [dark, at(low, 0.38), at(high, 0.68), light].map(rgb);
}

/** Pairs that such machines are loaded with: a loud one, and one for the shadows. */
const INKS = [
  ['#FF5C7A', '#1F4FA8'],
  ['#FF7A3D', '#0B6E74'],
  ['#FFB520', '#34489C'],
  ['#F2545B', '#1D5C4F'],
  ['#FF8FB0', '#2F6B3F'],
] as const;

const COSINE = Float32Array.from({ length: 1024 }, (_, index) =>
  Math.cos((index / 1024) * 2 * Math.PI),
);

const LOOKS = {
  /** Flat areas in the photo's own colours, with a clean outline. */
  async flat(sitter, _palette, size) {
    const { width, height } = sitter;
    const soft = calm(calm(sitter, 4), 3);
    const colours = coloursOf(soft, 12);
    const shown = colours.map((colour) => vivid(colour, 1.4));
    const lines = inkLines(evenLight(greyOf(calm(sitter, 1))), width, height, 1.2, 40);
    const [areas, ink] = await Promise.all([
      enlarge(soft, size),
      enlargePlane(
        lines.map((value) => value * 255),
        sitter,
        size,
      ),
    ]);
    const dark = blend(shown[0]!, [22, 18, 30], 0.7);
    const matched = match(areas, colours);
    return paint(
      size,
      shown.flatMap((colour) => between(colour, dark)),
      (at) => matched[at]! * (SHADES + 1) + shade((ink[at]! - 90) / 80),
    );
  },

  /** Four colours of the palette, one for each step of light, as on a screen print. */
  async planes(sitter, palette, size) {
    const grey = await enlargePlane(evenLight(greyOf(calm(calm(sitter, 5), 4))), sitter, size);
    const limits = quantiles(grey, [0.24, 0.52, 0.78]).map(
      (limit, index) => limit * 0.6 + (index + 1) * 64 * 0.4,
    );
    const stepOf = Uint8Array.from(
      { length: 256 },
      (_, value) => limits.filter((limit) => value > limit).length,
    );
    return paint(size, steps(palette), (at) => stepOf[grey[at]!]!);
  },

  /** Two inks as dots over each other on light paper. */
  async dots(sitter, { ground, ink }, size) {
    // Each plate takes what its own colour would show, so that red and blue things part.
    const lightIn = (red: number, green: number, blue: number) =>
      enlargePlane(evenLight(mixOf(sitter, red, green, blue)), sitter, size);
    const [grey, warmer] = await Promise.all([lightIn(0.75, 0.2, 0.05), lightIn(0.05, 0.5, 0.45)]);
    const [second, first] = INKS[hash(ground + ink) % INKS.length]!.map(rgb) as [Rgb, Rgb];
    const paper = rgb(mix(ground, '#FBF6EC', lightness(ground) < 0.7 ? 0.92 : 0.6));
    const over: Rgb = [0, 1, 2].map(
      (channel) => (second[channel]! * first[channel]!) / 255,
    ) as never;
    const unit = Math.max(size.width, size.height) / 1000;
    const screen = (degrees: number, step: number) => {
      const turn = (degrees * Math.PI) / 180;
      const cos = (Math.cos(turn) * 2 * Math.PI) / step;
      const sin = (Math.sin(turn) * 2 * Math.PI) / step;
      return (x: number, y: number) =>
        (COSINE[((x * cos + y * sin) * 163 + 1e6) & 1023]! +
          COSINE[((y * cos - x * sin) * 163 + 1e6) & 1023]!) /
          4 +
        0.5;
    };
    const [coarse, fine] = [screen(15, 11 * unit), screen(45, 8.5 * unit)];
    const darker = Float32Array.from(
      { length: 256 },
      (_, value) => (1 - value / 255) ** 1.25 * 1.06,
    );
    // The second plate sits a little beside the first, as it does on such machines.
    const aside = Math.round(5 * unit);
    const shades = between(paper, second).flatMap((under, index) =>
      between(under, blend(first, over, index / SHADES)),
    );
    return paint(size, shades, (at, x, y) => {
      const light = (1 - warmer[Math.min(grey.length - 1, at + aside)]! / 255) * 1.15;
      const under = shade((light - 1 + coarse(x, y)) * 5 + 0.5);
      return under * (SHADES + 1) + shade((darker[grey[at]!]! - 1 + fine(x, y)) * 5 + 0.5);
    });
  },

  /** Ink lines, with loose washes of colour that do not quite meet them. */
  async pen(sitter, { ground, ink }, size) {
    const { width, height } = sitter;
    const paper = rgb(mix(ground, '#FFFDF8', lightness(ground) < 0.7 ? 1 : 0.75));
    const lines = inkLines(evenLight(greyOf(calm(sitter, 1))), width, height, 1.2, 52);
    const [drawn, wash] = await Promise.all([
      enlargePlane(
        lines.map((value) => value * 255),
        sitter,
        size,
      ),
      enlarge(calm(calm(sitter, 8), 6), size),
    ]);
    const colours = coloursOf(wash, 8);
    const matched = match(wash, colours);
    const pen = rgb(mix(ink, '#22202A', lightness(ink) > 0.4 ? 1 : 0.4));
    const aside = Math.round(size.width * 0.008) * (1 + size.width);
    const shades = [paper, ...colours.map((colour) => blend(paper, vivid(colour, 1.5), 0.55))];
    return paint(
      size,
      shades.flatMap((colour) => between(colour, pen)),
      (at, x, y) => {
        // Nobody paints up to the edge of the sheet.
        const rim = Math.min(x, y, size.width - x, size.height - y) / size.width;
        const wave =
          rim < 0.06
            ? 0.035 + 0.01 * Math.sin((x + y) / 61) + 0.007 * Math.sin((x - 2 * y) / 43)
            : 0;
        const colour = rim < wave ? 0 : matched[Math.max(0, at - aside)]! + 1;
        return colour * (SHADES + 1) + (rim < 0.02 ? 0 : shade((drawn[at]! - 80) / 90));
      },
    );
  },

  /** Large pixels in a few colours, as in old games. */
  async pixels(sitter, _palette, size) {
    const cell = Math.ceil(Math.max(size.width, size.height) / 52);
    const small = { width: Math.ceil(size.width / cell), height: Math.ceil(size.height / cell) };
    const data = await sharp(calm(sitter, 3).data, {
      raw: { width: sitter.width, height: sitter.height, channels: 3 },
    })
      .resize({ ...small, fit: 'fill', kernel: 'lanczos3' })
      .raw()
      .toBuffer();
    const tiny = { data, ...small };
    const colours = coloursOf(tiny, 13);
    const matched = match(tiny, colours);
    return paint(
      size,
      colours.map((colour) => vivid(colour, 1.5)),
      (_at, x, y) => matched[((y / cell) | 0) * small.width + ((x / cell) | 0)]!,
    );
  },

  /** One sheet of coloured paper, with everything light cut away. */
  async cut(sitter, { ink, ground }, size) {
    const { width, height } = sitter;
    const grey = evenLight(greyOf(calm(calm(sitter, 4), 3)));
    const far = blur(grey, width, height, width / 12);
    const near = blur(grey, width, height, 1.8);
    // What is darker than its surroundings stays, so that faces keep their features.
    const local = near.map((value, at) => 128 + (value - far[at]!) * 1.6 + (value - 128) * 0.5);
    const large = await enlargePlane(local, sitter, size);
    return paint(size, between(rgb(ink), rgb(ground)), (at) => shade((large[at]! - 118) / 12));
  },

  /** Fine lines that swell where there is light, as on an engraved plate. */
  async engraving(sitter, { ink, ground }, size) {
    const grey = await enlargePlane(evenLight(greyOf(sitter)), sitter, size);
    const step = Math.max(size.width, size.height) / 118;
    const light = Float32Array.from({ length: 256 }, (_, value) => (value / 255) ** 1.15 * 0.94);
    const waves = Float32Array.from(
      { length: size.width },
      (_, x) => Math.sin((x / size.width) * 9) * 0.9,
    );
    return paint(size, between(rgb(ground), rgb(ink)), (at, x, y) => {
      const line = Math.abs(((y / step + waves[x]! + 1) % 1) - 0.5) * 2;
      return shade((light[grey[at]!]! - line) * 3.2 + 0.5);
    });
  },
} satisfies Record<string, Draw>;
export type PhotoLook = keyof typeof LOOKS;

function quantiles(plane: Uint8Array, shares: number[]): number[] {
  const some = Uint8Array.from(
    { length: 4000 },
    (_, index) => plane[Math.floor((index / 4000) * plane.length)]!,
  ).sort();
  return shares.map((share) => some[Math.floor(share * some.length)]!);
}

async function enlargePlane(
  plane: Plane,
  { width, height }: Size,
  size: Size,
): Promise<Uint8Array> {
  const bytes = Uint8Array.from(plane, (value) => (value < 0 ? 0 : value > 255 ? 255 : value));
  return sharp(bytes, { raw: { width, height, channels: 1 } })
    .resize({ ...size, fit: 'fill', kernel: 'cubic' })
    .extractChannel(0)
    .raw()
    .toBuffer();
}

/** Looks are worked out at this size; only their edges need all pixels of the place. */
const WORK_EDGE = 520;
const HEADROOM = 0.1;

/** Where most of the detail is from left to right, from 0 to 1, and not too far from the middle. */
async function busiestColumn(image: Sharp): Promise<number> {
  const size = 64;
  const grey = await image
    .resize(size, size, { fit: 'fill' })
    .toColourspace('b-w')
    .extractChannel(0)
    .raw()
    .toBuffer();
  let [sum, weight] = [0, 0];
  for (let at = 1; at < grey.length; at += 1) {
    if (at % size === 0) continue;
    const detail = (grey[at]! - grey[at - 1]!) ** 2;
    sum += (at % size) * detail;
    weight += detail;
  }
  return 0.5 + ((weight ? sum / weight / size : 0.5) - 0.5) * 0.8;
}

/** A photo that fills its place, cropped around what draws the eye, in one of the looks. */
export async function redraw(
  photo: Buffer,
  look: PhotoLook,
  palette: Palette,
  size: Size,
): Promise<Buffer> {
  const scale = Math.min(1, WORK_EDGE / Math.max(size.width, size.height));
  const small = { width: Math.round(size.width * scale), height: Math.round(size.height * scale) };
  const image = sharp(photo).flatten({ background: palette.ground });
  const { width = 1, height = 1 } = await sharp(photo).metadata();
  const cover = Math.max(small.width / width, small.height / height);
  const large = { width: Math.ceil(width * cover), height: Math.ceil(height * cover) };
  const [aside, above] = [large.width - small.width, large.height - small.height];
  // Whatever is cut off a tall photo, heads stay on: they are near its top.
  const top = Math.round(above * HEADROOM);
  const middle = aside ? (await busiestColumn(image.clone())) * large.width : 0;
  const left = Math.round(Math.max(0, Math.min(aside, middle - small.width / 2)));
  const data = await image
    .resize({ ...large, fit: 'fill' })
    .extract({ left, top, ...small })
    .toColourspace('srgb')
    .removeAlpha()
    .raw()
    .toBuffer();
  const drawn = await LOOKS[look]({ data, ...small }, palette, size);
  return sharp(drawn.data, { raw: { ...size, channels: 3 } })
    .png({ compressionLevel: 1 })
    .toBuffer();
}

/** The same for what has no ground, and keeps its outline. */
export async function redrawCutOut(
  cutOut: Buffer,
  look: PhotoLook,
  palette: Palette,
  size: Size,
): Promise<Buffer> {
  const outline = await sharp(cutOut).resize(size).extractChannel('alpha').raw().toBuffer();
  const drawn = await redraw(cutOut, look, palette, size);
  return sharp(drawn)
    .joinChannel(outline, { raw: { ...size, channels: 1 } })
    .png({ compressionLevel: 1 })
    .toBuffer();
}
