/** @jest-environment ./tests/support/drawing-environment.js */
import sharp from 'sharp';

import { drawnPicture, pngOf } from '../../../tests/support/drawn-picture';
import { type EncodedFormat, encodeBySystem, saveWhole } from '../../platform/encode-by-system';
import { cacheFolder, fileExists, writeFile } from '../../platform/files';
import { readQrCodes } from '../../platform/qr-camera';
import { readImageSize } from './encode-image';
import { copyWithoutMetadata } from './without-metadata';

// These load a picture by themselves. When one of them fails, Android ends the app a little later.
const mockLoadItself = jest.fn();
jest.mock('expo-image-manipulator', () => ({
  ImageManipulator: { manipulate: () => mockLoadItself() },
  SaveFormat: { JPEG: 'jpeg', PNG: 'png', WEBP: 'webp' },
}));
jest.mock('expo-camera', () => ({ scanFromURLAsync: async () => mockLoadItself() }));
jest.mock('expo-image', () => ({
  Image: { loadAsync: () => Promise.reject(new Error('No picture')) },
}));

test.each([
  ['the encoder', (uri: string) => encodeBySystem(uri, 'png')],
  ['uploads', (uri: string) => copyWithoutMetadata({ uri, width: 1, height: 1 })],
  ['the scanner', readQrCodes],
])('%s refuses what is no picture without handing it on', async (_case, read) => {
  const uri = `${cacheFolder}junk.jpg`;
  writeFile(uri, 'no picture');
  await expect(read(uri)).rejects.toThrow();
  expect(mockLoadItself).not.toHaveBeenCalled();
});

test('the size of a picture is told without decoding it', async () => {
  const uri = `${cacheFolder}wide.png`;
  writeFile(uri, pngOf(drawnPicture(30, 20, [])));
  expect(await readImageSize(uri)).toEqual({ width: 30, height: 20 });
});

test.each<EncodedFormat>(['jpg', 'png', 'webp'])(
  'half a %s does not count as saved',
  async (format) => {
    const uri = `${cacheFolder}encoded`;
    const whole = await sharp({ create: { width: 9, height: 9, channels: 3, background: 'red' } })
      .toFormat(format === 'jpg' ? 'jpeg' : format)
      .toBuffer();
    const save = (bytes: Uint8Array) => {
      const saveAsync = async () => {
        writeFile(uri, new Uint8Array(bytes));
        return { uri };
      };
      return saveWhole({ saveAsync } as never, format, 1);
    };
    await expect(save(whole)).resolves.toEqual({ uri });
    await expect(save(whole.subarray(0, whole.length / 2))).rejects.toThrow('no room');
    expect(fileExists(uri)).toBe(false);
  },
);
