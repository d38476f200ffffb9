import { recomputeSummary } from '../../src/features/cart/schema';
import { type Json, runBackend } from '../../tests/support/unit-backend';
import { pictureOf } from './carts';

const backend = runBackend();

// Products of the shop write their colours in capitals, those made in the workbench do not.
test.each(['WHITE', 'white'])('a line in %s shows the product in its colour', (colour) => {
  const images = ['black', 'white'].map((name) => ({ url: name, colour: name }));
  expect(
    pictureOf({ product: { images }, sku: { colour } } as Parameters<typeof pictureOf>[0]),
  ).toBe('white');
});

test.each([
  ['a flash sale has only two pieces left', 'shuyao', 'sale-tee-white', [1, 2, 1], 336],
  [
    'only all lines together get the quantity discount',
    'shuyao',
    'koi-tee-white',
    [4, 3, 3],
    940.5,
  ],
  ['only all lines together get the wholesale price', 'linxi', 'linxi-tee-white', [5, 4, 3], 708],
])('the cart asks what the checkout does: %s', async (_name, buyer, goods, quantities, amount) => {
  const items = quantities.map((quantity, index) => ({
    skuId: `${goods}-${['s', 'm', 'l'][index]}`,
    quantity,
  }));
  await backend.seed({ cart: { [buyer]: items } });
  const call = await backend.as(buyer);
  const { data: cart } = await call('GET /cart');
  const { data: preview } = await call('POST /checkout/preview', { items, noCoupon: true });
  const off = preview.discounts.reduce((sum: number, discount: Json) => sum + discount.amount, 0);
  expect(cart.summary.selectedAmount).toBe(amount);
  expect(preview.subtotal - off).toBeCloseTo(amount);
  // So the total stays as it is while the app adds it up by itself.
  expect(recomputeSummary(cart.items).selectedAmount).toBeCloseTo(amount);
});

test('a line that is not chosen shows its price beside the chosen ones', async () => {
  const left = { skuId: 'sale-tee-white-l', selected: false };
  await backend.seed({ cart: { shuyao: [{ skuId: 'sale-tee-white-m', quantity: 2 }, left] } });
  const call = await backend.as('shuyao');
  const { data: cart } = await call('GET /cart');
  expect(cart.items.map(({ sku }: Json) => sku.price)).toEqual([69, 99]);
});
