/*
 * Covers the life of an order on the list and detail screens: loading, searching, filtering,
 * paying, cancelling and receiving. Most journeys sign somebody in, some seed orders, and then
 * they act on the screen while the backend loses, holds or refuses chosen answers. Those
 * arrangements count for requests still to come, so they have to stand before the click that sends
 * one. Where the screen alone cannot prove the result, the requests that reached the backend are
 * counted.
 */
import type { Page } from '@playwright/test';

import { button } from './support/find';
import { expect, journey } from './support/journey';
import { signIn } from './support/sign-in';

/**
 * Finds the cards within one tab, since an order can stand in more than one list and a search over
 * the page could count it twice.
 */
const cards = (page: Page, list = 'all') =>
  page.getByTestId(`orders-list-${list}`).getByTestId(/^order-card-/);

journey('a cancelled order leaves its tab and the count', async ({ page, backend, signedInAs }) => {
  await signedInAs('shuyao');
  await backend.seed({ orders: { of: { shuyao: [{}, { minutesAgo: 5 }] } } });
  await page.goto('/orders?initialTab=pending');
  await expect(cards(page, 'pending')).toHaveCount(2);
  await expect(page.getByTestId('order-status-badge-pending')).toHaveText('2');

  // The server cancels it, but the app does not hear of that.
  await backend.loseNextAnswer('POST /orders/:id/cancel');
  await cards(page, 'pending').first().getByRole('button', { name: 'Cancel order' }).click();
  await button(page, 'Yes, cancel').dblclick();
  await expect(page.getByText('Order cancelled')).toBeVisible();
  await expect(cards(page, 'pending')).toHaveCount(1);
  await expect(page.getByTestId('order-status-badge-pending')).toHaveText('1');
  // The double click must lead to a single request. As its answer was lost, the success shown
  // above cannot come from that answer.
  expect(await backend.calls('POST /orders/:id/cancel')).toHaveLength(1);
});

journey('who cancels once more reads that it has worked', async ({ page, backend, signedInAs }) => {
  await signedInAs('shuyao');
  await backend.seed({ orders: { of: { shuyao: [{}] } } });
  await page.goto('/orders');
  await expect(cards(page)).toHaveCount(1);
  // Used twice on the same card. The second use works because the failed reloads leave the list
  // with an order that still offers to be cancelled.
  const cancel = async () => {
    await cards(page).getByRole('button', { name: 'Cancel order' }).click();
    await button(page, 'Yes, cancel').click();
  };
  await backend.loseNextAnswer('POST /orders/:id/cancel');
  // Nor can it look, and the list stays as it was.
  for (const route of ['GET /orders/stats', 'GET /orders'])
    await backend.failNext(route, { status: 503, times: 99 });
  // Fails just once, unlike the two lists. The first attempt therefore cannot find out what became
  // of the order, while a look after the second one gets an answer.
  await backend.failNext('GET /orders/:id', 503);
  await cancel();
  await expect(page.getByText("Couldn't cancel the order. Please try again.")).toBeVisible();
  // The first request did cancel the order, so the server refuses the second. The app must still
  // report success, because the order is in the state that was wanted.
  backend.expectRefusal('POST /orders/:id/cancel');
  await cancel();
  await expect(page.getByText('Order cancelled')).toBeVisible();
});

journey(
  'an order that was paid elsewhere is not cancelled',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('shuyao');
    await backend.seed({ orders: { of: { shuyao: [{}] } } });
    await page.goto('/orders');
    // The list has to show the order as unpaid before the payment goes through behind its back.
    // Otherwise it might load the paid order and offer nothing to cancel.
    await expect(cards(page).getByText('Unpaid')).toBeVisible();
    const { data } = await (await page.request.get('/api/orders')).json();
    const path = `/api/orders/${data[0].id}/pay`;
    const pay = await page.request.post(path, {
      data: { paymentMethod: 'alipay', platform: 'app' },
    });
    await page.request.post(`/payment-app/${(await pay.json()).data.payOrderId}`);

    await cards(page).getByRole('button', { name: 'Cancel order' }).click();
    backend.expectRefusal('POST /orders/:id/cancel');
    await button(page, 'Yes, cancel').click();
    await expect(page.getByText("This can't be done now. Refresh and try again.")).toBeVisible();
    // After the refusal the card must change without a reload of the page. The match is exact
    // because Paid is also a part of Unpaid.
    await expect(cards(page).getByText('Paid', { exact: true })).toBeVisible();
  },
);

