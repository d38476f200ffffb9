import type { Page } from '@playwright/test';

import { seededRandom } from '../backend/art/random';
import { button } from './support/find';
import { expect, journey } from './support/journey';
import { signIn } from './support/sign-in';
import type { Backend } from './support/stand-in';

const MINUTE = 60_000;

const wallet = (page: Page) => page.getByTestId('wallet-card');
const amountField = (page: Page) => page.getByRole('textbox', { name: 'Amount' });
const read = async (page: Page, path: string) =>
  (await (await page.request.get(`/api${path}`)).json()).data;

type Order = { id: string; orderNumber: string; items: { productName: string }[] };

/** Somebody receives pieces of one product. Gives the order. */
async function sell(backend: Backend, productId: string, quantity: number): Promise<Order> {
  const lines = [{ productId, quantity }];
  await backend.seed({ orders: { of: { akin: [{ status: 'SHIPPED', lines }] } } });
  const headers = { 'Accept-Language': 'en', cookie: await backend.sessionCookie('akin') };
  const call = (path: string, method = 'GET') =>
    fetch(`${backend.origin}/api/orders${path}`, { method, headers });
  const [order] = (await (await call('')).json()).data;
  await call(`/${order.id}/confirm`, 'POST');
  return order;
}

async function submit(page: Page, amount: string): Promise<void> {
  await amountField(page).fill(amount);
  await button(page, /^Withdraw ¥/).click();
  await button(page, 'Confirm submit').dblclick();
}

journey(
  'what somebody sold ends on their account, and a refund takes it back',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('shuyao');
    const before = await read(page, '/wallet/me');
    const order = await sell(backend, 'product-42', 2);
    const { pendingSettlement } = await read(page, '/wallet/me');
    expect(Number(pendingSettlement)).toBeGreaterThan(10);
    await page.goto('/earnings');
    await expect(wallet(page)).toContainText(`Pending¥${pendingSettlement}`);
    await backend.moveClock(4 * MINUTE);
    await button(page, /^Pending Price minus/).click();
    await expect(page.getByText('Credited').last()).toBeVisible();
    await expect(button(page, order.orderNumber)).toBeVisible();
    await expect(page.getByText(order.items[0]!.productName, { exact: true })).toBeVisible();
    await page.goBack();

    await button(page, /^Identity · Not verified/).click();
    await button(page, 'Start verification').dblclick();
    await page.getByRole('button', { name: 'Card and face match' }).click();
    await expect(page.getByText('Withdrawals are now enabled')).toBeVisible();
    expect(await backend.calls('POST /kyc/app-init')).toHaveLength(1);
    await page.goBack();

    const total = (Number(before.withdrawableBalance) + Number(pendingSettlement)).toFixed(2);
    await button(page, 'Withdraw').click();
    await button(page, /No payout account chosen/).click();
    await button(page, 'Add payout method').click();
    await page.getByRole('textbox', { name: 'Alipay account' }).fill(' shuyao@parvelo.test ');
    await page.getByRole('textbox', { name: "Holder's name" }).fill('舒遥');
    await button(page, 'Add Alipay').dblclick();
    await expect(button(page, /sh\*\*\*@parvelo\.test/)).toBeVisible();
    await button(page, 'Withdraw all').click();
    await expect(amountField(page)).toHaveValue(total);
    await button(page, `Withdraw ¥${total}`).click();
    await button(page, 'Confirm submit').click();
    await expect(page.getByText('Current step')).toBeVisible();
    await backend.moveClock(3 * MINUTE);
    await expect(page.getByText('Payout success')).toBeVisible();
    await expect(page.getByText('Transaction number')).toBeVisible();

    await backend.seed({ orders: { refunds: [order.id] } });
    // The form has made way for the withdrawal.
    await page.goBack();
    await expect(wallet(page)).toContainText(`-¥${pendingSettlement}`);
    await expect(wallet(page)).toContainText('Your balance is below zero');
    await expect(button(page, /^Refunded/)).toBeVisible();
  },
);

