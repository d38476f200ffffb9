/*
 * Puts a mock in place of the system's picker to check how a picked picture is named, and how a
 * cancelled pick differs from a picture that cannot be cut.
 */
import { type ImagePickerAsset, launchImageLibraryAsync } from 'expo-image-picker';
import { DeviceEventEmitter } from 'react-native';

import { cacheFolder, writeFile } from '../platform/files';
import { pickPicture, pickPictures } from './pick-pictures';

jest.mock('expo-image-picker', () => ({ launchImageLibraryAsync: jest.fn() }));

// In the second row the file ends in .jpeg while its type says HEIC; the type has to win.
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

test('a picture that the system cannot cut counts as a failure, and a change of mind does not', async () => {
  const cancel = async () => ({ canceled: true, assets: null }) as const;
  jest.mocked(launchImageLibraryAsync).mockImplementation(cancel);
  await expect(pickPictures({ crop: [1, 1] })).resolves.toBeNull();
  jest.mocked(launchImageLibraryAsync).mockImplementation(() => {
    // The event must come before the answer, while the listener is attached. The answer equals
    // that of a cancel, so the event alone turns null into an error.
    DeviceEventEmitter.emit('photoNotCropped');
    return cancel();
  });
  await expect(pickPictures({ crop: [1, 1] })).rejects.toThrow('cannot cut');
});
