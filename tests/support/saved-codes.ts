import jsQR from 'jsqr';
import sharp from 'sharp';

import type { Device } from './device';

/** Dots are read in one size and not in another, as by a camera that comes nearer. */
const WIDTHS = [undefined, 600, 1200];

/** What the QR codes of the pictures say that the app has added to the photos, in their order. */
export async function savedCodes(device: Device): Promise<(string | null)[]> {
  const names = await device.calls('photos.save');
  return Promise.all(
    names.map(async (name) =>
      readCode(await device.file(`file:///photos/Pictures/${String(name)}`)),
    ),
  );
}

async function readCode(picture: Buffer): Promise<string | null> {
  for (const width of WIDTHS) {
    const { data, info } = await sharp(picture)
      .resize(width)
      .ensureAlpha()
      .raw()
      .toBuffer({ resolveWithObject: true });
    const code = jsQR(new Uint8ClampedArray(data), info.width, info.height);
    if (code) return code.data;
  }
  return null;
}
