/*
 * Checks that prices, stock and order states stay right on screens that lie below others. The
 * journeys load a screen, open another over it, change something through the app, the backend or a
 * direct request, and then go back to see whether the lower screen has followed. Openings and
 * steps back must match, since goBackTo compares the address after each step. Apart from a few
 * fresh loads with goto, nothing is reloaded, so what a lower screen shows has to be brought up to
 * date by the app itself.
 */
import type { Page } from '@playwright/test';

import type { Device } from './support/device';
import { button } from './support/find';
import { expect, journey } from './support/journey';
import { pastDoubleTap } from './support/touch';

const MINUTE = 60_000;

const heading = (page: Page, name: string) => page.getByRole('heading', { name });
const orderCards = (page: Page) => page.getByTestId('orders-list-all').getByTestId(/^order-card-/);

/** Opens a product over the screen that is open, as a card in a chat does. */
async function openProduct(page: Page, device: Device, id: string): Promise<void> {
  const extInfo = JSON.stringify({ v: 1, path: `/product/${id}` });
  await pastDoubleTap(page);
  await device.emit('wechat.onLaunchFromWeChat', { extInfo });
  await expect(page).toHaveURL(new RegExp(`/product/${id}`));
}
/**
 * Takes one step back and waits until the address is the given one. Unlike the pattern in
 * openProduct, a plain string has to match the whole address, including any query.
 */
async function goBackTo(page: Page, path: string): Promise<void> {
  await pastDoubleTap(page);
  await page.goBack();
  await expect(page).toHaveURL(path);
}

/** On another phone. */
async function payElsewhere(page: Page, orderId: string): Promise<void> {
  const data = { paymentMethod: 'alipay', platform: 'app' };
  const answer = await page.request.post(`/api/orders/${orderId}/pay`, { data });
  await page.request.post(`/payment-app/${(await answer.json()).data.payOrderId}`);
}

journey(
  'a new price, and that a product is withdrawn, shows on all screens of its creator',
  async ({ page, device, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/profile');
    // A locator is looked up anew at each use, so the same constant can check the card again at
    // the end, after the other screens have closed.
    const card = page.getByTestId('product-grid-card-linxi-tee');
    await expect(card).toContainText('¥99');
    await openProduct(page, device, 'linxi-tee');
    await expect(page.getByTestId('product-price')).toContainText('¥99');
    await goBackTo(page, '/profile');

    await button(page, 'My shop').click();
    await button(page, /May in a vase/).click();
    await button(page, /^Price/).click();
    await page.getByRole('textbox').fill('129');
    await button(page, 'Save').click();
    // Waits for the new price on the edit screen before going on, so that the product page is not
    // opened while the change is still being saved.
    await expect(button(page, /^Price ¥129/)).toBeVisible();
    await page.getByRole('switch').first().click();
    await expect(page.getByText('Disabled')).toBeVisible();
    await openProduct(page, device, 'linxi-tee');
    await expect(page.getByTestId('product-price')).toContainText('¥129');
    await expect(button(page, /^Selected Moss/)).toBeVisible();
    await goBackTo(page, '/products/linxi-tee');

    await button(page, 'Change status').click();
    await button(page, 'Take down').click();
    await expect(page.getByText('Status updated')).toBeVisible();
    await openProduct(page, device, 'linxi-tee');
    await expect(page.getByText('No longer for sale')).toBeVisible();
    // Unwinds the history one screen at a time: from the product page to the edit screen, then to
    // the list of the shop, then to the profile where the journey began.
    await goBackTo(page, '/products/linxi-tee');
    await goBackTo(page, '/products/manage');
    await goBackTo(page, '/profile');
    await expect(card).toContainText('¥129');
    await expect(card).not.toContainText('For sale');
  },
);

for (const [path, priceId] of [
  ['/product/koi-tee', 'product-price'],
  ['/product/mockup/koi-tee', 'product-sheet-collapsed-price'],
] as const) {
  // Runs once for each pair of path and test id, because the two pages show the price in different
  // elements.
  journey(
    `${path} shows the price of now after it lay below others for a while`,
    async ({ page, device, backend, signedInAs }) => {
      await signedInAs('linxi');
      await page.goto(path);
      const price = page.getByTestId(priceId);
      await expect(price).toContainText('99');
      await openProduct(page, device, 'sale-tee');
      await expect(page.getByText('2/3', { exact: true })).toBeVisible();
      const skuIds = ['white-s', 'white-m', 'white-l', 'white-xl', 'white-2xl'];
      // Builds one entry for each size, such as koi-tee-white-s: 119, so the expected price does
      // not depend on which of these sizes the page has selected.
      const prices = Object.fromEntries(skuIds.map((sku) => [`koi-tee-${sku}`, 119]));
      await backend.seed({ checkout: { prices } });
      // Two minutes pass at once for the page. Setting the system time fires no timers by itself,
      // so the age of the loaded price is what changes before the step back.
      await page.clock.setSystemTime(Date.now() + 2 * MINUTE);
      await goBackTo(page, path);
      await expect(price).toContainText('119');
    },
  );
}

journey(
  'a coupon that comes with an invite code counts at once',
  async ({ page, device, signedInAs }) => {
    await signedInAs('shuyao');
    await page.goto('/settings');
    await openProduct(page, device, 'koi-tee');
    // This first visit matters: it lets the app load the price without the coupon. The second
    // visit must then show 89 and not the 99 that was seen before.
    await expect(page.getByTestId('product-price')).toContainText('¥99');
    await goBackTo(page, '/settings');
    await button(page, 'Invite code').click();
    await page.getByRole('textbox', { name: 'Enter the invite code' }).fill('MOSS10');
    await button(page, 'Add code').click();
    await button(page, 'Later').click();
    await expect(page).toHaveURL('/settings');
    await openProduct(page, device, 'koi-tee');
    await expect(page.getByTestId('product-price')).toContainText('¥89');
  },
);

journey(
  'what the checkout learns of prices and of withdrawn products, the cart below knows as well',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/cart');
    const total = page.getByTestId('cart-total');
    // Two shirts at 99 and a hoodie at 199 make 397. With the shirt at 150 it is 2 × 150 + 199 =
    // 499, and without the hoodie 300 is left for two pieces.
    await expect(total).toHaveText('¥397.00');
    await backend.seed({ checkout: { prices: { 'koi-tee-white-m': 150 } } });
    await button(page, 'Check out (3)').click();
    await expect(page.getByTestId('price-breakdown')).toContainText('¥499.00');
    await goBackTo(page, '/cart');
    await expect(total).toHaveText('¥499.00');

    await button(page, 'Check out (3)').click();
    // The checkout has to be ready before the hoodie is withdrawn. That way it is the refused
    // order that brings the news, and not the loading of the checkout.
    await expect(button(page, 'Place order')).toBeEnabled();
    await backend.seed({ products: { 'hills-hoodie': { status: 'DELISTED' } } });
    backend.expectRefusal('POST /orders');
    await button(page, 'Place order').click();
    // As a toast, and then as a part of the price.
    await expect(page.getByText('This product is delisted and cannot be bought')).toHaveCount(2);
    await expect(button(page, 'Place order')).toBeDisabled();
    await goBackTo(page, '/cart');
    await expect(total).toHaveText('¥300.00');
    await button(page, 'Check out (2)').click();
    await expect(button(page, 'Place order')).toBeEnabled();
  },
);