journey(
  'one press makes one withdrawal, whatever becomes of the answer and of the screen',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    const countOf = async () => (await read(page, '/withdrawals')).total;
    const before = await countOf();
    await page.goto('/earnings');
    const reads = async () => (await backend.calls('GET /withdrawals')).length;
    const readsBefore = await reads();
    await backend.failNext('GET /withdrawals', { status: 503, times: 4 });
    await button(page, 'Withdraw').click();
    await expect.poll(reads).toBe(readsBefore + 3);
    await submit(page, '20');
    await expect(page.getByText('Network problem')).toBeVisible();
    expect(await backend.calls('POST /withdrawals')).toEqual([]);

    await backend.loseTrackOfNext('POST /withdrawals', 'GET /withdrawals');
    await submit(page, '20');
    await expect(page.getByText('Submit failed')).toBeVisible();
    // The money has left all the same, and the form says so.
    await expect(page.getByText('Balance ¥160.00')).toBeVisible();
    await submit(page, '20');
    await expect(page.getByText('Your last request went through')).toBeVisible();
    await expect(page.getByText('Withdrawal details')).toBeVisible();
    expect(await countOf()).toBe(before + 1);
    await page.goBack();

    await button(page, 'Withdraw').click();
    const answer = await backend.holdNext('POST /withdrawals');
    await submit(page, '30.5');
    await button(page, 'Withdrawals').last().click();
    await expect(page.getByTestId('money-records')).toBeVisible();
    await answer();
    await expect(page.getByText('Withdrawal submitted').last()).toBeVisible();
    await page.goBack();
    await expect(page.getByText('Current step')).toBeVisible();
    await page.goBack();

    await button(page, 'Withdraw').click();
    const late = await backend.holdNext('POST /withdrawals');
    await submit(page, '40');
    await button(page, 'Back').last().click();
    await button(page, 'Withdraw').click();
    await amountField(page).fill('40');
    await expect(button(page, 'Withdraw ¥40.00')).toBeDisabled();
    await late();
    await expect(button(page, 'Withdraw ¥40.00')).toBeEnabled();
    await expect(page.getByText('Balance ¥89.50')).toBeVisible();
    expect(await countOf()).toBe(before + 3);
  },
);

journey(
  'a withdrawal that has arrived since its answer was lost is not taken for a new one',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    const { total: before } = await read(page, '/withdrawals');
    await page.goto('/earnings/withdrawals/new');
    await backend.loseTrackOfNext('POST /withdrawals', 'GET /withdrawals');
    await submit(page, '20');
    await expect(page.getByText('Submit failed')).toBeVisible();
    await backend.moveClock(5 * MINUTE);
    await submit(page, '20');
    await expect(page.getByText('Your last withdrawal has arrived')).toBeVisible();
    await button(page, 'Got it').click();
    expect((await read(page, '/withdrawals')).total).toBe(before + 1);

    await submit(page, '20');
    await expect(page.getByText('Current step')).toBeVisible();
    expect((await read(page, '/withdrawals')).total).toBe(before + 2);
  },
);

// Nothing but the log tells of a call that the app has given up.
journey.describe(() => {
  journey.use({ provoked: true });
  journey(
    'while a server that stalls may still get round to a withdrawal, no other is made',
    async ({ page, backend, signedInAs }) => {
      await signedInAs('linxi');
      const countOf = async () => (await read(page, '/withdrawals')).total;
      const before = await countOf();
      await page.clock.install();
      // The browser's own time limits would not follow that clock.
      await page.addInitScript(() => {
        AbortSignal.timeout = (milliseconds) => {
          const limit = new AbortController();
          setTimeout(() => limit.abort(), milliseconds);
          return limit.signal;
        };
      });
      await page.goto('/earnings/withdrawals/new');
      const sent = async () => (await backend.calls('POST /withdrawals')).length;
      const goOn = await backend.holdNext('POST /withdrawals');
      await submit(page, '20');
      await expect.poll(sent).toBe(1);
      await page.clock.runFor(20_000);
      await expect(page.getByText('may still be on its way')).toBeVisible();
      await button(page, 'Got it').click();
      await submit(page, '20');
      await expect(page.getByText('may still be on its way')).toBeVisible();
      await button(page, 'Got it').click();
      expect(await sent()).toBe(1);
      await goOn();
      await expect.poll(countOf).toBe(before + 1);
      await submit(page, '20');
      await expect(page.getByText('Your last request went through')).toBeVisible();
      expect(await countOf()).toBe(before + 1);
    },
  );
});

