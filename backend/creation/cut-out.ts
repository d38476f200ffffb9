import sharp from 'sharp';

/** The subject is looked for at this size; the result has the picture's own. */
const WORK_EDGE = 768;
/** How far neighbours on the ground may differ in each channel, and all of it from the edge. */
const NEIGHBOUR_TOLERANCE = 14;
const GROUND_TOLERANCE = 58;
const BORDER_SHARE = 0.02;
/** A drawing lies on one colour, from which even dark outlines differ a little. */
const PLAIN_TOLERANCE = 9;
/** A white ground may as well be an eye or a tooth, where the motif encloses it. */
const LIGHT_GROUND = 225;
const LARGE_GAP = 2400;
const THIN_LINE = 12;
/** What is thinner is only the blurred edge of something that went with the ground. */
const THINNEST = 1.5;

type Mask = { data: Uint8Array; width: number; height: number };

/**
 * Takes the ground away that reaches the picture's edge. Where that leaves nothing, or nearly all,
 * an oval in the middle is the subject. A stamp gets a white border.
 */
export async function cutOut(picture: Buffer, mode: string): Promise<Buffer> {
  const upright = await sharp(picture)
    .rotate()
    .flatten({ background: '#ffffff' })
    .png({ compressionLevel: 1 })
    .toBuffer();
  const { width = 1, height = 1 } = await sharp(upright).metadata();
  const subject = await findSubject(upright);
  const border = Math.max(2, Math.round(Math.max(width, height) * BORDER_SHARE));
  const scaled = (mask: Mask, blur: number) =>
    sharp(Buffer.from(mask.data), { raw: { width: mask.width, height: mask.height, channels: 1 } })
      .resize(width, height, { fit: 'fill' })
      .blur(blur)
      .extractChannel(0);

  // A little inwards, where no ground shimmers through the edge.
  const alpha = await scaled(subject, Math.max(1, width / WORK_EDGE))
    .linear(1.8, -170)
    .toBuffer();
  const raw = { width, height, channels: 1 } as const;
  const cut = await sharp(upright)
    .joinChannel(alpha, { raw })
    .png({ compressionLevel: 3 })
    .toBuffer();
  if (mode !== 'stamp') return cut;
  const soft = await scaled(subject, border).toBuffer();
  const around = await sharp(soft, { raw }).threshold(40).blur(1).extractChannel(0).toBuffer();
  const sticker = await sharp({ create: { width, height, channels: 3, background: 'white' } })
    .joinChannel(around, { raw })
    .png({ compressionLevel: 1 })
    .toBuffer();
  return sharp(sticker)
    .composite([{ input: cut }])
    .png({ compressionLevel: 3 })
    .toBuffer();
}

/**
 * A picture without its ground, if it lies on one colour: then nothing of the subject is lost. Its
 * empty margins go as well.
 */
export async function cutFromPlainGround(picture: Buffer): Promise<Buffer | undefined> {
  const { data, info } = await sharp(picture)
    .flatten({ background: '#ffffff' })
    .resize(160, 160, { fit: 'inside' })
    .toColourspace('srgb')
    .raw()
    .toBuffer({ resolveWithObject: true });
  if (!plainGround(data, info.width, info.height)) return undefined;
  const cut = await cutOut(picture, 'subject');
  return sharp(cut).trim({ background: '#00000000' }).toBuffer();
}

