import { act, waitFor } from '@testing-library/react-native';

import { runGallery } from '../../../../tests/support/unit-gallery';
import { useSaveMyGalleryCategoryOrder } from './mutations';
import { useMyGalleryCategoryOrder } from './queries';

const app = runGallery();
beforeAll(() => app.signInAs('linxi'));

test('a new order of categories shows without being read again', async () => {
  const { result } = await app.mount(
    () => ({
      order: useMyGalleryCategoryOrder().data?.categoryKeys,
      saveOrder: useSaveMyGalleryCategoryOrder(),
    }),
    ({ order }) => Boolean(order),
  );
  const keys = [...result.current.order!].reverse();
  const asked = app.calls('GET /gallery/me/category-order').length;
  await act(async () => result.current.saveOrder.mutateAsync(keys));
  await waitFor(() => expect(result.current.order).toEqual(keys));
  expect(app.calls('GET /gallery/me/category-order')).toHaveLength(asked);
});