journey(
  'who withdraws after the session has ended is led to sign in, and back to the form',
  async ({ page, context, backend, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/earnings/withdrawals/new');
    await expect(page.getByText('Balance ¥180.00')).toBeVisible();
    // A late call of the start would notice it before the press.
    await page.waitForLoadState('networkidle');
    await context.clearCookies();
    for (const route of [
      'POST /withdrawals',
      'GET /wallet/me',
      'GET /kyc/me',
      'GET /payout-accounts',
    ])
      backend.expectRefusal(route);
    await submit(page, '20');
    await signIn(page, backend);
    await expect(amountField(page)).toHaveValue('20');
    await submit(page, '20');
    await expect(page.getByText('Current step')).toBeVisible();
  },
);

journey(
  'who has to sign in again before the identity check goes on with it, and hears its verdict',
  async ({ page, context, backend, signedInAs }) => {
    const start = button(page, 'Start verification');
    await signedInAs('shuyao');
    await page.goto('/earnings/kyc');
    await expect(start).toBeVisible();
    // A late call of the start would notice it before the press.
    await page.waitForLoadState('networkidle');
    await context.clearCookies();
    for (const route of ['POST /kyc/app-init', 'GET /kyc/me', 'GET /wallet/me'])
      backend.expectRefusal(route);
    await start.click();
    await expect(page.getByText('Session expired, please log in again')).toBeVisible();
    await expect(page.getByText('Please sign in first')).toHaveCount(0);
    await signIn(page, backend, '13800138001');
    await start.click();
    await backend.loseNextAnswer('POST /kyc/app-result');
    await button(page, 'Card and face match').click();
    await expect(page.getByText("You're verified")).toBeVisible();
  },
);

journey(
  'screens follow money that moves on another phone or by time',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    const { totalWithdrawn } = await read(page, '/wallet/me');
    await page.goto('/earnings');
    await button(page, 'Withdraw').click();
    await expect(page.getByText('Balance ¥180.00')).toBeVisible();
    const [{ id }] = await read(page, '/payout-accounts');
    const elsewhere = { amount: '150.00', payoutAccountId: id };
    await page.request.post('/api/withdrawals', { data: elsewhere });
    backend.expectRefusal('POST /withdrawals');
    await submit(page, '100');
    await expect(page.getByText('Insufficient balance')).toBeVisible();
    await expect(page.getByText('Balance ¥30.00')).toBeVisible();
    await page.goBack();

    await button(page, 'Withdrawals').click();
    const list = page.getByTestId('money-records');
    await expect(list.getByText('Under review')).toBeVisible();
    await backend.moveClock(3 * MINUTE);
    await list.getByText('Under review').click();
    await expect(page.getByText('Transaction number')).toBeVisible();
    await page.goBack();
    await expect(list.getByText('Credited')).toHaveCount(3);
    await page.goBack();
    const withdrawn = inYuan(inFen(totalWithdrawn) + 150_00);
    await expect(wallet(page).getByLabel(`¥${withdrawn}`, { exact: true })).toBeVisible();
  },
);

