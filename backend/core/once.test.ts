import { Hono } from 'hono';

import { ok, type Env } from './answers';
import { createOnce } from './once';
import { Refusal } from './refusal';

/** A shop that gives each order the next number, and refuses the first `refusals` of them. */
function openShop({ refusals = 0 } = {}) {
  const app = new Hono<Env>();
  const once = createOnce();
  let orders = 0;
  app.onError((error) => (error as Refusal).toResponse());
  app.post('/orders', (call) =>
    once(call, async () => {
      await new Promise((resolve) => setTimeout(resolve, 5));
      if (refusals-- > 0) throw new Refusal('PRICE_CHANGED');
      return ok(++orders);
    }),
  );
  return async (key?: string) => {
    const headers: HeadersInit = key ? { 'Idempotency-Key': key } : {};
    const response = await app.request('/orders', { method: 'POST', headers });
    const { data, error } = await response.json();
    return data ?? error.code;
  };
}

test('a repeated key gets the first success again, also while that call still runs', async () => {
  const order = openShop();
  expect(await Promise.all([order('a'), order('a'), order('b')])).toEqual([1, 1, 2]);
  expect(await order('a')).toBe(1);
  expect(await order()).toBe(3);
});

test('a refusal is not remembered, and of those who waited for it one acts', async () => {
  const order = openShop({ refusals: 1 });
  expect(await Promise.all([order('a'), order('a'), order('a')])).toEqual(['PRICE_CHANGED', 1, 1]);
});