async function findSubject(picture: Buffer): Promise<Mask> {
  const { data, info } = await sharp(picture)
    .resize(WORK_EDGE, WORK_EDGE, { fit: 'inside' })
    .raw()
    .toBuffer({ resolveWithObject: true });
  const { width, height } = info;
  const mask = new Uint8Array(width * height).fill(255);
  const differs = (one: number, other: number, tolerance: number) =>
    [0, 1, 2].some(
      (channel) => Math.abs(data[one * 3 + channel]! - data[other * 3 + channel]!) > tolerance,
    );

  const ground = plainGround(data, width, height);
  const isPlain = (at: number) =>
    ground!.every((value, channel) => Math.abs(data[at * 3 + channel]! - value) <= PLAIN_TOLERANCE);

  // From each point of the edge inwards, as long as the colour hardly changes.
  const open: { at: number; from: number }[] = [];
  const visit = (at: number, from: number) => {
    if (mask[at] === 0) return;
    mask[at] = 0;
    open.push({ at, from });
  };
  const enter = (at: number) => {
    if (!ground || isPlain(at)) visit(at, at);
  };
  for (let x = 0; x < width; x += 1) {
    for (const at of [x, (height - 1) * width + x]) enter(at);
  }
  for (let y = 0; y < height; y += 1) {
    for (const at of [y * width, y * width + width - 1]) enter(at);
  }
  for (let next = open.pop(); next; next = open.pop()) {
    const { at, from } = next;
    const x = at % width;
    for (const beside of [
      x > 0 ? at - 1 : -1,
      x < width - 1 ? at + 1 : -1,
      at - width,
      at + width,
    ]) {
      if (beside < 0 || beside >= mask.length) continue;
      const isGround = ground
        ? isPlain(beside)
        : !differs(at, beside, NEIGHBOUR_TOLERANCE) && !differs(from, beside, GROUND_TOLERANCE);
      if (isGround) visit(beside, from);
    }
  }
  // Between the parts of a motif lies more of the ground, which no way from the edge reaches.
  if (ground && Math.min(...ground) < LIGHT_GROUND) {
    const colourAt = (at: number) =>
      [0, 1, 2].reduce((sum, channel) => sum * 8 + (data[at * 3 + channel]! >> 5), 0);
    const left = mask.map((value, at) => Number(value > 0 && isPlain(at)));
    for (const gap of regions(left, width)) {
      if (isGap(gap, width, colourAt, isPlain)) for (const at of gap) mask[at] = 0;
    }
  }
  const share = mask.reduce((sum, value) => sum + Number(value > 0), 0) / mask.length;
  return share > 0.04 && share < 0.96
    ? { data: await withoutSlivers(mask, width, height), width, height }
    : oval(width, height);
}

/** Groups of neighbours that are marked. Each mark is taken away. */
function* regions(marks: Uint8Array, width: number): Generator<number[]> {
  for (let start = 0; start < marks.length; start += 1) {
    if (!marks[start]) continue;
    marks[start] = 0;
    const region = [start];
    for (const at of region) {
      for (const beside of [at - 1, at + 1, at - width, at + width]) {
        if (!marks[beside]) continue;
        marks[beside] = 0;
        region.push(beside);
      }
    }
    yield region;
  }
}

/**
 * An eye or a mouth is small and lies within one colour. A gap lies between several, or has more of
 * the ground behind a thin line.
 */
function isGap(
  region: number[],
  width: number,
  colourAt: (at: number) => number,
  isPlain: (at: number) => boolean,
): boolean {
  if (region.length > LARGE_GAP) return true;
  const inside = new Set(region);
  const colours = new Map<number, number>();
  let [count, hollow] = [0, 0];
  for (const at of region) {
    for (const step of [-1, 1, -width, width]) {
      // Right at the edge, both colours are mixed.
      const beyond = at + 4 * step;
      if (inside.has(at + step)) continue;
      colours.set(colourAt(beyond), (colours.get(colourAt(beyond)) ?? 0) + 1);
      count += 1;
      if (isPlain(at + THIN_LINE * step)) hollow += 1;
    }
  }
  return Math.max(0, ...colours.values()) < count * 0.6 || hollow > count * 0.35;
}

/** The colour that nearly all of the picture's edge has, if there is one. */
function plainGround(data: Buffer, width: number, height: number): number[] | undefined {
  const edge = Array.from({ length: width * height }, (_pixel, at) => at).filter(
    (at) =>
      at < width || at >= width * (height - 1) || at % width === 0 || at % width === width - 1,
  );
  const ground = [0, 1, 2].map((channel) => {
    const values = edge.map((at) => data[at * 3 + channel]!).sort((one, other) => one - other);
    return values[values.length >> 1]!;
  });
  const alike = edge.filter((at) =>
    ground.every((value, channel) => Math.abs(data[at * 3 + channel]! - value) <= PLAIN_TOLERANCE),
  );
  return alike.length > edge.length * 0.8 ? ground : undefined;
}

async function withoutSlivers(mask: Uint8Array, width: number, height: number) {
  const raw = { width, height, channels: 1 } as const;
  const core = await sharp(mask, { raw })
    .blur(THINNEST)
    .threshold(190)
    .extractChannel(0)
    .toBuffer();
  const around = await sharp(core, { raw })
    .blur(THINNEST * 2)
    .threshold(20)
    .extractChannel(0)
    .toBuffer();
  return mask.map((value, at) => (around[at] ? value : 0));
}

function oval(width: number, height: number): Mask {
  const data = Uint8Array.from({ length: width * height }, (_pixel, at) => {
    const x = ((at % width) + 0.5) / width - 0.5;
    const y = (Math.floor(at / width) + 0.5) / height - 0.5;
    return Math.hypot(x, y) < 0.42 ? 255 : 0;
  });
  return { data, width, height };
}