journey(
  'a keyword looks through what is loaded, and further only on demand',
  async ({ page, backend, signedInAs, touch }) => {
    await signedInAs('linxi');
    await page.goto('/orders');
    await expect(cards(page).first()).toBeVisible();
    // The blank in front and the capitals are on purpose: the search must still find the order
    // with Koi pond.
    await page.getByRole('searchbox').fill(' KOI pond');
    await expect(cards(page)).toHaveCount(1);
    // Counts the requests for the list of all orders. Those for a single tab carry a status in
    // their path and are left out.
    const asked = async () =>
      (await backend.calls('GET /orders')).filter(({ path }) => !path.includes('status=')).length;
    const before = await asked();
    await page.getByRole('searchbox').fill(' no such thing ');
    await expect(page.getByText('No matching orders').first()).toBeVisible();
    // A request that should not come can only be shown by waiting. Without the pause, the count
    // could be taken before a delayed search had been sent.
    await page.waitForTimeout(600);
    expect(await asked()).toBe(before);
    const { x, y } = { x: 180, y: 600 };
    // On a busy machine, a slow drag would count as several.
    await touch.drag({ x, y }, { x, y: y - 100 }, { isQuick: true });
    // Exactly one more request may follow the drag. With before at 1, for example, the count has
    // to reach 2.
    await expect.poll(asked).toBe(before + 1);
  },
);

journey('a filter narrows lists and counts', async ({ page, signedInAs }) => {
  await signedInAs('linxi');
  await page.goto('/orders');
  await expect(page.getByTestId('order-status-badge-pending')).toHaveText('1');
  await button(page, 'Filter').click();
  await button(page, 'Earlier').click();
  await button(page, 'Confirm').click();
  await expect(page.getByText('No orders here').first()).toBeVisible();
  await expect(page.getByTestId('order-status-badge-pending')).toBeHidden();
  await button(page, 'Filter').click();
  await button(page, 'Reset').click();
  await expect(cards(page).first()).toBeVisible();
});

journey('dates are turned on wheels', async ({ page, backend, signedInAs, touch }) => {
  await signedInAs('linxi');
  await page.goto('/orders');
  await button(page, 'Filter').click();
  await button(page, 'Start date').click();
  const sheet = page.getByTestId('order-date-picker');
  const year = sheet.getByTestId('date-wheel-year');
  // Until the sheet takes touches.
  await year.click({ trial: true });
  const { x, y, width, height } = (await year.boundingBox())!;
  const middle = { x: x + width / 2, y: y + height / 2 };
  // Pulling the wheel down by 48 pixels from its middle must turn it back by one year, which the
  // start date then shows.
  await touch.drag(middle, { ...middle, y: middle.y + 48 });
  const lastYear = new Date().getFullYear() - 1;
  await expect(sheet.getByRole('button', { name: `Start date, ${lastYear}-` })).toBeVisible();
  await sheet.getByRole('button', { name: 'Confirm' }).click();
  await expect(sheet).toBeHidden();
  await expect(button(page, `Start date, ${lastYear}`)).toBeHidden();
  await button(page, 'Confirm').click();
  // The date must also reach the server. The request follows some time after the click, so the
  // calls are read again until one has a startTime.
  await expect
    .poll(async () =>
      (await backend.calls('GET /orders')).some(({ path }) => path.includes('startTime=')),
    )
    .toBe(true);
});

