import { type ImagePickerOptions, launchImageLibraryAsync } from 'expo-image-picker';
import sharp from 'sharp';

import type { Feature } from '../../../backend/core/feature';
import { photo } from '../../../tests/support/photo';
import { startStandIn } from '../../../tests/support/unit-stand-in';
import { cacheFolder, writeFile } from '../../platform/files';
import { uploadPicture } from './upload-picture';

jest.mock('expo-image-picker', () => ({ launchImageLibraryAsync: jest.fn() }));

/** Below its full quality, Android's picker makes a JPEG of each picture, with all that it tells. */
const pickOnPhone =
  (name: string) =>
  async ({ quality = 1 }: ImagePickerOptions = {}) => {
    const { mimeType, buffer } = await photo(name);
    const uri = `${cacheFolder}picker/${name}`;
    const encoded = quality < 1 ? await sharp(buffer).keepExif().jpeg().toBuffer() : buffer;
    writeFile(uri, new Uint8Array(encoded));
    const asset = { type: 'image' as const, uri, mimeType, width: 60, height: 40 };
    return { canceled: false as const, assets: [asset] };
  };

const sent: File[] = [];
const photos: Feature = ({ api }) => {
  api.post('/photos', async ({ req }) => {
    sent.push((await req.parseBody()).file as File);
    return Response.json({ success: true, data: { url: 'https://pictures.test/1' } });
  });
};

test.each([
  ['a.jpg', 'jpeg', false],
  ['sticker.webp', 'webp', true],
])('a web page gets %s as it looks, and not where it was taken', async (name, format, hasAlpha) => {
  const standIn = await startStandIn({ photos });
  jest.mocked(launchImageLibraryAsync).mockImplementation(pickOnPhone(name));
  const result = await uploadPicture({
    type: 'pick-image',
    requestId: '1',
    uploadEndpoint: '/photos',
  });
  standIn.stop();
  const file = await sent.pop()!.arrayBuffer();
  const { exif, ...picture } = await sharp(Buffer.from(file)).metadata();
  expect(exif).toBeUndefined();
  expect(picture).toMatchObject({ format, hasAlpha });
  const about = { mime: `image/${format}`, size: file.byteLength, width: 60, height: 40 };
  expect(result).toEqual({ requestId: '1', url: 'https://pictures.test/1', ...about });
});
