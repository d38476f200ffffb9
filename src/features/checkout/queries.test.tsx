import { waitFor } from '@testing-library/react-native';

import { runGallery } from '../../../tests/support/unit-gallery';
import { useCheckoutPreview } from './queries';

const app = runGallery();

test('a price that the busy server kept back is asked for until it comes', async () => {
  const items = [{ skuId: 'koi-tee-white-m', quantity: 1 }];
  app.switches.arm('POST /checkout/preview', { status: 429, times: 3 });
  const { result } = await app.mount(
    () => useCheckoutPreview({ items }),
    ({ isError }) => isError,
  );
  await waitFor(() => expect(result.current.data?.preview.subtotal).toBe(99));
});
