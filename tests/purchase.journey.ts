import type { Page } from '@playwright/test';

import { drawMockups } from './support/creation';
import { button } from './support/find';
import { expect, journey } from './support/journey';

const option = (page: Page, name: string) => page.getByRole('radio', { name, exact: true });
const sheet = (page: Page) => page.getByRole('dialog', { name: 'Koi pond heavyweight tee' });
const badge = (page: Page) => page.getByTestId('product-cart-badge');

journey('a size is advised, and the shopper has the last word', async ({ page }) => {
  await page.goto('/product/koi-tee');
  await button(page, 'Enter body measurements').click();
  const height = page.getByRole('slider', { name: 'Height' });
  await height.hover();
  await page.mouse.wheel(83, 0);
  await expect(height).toContainText('175 cm');
  await button(page, 'Reset').click();
  await expect(height).toContainText('165 cm');
  await button(page, 'Confirm').click();
  await expect(page.getByText('Recommended for you: L')).toBeVisible();

  await button(page, 'Buy now').click();
  await expect(option(page, 'L')).toBeChecked();
  await option(page, 'M').click();
  await expect(option(page, 'L ✨')).not.toBeChecked();
  await option(page, 'Linen blend').click();
  await expect(option(page, 'M')).toBeChecked();
  await expect(sheet(page)).toContainText('Off-white M · Linen blend');
  await option(page, 'Charcoal').click();
  await expect(option(page, 'L')).toBeChecked();
  await page.reload();
  await button(page, /165cm 55kg/).click();
  const weight = page.getByRole('slider', { name: 'Weight' });
  await weight.hover();
  await page.mouse.wheel(83, 0);
  await expect(weight).toContainText('65 kg');
  await button(page, 'Confirm').click();
  await expect(page.getByText('Recommended for you: XL')).toBeVisible();
  // The table unfolds down to the size.
  await expect(button(page, 'Collapse')).toBeVisible();
});

journey.describe('in the browser of a phone', () => {
  journey.use({ isMobile: true });

  journey(
    'a guest who wants something sees all of the way to sign in',
    async ({ page, backend }) => {
      backend.expectRefusal('GET /cart');
      backend.expectRefusal('POST /cart/items');
      await page.goto('/product/koi-tee');
      await button(page, 'Add to cart').click();
      await button(page, 'Add to cart').last().click();
      await button(page, 'Sign in with phone').click();
      await button(page, 'Other methods').click();
      // Whatever lay beside the screen would have made the page wider than it.
      expect(await page.evaluate(() => innerWidth)).toBe(390);
    },
  );
});

journey(
  'an order goes out once, to the address that was picked for it',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    const colours = await backend.holdNext('GET /products/koi-tee/colors');
    await page.goto('/product/koi-tee');
    await button(page, 'Buy now').click();
    await button(page, /狮峰路18号/).click();
    await page.getByText('龙腾大道88号').click();
    await expect(button(page, /龙腾大道88号/)).toBeVisible();
    // Nothing is bought before its colour is known.
    await expect(button(page, 'Buy now ¥99.00')).toHaveAttribute('aria-busy', 'true');
    await colours();
    await expect(sheet(page)).toContainText('Off-white S');
    await button(page, 'Buy now ¥99.00').dblclick();
    await expect(page).toHaveURL(/\/orders\/[^/]+\?showPay=1$/);
    await expect(page.getByRole('dialog', { name: 'Pay for order' })).toBeVisible();
    await expect(page.getByText(/^上海市徐汇区龙腾大道88号/)).toBeVisible();
    expect(await backend.calls('POST /orders')).toMatchObject([
      { body: { addressId: 'address-2', items: [{ skuId: 'koi-tee-white-s', quantity: 1 }] } },
    ]);
  },
);

journey(
  "a picture in Discover becomes a piece of one's own, which is ordered",
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/discover');
    await page
      .getByTestId(/^public-post-masonry-card-/)
      .first()
      .click();
    await button(page, 'Customize').click();
    await expect(page.getByTestId('product-pattern-delete')).toBeVisible();
    await drawMockups(page);
    await button(page, 'Create the product').click();
    // All mockups go up first.
    await page.getByTestId('product-sheet-shared-buy').click({ timeout: 60_000 });
    await expect(button(page, /狮峰路18号/)).toBeVisible();
    await button(page, 'Pay Now').click();
    await expect(page).toHaveURL(/\/orders\/[^/]+\?showPay=1$/);
    expect(await backend.calls('POST /orders')).toMatchObject([
      { body: { items: [{ skuId: expect.stringContaining('made-1'), quantity: 1 }] } },
    ]);
  },
);

journey('without an address, the checkout asks for one', async ({ page, backend, signedInAs }) => {
  await signedInAs('shuyao');
  await page.goto('/product/koi-tee');
  await button(page, 'Buy now').click();
  await expect(button(page, 'Add a shipping address')).toBeVisible();
  await button(page, 'Buy now ¥99.00').click();
  await expect(page.getByText('Please add a shipping address')).toBeVisible();
  expect(await backend.calls('POST /orders')).toHaveLength(0);
});

journey(
  'a piece comes into the cart once, and closes only its own sheet',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('shuyao');
    await page.goto('/product/koi-tee');
    await button(page, 'Add to cart').click();
    await backend.failNext('POST /cart/items', { status: 409, code: 'PRODUCT_DELISTED' });
    await button(page, 'Add to cart').last().click();
    await expect(page.getByText("This can't be done now")).toBeVisible();

    const answer = await backend.holdNext('POST /cart/items');
    await button(page, 'Add to cart').last().dblclick();
    await page.keyboard.press('Escape');
    await expect(sheet(page)).toBeHidden();
    await button(page, 'Buy now').click();
    await expect(sheet(page)).toBeVisible();
    await answer();
    await expect(badge(page)).toHaveText('1');
    await expect(sheet(page)).toBeVisible();
  },
);

