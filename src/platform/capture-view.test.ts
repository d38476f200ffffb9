import { captureRef } from 'react-native-view-shot';
import sharp from 'sharp';

import { captureView } from './capture-view';
import { cacheFolder, fileExists, writeFile } from './files';

jest.mock('react-native-view-shot', () => ({ captureRef: jest.fn() }));

test.each([
  ['png', 'png'],
  ['jpg', 'jpeg'],
] as const)('half a poster as a %s is none', async (format, kind) => {
  const uri = `${cacheFolder}captured.${format}`;
  jest.mocked(captureRef).mockResolvedValue(uri);
  const capture = (file: Uint8Array) => {
    writeFile(uri, new Uint8Array(file));
    return captureView({} as never, format);
  };
  const poster = sharp({ create: { width: 9, height: 9, channels: 3, background: 'red' } });
  const file = await poster.toFormat(kind).toBuffer();
  await expect(capture(file)).resolves.toBe(uri);
  await expect(capture(file.subarray(0, file.length / 2))).rejects.toThrow('no room');
  expect(fileExists(uri)).toBe(false);
});