journey(
  'messages lead to an order as it is now, and the list below it follows',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('shuyao');
    await backend.seed({ orders: { of: { shuyao: [{}] } } });
    await page.goto('/orders');
    const card = orderCards(page);
    await expect(card.getByText('Unpaid')).toBeVisible();
    // The product name from this answer is searched for on the card below, so it is asked for in
    // the language that the screen uses.
    const headers = { 'Accept-Language': 'en' };
    const [order] = (await (await page.request.get('/api/orders', { headers })).json()).data;
    await payElsewhere(page, order.id);
    await card.getByText(order.items[0].productName).click();
    await expect(heading(page, 'Waiting for production')).toBeVisible();
    await goBackTo(page, '/orders');
    // Needs the exact match, since a loose search for Paid ignores case and would find Unpaid as
    // well.
    await expect(card.getByText('Paid', { exact: true })).toBeVisible();
    await expect(page.getByTestId('order-status-badge-pending')).toBeHidden();

    await page.goto('/messages');
    const inbox = page.getByTestId('inbox-all');
    await inbox.getByRole('button', { name: 'Payment successful' }).click();
    await expect(heading(page, 'Waiting for production')).toBeVisible();
    // Moves the time of the backend on by four minutes, after which the message about the parcel
    // is expected in the inbox that was already loaded.
    await backend.moveClock(4 * MINUTE);
    await goBackTo(page, '/messages');
    await inbox.getByRole('button', { name: 'Your package is on its way' }).click();
    await expect(page.getByText('Collected from the factory')).toBeVisible();
  },
);

journey(
  'a cancelled order gives its piece of a sale back, also on the page that sells it',
  async ({ page, device, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/orders');
    await expect(orderCards(page).first()).toBeVisible();
    await openProduct(page, device, 'sale-tee');
    await expect(page.getByText('2/3', { exact: true })).toBeVisible();
    await button(page, 'Buy now').click();
    await button(page, 'Buy now ¥69.00').click();
    await page.getByTestId('payment-modal-close').click();
    // The order gets its id during the purchase, so the address is kept here for the steps back.
    // The payment was closed without paying, which leaves an order that can still be cancelled.
    const order = new URL(page.url());
    await openProduct(page, device, 'sale-tee');
    await expect(page.getByText('1/3', { exact: true })).toBeVisible();
    await goBackTo(page, order.href);
    await button(page, 'Cancel order').click();
    await button(page, 'Yes, cancel').click();
    await expect(page.getByText('Order cancelled')).toBeVisible();
    await openProduct(page, device, 'sale-tee');
    // The count has gone from 2/3 to 1/3 with the order and must be back at 2/3 now, on a page
    // that was opened twice before.
    await expect(page.getByText('2/3', { exact: true })).toBeVisible();
    await goBackTo(page, order.href);
    await goBackTo(page, '/orders');
    // The newest order stands above those that were there before.
    await expect(orderCards(page).filter({ hasText: 'My tiny coworker' })).toBeInViewport();
  },
);
