import { act, waitFor } from '@testing-library/react-native';

import { runGallery } from '../../../tests/support/unit-gallery';
import { useAvatarLibrary, useUsernameInfo, useUserProfile } from './own-profile';
import { useShopOwner, useShopProducts } from './shops';

const app = runGallery();

test('the next user of the phone sees nothing of the last one', async () => {
  await app.signInAs('linxi');
  const { result, unmount } = await app.mount(
    () => ({ profile: useUserProfile(), name: useUsernameInfo(), avatars: useAvatarLibrary() }),
    ({ profile, name, avatars }) => Boolean(profile.data && name.data && avatars.data),
  );
  expect(result.current.name.data?.username).toBe('linxi');
  const release = app.hold('GET /username');
  await act(async () => app.signInAs('shuyao'));
  expect(result.current.name.data).toBeUndefined();
  await release();
  await waitFor(() => expect(result.current.name.data?.username).toBe('shuyao'));
  await unmount();
});

test('a shop is read page by page, and nothing is asked of a nameless one', async () => {
  const { result, unmount } = await app.mount(
    () => ({
      owner: useShopOwner('linxi'),
      products: useShopProducts('linxi'),
      nobody: useShopProducts(''),
    }),
    ({ owner, products }) => Boolean(owner.data && products.data),
  );
  expect(result.current.owner.data?.id).toBe(app.people.named('linxi').id);
  expect(result.current.products.data?.pages[0]?.items[0]?.mainImageUrl).toBeTruthy();
  expect(result.current.nobody.fetchStatus).toBe('idle');
  expect(app.calls('GET /shop/:username/products')[0]?.path).toMatch(/\?limit=20$/);
  await unmount();
});