journey(
  'payouts go where the creator said last, and only after the identity check',
  async ({ page, backend, signedInAs }) => {
    const masks = ['138****8000', 'li***@example.com', '139****8001'];
    const accounts = masks.map((bankCardNoMask) => ({ bankCardNoMask, holderNameMask: '*溪' }));
    await backend.seed({ payoutAccounts: { linxi: accounts } });
    await signedInAs('linxi');
    await page.goto('/earnings');
    await expect(page.getByText('Identity verified')).toBeVisible();
    await button(page, 'Withdraw').click();
    await button(page, /^Pay to/).click();
    await page.getByRole('radio', { name: masks[1] }).click();
    await submit(page, '20');
    await expect(page.getByText('Current step')).toBeVisible();
    await expect(page.getByText(masks[1]!)).toBeVisible();
    await page.goBack();

    await button(page, 'Payout accounts').click();
    const row = (index: number) =>
      page.getByTestId(/^payout-account-/).filter({ hasText: masks[index] });
    await expect(row(2)).toBeVisible();
    await button(page, 'Add payout method').click();
    await expect(page.getByText('Alipay account limit reached')).toBeVisible();

    const answer = await backend.holdNext('PATCH /payout-accounts/:id/default');
    await row(1).getByRole('button', { name: 'Set as default' }).click();
    await row(2).getByRole('button', { name: 'Set as default' }).click();
    await answer();
    await expect(row(2).getByRole('button', { name: 'Default account' })).toBeDisabled();
    await row(0).getByRole('button', { name: 'Delete' }).click();
    await button(page, 'Delete').last().click();
    await expect(row(0)).toBeHidden();

    const status = await backend.holdNext('GET /kyc/me');
    await page.reload();
    await expect(row(1)).toBeVisible();
    await button(page, 'Add payout method').click();
    await expect(page).toHaveURL('/earnings/accounts/alipay');
    await status();
    await page.goBack();

    await backend.seed({ identityCheck: { of: { linxi: { status: 'FAILED' } } } });
    await page.reload();
    await expect(row(1)).toBeVisible();
    await button(page, 'Add payout method').click();
    await button(page, 'Verify now').click();
    for (const [answered, toast] of [
      ["They don't match", "Verification didn't go through"],
      ['Leave the check', ''],
    ] as const) {
      await button(page, 'Start verification').click();
      await page.getByRole('button', { name: answered }).click();
      if (toast) await expect(page.getByText(toast)).toBeVisible();
    }
    await expect(button(page, 'Start verification')).toBeEnabled();
    expect(await backend.calls('POST /kyc/app-result')).toHaveLength(1);
  },
);

journey(
  'a long list loads to its end, and a failure is no empty list',
  async ({ page, backend, device, signedInAs }) => {
    const records = Array.from({ length: 44 }, (_, index) => ({ withdrawNo: `NO${index + 1}` }));
    await backend.seed({ withdrawals: { records: { linxi: records } } });
    await signedInAs('linxi');
    await page.goto('/earnings/withdrawals');
    const list = page.getByTestId('money-records');
    await expect(async () => {
      await list.hover();
      await page.mouse.wheel(0, 1500);
      await expect(page.getByText('No more items')).toBeInViewport({ timeout: 500 });
    }).toPass();
    await expect(page.getByText('NO44')).toBeVisible();
    expect(await backend.calls('GET /withdrawals')).toHaveLength(3);

    await page.getByRole('tab', { name: 'Rejected' }).click();
    await expect(page.getByText('No withdrawals yet')).toBeVisible();
    await device.goOffline();
    await page.getByRole('tab', { name: 'Payout failed' }).click();
    await expect(page.getByText('Loading failed')).toBeVisible();
    await device.goOnline();
    await expect(page.getByText('No withdrawals yet')).toBeVisible();

    await backend.failNext('GET /earnings?pageSize=5', { status: 500, times: 3 });
    await page.goto('/earnings');
    await expect(page.getByText('Loading failed')).toBeVisible();
    await expect(page.getByText('No earnings yet')).toHaveCount(0);
  },
);

journey('scrolling does not break off a refresh', async ({ page, backend, touch, signedInAs }) => {
  const records = Array.from({ length: 44 }, (_, index) => ({ withdrawNo: `NO${index + 1}` }));
  await backend.seed({ withdrawals: { records: { linxi: records } } });
  await signedInAs('linxi');
  await page.goto('/earnings/withdrawals');
  await expect(page.getByText('NO1', { exact: true })).toBeVisible();
  const all = [{ withdrawNo: 'NEWEST' }, ...records];
  await backend.seed({ withdrawals: { records: { linxi: all } } });
  const answer = await backend.holdNext('GET /withdrawals');
  await touch.drag({ x: 180, y: 250 }, { x: 180, y: 650 });
  await page.mouse.move(180, 500);
  await page.mouse.wheel(0, 5000);
  await page.waitForTimeout(500);
  await answer();
  await page.mouse.wheel(0, -5000);
  await expect(page.getByText('NEWEST')).toBeVisible();
});

const LOST = { loseAnswer: true, hidesIn: 'GET /withdrawals' };

