import { runBackend } from '../../tests/support/unit-backend';

const backend = runBackend();
const MINUTE = 60_000;

type Json = Awaited<ReturnType<Response['json']>>;
async function as(username: string) {
  const cookie = await backend.sessionCookie(username);
  return async (route: string, body?: object): Promise<Json> => {
    const [method, path] = route.split(' ');
    const headers = { cookie, 'Content-Type': 'application/json' };
    const init = { method, headers, body: body && JSON.stringify(body) };
    const answer = await (await fetch(`${backend.origin}/api${path}`, init)).json();
    return answer.success ? answer.data : answer.error.code;
  };
}
const figures = ({ withdrawableBalance, pendingSettlement, totalEarnings }: Json) =>
  [pendingSettlement, withdrawableBalance, totalEarnings].map(Number);

test('a sale is earned on receipt, settled by time, and taken back by a refund', async () => {
  const creator = await as('linxi');
  const before = figures(await creator('GET /wallet/me'));
  const grown = async () =>
    figures(await creator('GET /wallet/me')).map((now, index) =>
      Number((now - before[index]!).toFixed(2)),
    );
  // 99 yuan each, of which 59 are the wholesale price.
  const lines = [{ productId: 'linxi-tee', quantity: 2 }, { productId: 'koi-tee' }];
  await backend.seed({ orders: { of: { akin: [{ status: 'SHIPPED', lines }] } } });
  const buyer = await as('akin');
  const [order] = await buyer('GET /orders');
  expect(await grown()).toEqual([0, 0, 0]);

  await buyer(`POST /orders/${order.id}/confirm`);
  const [{ id, commissionAmount }] = (await creator('GET /earnings')).items;
  const earned = Number(commissionAmount);
  expect(earned).toBeGreaterThanOrEqual(80);
  expect(await grown()).toEqual([earned, 0, earned]);
  await backend.moveClock(4 * MINUTE);
  expect(await grown()).toEqual([0, earned, earned]);

  await backend.seed({ orders: { refunds: [order.id] } });
  expect(await grown()).toEqual([0, 0, 0]);
  expect((await creator(`GET /earnings/${id}`)).status).toBe('REVERSED');
  const { items } = await creator('GET /balance-records?pageSize=2');
  expect(items.map(({ recordType }: Json) => recordType)).toEqual(['REVERSAL', 'REVERSAL']);
  expect(await buyer(`GET /earnings/${id}`)).toBe('NOT_FOUND');
});

test('a newcomer becomes a creator, sells, and earns, while others act by the clock', async () => {
  const call = await as('newcomer');
  expect(figures(await call('GET /wallet/me'))).toEqual([0, 0, 0]);
  const popups = async () =>
    (await call('GET /creator-growth')).pendingPopupEvents.map(({ type }: Json) => type);
  expect(await popups()).toEqual(['FIRST_CREATION_INVITE']);

  await backend.seed({ products: { 'their-tee': { owner: 'newcomer' } } });
  expect(await popups()).toEqual(['FIRST_CREATION_REWARD']);
  const list = () => call('PATCH /beta-products/their-tee/status', { status: 'LISTED' });
  expect(await list()).toBe('NOT_CREATOR');
  expect(await call('POST /creator-verifications/upgrade')).toBe('TASK_NOT_COMPLETED');

  await backend.seed({
    orders: { of: { newcomer: [{ status: 'PAID', lines: [{ productId: 'their-tee' }] }] } },
  });
  expect(await popups()).toEqual(['FIRST_CREATION_REWARD', 'CREATOR_UPGRADE_INVITE']);
  expect(await call('GET /shop/newcomer')).toBe('NOT_FOUND');
  await call('POST /creator-verifications/upgrade');
  expect((await call('GET /user/profile')).creatorVerified).toBe(true);
  expect((await call('GET /shop/newcomer')).username).toBe('newcomer');
  expect(await popups()).toEqual(['FIRST_CREATION_REWARD']);

  // Bought, made, shipped, received and settled, all within one jump of the clock.
  await list();
  await backend.moveClock(30 * MINUTE);
  const [pending, withdrawable] = figures(await call('GET /wallet/me'));
  expect([pending, withdrawable! > 0]).toEqual([0, true]);
  const { messages } = await call('GET /inbox?tab=system');
  expect(messages.map(({ type }: Json) => type)).toEqual(
    expect.arrayContaining(['product.sold', 'earning.settled', 'creator.verified']),
  );
});