journey(
  'what a short failure of the network hides is not put into the cart a second time',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('shuyao');
    await page.goto('/product/koi-tee');
    await button(page, 'Add to cart').click();
    await expect(sheet(page)).toContainText('Off-white S');
    await backend.loseTrackOfNext('POST /cart/items', 'GET /cart');
    const add = sheet(page).getByRole('button', { name: 'Add to cart' });
    await add.click();
    await expect(page.getByText('Failed to add to cart')).toBeVisible();
    await add.click();
    await expect(sheet(page)).toBeHidden();
    await expect(badge(page)).toHaveText('1');

    // Whoever presses after that wants another one.
    await button(page, 'Add to cart').click();
    await add.click();
    await expect(sheet(page)).toBeHidden();
    const { data } = await (await page.request.get('/api/cart')).json();
    expect(data.items).toMatchObject([{ quantity: 2 }]);
  },
);

journey(
  'a product that leaves the shop while somebody reads about it is offered no longer',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    for (const control of ['Buy now', 'Add to cart']) {
      await backend.seed({ products: { 'koi-tee': { status: 'LISTED' } } });
      await page.goto('/product/koi-tee');
      await button(page, control).click();
      await expect(sheet(page)).toContainText('Off-white S');
      await backend.seed({ products: { 'koi-tee': { status: 'DELISTED' } } });
      backend.expectRefusal('POST /cart/items');
      await sheet(page).getByRole('button', { name: control }).click();
      await expect(page.getByText('This product is delisted and cannot be bought')).toBeVisible();
      await expect(page.getByText('No longer for sale')).toBeVisible();
      await expect(sheet(page)).toBeHidden();
    }
    expect(await backend.calls('POST /orders')).toHaveLength(0);
  },
);

journey(
  'creators buy many pieces at the price that the server confirms',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/product/linxi-tee');
    await expect(badge(page)).toBeVisible();
    const before = Number(await badge(page).textContent());
    await button(page, /wholesale/).click();
    await expect(button(page, 'Add to cart')).toBeDisabled();

    const more = (size: string) =>
      page.getByLabel(size, { exact: true }).getByRole('button', { name: 'Increase quantity' });
    for (let piece = 0; piece < 6; piece += 1) await more('M').click();
    await option(page, 'Moss').click();
    await expect(page.getByText('6 more for the wholesale price')).toBeVisible();
    await backend.failNext('POST /checkout/preview', { status: 500, times: 3 });
    for (let piece = 0; piece < 6; piece += 1) await more('L').click();
    await button(page, 'Retry wholesale price').click({ timeout: 15_000 });
    await expect(page.getByText('Total ¥708.00')).toBeVisible();

    // The pieces come into the cart, but the app does not hear of it.
    await backend.loseNextAnswer('POST /cart/items/batch');
    await button(page, 'Add to cart').dblclick();
    await expect(badge(page)).toHaveText(String(before + 2));
    await expect(page.getByRole('dialog')).toBeHidden();

    await button(page, /wholesale/).click();
    await expect(option(page, 'Moss, 6')).toBeChecked();
    await button(page, 'Selected items (12)').click();
    await expect(page.getByText('Moss；L')).toBeVisible();
    await button(page, 'Check out').last().click();
    await expect(page.getByTestId('checkout-item')).toHaveCount(2);

    // An address is picked for one purchase, and the next begins with the usual one.
    const address = page.getByTestId('checkout-address');
    await address.click();
    await page.getByText('龙腾大道88号').click();
    await expect(address).toContainText('龙腾大道88号');
    await button(page, 'Back').last().click();
    await button(page, /wholesale/).click();
    await button(page, 'Check out').last().click();
    await expect(address).toContainText('狮峰路18号');
  },
);

journey(
  'anybody else buys many pieces at a discount that grows with them',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/product/linxi-tee');
    await button(page, /wholesale/).click();
    const more = (size: string) =>
      page.getByLabel(size, { exact: true }).getByRole('button', { name: 'Increase quantity' });
    for (let piece = 0; piece < 11; piece += 1) await more('M').click();
    await more('2XL').click();
    await expect(button(page, 'Add to cart')).toBeEnabled();

    // The product changes hands while its sheet is open, and the refusal has it read again.
    await backend.seed({ products: { 'linxi-tee': { ownerId: 'person-qiudaoyu' } } });
    await backend.failNext('POST /cart/items/batch', { status: 409, code: 'PRODUCT_DELISTED' });
    await button(page, 'Add to cart').click();
    const sheet = page.getByRole('dialog', { name: 'Bulk purchase' });
    await expect(sheet).toContainText('8 more for 10% off');
    await expect(sheet).toContainText('¥1138.10¥1198Saved ¥59.9');
    for (let piece = 0; piece < 8; piece += 1) await more('M').click();
    await expect(sheet).toContainText('¥1791.00¥1990Saved ¥199');
    await expect(sheet).not.toContainText('more for');

    await button(page, 'Selected items (20)').click();
    await page.getByTestId('bulk-clear').click();
    await expect(page.getByRole('dialog')).toHaveCount(1);
    await expect(button(page, 'Check out')).toBeDisabled();
  },
);
