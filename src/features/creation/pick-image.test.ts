/*
 * Runs `pickImageAsset` on real files in the cache folder, with the system's picker, decoder and
 * encoder mocked. `pick` writes the picked file and sets up the mocks. The tests then compare the
 * folders before and after, to see which files a pick leaves behind.
 */
import { ImageManipulator } from 'expo-image-manipulator';
import { type ImagePickerAsset, launchImageLibraryAsync } from 'expo-image-picker';

import { cacheFolder, listFolder, readFile, writeFile } from '../../platform/files';
import { pickImageAsset } from './pick-image';

jest.mock('expo-image', () => ({ Image: { loadAsync: async () => ({ release: () => {} }) } }));
jest.mock('expo-image-picker', () => ({ launchImageLibraryAsync: jest.fn() }));
jest.mock('expo-image-manipulator', () => ({
  ImageManipulator: { manipulate: jest.fn() },
  SaveFormat: {},
}));

const PHOTO = Buffer.from([0xff, 0xd8, 0xff, 0xd9]);
/**
 * The still must equal PHOTO, so whatever follows the photo's own bytes has to be gone from the
 * result.
 */
const MOVING = Buffer.concat([PHOTO, Buffer.from('video')]);
/**
 * The mocked encoder writes the picked bytes again, so this content fails both when it is kept and
 * when it is converted.
 */
const BROKEN = Buffer.from([0xff, 0xd8, 0, 0]);

/** Picks a file; a kind that has to be converted becomes this very file as a JPEG. */
function pick(content: Uint8Array, known: Partial<ImagePickerAsset>) {
  const uri = `${cacheFolder}from-picker`;
  writeFile(uri, content);
  // `known` comes last, so a case can replace the size of 3 by 4.
  const asset = { uri, width: 3, height: 4, type: 'image', exif: {}, ...known } as const;
  jest.mocked(launchImageLibraryAsync).mockResolvedValue({ canceled: false, assets: [asset] });
  // The encoded size differs from the picked one: a width of 30 tells that the picture went
  // through the encoder, and 3 that it did not.
  const saveAsync = async () => {
    writeFile(`${cacheFolder}encoded`, content);
    return { uri: `${cacheFolder}encoded`, width: 30, height: 40 };
  };
  const release = () => {};
  const context = { resize: () => {}, renderAsync: async () => ({ saveAsync, release }), release };
  jest.mocked(ImageManipulator.manipulate).mockReturnValue(context as never);
  return pickImageAsset('album');
}

/**
 * The folder `picked` lies inside the cache folder and would otherwise count as a file itself.
 */
const filesLeft = () =>
  [cacheFolder, `${cacheFolder}picked/`].flatMap(listFolder).filter((name) => name !== 'picked');

test.each([
  [
    'a plain photo stays as it is',
    PHOTO,
    { fileName: 'cat.jpeg', mimeType: 'image/jpeg' },
    { fileName: 'cat.jpeg', mimeType: 'image/jpeg', width: 3, exif: {} },
  ],
  [
    'a photo that moves becomes a still',
    MOVING,
    { fileName: 'cat.MP.jpeg', mimeType: 'image/jpeg' },
    { fileName: 'cat.MP.jpg', mimeType: 'image/jpeg', width: 3, exif: null },
  ],
  [
    'a kind that few can read becomes a JPEG',
    PHOTO,
    { fileName: 'cat.HEIC', mimeType: 'image/heic' },
    { fileName: 'cat.jpg', mimeType: 'image/jpeg', width: 30, exif: null },
  ],
  ['and has a name', PHOTO, { mimeType: 'image/avif' }, { fileName: 'photo.jpg', width: 30 }],
  [
    'a photo that no canvas can draw becomes smaller',
    PHOTO,
    { fileName: 'cat.jpg', mimeType: 'image/jpeg', width: 12_000, height: 9000 },
    { fileName: 'cat.jpg', mimeType: 'image/jpeg', width: 30, height: 40 },
  ],
])('%s', async (_case, content, known, expected) => {
  const before = filesLeft();
  const image = await pick(content, known);
  expect(image).toMatchObject(expected);
  expect(Buffer.from(await readFile(image!.uri))).toEqual(PHOTO);
  const made = filesLeft().filter((name) => !before.includes(name));
  // One new name, and it is the returned file: copies of the picker or the encoder that stayed
  // behind would make the list longer.
  expect(made.map((name) => image!.uri.endsWith(name))).toEqual([true]);
});

// The two kinds fail at different steps, as the reasons show, and either way the picked file and
// the half-made ones must be gone.
test.each([
  ['image/jpeg', 'Invalid JPEG marker'],
  ['image/heic', 'no room'],
])('nothing stays of a broken %s', async (mimeType, reason) => {
  const before = filesLeft();
  await expect(pick(BROKEN, { mimeType })).rejects.toThrow(reason);
  expect(filesLeft()).toEqual(before);
});
