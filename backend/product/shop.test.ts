import { runBackend } from '../../tests/support/unit-backend';

const backend = runBackend();

test('an order still names the colour of a product that is gone', async () => {
  const seller = await backend.as('linxi');
  const lines = [{ productId: 'linxi-draft-tee' }];
  await backend.seed({ orders: { of: { shuyao: [{ status: 'PAID', minutesAgo: 60, lines }] } } });
  expect((await seller('DELETE /beta-products/linxi-draft-tee')).status).toBe(200);

  const buyer = await backend.as('shuyao');
  const [{ items }] = (await buyer('GET /orders')).data;
  const { productId, skuSpecsJson } = items[0];
  expect((await buyer(`GET /products/${productId}`)).status).toBe(404);
  const colours = (await buyer(`GET /products/${productId}/colors`)).data;
  expect(colours).toContainEqual(
    expect.objectContaining({ colorIdentifier: skuSpecsJson.color, isActive: true }),
  );
});