journey(
  'after any series of sales, refunds and withdrawals, every cent is where the screens say',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    const random = seededRandom('earnings');
    const orders: string[] = [];
    let { total: count } = await read(page, '/withdrawals');

    for (let turn = 0; turn < 8; turn += 1) {
      orders.push((await sell(backend, 'linxi-tee', random.whole(1, 3))).id);
      await backend.moveClock(random.whole(1, 4) * MINUTE);
      if (random.chance(0.4)) await backend.seed({ orders: { refunds: [random.pick(orders)] } });
      const balance = inFen((await read(page, '/wallet/me')).withdrawableBalance);
      if (balance < 1000) continue;

      const amount = inYuan(random.whole(1000, balance));
      const outcome = random.pick(['COMPLETED', 'REJECTED', 'FAILED'] as const);
      await backend.seed({ withdrawals: { next: [outcome] } });
      const fate = random.pick([LOST, { status: 500 }, { delay: 500 }]);
      await backend.failNext('POST /withdrawals', fate);
      await page.goto('/earnings/withdrawals/new');
      await expect(page.getByText(`Balance ¥${grouped(balance)}`)).toBeVisible();
      await submit(page, amount);
      if (!('delay' in fate)) {
        await expect(page.getByText(/^(Submit failed|Out of service)/)).toBeVisible();
        const left = inFen((await read(page, '/wallet/me')).withdrawableBalance);
        await expect(page.getByText(`Balance ¥${grouped(left)}`)).toBeVisible();
        // Whoever still can presses again, and must not pay out twice.
        if (left >= inFen(amount)) {
          await submit(page, amount);
          await expect(page).toHaveURL(/withdrawal-\d+$/);
        }
      }
      count += 1;
      await expect.poll(async () => (await read(page, '/withdrawals')).total).toBe(count);
    }

    expect(count).toBeGreaterThan(5);

    await backend.moveClock(5 * MINUTE);
    const figures = await read(page, '/wallet/me');
    const lines = await readAll(page, '/balance-records?');
    const earnings = await readAll(page, '/earnings?');
    const paid = await readAll(page, '/withdrawals?status=COMPLETED&');
    const kept = earnings.filter(({ status }: Fields) => status !== 'REVERSED');
    expect(figures.totalEarnings).toBe(sumOf(kept, 'commissionAmount'));
    expect(figures.totalWithdrawn).toBe(sumOf(paid, 'amount'));
    expect(inFen(figures.withdrawableBalance)).toBe(
      inFen(figures.totalEarnings) - inFen(figures.totalWithdrawn),
    );

    await page.goto('/earnings');
    for (const [tab, field, figure] of [
      ['Available', 'WITHDRAWABLE', figures.withdrawableBalance],
      ['Pending', 'PENDING_SETTLEMENT', figures.pendingSettlement],
      ['Frozen amount', 'FROZEN', figures.frozenBalance],
      ['Total withdrawn', 'TOTAL_WITHDRAWN', figures.totalWithdrawn],
    ]) {
      const own = lines.filter(({ walletField }: Fields) => walletField === field);
      expect(sumOf(own, 'changeAmount')).toBe(figure);
      const text = figure.replace(/^(-?)/, '$1¥');
      await expect(wallet(page).getByLabel(text, { exact: true }).first()).toBeVisible();
      await button(page, /Total earned/).click();
      await page.getByRole('tab', { name: tab }).click();
      await expect(page.getByText(/^Balance ¥/).first()).toHaveText(`Balance ¥${figure}`);
      await page.goBack();
    }
  },
);

type Fields = Record<string, string>;
async function readAll(page: Page, path: string, number = 1): Promise<Fields[]> {
  const { items, total } = await read(page, `${path}pageSize=100&page=${number}`);
  return number * 100 < total ? [...items, ...(await readAll(page, path, number + 1))] : items;
}
const inFen = (text: string) => Math.round(Number(text) * 100);
const inYuan = (fen: number) => (fen / 100).toFixed(2);
const grouped = (fen: number) => inYuan(fen).replace(/\d(?=(\d{3})+\.)/g, '$&,');
const sumOf = (records: Fields[], field: string) =>
  inYuan(records.reduce((total, record) => total + inFen(record[field]!), 0));
