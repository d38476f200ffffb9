import { type ImagePickerAsset, launchImageLibraryAsync } from 'expo-image-picker';

import { cacheFolder, writeFile } from '../platform/files';
import { pickPictures } from './pick-pictures';

jest.mock('expo-image-picker', () => ({ launchImageLibraryAsync: jest.fn() }));

test.each([
  ['encoded anew as a JPEG', [0xff, 0xd8], 'image/jpeg', /\.jpg$/],
  ['as it was', [0x52, 0x49], 'image/webp', /\.webp$/],
])('a WebP picture that comes %s has the name of what it is', async (_case, bytes, type, name) => {
  const uri = `${cacheFolder}picker/1.webp`;
  writeFile(uri, Uint8Array.from(bytes));
  const asset = { uri, mimeType: 'image/webp', width: 1, height: 1 } as ImagePickerAsset;
  jest.mocked(launchImageLibraryAsync).mockResolvedValue({ canceled: false, assets: [asset] });
  const [picture] = (await pickPictures({ quality: 0.85 })) ?? [];
  expect(picture).toMatchObject({ mimeType: type, uri: expect.stringMatching(name) });
});
