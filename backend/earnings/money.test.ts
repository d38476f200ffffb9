/*
 * Checks what sales do to a creator's money, using the requests that the app makes. `moneyOf`
 * reads three figures of the wallet, and several tests compare them before and after an event, so
 * that they don't depend on what the wallet held at the start. Most orders are seeded in the
 * status that a test needs, while the flash sale goes all the way from preview to payment.
 */
import { type Json, runBackend } from '../../tests/support/unit-backend';

const backend = runBackend();
const { as } = backend;
const MINUTE = 60_000;

type Call = Awaited<ReturnType<typeof as>>;
/** Pending, withdrawable, and earned in all. */
async function moneyOf(call: Call): Promise<number[]> {
  const { data } = await call('GET /wallet/me');
  // The wallet sends its amounts as text, so they become numbers here. The tests rely on this
  // order of the three.
  return [data.pendingSettlement, data.withdrawableBalance, data.totalEarnings].map(Number);
}

test('a sale is earned on receipt, settled by time, and taken back by a refund', async () => {
  const creator = await as('linxi');
  const before = await moneyOf(creator);
  // Gives the growth of each figure: [120, 300, 900] after a start of [40, 300, 820] is [80, 0,
  // 80].
  const grown = async () => (await moneyOf(creator)).map((now, index) => now - before[index]!);
  const sales = async () => (await creator('GET /products/linxi-tee')).data.totalSales;
  const salesBefore = await sales();
  // The order also holds a piece from another seller, which must not count for linxi: her sales
  // rise by 2 and not by 3.
  const lines = [{ productId: 'linxi-tee', quantity: 2 }, { productId: 'koi-tee' }];
  await backend.seed({ orders: { of: { akin: [{ status: 'SHIPPED', lines }] } } });
  const buyer = await as('akin');
  const [order] = (await buyer('GET /orders')).data;
  // A shipped order already counts in the sales, but brings no money before the buyer confirms
  // receipt.
  expect(await grown()).toEqual([0, 0, 0]);
  expect(await sales()).toBe(salesBefore + 2);

  await buyer(`POST /orders/${order.id}/confirm`);
  // Each piece earns its price less 59, so at a price of 99 two pieces bring 2 × 40 = 80.
  const earned = 2 * (order.items[0].price - 59);
  expect(await grown()).toEqual([earned, 0, earned]);
  const [{ id }] = (await creator('GET /earnings')).data.items;
  // Settling moves the amount from pending to withdrawable. The total stays, since it was already
  // counted on receipt.
  await backend.moveClock(4 * MINUTE);
  expect(await grown()).toEqual([0, earned, earned]);

  await backend.seed({ orders: { refunds: [order.id] } });
  expect(await grown()).toEqual([0, 0, 0]);
  expect(await sales()).toBe(salesBefore);
  expect((await creator(`GET /earnings/${id}`)).data.status).toBe('REVERSED');
  // The refund came after settlement and lowered two figures, the withdrawable balance and the
  // total, and the two latest lines of the ledger are both reversals.
  const { items } = (await creator('GET /balance-records?pageSize=2')).data;
  expect(items.map(({ recordType }: Json) => recordType)).toEqual(['REVERSAL', 'REVERSAL']);
  // The earning belongs to the seller, so even the buyer of that order is told that it does not
  // exist.
  expect((await buyer(`GET /earnings/${id}`)).code).toBe('NOT_FOUND');
});

test('each seller of an order hears of their own product', async () => {
  const seller = await as('linxi');
  const lines = [{ productId: 'koi-tee' }, { productId: 'linxi-tee' }];
  // With nothing to pay, it is paid at once.
  await backend.seed({ orders: { of: { akin: [{ total: 0, lines }] } } });
  const { title } = (await seller('GET /products/linxi-tee')).data;
  const { messages } = (await seller('GET /inbox?tab=system')).data;
  const sales = messages.filter(({ type }: Json) => type === 'product.sold');
  // The length of the list is compared too, so a message to this seller about the other product
  // would fail the test.
  expect(sales).toMatchObject([
    { link: '/product/linxi-tee', body: expect.stringContaining(title) },
  ]);
});

test('a flash sale costs the seller nothing', async () => {
  const flashSale = { id: 'may', percentOff: 30, stockLeft: 1, lasts: 60 * MINUTE };
  await backend.seed({ products: { 'linxi-tee': { flashSale } } });
  const buyer = await as('laozhou');
  const product = async () => (await buyer('GET /products/linxi-tee')).data;
  const {
    skus: [sku],
    totalSales,
  } = await product();
  const [address] = (await buyer('GET /addresses')).data;
  const wish = { items: [{ skuId: sku.id, quantity: 1 }], addressId: address.id };
  const { pricingFingerprint } = (await buyer('POST /checkout/preview', wish)).data;
  const { orderId } = (await buyer('POST /orders', { ...wish, pricingFingerprint })).data;
  // An order that is placed but not yet paid is no sale, so the count must not have moved.
  expect((await product()).totalSales).toBe(totalSales);
  const way = { paymentMethod: 'alipay', platform: 'app' };
  const { payOrderId } = (await buyer(`POST /orders/${orderId}/pay`, way)).data;
  // Payment is completed at an address of its own outside the API, and after that the sale counts.
  await fetch(`${backend.origin}/payment-app/${payOrderId}`, { method: 'POST' });

  expect((await product()).totalSales).toBe(totalSales + 1);

  const creator = await as('linxi');
  const [notice] = (await creator('GET /inbox?tab=system')).data.messages;
  // The seller still gets 99 − 59 = 40. If the 30 percent came out of their share, 69.30 − 59
  // would leave 10.30.
  expect([sku.price, notice.body]).toEqual([99, expect.stringContaining('¥40.00')]);
});

test('who buys their own product earns nothing by it', async () => {
  const call = await as('linxi');
  const before = await moneyOf(call);
  const lines = [{ productId: 'linxi-tee', quantity: 12 }];
  // Receipt is the point at which a sale is earned, so an earning from this order would show in
  // the wallet at once.
  await backend.seed({ orders: { of: { linxi: [{ status: 'RECEIVED', lines }] } } });
  expect(await moneyOf(call)).toEqual(before);
});

test.each(['linxi', 'shuyao', 'akin', 'laozhou'])(
  '%s has earned something by each piece that was sold',
  async (username) => {
    const call = await as(username);
    const { data: products } = await call('GET /creator/products?pageSize=100');
    const sold = products.reduce((sum: number, { salesCount }: Json) => sum + salesCount, 0);
    const [, , earned = 0] = await moneyOf(call);
    // This also keeps the divisions below from dividing by zero.
    expect(sold).toBeGreaterThan(10);
    expect(earned / sold).toBeGreaterThan(20);
    expect(earned / sold).toBeLessThan(100);
  },
);
