import { runBackend } from '../../tests/support/unit-backend';

const backend = runBackend();
const MINUTE = 60_000;

test.each([
  ['is made a minute after it was paid', false, 'PROCESSING'],
  ['is not made while its money is on the way back', true, 'PAID'],
])('an order %s', async (_case, isReturned, status) => {
  const call = await backend.as('shuyao');
  // Samples are paid two minutes after they were placed: this one in half a minute.
  await backend.seed({ orders: { of: { shuyao: [{ status: 'PAID', minutesAgo: 1.5 }] } } });
  const [{ id }] = (await call('GET /orders')).data;
  if (isReturned) {
    const { reasons } = (await call(`GET /orders/${id}/after-sales/options`)).data;
    const request = {
      reasonCode: reasons[0].code,
      description: 'Ordered twice',
      imageAssetIds: [],
    };
    expect((await call(`POST /orders/${id}/after-sales`, request)).status).toBe(200);
  }
  await backend.moveClock(1.7 * MINUTE);
  expect((await call(`GET /orders/${id}`)).data.status).toBe(status);
});
