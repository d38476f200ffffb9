import { type ImagePickerAsset, launchImageLibraryAsync } from 'expo-image-picker';

import { cacheFolder, writeFile } from '../platform/files';
import { pickPicture } from './pick-pictures';

jest.mock('expo-image-picker', () => ({ launchImageLibraryAsync: jest.fn() }));

test.each([
  ['image/webp', '1.webp', /\.webp$/],
  ['image/heic', '1.jpeg', /\.heic$/],
])('a picture of type %s has the name of what it is', async (mimeType, file, name) => {
  const uri = `${cacheFolder}picker/${file}`;
  writeFile(uri, 'picture');
  const asset = { uri, mimeType, width: 1, height: 1 } as ImagePickerAsset;
  jest.mocked(launchImageLibraryAsync).mockResolvedValue({ canceled: false, assets: [asset] });
  expect(await pickPicture()).toMatchObject({ mimeType, uri: expect.stringMatching(name) });
});
