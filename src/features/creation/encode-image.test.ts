/** @jest-environment ./tests/support/drawing-environment.js */
import { encodeBySystem } from '../../platform/encode-by-system';
import { cacheFolder, writeFile } from '../../platform/files';
import { readQrCodes } from '../../platform/qr-camera';
import { copyWithoutMetadata } from './without-metadata';

// These load a picture by themselves. When one of them fails, Android ends the app a little later.
const mockLoadItself = jest.fn();
jest.mock('expo-image-manipulator', () => ({
  ImageManipulator: { manipulate: () => mockLoadItself() },
  SaveFormat: {},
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
