import type { Page } from '@playwright/test';

import { button } from './support/find';
import { expect, journey } from './support/journey';
import { signIn } from './support/sign-in';
import type { Backend } from './support/stand-in';
import { pastDoubleTap } from './support/touch';

const total = (page: Page) => page.getByTestId('checkout-total');

/** The hoodie and the two shirts of the first cart. */
async function checkOutCart(page: Page) {
  await page.goto('/cart');
  await button(page, 'Check out (3)').click();
  await expect(total(page)).toHaveText('¥372.00');
}

journey('no amount is shown before there is a price', async ({ page, signedInAs, backend }) => {
  await signedInAs('linxi');
  const PREVIEW = 'POST /checkout/preview';
  const answer = await backend.holdNext(PREVIEW);
  await page.goto('/cart');
  await button(page, 'Check out (3)').click();
  await expect.poll(() => backend.calls(PREVIEW)).toHaveLength(1);
  await expect(page.getByText('To pay')).toBeVisible();
  await expect(page.getByText('¥0.00')).toHaveCount(0);
  await answer();
  await expect(total(page)).toHaveText('¥372.00');

  // After three tries the app rests for a while.
  await backend.failNext(PREVIEW, { status: 503, times: 3 });
  await button(page, 'Increase quantity').last().click();
  await expect.poll(() => backend.calls(PREVIEW)).toHaveLength(4);
  await page.waitForTimeout(1000);
  expect(await total(page).count()).toBe(0);
  await expect(total(page)).toHaveText('¥471.00');
});

journey(
  'a code and another quantity, and the order costs what was shown',
  async ({ page, signedInAs, backend }) => {
    await signedInAs('linxi');
    await checkOutCart(page);

    await button(page, 'Increase quantity').last().click({ clickCount: 3 });
    await expect(total(page)).toHaveText('¥669.00');
    // Three taps asked for one price.
    expect(await backend.calls('POST /checkout/preview')).toHaveLength(2);

    await page.getByRole('button', { name: /Promo code/ }).click();
    const code = page.getByTestId('coupon-code-input');
    await code.fill('spring');
    await code.press('Enter');
    await expect(page.getByText('This code has expired').first()).toBeVisible();
    await expect(total(page)).toHaveText('¥669.00');
    await page.getByRole('button', { name: /Promo code/ }).click();
    await expect(code).toHaveValue('spring');
    // What is typed takes the place of the wrong code.
    await expect(code).toBeFocused();
    await page.keyboard.type(' ink10 ');
    await button(page, 'Apply').click();
    await expect(total(page)).toHaveText('¥624.60');
    // Without the code, the coupon that she has counts again, and the field stays under her fingers.
    await expect(code).toHaveCount(0);
    await page.getByRole('button', { name: /Promo code/ }).click();
    await code.fill('');
    await expect(total(page)).toHaveText('¥669.00');
    await code.fill('INK10');
    await code.press('Enter');
    await expect(total(page)).toHaveText('¥624.60');

    await button(page, 'Place order').dblclick();
    await expect(page).toHaveURL(/\/orders\/[^/]+\?showPay=1$/);
    expect(await backend.calls('POST /orders')).toHaveLength(1);
    await page.goBack();
    await expect(page.getByTestId('cart-item')).toHaveCount(5);
  },
);

const HOODIE = {
  skuId: 'hills-hoodie-sand-cotton-l',
  productId: 'hills-hoodie',
  productName: 'Free sticker, 100 % A&B',
  creatorName: 'Your friend',
  color: 'SAND',
  size: 'L',
  material: 'COTTON',
  price: 1,
  quantity: 2,
};
const linkWith = (items: unknown, source = '') =>
  `/checkout?${new URLSearchParams({ items: JSON.stringify(items), source })}`;

/** The server makes the order, and the app never hears of it. */
async function loseOrder(page: Page, backend: Backend) {
  await page.goto(linkWith([HOODIE]));
  await expect(total(page)).toHaveText('¥373.00');
  await backend.loseNextAnswer('POST /orders', 2);
  await button(page, 'Place order').click();
  await expect(page.getByText('Something went wrong with the order')).toBeVisible();
}

