import { runBackend } from '../../tests/support/unit-backend';

const backend = runBackend();

test.each([
  ['PAID', ['NOT_WANTED', 'WRONG_CHOICE', 'OTHER']],
  ['PROCESSING', ['OTHER']],
  ['SHIPPED', ['WRONG_ITEM', 'PRINT_FAULT', 'DAMAGED', 'OTHER']],
])('what can be said against an order that is %s', async (status, expected) => {
  await backend.seed({ orders: { of: { shuyao: [{ status, minutesAgo: 60 }] } } });
  const call = await backend.as('shuyao');
  const [order] = (await call('GET /orders')).data;
  const { data } = await call(`GET /orders/${order.id}/after-sales/options`);
  expect(data.reasons.map(({ code }: { code: string }) => code)).toEqual(expected);
});

test('no money comes back for an order that cost nothing', async () => {
  const free = { status: 'PAID', lines: [{ productId: 'ginger-tee' }], couponCode: 'GIFT' };
  await backend.seed({ orders: { of: { shuyao: [free] } } });
  const call = await backend.as('shuyao');
  const [order] = (await call('GET /orders')).data;
  const { data } = await call(`GET /orders/${order.id}/after-sales/options`);
  expect(data).toMatchObject({ eligible: false, refundableAmount: 0 });
});
