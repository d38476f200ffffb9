import { readFileSync } from 'node:fs';

import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader';

import type { Device } from './device';

const PROGRAM = require.resolve('zxing-wasm/reader/zxing_reader.wasm');
// It would be loaded from the network otherwise.
prepareZXingModule({ overrides: { wasmBinary: new Uint8Array(readFileSync(PROGRAM)).buffer } });

/** What the QR codes of the pictures say that the app has added to the photos, in their order. */
export async function savedCodes(device: Device): Promise<(string | null)[]> {
  const names = await device.calls('photos.save');
  return Promise.all(
    names.map(async (name) => {
      const picture = await device.file(`file:///photos/Pictures/${String(name)}`);
      const [code] = await readBarcodes(picture, { formats: ['QRCode'] });
      return code?.text ?? null;
    }),
  );
}
