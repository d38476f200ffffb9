import sharp from 'sharp';

/** The subject is looked for at this size; the result has the picture's own. */
const WORK_EDGE = 512;
/** How far neighbours on the ground may differ in each channel, and all of it from the edge. */
const NEIGHBOUR_TOLERANCE = 14;
const GROUND_TOLERANCE = 58;
const BORDER_SHARE = 0.02;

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

  const alpha = await scaled(subject, 1).toBuffer();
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

  // From each point of the edge inwards, as long as the colour hardly changes.
  const open: { at: number; from: number }[] = [];
  const visit = (at: number, from: number) => {
    if (mask[at] === 0) return;
    mask[at] = 0;
    open.push({ at, from });
  };
  for (let x = 0; x < width; x += 1) {
    for (const at of [x, (height - 1) * width + x]) visit(at, at);
  }
  for (let y = 0; y < height; y += 1) {
    for (const at of [y * width, y * width + width - 1]) visit(at, at);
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
      const isGround =
        !differs(at, beside, NEIGHBOUR_TOLERANCE) && !differs(from, beside, GROUND_TOLERANCE);
      if (isGround) visit(beside, from);
    }
  }
  const share = mask.reduce((sum, value) => sum + Number(value > 0), 0) / mask.length;
  return share > 0.04 && share < 0.96 ? { data: mask, width, height } : oval(width, height);
}

function oval(width: number, height: number): Mask {
  const data = Uint8Array.from({ length: width * height }, (_pixel, at) => {
    const x = ((at % width) + 0.5) / width - 0.5;
    const y = (Math.floor(at / width) + 0.5) / height - 0.5;
    return Math.hypot(x, y) < 0.42 ? 255 : 0;
  });
  return { data, width, height };
}
