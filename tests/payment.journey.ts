import type { Page } from '@playwright/test';

import { seededRandom } from '../backend/art/random';
import { button } from './support/find';
import { expect, journey } from './support/journey';

type PayOrder = {
  id: string;
  key: string;
  method: string;
  state: 'open' | 'closed' | 'paid' | 'returned';
};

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
    await payButton(page).dblclick();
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
      timeout: 20_000,
    });
    await expect(payButton(page)).toBeHidden();
    // The shop has not heard of the payment yet, but asks before it takes another.
    await page.getByRole('button', { name: /^Pay within \d/ }).click();
    await choose(page, 'WeChat Pay');
    backend.expectRefusal('POST /orders/:id/pay');
    await payButton(page).click();
    await expect(page.getByText('Order confirmed', { exact: true })).toBeVisible();
    await expect(page.getByRole('heading', { name: 'Waiting for production' })).toBeVisible();
    expect(await statesOf(page)).toEqual(['paid']);
  },
);

journey(
  'a payment that is made after the return shows at the next one',
  async ({ page, device }) => {
    await payButton(page).click();
    await button(page, 'Back to Parvelo').click();
    await expect(page.getByText(/^Confirming payment result/)).toBeVisible({ timeout: 20_000 });
    await expect(page.getByRole('heading', { name: 'Unpaid' })).toBeVisible();
    // The payment app is still open.
    await device.toBackground();
    const [payOrder] = await payOrders(page);
    await page.request.post(`/payment-app/${payOrder!.id}`);
    await device.toForeground();
    await expect(page.getByRole('heading', { name: 'Waiting for production' })).toBeVisible();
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

journey('a payment that was left does not shut the sheet later', async ({ page, backend }) => {
  await payButton(page).click();
  const answer = await backend.holdNext('GET /orders/:id/status');
  await button(page, 'Back to Parvelo').click();
  await expect(payButton(page)).toHaveText('Confirming the payment');
  await page.getByTestId('payment-modal-close').click();
  await expect(payButton(page)).toBeHidden();
  await page.getByRole('button', { name: /^Pay within \d/ }).click();
  await expect(payButton(page)).toBeEnabled();
  await answer();
  await expect(page.getByText(/^Confirming payment result/)).toBeVisible();
  await page.waitForTimeout(500);
  await expect(payButton(page)).toBeEnabled();
});

journey(
  'who signs in on this phone meanwhile hears nothing of the payment',
  async ({ page, backend, device, signedInAs }) => {
    backend.expectRefusal('GET /orders/*');
    await payButton(page).click();
    const answer = await backend.holdNext('GET /orders/:id/status');
    await button(page, 'Back to Parvelo').click();
    await expect(payButton(page)).toHaveText('Confirming the payment');
    await page.getByTestId('payment-modal-close').click();
    // Sooner, the app would not ask again who is signed in.
    await page.waitForTimeout(6000);
    await device.toBackground();
    await signedInAs('linxi');
    await device.toForeground();
    await expect(page.getByText('This is gone or never existed')).toHaveCount(1);
    await answer();
    await page.waitForTimeout(1000);
    await expect(page.getByText(/^Confirming payment result/)).toHaveCount(0);
  },
);

journey(
  'a sheet that was opened again closes when it turns out to be paid',
  async ({ page, backend }) => {
    await page.goto('/orders');
    const openSheet = page.getByRole('button', { name: /^Pay within \d/ }).first();
    await openSheet.click();
    await payButton(page).click();
    const answer = await backend.holdNext('GET /orders/:id/status');
    await button(page, 'Pay').click();
    await expect(payButton(page)).toHaveText('Confirming the payment');
    await page.getByTestId('payment-modal-close').click();
    await expect(payButton(page)).toBeHidden();
    await openSheet.click();
    await expect(payButton(page)).toBeEnabled();
    await answer();
    await expect(page.getByText('Payment successful')).toBeVisible();
    await expect(payButton(page)).toBeHidden();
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
  await backend.loseNextAnswer('POST /orders/:id/pay', 2);
  await payButton(page).click();
  await expect(payButton(page)).toBeEnabled();
  await expect(page.getByText('Network error. Please check your connection.')).toBeVisible();
  await payButton(page).click();
  await button(page, 'Pay').click();
  await expect(page.getByText('Payment successful')).toBeVisible();
  expect(await statesOf(page)).toEqual(['paid']);
  const keys = (await backend.calls('POST /orders/:id/pay')).map((call) => call.idempotencyKey);
  expect(new Set(keys).size).toBe(1);
});

journey(
  'a second choice waits for the first, and opens the only payment app',
  async ({ page, backend }) => {
    const answer = await backend.holdNext('POST /orders/:id/pay');
    await payButton(page).click();
    await page.getByTestId('payment-modal-close').click();
    await page.getByRole('button', { name: /^Pay within \d/ }).click();
    await choose(page, 'WeChat Pay');
    await payButton(page).click();
    await page.waitForTimeout(500);
    await answer();
    await expect(page.getByRole('dialog', { name: 'WeChat' })).toContainText('¥');
    await expect(page.getByRole('dialog', { name: 'Alipay' })).toBeHidden();
    await button(page, 'Pay').click();
    await expect(page.getByText('Payment successful')).toBeVisible();
    expect(await statesOf(page)).toEqual(['closed', 'paid']);
  },
);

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

journey('money that comes too late goes back, and is no success', async ({ page, backend }) => {
  await payButton(page).click();
  await expect(button(page, 'Pay')).toBeVisible();
  await backend.moveClock(31 * 60_000);
  await button(page, 'Pay').click();
  // As a toast, and below the status.
  await expect(page.getByText('The money has been returned')).toHaveCount(2);
  await expect(page.getByText('Payment successful')).toHaveCount(0);
});

journey('a phone whose clock says that it is too late can still pay', async ({ page }) => {
  const timeLeft = page.getByTestId('payment-modal').getByText(/^Pay within (30:00|29:\d\d)$/);
  await expect(timeLeft).toBeVisible();
  await page.clock.setSystemTime(Date.now() + 31 * 60_000);
  await expect(page.getByText(/^Pay within/)).toHaveCount(0);
  await payButton(page).click();
  await button(page, 'Pay').click();
  await expect(page.getByText('Payment successful')).toBeVisible();
});

journey('WeChat that does not open is named with a code', async ({ page, device }) => {
  await device.set('wechat.opens', false);
  await choose(page, 'WeChat Pay');
  await payButton(page).click();
  await expect(page.getByText(/\(WXP-TIMEOUT\)/)).toBeVisible({ timeout: 20_000 });
  await expect(payButton(page)).toBeEnabled();
});

journey('two phones cannot pay one order', async ({ page, backend }) => {
  const other = await page.context().newPage();
  await other.goto(new URL(page.url()).pathname);
  await payButton(page).click();
  await expect(page.getByRole('dialog', { name: 'Alipay' })).toContainText('¥');
  await other.getByRole('button', { name: /^Pay within \d/ }).click();
  await payButton(other).click();
  await button(other, 'Pay').click();
  await expect(other.getByText('Payment successful')).toBeVisible();

  backend.expectRefusal('POST /payment-app/:id');
  // The browser draws little in a page behind another.
  await page.bringToFront();
  await button(page, 'Pay').click();
  await expect(page.getByText('Payment failed')).toBeVisible();
  await expect(payButton(page)).toBeHidden();
  await expect(page.getByRole('heading', { name: 'Waiting for production' })).toBeVisible();
  expect(await statesOf(page)).toEqual(['closed', 'paid']);
});

journey(
  'whatever the buyer and the network do, the order is paid once',
  async ({ page, backend }) => {
    journey.setTimeout(120_000);
    const random = seededRandom('payments 1');
    backend.expectRefusal('POST /orders/:id/pay');
    const ANSWERS = [
      'Pay and leave',
      'Cancel',
      'Payment fails',
      'Back to Parvelo',
      'Cancel',
      'Pay',
    ];
    await backend.seed({ orders: { learnsAfter: 60_000 } });
    await expect(payButton(page)).toBeVisible();

    for (let step = 0; step < 14; step += 1) {
      if (!(await payButton(page).isVisible())) {
        const open = page.getByRole('button', { name: /^Pay within \d/ });
        if (!(await open.isVisible())) break;
        await open.click();
      }
      await choose(page, random.pick(['Alipay', 'WeChat Pay']));
      const fault = random.pick(['none', 'none', 'lost', 'refused']);
      if (fault === 'lost') await backend.loseNextAnswer('POST /orders/:id/pay', 2);
      if (fault === 'refused') await backend.failNext('POST /orders/:id/pay', 503);
      // The sheet closes by itself once the last payment has been looked for in vain.
      const failure = await payButton(page)
        .click({ timeout: 5000 })
        .catch((error: unknown) => error);
      if (failure) continue;
      const app = page.getByRole('dialog', { name: /^(Alipay|WeChat)$/ });
      if (random.next() < 0.3)
        await page
          .getByTestId('payment-modal-close')
          .click({ timeout: 300 })
          .catch(() => {});
      await app.waitFor({ timeout: 1000 }).catch(() => {});
      if (await app.isVisible()) {
        await app
          .getByRole('button', { name: random.pick(ANSWERS), exact: true })
          .or(app.getByRole('button').first())
          .first()
          .click();
      }
      // An impatient buyer closes the sheet while the payment is confirmed.
      await page.waitForTimeout(400);
      if (
        await payButton(page)
          .isDisabled({ timeout: 100 })
          .catch(() => false)
      ) {
        await page.getByTestId('payment-modal-close').click();
        await page.waitForTimeout(2600);
      }
    }
    const states = await statesOf(page);
    expect(states.filter((state) => state === 'paid' || state === 'returned')).toEqual(['paid']);
    await backend.moveClock(61_000);
    await page.reload();
    await expect(
      page.getByRole('heading', { name: /Waiting for production|Processing/ }),
    ).toBeVisible();
  },
);

journey('whoever has to sign in again finds no sheet over it', async ({ page, backend }) => {
  await backend.failNext('POST /orders/:id/pay', 401);
  await payButton(page).click();
  await expect(page).toHaveURL(/\/login\?.*reason=expired/);
  await expect(payButton(page)).toBeHidden();
});
