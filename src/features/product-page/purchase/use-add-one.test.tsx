/*
 * Adds a piece through useAddOne in the test app and checks that a screen reader is told of it
 * only when the server has accepted it.
 */
import { act } from '@testing-library/react-native';
import { AccessibilityInfo } from 'react-native';

import type { ProductSku } from '@/features/product/data/schema';

import { runGallery } from '../../../../tests/support/unit-gallery';
import { useAddOne } from './use-add-one';

const app = runGallery();

test.each([
  ['said aloud when it is there', 200, [['已加入购物车']]],
  ['not said to be there when it was refused', 409, []],
])('a piece for the cart is %s', async (_case, status, expected) => {
  // Both rows share this mock, so calls left from the first would count in the second.
  const say = jest.mocked(AccessibilityInfo.announceForAccessibility).mockClear();
  await app.signInAs('linxi');
  // The hook reads nothing but the id, so a partial SKU will do.
  const sku = { id: 'koi-tee-white-m' } as ProductSku;
  const { result } = await app.mount(() => useAddOne({ sku, visible: true, onClose: () => {} }));
  // Armed before add() is called, so that this very request is refused.
  if (status !== 200) app.switches.arm('POST /cart/items', { status });
  await act(async () => result.current.add());
  expect(say.mock.calls).toEqual(expected);
});
