/** @jest-environment ./tests/support/drawing-environment.js */
import { ImageManipulator } from 'expo-image-manipulator';
import sharp from 'sharp';

import { drawnPicture, pngOf } from '../../../tests/support/drawn-picture';
import { type EncodedFormat, encodeBySystem, saveWhole } from '../../platform/encode-by-system';
import { cacheFolder, fileExists, writeFile } from '../../platform/files';
import { readImageSize } from './encode-image';
import { copyWithoutMetadata } from './without-metadata';

// Both ways of encoding must pass the same tests. The upload is given a plausible size even for
// content that is no picture, so a refusal has to come from the content.
describe.each([
  ['a copy for drawing', (uri: string) => encodeBySystem(uri, 'png')],
  ['an upload', (uri: string) => copyWithoutMetadata({ uri, width: 1080, height: 2400 })],
])('%s', (_case, encode) => {
  // The name ends in .png whatever is written there, so the ending cannot give the content away.
  const uri = `${cacheFolder}picked.png`;

  // The encoder loads a picture by itself. When it fails, Android ends the app a little later.
  test.each([
    ['what is no picture', 'no picture'],
    ['a drawing', '\uFEFF\n<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>'],
  ])('of %s is refused before the encoder gets it', async (_content, content) => {
    writeFile(uri, content);
    // Forgets the calls of earlier tests, which would otherwise count below.
    jest.mocked(ImageManipulator.manipulate).mockClear();
    await expect(encode(uri)).rejects.toThrow();
    expect(ImageManipulator.manipulate).not.toHaveBeenCalled();
  });

  test('is made of a screenshot, which is more than twice as long as wide', async () => {
    // 2400 by 1080 is a ratio of about 2.2.
    writeFile(uri, pngOf(drawnPicture(1080, 2400, [])));
    await expect(encode(uri)).resolves.toBeTruthy();
  });
});

// Given size first, expected size second. At 12,000 high, the factor is 8192 / 12,000, or about
// 0.683, which turns a width of 1080 into 737; 7000 is below that height and stays.
test.each([
  ['a whole chat keeps its letters', [1080, 7000], [1080, 7000]],
  ['a longer one is as large as the phone can load it', [1080, 12_000], [737, 8192]],
  ['a photo of 50 megapixels does not fill the memory', [8160, 6120], [4000, 3000]],
  ['a drawing of 144 megapixels is smaller still', [12_000, 12_000], [2000, 2000]],
  ['a usual photo stays as it is', [4080, 3072], [4080, 3072]],
])('%s', async (_case, [width = 0, height = 0], [newWidth, newHeight]) => {
  const uri = `${cacheFolder}large.jpg`;
  const photo = sharp({ create: { width, height, channels: 3, background: 'grey' } });
  // One grey channel keeps even the largest test picture light to make.
  writeFile(uri, new Uint8Array(await photo.toColourspace('b-w').jpeg().toBuffer()));
  const copy = await copyWithoutMetadata({ uri, width, height });
  expect(copy).toMatchObject({ width: newWidth, height: newHeight });
});

test('the size of a picture is told without decoding it', async () => {
  const uri = `${cacheFolder}wide.png`;
  // The sides differ, so a swap of width and height would show.
  writeFile(uri, pngOf(drawnPicture(30, 20, [])));
  expect(await readImageSize(uri)).toEqual({ width: 30, height: 20 });
});

test.each<EncodedFormat>(['jpg', 'png', 'webp'])(
  'half a %s does not count as saved',
  async (format) => {
    // The name has no ending, so the format is known only from the argument.
    const uri = `${cacheFolder}encoded`;
    const whole = await sharp({ create: { width: 9, height: 9, channels: 3, background: 'red' } })
      .toFormat(format === 'jpg' ? 'jpeg' : format)
      .toBuffer();
    // Stands in for the encoder: it writes the given bytes and reports success, even when they are
    // only half a picture.
    const save = (bytes: Uint8Array) => {
      const saveAsync = async () => {
        writeFile(uri, new Uint8Array(bytes));
        return { uri };
      };
      return saveWhole({ saveAsync } as never, format, 1);
    };
    await expect(save(whole)).resolves.toEqual({ uri });
    await expect(save(whole.subarray(0, whole.length / 2))).rejects.toThrow('no room');
    // The failed save must also remove its file, although a whole picture lay there just before.
    expect(fileExists(uri)).toBe(false);
  },
);
