/*
 * Follows creators through the backend by the requests that the app makes, with `as` giving a
 * caller for one person. Seeds put products and orders in place and `moveClock` lets time pass, so
 * that the tests can watch popups, messages and money change as a result. Besides the way from
 * newcomer to seller, they cover the bounds of a price, the ids and order of pictures, and blocks.
 */
import { type Json, runBackend } from '../../tests/support/unit-backend';

const backend = runBackend();
const { as } = backend;
const MINUTE = 60_000;

// The steps build on each other: the product brings the reward popup, the order completes the
// task, the task allows the upgrade, and the upgrade allows the listing.
test('a newcomer becomes a creator and sells, while others act by the clock', async () => {
  const call = await as('newcomer');
  const popups = async () =>
    (await call('GET /creator-growth')).data.pendingPopupEvents.map(({ type }: Json) => type);
  expect(await popups()).toEqual(['FIRST_CREATION_INVITE']);

  await backend.seed({ products: { 'their-tee': { owner: 'newcomer' } } });
  expect(await popups()).toEqual(['FIRST_CREATION_REWARD']);
  const list = () => call('PATCH /beta-products/their-tee/status', { status: 'LISTED' });
  const upgrade = () => call('POST /creator-verifications/upgrade');
  // The product exists, but listing it waits for verification, and verification waits for the
  // creator task.
  expect((await list()).code).toBe('NOT_CREATOR');
  expect((await upgrade()).code).toBe('TASK_NOT_COMPLETED');

  const lines = [{ productId: 'their-tee' }];
  // The key is the buyer, so the newcomer buys their own design here, which completes the task
  // just as a sale to somebody else would.
  await backend.seed({ orders: { of: { newcomer: [{ status: 'PAID', lines }] } } });
  expect(await popups()).toEqual(['FIRST_CREATION_REWARD', 'CREATOR_UPGRADE_INVITE']);
  expect((await call('GET /shop/newcomer/products')).data.items).toEqual([]);
  await upgrade();
  expect((await upgrade()).code).toBe('ALREADY_VERIFIED');
  // Verification ends the upgrade invitation and leaves the reward popup, which still waits for an
  // answer.
  expect(await popups()).toEqual(['FIRST_CREATION_REWARD']);
  expect((await call('GET /user/profile')).data.creatorVerified).toBe(true);

  // Bought, made, shipped, received and settled, all within one leap of the clock.
  expect((await list()).status).toBe(200);
  const [product] = (await call('GET /shop/newcomer/products')).data.items;
  expect(product.id).toBe('their-tee');
  const { shops } = (await call('GET /search?type=shops&q=newcomer')).data;
  expect(shops.items).toMatchObject([{ username: 'newcomer', verified: true }]);
  await backend.moveClock(30 * MINUTE);
  expect((await call('GET /wallet/me')).data).toMatchObject({ pendingSettlement: '0.00' });
  expect(Number((await call('GET /wallet/me')).data.withdrawableBalance)).toBeGreaterThan(0);
  const { messages } = (await call('GET /inbox?tab=system')).data;
  const sold = messages.findIndex(({ type }: Json) => type === 'product.sold');
  const settled = messages.findIndex(({ type }: Json) => type === 'earning.settled');
  const minutes = Date.parse(messages[settled].createdAt) - Date.parse(messages[sold].createdAt);
  // Although the clock leaps by 30 minutes, the two messages lie 8 minutes apart, so each bears
  // the time at which its step was due and not the time of the leap. Rounding absorbs the
  // fractions of a minute.
  expect(Math.round(minutes / MINUTE)).toBe(3 + 2 + 3);
});

test('a new price holds for all sizes, and stays within its bounds', async () => {
  const call = await as('linxi');
  const prices = async () =>
    (await call('GET /products/linxi-tee')).data.skus.map(({ price }: Json) => price);
  const before: number[] = await prices();
  expect((await call('PATCH /beta-products/linxi-tee', { price: 109.9 })).status).toBe(200);
  // Going from 99 to 109.9 adds 10.9, and each size must rise by that same amount, so differences
  // between sizes are kept.
  expect(await prices()).toEqual(before.map((price) => price + 10.9));
  const { minPrice, wholesalePrice } = (await call('GET /beta-products/linxi-tee')).data
    .permissions;
  expect(minPrice).toBeGreaterThan(wholesalePrice);
  // The first price is one cent under the minimum that the backend itself has just named, the
  // second lies beyond the upper bound.
  for (const price of [minPrice - 0.01, 999.01]) {
    expect((await call('PATCH /beta-products/linxi-tee', { price })).code).toBe('INVALID_INPUT');
  }
  const stranger = await as('akin');
  expect((await stranger('DELETE /beta-products/linxi-tee')).code).toBe('FORBIDDEN');
});

test('pictures keep their ids when others move or go', async () => {
  const call = await as('linxi');
  const path = '/beta-products/linxi-tee/images';
  const covers = async () =>
    (await call('GET /beta-products/linxi-tee')).data.images
      .filter(({ imageType }: Json) => imageType === 'COVER')
      .map(({ id }: Json) => id);
  const [seeded] = await covers();
  const form = new FormData();
  form.append('file', new Blob(['ink'], { type: 'image/png' }), 'ink.png');
  const upload = await fetch(`${backend.origin}/api/upload`, {
    method: 'POST',
    headers: { cookie: await backend.sessionCookie('linxi') },
    body: form,
  });
  const { assetId } = await upload.json();
  // Both new covers use the same asset, so they can be told apart by their own ids and not by what
  // they show.
  const items = [1, 2].map(() => ({ assetId, imageType: 'COVER' }));
  await call(`POST ${path}`, { items });
  const [, second, third] = await covers();
  // The place in this list becomes the sortOrder: third gets 0, seeded gets 1 and second gets 2.
  const order = [third, seeded, second].map((imageId, sortOrder) => ({ imageId, sortOrder }));
  await call(`PATCH ${path}/order`, { imageType: 'COVER', items: order });
  expect(await covers()).toEqual([third, seeded, second]);
  // The seeded cover is refused even though it no longer comes first, while the added one that now
  // leads can be deleted. What counts is which picture it is, not its place.
  expect((await call(`DELETE ${path}/${seeded}`)).code).toBe('FORBIDDEN');
  await call(`DELETE ${path}/${third}`);
  expect(await covers()).toEqual([seeded, second]);
});

test('blocks are kept for each person', async () => {
  const call = await as('linxi');
  const userId = 'person-aju';
  await call('POST /moderation/blocks', { userId });
  await call('POST /moderation/blocks', { userId });
  // The person was blocked twice, and toMatchObject also compares the length of a list, so a
  // second entry would fail here.
  expect((await call('GET /moderation/blocks')).data).toMatchObject([{ userId, name: '阿橘' }]);
  expect((await (await as('akin'))('GET /moderation/blocks')).data).toEqual([]);
  await call(`DELETE /moderation/blocks/${userId}`);
  expect((await call('GET /moderation/blocks')).data).toEqual([]);
});