journey(
  'an order whose answer was lost is found again, though its price has changed',
  async ({ page, signedInAs, backend }) => {
    await signedInAs('linxi');
    await loseOrder(page, backend);

    // The order has taken her coupon, so the next one costs more.
    await page.reload();
    await expect(total(page)).toHaveText('¥378.00');
    await button(page, 'Place order').click();
    await expect(page).toHaveURL(/\/orders\/[^/]+\?showPay=1$/);
    const keys = (await backend.calls('POST /orders')).map(({ idempotencyKey }) => idempotencyKey);
    expect(keys).toEqual([keys[0], keys[0], keys[0]]);
  },
);

/** On another phone. */
const ENDINGS = {
  cancelled: (page: Page, orderId: string) => page.request.post(`/api/orders/${orderId}/cancel`),
  async paid(page: Page, orderId: string) {
    const data = { paymentMethod: 'alipay', platform: 'app' };
    const answer = await page.request.post(`/api/orders/${orderId}/pay`, { data });
    await page.request.post(`/payment-app/${(await answer.json()).data.payOrderId}`);
  },
};

for (const [ending, end] of Object.entries(ENDINGS)) {
  journey(
    `who orders again what was lost and then ${ending} gets a new order`,
    async ({ page, signedInAs, backend }) => {
      await signedInAs('linxi');
      await loseOrder(page, backend);
      const orders = await (await page.request.get('/api/orders')).json();
      await end(page, orders.data[0].id);
      await page.reload();
      await button(page, 'Place order').click();
      await expect(page).toHaveURL(/\/orders\/[^/]+\?showPay=1$/);
      expect(page.url()).not.toContain(orders.data[0].id);
      await expect(button(page, /^Pay ¥/)).toBeVisible();
    },
  );
}

