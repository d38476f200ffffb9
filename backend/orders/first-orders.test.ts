import { type Json, runBackend } from '../../tests/support/unit-backend';

const backend = runBackend();

test('the first orders add up, and cost what the shop asks', async () => {
  const call = await backend.as('linxi');
  const { data: orders } = await call('GET /orders?limit=100');
  expect(orders.length).toBeGreaterThan(20);
  for (const { id } of orders) {
    const { data } = await call(`GET /orders/${id}`);
    const { items, originalAmount, shippingAmount, totalAmount, discountSnapshot } = data;
    const { discounts, couponDiscount = 0 } = discountSnapshot;
    const off = discounts?.reduce((sum: number, { amount }: Json) => sum + amount, 0);
    const goods = items.reduce((sum: number, item: Json) => sum + item.price * item.quantity, 0);
    expect(originalAmount).toBeCloseTo(goods);
    expect(shippingAmount).toBe(goods < 59 ? 8 : 0);
    expect(totalAmount).toBeCloseTo(goods - (off ?? couponDiscount) + shippingAmount);
  }
});

test('each refund is told once, and went back the way it came', async () => {
  const call = await backend.as('linxi');
  const { data: requests } = await call('GET /after-sales');
  const { data: inbox } = await call('GET /inbox?limit=100');
  const told = inbox.messages.filter(({ type }: Json) => type === 'order.refunded');
  const links = requests.items.map(({ id }: Json) => `/after-sales/${id}`);
  expect(told.map(({ link }: Json) => link).sort()).toEqual(links.sort());
  for (const { id, orderId } of requests.items) {
    const [{ data: request }, { data: order }] = await Promise.all([
      call(`GET /after-sales/${id}`),
      call(`GET /orders/${orderId}`),
    ]);
    const [method] = order.payments.map((payment: Json) => payment.method.toUpperCase());
    expect(request.refunds.map((refund: Json) => refund.method)).toEqual([method]);
  }
});
