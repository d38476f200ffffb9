import { type ImagePickerAsset, launchImageLibraryAsync } from 'expo-image-picker';
import { DeviceEventEmitter } from 'react-native';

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

test('a picture that the system cannot cut counts as a failure, and a change of mind does not', async () => {
  const cancel = async () => ({ canceled: true, assets: null }) as const;
  jest.mocked(launchImageLibraryAsync).mockImplementation(cancel);
  await expect(pickPictures({ crop: [1, 1] })).resolves.toBeNull();
  jest.mocked(launchImageLibraryAsync).mockImplementation(() => {
    DeviceEventEmitter.emit('photoNotCropped');
    return cancel();
  });
  await expect(pickPictures({ crop: [1, 1] })).rejects.toThrow('cannot cut');
});