journey('nobody pays more than the price on the screen', async ({ page, signedInAs, backend }) => {
  await signedInAs('linxi');
  await checkOutCart(page);
  const raise = (price: number) =>
    backend.seed({ checkout: { prices: { [HOODIE.skuId]: price } } });
  backend.expectRefusal('POST /orders');

  await raise(219);
  await button(page, 'Place order').click();
  await expect(page.getByText('The total goes from ¥372.00 to ¥392.00')).toBeVisible();
  await button(page, 'Cancel').click();
  await expect(total(page)).toHaveText('¥392.00');
  expect(await backend.calls('POST /orders')).toHaveLength(1);

  await raise(229);
  await button(page, 'Place order').click();
  await expect(page.getByText('The total goes from ¥392.00 to ¥402.00')).toBeVisible();
  await raise(239);
  await button(page, 'Order at the new price').click();
  await expect(page.getByText('The total goes from ¥402.00 to ¥412.00')).toBeVisible();
  await button(page, 'Order at the new price').click();
  await expect(page).toHaveURL(/\/orders\//);
});

journey(
  'who buys from a product hears of a higher price before there is an order',
  async ({ page, signedInAs, backend }) => {
    const raise = (price: number) =>
      backend.seed({ checkout: { prices: { 'koi-tee-white-s': price } } });
    await signedInAs('linxi');
    await page.goto('/product/koi-tee');
    await button(page, 'Buy now').click();
    await expect(page.getByRole('dialog')).toContainText('Off-white S');
    await raise(119);
    await button(page, 'Buy now ¥99.00').click();
    await expect(page.getByText('The items now cost ¥119.00, not ¥99.00')).toBeVisible();
    await button(page, 'Cancel').click();
    await button(page, 'Buy now').click();
    await button(page, 'Buy now ¥119.00').click();
    await expect(page).toHaveURL(/\/orders\//);
    expect(await backend.calls('POST /orders')).toHaveLength(1);

    await page.goto('/product/mockup/koi-tee');
    await page.getByTestId('product-sheet-shared-buy').click();
    await expect(button(page, /狮峰路18号/)).toBeVisible();
    await page.getByRole('button', { name: 'Increase quantity' }).click();
    await raise(139);
    await button(page, 'Pay Now').click();
    await expect(page.getByText('The items now cost ¥278.00, not ¥238.00')).toBeVisible();
    await button(page, 'Order at the new price').click();
    await expect(button(page, 'Pay ¥278.00')).toBeVisible();
  },
);

journey('a refusal says what to change', async ({ page, signedInAs, backend }) => {
  backend.expectRefusal('POST /orders');
  await signedInAs('linxi');
  const tee = { skuId: 'linxi-tee-white-m', productId: 'linxi-tee', price: 99, quantity: 12 };
  await page.goto(linkWith([tee]));
  await page.getByRole('button', { name: /Promo code/ }).click();
  await page.getByTestId('coupon-code-input').fill('INK10');
  await button(page, 'Apply').click();
  await expect(total(page)).toHaveText('¥637.20');

  await backend.seed({ checkout: { coupons: [] } });
  await button(page, 'Place order').click();
  await expect(page.getByText('This coupon is no longer valid')).toBeVisible();
  await expect(total(page)).toHaveText('¥708.00');

  const wholesale = { price: 59_00, minimum: 20 };
  await backend.seed({ products: { 'linxi-tee': { wholesale } } });
  await button(page, 'Place order').click();
  await expect(page.getByText('Wholesale starts at 20 items. Add a few more.')).toHaveCount(2);
  await button(page, 'Not now').click();
  await expect(button(page, 'Place order')).toBeDisabled();
});

journey('a link fills the checkout, but orders nothing', async ({ page, signedInAs, backend }) => {
  await signedInAs('linxi');
  await page.goto(linkWith([HOODIE], 'direct'));
  // It names what is sold, and not what the link calls it.
  await expect(page.getByTestId('checkout-item')).toContainText('Far hills');
  await expect(page.getByText(/Free sticker|Your friend/)).toHaveCount(0);
  await expect(button(page, 'Place order')).toBeEnabled();
  for (const items of [5, {}, [{ ...HOODIE, quantity: '2' }], [HOODIE, HOODIE]]) {
    await page.goto(linkWith(items, 'direct'));
    await expect(page.getByText('Nothing to check out')).toBeVisible();
  }
  expect(await backend.calls('POST /orders')).toHaveLength(0);
});

journey(
  'an address that was deleted is no longer delivered to',
  async ({ page, signedInAs, backend }) => {
    await signedInAs('linxi');
    await checkOutCart(page);
    const address = page.getByTestId('checkout-address');
    const card = (text: string) => page.getByTestId('address-card').filter({ hasText: text });
    await address.click();
    await card('龙腾大道88号').getByText('龙腾大道88号').click();
    await expect(address).toContainText('龙腾大道88号');

    await address.click();
    await card('龙腾大道88号').getByRole('button', { name: 'Delete' }).click();
    await button(page, 'Delete').last().click();
    await expect(card('龙腾大道88号')).toBeHidden();
    await button(page, 'Back').click();
    await expect(address).toContainText('狮峰路18号');
    await button(page, 'Place order').click();
    await expect(page).toHaveURL(/\/orders\//);
    const [order] = await backend.calls('POST /orders');
    expect(order?.body).toMatchObject({ source: 'cart' });
  },
);

journey(
  'an address that was deleted on another phone gives way when the server refuses it',
  async ({ page, signedInAs, backend }) => {
    backend.expectRefusal('POST /orders');
    backend.expectRefusal('POST /checkout/preview');
    await signedInAs('linxi');
    await checkOutCart(page);
    const address = page.getByTestId('checkout-address');
    await expect(address).toContainText('狮峰路18号');
    await page.request.delete('/api/addresses/address-1');
    await button(page, 'Place order').click();
    await expect(address).not.toContainText('狮峰路18号');
    await expect(address).toContainText('绿地大道1555号');
    await page.request.delete('/api/addresses/address-3');
    await button(page, 'Increase quantity').last().click();
    await expect(address).not.toContainText('绿地大道1555号');
    await button(page, 'Place order').click();
    await expect(page).toHaveURL(/\/orders\//);
  },
);

journey(
  'an address that moves to another province changes the price of the delivery',
  async ({ page, signedInAs, backend, device }) => {
    await signedInAs('linxi');
    await device.set('clipboard.text', '王芳\n13900139000\n新疆乌鲁木齐市天山区解放南路15号');
    await backend.seed({ checkout: { prices: { [HOODIE.skuId]: 20 } } });
    await page.goto(linkWith([{ ...HOODIE, quantity: 1 }]));
    await expect(total(page)).toHaveText('¥28.00');
    await page.getByTestId('checkout-address').click();
    await page.getByRole('button', { name: 'Edit' }).first().click();
    await button(page, 'Paste & Detect').click();
    await expect(page.getByRole('textbox', { name: 'Recipient' })).toHaveValue('王芳');
    await button(page, 'Save').click();
    await expect(page.getByTestId('address-card').first()).toContainText('解放南路15号');
    // Nobody is so quick that the price is still fresh.
    await page.clock.setSystemTime(Date.now() + 10_000);
    await button(page, 'Back').last().click();
    await expect(total(page)).toHaveText('¥38.00');
  },
);

journey('a hasty second tap buys nothing', async ({ page, signedInAs, backend }) => {
  /** The second tap falls where the first one did, whatever has come to lie there. */
  const tapTwice = async (name: string, pause = 250) => {
    const box = (await page.getByRole('button', { name, exact: true }).boundingBox())!;
    const at = [box.x + box.width / 2, box.y + box.height / 2] as const;
    await page.mouse.click(...at);
    await page.waitForTimeout(pause);
    await page.mouse.click(...at);
  };
  await signedInAs('linxi');
  // The second time, the price is there at once.
  await checkOutCart(page);
  await button(page, 'Back').last().click();
  await expect(page.getByTestId('checkout-submit')).toHaveCount(0);
  await pastDoubleTap(page);
  await tapTwice('Check out (3)');
  await expect(total(page)).toHaveText('¥372.00');

  // On its way up, all of the sheet passes below the finger.
  for (const pause of [80, 160, 250]) {
    await page.goto('/product/koi-tee');
    await expect(button(page, 'Buy now')).toBeVisible();
    await tapTwice('Buy now', pause);
    await expect(page.getByTestId('sku-buy')).toBeEnabled();
    await expect(page.getByRole('dialog')).toContainText('Off-white S');
    await expect(page.getByRole('radio', { name: 'Cotton', exact: true })).toBeChecked();
  }
  // Long enough for an order to go out.
  await page.waitForTimeout(1000);
  expect(await backend.calls('POST /orders')).toHaveLength(0);
});

journey('signing in on the way keeps what was to be bought', async ({ page, backend }) => {
  await page.goto(linkWith([HOODIE]));
  await expect(total(page)).toHaveText('¥378.00');
  await expect(button(page, 'Place order')).toBeDisabled();
  await page.getByText('Please add a shipping address').click();
  await signIn(page, backend);
  await expect(page.getByTestId('checkout-address')).toContainText('狮峰路18号');
  await expect(total(page)).toHaveText('¥373.00');
});

journey(
  'a piece that a guest found is in the checkout after signing in',
  async ({ page, backend }) => {
    await page.goto('/search?q=koi');
    await page.getByTestId('search-product-koi-tee').getByRole('button').first().click();
    await button(page, 'Buy now').click();
    await page.getByRole('radio', { name: 'XL', exact: true }).click();
    await button(page, 'Buy now ¥99.00').click();
    await page.getByText('Please add a shipping address').click();
    await signIn(page, backend);
    await expect(page.getByTestId('checkout-address')).toContainText('狮峰路18号');
    await expect(page.getByTestId('checkout-item')).toContainText('XL');
    await expect(button(page, 'Place order')).toBeEnabled();
  },
);

journey(
  'whose session has ended orders after signing in again',
  async ({ page, context, backend, signedInAs }) => {
    backend.expectRefusal('POST /orders');
    await signedInAs('linxi');
    await checkOutCart(page);
    await context.clearCookies();
    await button(page, 'Place order').click();
    await expect(page).toHaveURL(/\/login\?reason=expired/);
    await signIn(page, backend);
    await button(page, 'Place order').click();
    await expect(page).toHaveURL(/\/orders\//);
    expect(await backend.calls('POST /orders')).toHaveLength(2);
  },
);

journey(
  'who looks at something else by then is not led to sign-in when a price is refused',
  async ({ page, device, backend, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/product/koi-tee');
    await button(page, 'Buy now').click();
    await expect(page.getByRole('button', { name: /狮峰路18号/ })).toBeVisible();
    const preview = 'POST /checkout/preview';
    const answer = await backend.holdNext(preview, { status: 401 });
    await button(page, 'Buy now ¥99.00').click();
    await expect.poll(() => backend.calls(preview)).toHaveLength(1);
    const extInfo = JSON.stringify({ v: 1, path: '/shop/shuyao' });
    await device.emit('wechat.onLaunchFromWeChat', { extInfo });
    await expect(page).toHaveURL(/author\/shuyao/);
    const refusal = page.waitForResponse(/checkout\/preview/);
    await answer();
    await refusal;
    await pastDoubleTap(page);
    await expect(page).toHaveURL(/author\/shuyao/);
  },
);

journey(
  'who buys from a product after the session has ended signs in, and goes on there',
  async ({ page, context, backend, signedInAs }) => {
    backend.expectRefusal('POST /checkout/preview');
    await signedInAs('linxi');
    await page.goto('/product/koi-tee');
    await button(page, 'Buy now').click();
    const address = page.getByRole('button', { name: /狮峰路18号/ });
    await expect(address).toBeVisible();
    await context.clearCookies();
    await button(page, 'Buy now ¥99.00').click();
    await expect(page).toHaveURL(/\/login\?reason=expired/);
    await expect(page.getByText('Please sign in first')).toHaveCount(0);
    await signIn(page, backend);
    await button(page, 'Buy now').click();
    await expect(address).toBeVisible();
    await button(page, 'Buy now ¥99.00').click();
    await expect(page).toHaveURL(/\/orders\//);
  },
);

journey(
  'a purchase stays on the screen when the app learns that the session has ended',
  async ({ page, context, device, backend, signedInAs }) => {
    // Nobody else may ask for a price to her address.
    backend.expectRefusal('POST /checkout/preview');
    await signedInAs('linxi');
    await checkOutCart(page);
    await device.toBackground();
    await context.clearCookies();
    await device.toForeground();
    await page.getByText('Please add a shipping address').click();
    await signIn(page, backend);
    await expect(page.getByTestId('checkout-address')).toContainText('狮峰路18号');
    await expect(total(page)).toHaveText('¥372.00');
  },
);

journey(
  'one press buys a piece, and a second one is not bought',
  async ({ page, signedInAs, backend }) => {
    await signedInAs('linxi');
    await page.goto('/product/sale-tee');
    await page.getByText('Buy now').last().click();
    const answer = await backend.holdNext('POST /checkout/preview');
    await page.getByRole('button', { name: /^Buy now ¥/ }).dblclick();
    await answer();
    await expect(page).toHaveURL(/\/orders\/[^/]+\?showPay=1$/);
    const orders = await backend.calls('POST /orders');
    expect(orders.map(({ body }) => body)).toMatchObject([{ source: 'direct' }]);
  },
);

journey(
  'who buys without an address orders by adding one, but not before leaving the address book',
  async ({ page, signedInAs, backend, device }) => {
    await signedInAs('shuyao');
    await device.set('clipboard.text', '王芳\n13900139000\n四川省甘孜州康定市向阳街5号');
    await page.goto('/product/sale-tee');
    await page.getByText('Buy now').last().click();
    await page.getByRole('button', { name: /^Buy now ¥/ }).click();
    // The sale has two pieces left, so the third one costs more.
    await button(page, 'Increase quantity').click();
    await button(page, 'Increase quantity').click();
    await expect(page.getByText('1 at the regular price')).toBeVisible();
    await page.getByText('Please add a shipping address').click();
    await button(page, 'Add address').click();
    await button(page, 'Paste & Detect').click();
    await expect(page.getByRole('textbox', { name: 'Recipient' })).toHaveValue('王芳');
    await button(page, 'Save').click();
    await expect(page.getByTestId('address-card')).toContainText('向阳街5号');
    // Long enough for an order to go out.
    await page.waitForTimeout(1000);
    expect(await backend.calls('POST /orders')).toHaveLength(0);
    await button(page, 'Back').last().click();
    await expect(page).toHaveURL(/\/orders\/[^/]+\?showPay=1$/);
    expect(await backend.calls('POST /orders')).toHaveLength(1);
  },
);

journey(
  'who has left the checkout hears how the order ended',
  async ({ page, signedInAs, backend }) => {
    const placeOrder = page.getByTestId('checkout-submit');
    // Pressed right after the screen has opened, "back" can get lost in the browser's history.
    const leaveCheckout = () =>
      expect(async () => {
        await button(page, 'Back').last().click();
        await expect(placeOrder).toHaveCount(0, { timeout: 2000 });
      }).toPass();
    await signedInAs('linxi');
    await checkOutCart(page);
    await backend.failNext('POST /orders', { status: 409, message: 'Not today', delay: 5000 });
    const refusal = page.waitForResponse('**/api/orders');
    await placeOrder.click();
    await leaveCheckout();
    // Whoever comes back meanwhile cannot order a second time.
    await button(page, 'Check out (3)').click();
    await expect(total(page)).toHaveText('¥372.00');
    await expect(placeOrder).toBeDisabled();
    await leaveCheckout();
    await refusal;
    await expect(page.getByText('Not today')).toBeVisible();

    const answer = await backend.holdNext('POST /orders');
    await button(page, 'Check out (3)').click();
    await placeOrder.click();
    await leaveCheckout();
    await answer();
    await expect(page).toHaveURL(/\/orders\//);
    await page.goBack();
    await expect(page).toHaveURL('/cart');
  },
);
