/** @jest-environment ./tests/support/drawing-environment.js */
import { scanFromURLAsync } from 'expo-camera';
import { toBuffer } from 'qrcode';
import sharp from 'sharp';

import { cacheFolder, writeFile } from './files';
import { readQrCodes } from './qr-camera';

jest.mock('expo-camera', () => ({ scanFromURLAsync: jest.fn() }));

const TEXT = 'https://parvelo.test/product/koi-tee?size=M';

/**
 * Nearest-neighbour scaling keeps the edges of the squares hard.
 */
const asLargeAs = async (size: number) =>
  sharp(await toBuffer(TEXT)).resize(size, size, { kernel: 'nearest' });
/**
 * A code of 120 pixels with 540 on each side makes a picture of 1200. Shrunk to 600 for the first
 * search, the code is only 60 wide.
 */
const withMargin = { top: 540, bottom: 540, left: 540, right: 540, background: 'white' };

// The third picture has transparent light squares, so it depends on the white ground; the fourth
// is white on white.
test.each([
  ['a code', async () => (await asLargeAs(1500)).png().toBuffer(), [TEXT]],
  ['a small code', async () => (await asLargeAs(120)).extend(withMargin).png().toBuffer(), [TEXT]],
  ['a code on nothing', () => toBuffer(TEXT, { width: 300, color: { light: '#0000' } }), [TEXT]],
  ['no code', () => toBuffer(TEXT, { width: 300, color: { dark: '#fff' } }), []],
])('%s is found without the help of the phone', async (_case, draw, codes) => {
  // The refusal sends `readQrCodes` into its own search.
  jest.mocked(scanFromURLAsync).mockRejectedValue(new Error('No Google services'));
  const uri = `${cacheFolder}code.png`;
  writeFile(uri, new Uint8Array(await draw()));
  expect(await readQrCodes(uri)).toEqual(codes);
});