journey('from the cart to the door', async ({ page, backend, signedInAs }) => {
  await signedInAs('linxi');
  await page.goto('/cart');
  await button(page, 'Check out (3)').click();
  await button(page, 'Place order').click();
  // The first click chooses to pay in the app, the second pays on the screen that follows.
  await page.getByTestId('payment-modal-pay').click();
  await button(page, 'Pay').click();
  await expect(page.getByText('Payment successful')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Waiting for production' })).toBeVisible();

  // Four minutes on the clock of the backend are enough for the parcel to be collected. The page
  // is loaded anew to show it.
  await backend.moveClock(4 * 60_000);
  await page.reload();
  await page.getByText('Details', { exact: true }).click();
  await expect(page.getByText('Collected from the factory')).toBeVisible();
  await button(page, 'Back').click();
  await button(page, 'Confirm receipt').click();
  // The question has a button with the same name as the one that opened it, and the last one
  // belongs to the question.
  await button(page, 'Confirm receipt').last().click();
  await expect(page.getByRole('heading', { name: 'Received' })).toBeVisible();
  await expect(button(page, 'Buy again')).toBeVisible();
  // The cart held things of two shops.
  await button(page, /^View creator .+, .+/).click();
  await expect(page).toHaveURL(/\/gallery\/author\//);
});

journey('orders that do not load are no empty list', async ({ page, backend, signedInAs }) => {
  await signedInAs('linxi');
  await backend.failNext('GET /orders?offset=0', { status: 500, times: 4 });
  await page.goto('/orders');
  // Holding the answer keeps the retry under way long enough to see the disabled button. Once
  // released, it must fill the list.
  const answer = await backend.holdNext('GET /orders?offset=0');
  await page.getByRole('button', { name: 'Retry' }).first().click();
  await expect(button(page, 'Retrying…').first()).toBeDisabled();
  await answer();
  await expect(cards(page).first()).toBeVisible();
});

journey('a pull on one tab makes the others load anew', async ({ page, signedInAs, touch }) => {
  await signedInAs('linxi');
  await page.goto('/orders');
  await expect(cards(page, 'pending')).toHaveCount(1);
  await touch.drag({ x: 180, y: 200 }, { x: 180, y: 600 });
  // The reload has to be over before the order is cancelled. If it were still running, it could
  // learn of the cancellation itself, and the journey would not show that the other tab loads anew
  // when opened.
  await expect(page.getByRole('progressbar').first()).toBeHidden();
  const { data } = await (await page.request.get('/api/orders')).json();
  // Cancels the first order of the answer, which has to be the unpaid one for its tab to become
  // empty.
  await page.request.post(`/api/orders/${data[0].id}/cancel`);
  await page.getByRole('tab', { name: 'Unpaid' }).click();
  await expect(cards(page, 'pending')).toHaveCount(0);
});

journey('a guest is led to sign in, and back to the orders', async ({ page, backend }) => {
  // Without a session both the list and the counts are refused, so each refusal is announced
  // before the page opens.
  backend.expectRefusal('GET /orders');
  backend.expectRefusal('GET /orders/stats');
  await page.goto('/orders');
  await signIn(page, backend);
  await expect(page).toHaveURL('/orders');
  await expect(cards(page).first()).toBeVisible();
});

journey('an order that is slow to load can be left', async ({ page, backend, signedInAs }) => {
  await signedInAs('linxi');
  await page.goto('/orders');
  const answer = await backend.holdNext('GET /orders/:id');
  await cards(page).first().getByRole('button', { name: 'Koi pond' }).click();
  await expect(page).toHaveURL(/\/orders\/order-1$/);
  // Goes back while the order is still loading. The last button is taken because the list below
  // may have one with the same name.
  await button(page, 'Back').last().click();
  await expect(page).toHaveURL(/\/orders$/);
  // Lets the held request finish after the screen has been left, so that it does not stay open.
  await answer();
});

journey(
  'all of a large order can be seen before it ships',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('shuyao');
    // Fourteen lines, each with the default values, make the order longer than the screen.
    const lines = Array.from({ length: 14 }, () => ({}));
    await backend.seed({ orders: { of: { shuyao: [{ lines }] } } });
    const { data } = await (await page.request.get('/api/orders')).json();
    await page.goto(`/orders/logistics/${data[0].id}`);
    const status = page.getByRole('heading', { name: 'Awaiting Payment' });
    await expect(status).toBeInViewport();
    // The wheel scrolls what lies under the pointer, so the pointer has to be over the content
    // first.
    await page.mouse.move(180, 500);
    await page.mouse.wheel(0, 2000);
    await expect(status).not.toBeInViewport();
    await expect(page.getByText('x1').last()).toBeInViewport();
  },
);

journey(
  'two parcels are confirmed, one right after the other',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/orders?initialTab=shipping');
    // Holds the first answer alone. The first parcel stays in the list meanwhile, which is why the
    // second is found at index 1 and not at 0.
    const answer = await backend.holdNext('POST /orders/:id/confirm');
    const question = page.getByText(/^Have you received everything/);
    for (const index of [0, 1]) {
      await button(cards(page, 'shipping').nth(index), 'Confirm receipt').click();
      await expect(question).toBeVisible();
      await button(page, 'Confirm receipt').last().click();
      await expect(question).toBeHidden();
      // Waits until the request of this round has arrived: one after the first parcel, two after
      // the second. The first is thus surely the one held back.
      await expect
        .poll(async () => (await backend.calls('POST /orders/:id/confirm')).length)
        .toBe(index + 1);
    }
    await answer();
    // Both parcels must leave the list, although the first was answered after the second had been
    // sent.
    await expect(cards(page, 'shipping')).toHaveCount(0);
  },
);
