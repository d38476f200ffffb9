import { act, waitFor } from '@testing-library/react-native';

import { cacheFolder, writeFile } from '@/platform/files';

import { runGallery } from '../../../../tests/support/unit-gallery';
import { useUploadUserAsset } from './mutations';
import { useUserAssets } from './queries';

const app = runGallery();
beforeAll(() => app.signInAs('linxi'));

test('an uploaded picture comes first in the library', async () => {
  const photo = `${cacheFolder}uploads/cat.png`;
  // The smallest picture there is.
  writeFile(
    photo,
    Uint8Array.from(atob(PIXEL), (char) => char.charCodeAt(0)),
  );
  const { result } = await app.mount(
    () => ({ assets: useUserAssets().data?.pages[0]?.items, upload: useUploadUserAsset() }),
    ({ assets }) => Boolean(assets),
  );
  await act(async () => {
    const { asset } = await result.current.upload.mutateAsync({ fileUri: photo, name: '' });
    await waitFor(() => expect(result.current.assets?.[0]).toMatchObject(asset));
  });
  expect(app.calls('POST /user-assets').at(-1)?.body).toEqual({});
});

const PIXEL =
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';
