import type { Page } from '@playwright/test';

import { expect, journey } from './support/journey';

type PayOrder = { key: string; method: string; state: 'open' | 'closed' | 'paid' | 'returned' };

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const payButton = (page: Page) => page.getByTestId('payment-modal-pay');
const choose = (page: Page, method: string) => page.getByRole('radio', { name: method }).click();

/** What the payment apps have in their books. */
const payOrders = async (page: Page): Promise<PayOrder[]> =>
  (await page.request.get('/payment-app')).json();
const statesOf = async (page: Page) => (await payOrders(page)).map(({ state }) => state);

journey.beforeEach(async ({ page, backend, signedInAs }) => {
  await signedInAs('shuyao');
  await backend.seed({ orders: { of: { shuyao: [{}] } } });
  const { data } = await (await page.request.get('/api/orders')).json();
  await page.goto(`/orders/${data[0].id}?showPay=1`);
});

for (const { method, app, answer, toast, isPaid } of [
  { method: 'Alipay', app: 'Alipay', answer: 'Pay', toast: 'Payment successful', isPaid: true },
  {
    method: 'Alipay',
    app: 'Alipay',
    answer: 'Pay and leave',
    toast: 'Payment successful',
    isPaid: true,
  },
  {
    method: 'WeChat Pay',
    app: 'WeChat',
    answer: 'Pay and leave',
    toast: 'Payment successful',
    isPaid: true,
  },
  { method: 'Alipay', app: 'Alipay', answer: 'Cancel', toast: 'Payment cancelled', isPaid: false },
  {
    method: 'WeChat Pay',
    app: 'WeChat',
    answer: 'Payment fails',
    toast: 'Payment failed',
    isPaid: false,
  },
]) {
  journey(`${method}, and there "${answer}"`, async ({ page }) => {
    await choose(page, method);
    await payButton(page).click();
    await page
      .getByRole('dialog', { name: app })
      .getByRole('button', { name: answer, exact: true })
      .click();
    await expect(page.getByText(toast, { exact: true })).toBeVisible();
    if (isPaid) {
      await expect(payButton(page)).toBeHidden();
      await expect(page.getByRole('heading', { name: 'Waiting for production' })).toBeVisible();
      expect(await statesOf(page)).toEqual(['paid']);
    } else {
      // The sheet is still open, for another try.
      await payButton(page).click();
      await button(page, 'Pay').click();
      await expect(page.getByText('Payment successful')).toBeVisible();
      expect(await statesOf(page)).toEqual(['closed', 'paid']);
    }
  });
}

journey(
  'whoever comes back early and pays after all is not asked again',
  async ({ page, backend }) => {
    await backend.seed({ orders: { learnsAfter: 60_000 } });
    await payButton(page).click();
    await button(page, 'Pay and leave').click();
    await expect(
      page.getByText('Confirming payment result. Pull down to refresh later.'),
    ).toBeVisible({
      timeout: 12_000,
    });
    await expect(payButton(page)).toBeHidden();
    // The shop has not heard of the payment yet, but asks before it takes another.
    await page.getByRole('button', { name: /^Pay \d/ }).click();
    await choose(page, 'WeChat Pay');
    backend.expectRefusal('POST /orders/:id/pay');
    await payButton(page).click();
    await expect(page.getByText('Order confirmed', { exact: true })).toBeVisible();
    await expect(page.getByRole('heading', { name: 'Waiting for production' })).toBeVisible();
    expect(await statesOf(page)).toEqual(['paid']);
  },
);

journey(
  'a status that cannot be read does not bring the pay button back',
  async ({ page, backend }) => {
    await payButton(page).click();
    await backend.failNext('GET /orders/:id/status', 429);
    await button(page, 'Pay').click();
    await expect(page.getByText('Too many requests. Please try again later.')).toBeVisible();
    await expect(payButton(page)).toBeHidden();
    await expect(page.getByRole('heading', { name: 'Waiting for production' })).toBeVisible();
  },
);

journey('an older server tells of the payment at another address', async ({ page, backend }) => {
  await backend.seed({ orders: { hasStatusRoute: false } });
  backend.expectRefusal('GET /orders/:id/status');
  await payButton(page).click();
  await button(page, 'Pay').click();
  await expect(page.getByText('Payment successful')).toBeVisible();
});

journey('an attempt whose answer was lost goes on with the same key', async ({ page, backend }) => {
  await backend.loseNextAnswer('POST /orders/:id/pay');
  await payButton(page).click();
  await expect(payButton(page)).toBeEnabled();
  await payButton(page).click();
  await button(page, 'Pay').click();
  await expect(page.getByText('Payment successful')).toBeVisible();
  expect(await statesOf(page)).toEqual(['paid']);
  const keys = (await backend.calls('POST /orders/:id/pay')).map((call) => call.idempotencyKey);
  expect(new Set(keys).size).toBe(1);
});

journey('a second choice opens one payment app, not two', async ({ page, backend }) => {
  const answer = await backend.holdNext('POST /orders/:id/pay');
  await payButton(page).click();
  await page.getByTestId('payment-modal-close').click();
  await page.getByRole('button', { name: /^Pay \d/ }).click();
  await choose(page, 'WeChat Pay');
  await payButton(page).click();
  await expect(page.getByRole('dialog', { name: 'WeChat' })).toBeVisible();
  await answer();
  await page.waitForTimeout(500);
  await expect(page.getByRole('dialog', { name: 'Alipay' })).toBeHidden();
});

journey(
  'an order whose time is over says so, and can be bought again',
  async ({ page, backend }) => {
    await backend.moveClock(31 * 60_000);
    backend.expectRefusal('POST /orders/:id/pay');
    await payButton(page).click();
    await expect(page.getByText('The time to pay is over. Please order again.')).toBeVisible();
    await expect(button(page, 'Buy again')).toBeVisible();
    expect(await payOrders(page)).toEqual([]);
  },
);

journey('WeChat that does not open is named with a code', async ({ page, device }) => {
  await device.set('wechat.opens', false);
  await choose(page, 'WeChat Pay');
  await payButton(page).click();
  await expect(page.getByText(/\(WXP-TIMEOUT\)/)).toBeVisible({ timeout: 12_000 });
  await expect(payButton(page)).toBeEnabled();
});
