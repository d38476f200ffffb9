import type { Page } from '@playwright/test';

import { button } from './support/find';
import { expect, journey } from './support/journey';
import { signIn } from './support/sign-in';

const line = (page: Page, text: string) => page.getByTestId('cart-item').filter({ hasText: text });
const total = (page: Page) => page.getByTestId('cart-total');

journey(
  'what is chosen in the cart is what is checked out',
  async ({ page, signedInAs, backend }) => {
    await signedInAs('linxi');
    await page.goto('/cart');
    await expect(total(page)).toHaveText('¥397.00');

    // All of a creator, then one more piece, while the server takes its time.
    const answer = await backend.holdNext('PATCH /cart/items/:id');
    await page.getByRole('checkbox', { name: '山月' }).click();
    await expect(total(page)).toHaveText('¥596.00');
    await line(page, 'Oatmeal / L').getByText('×1').click();
    await button(page, 'Decrease quantity').click({ force: true });
    await expect(page).toHaveURL('/cart');
    await button(page, 'Increase quantity').dblclick();
    await expect(total(page)).toHaveText('¥994.00');
    await answer();

    await page.setViewportSize({ width: 320, height: 844 });
    const price = line(page, 'Oatmeal / L').getByText('¥199.00');
    expect(await price.evaluate((text) => text.scrollWidth <= text.clientWidth)).toBe(true);

    await line(page, 'Navy').getByTestId('cart-item-spec').click();
    await page.getByRole('radio', { name: 'Mist grey' }).click();
    await page.getByRole('radio', { name: '2XL' }).click();
    await button(page, 'Confirm').dblclick();
    await expect(line(page, 'Mist grey / 2XL')).toBeVisible();
    await expect(total(page)).toHaveText('¥1009.00');

    expect(await backend.calls('PUT /cart/items/:id/sku')).toHaveLength(1);

    await button(page, 'Clear').dblclick();
    await expect(page.getByText('Invalid items cleared')).toBeVisible();
    await expect(page.getByTestId('cart-item')).toHaveCount(3);
    expect(await backend.calls('DELETE /cart')).toHaveLength(1);
    await page.reload();
    await expect(total(page)).toHaveText('¥1009.00');
    await button(page, 'Check out (6)').click();
    await expect(page.getByTestId('checkout-item')).toHaveCount(3);
    await expect(page.getByTestId('price-breakdown')).toContainText('¥1009.00');
  },
);

journey(
  'a price is the same on its page, in the cart and at checkout',
  async ({ page, signedInAs }) => {
    await signedInAs('shuyao');
    await page.goto('/product/sale-tee');
    await expect(page.getByText(/^¥69/).first()).toBeVisible();
    await button(page, 'Add to cart').click();
    await button(page, 'Add to cart').last().click();
    await expect(page.getByTestId('product-cart-badge')).toHaveText('1');
    const cart = page.getByRole('button', { name: 'Cart', exact: true });
    await expect(cart).toHaveAttribute('aria-valuetext', '1');
    await page.goto('/cart');
    await expect(total(page)).toHaveText('¥69.00');
    // Only two pieces are on sale.
    await page.getByText('×1').click();
    await button(page, 'Increase quantity').click({ clickCount: 2 });
    await expect(total(page)).toHaveText('¥237.00');
    await button(page, 'Check out (3)').click();
    await expect(page.getByTestId('checkout-total')).toHaveText('¥237.00');
  },
);

journey(
  'a row slides aside to be deleted, and comes back if the server refuses',
  async ({ page, signedInAs, backend, touch }) => {
    await signedInAs('linxi');
    await page.goto('/cart');
    const koi = line(page, 'Koi pond').first();
    const slide = async () => {
      // A row that has just come back still moves to its place, away from under the finger.
      await expect(async () => {
        const box = (await koi.boundingBox())!;
        const from = { x: box.x + 200, y: box.y + 20 };
        await touch.drag(from, { x: from.x - 44, y: from.y });
        await expect(button(page, 'Delete')).toBeVisible({ timeout: 1000 });
      }).toPass();
      await button(page, 'Delete').click();
    };
    await backend.failNext('DELETE /cart/items/:id', { status: 409, delay: 2500 });
    await slide();
    await expect(total(page)).toHaveText('¥199.00');
    await expect(total(page)).toHaveText('¥397.00');
    await slide();
    await expect(total(page)).toHaveText('¥199.00');
    await page.reload();
    await expect(total(page)).toHaveText('¥199.00');
  },
);

journey('a cart that cannot be read does not look empty', async ({ page, signedInAs, backend }) => {
  await signedInAs('linxi');
  await page.goto('/profile');
  await backend.failNext('GET /cart', { status: 500, times: 3 });
  await button(page, 'Cart').click();
  const failure = page.getByText('Loading failed');
  await expect(failure).toBeVisible();
  // It goes on trying by itself, and meanwhile its user can, too.
  const answer = await backend.holdNext('GET /cart');
  await expect.poll(() => backend.calls('GET /cart')).toHaveLength(4);
  await expect(failure).toBeVisible({ timeout: 1000 });
  await answer();
  await expect(total(page)).toHaveText('¥397.00');
});

journey(
  'a cart does not look empty when the session has ended',
  async ({ page, context, signedInAs, backend }) => {
    backend.expectRefusal('GET /cart');
    backend.expectRefusal('PATCH /cart/items/:id');
    await signedInAs('linxi');
    await page.goto('/cart');
    await expect(total(page)).toHaveText('¥397.00');
    await context.clearCookies();
    await page.getByRole('checkbox', { name: '山月' }).click();
    await button(page, 'Sign in').click();
    await signIn(page, backend);
    await expect(total(page)).toHaveText('¥397.00');
  },
);

journey(
  'a selection is shared by a link, unless it is too long',
  async ({ page, context, signedInAs, backend, device }) => {
    await context.grantPermissions(['clipboard-read', 'clipboard-write']);
    await signedInAs('laozhou');
    await page.goto('/cart');
    await button(page, 'Manage').click();
    await button(page, 'Share (51)').click();
    await expect(page.getByText('You can share up to 50 items at once')).toBeVisible();
    expect(await backend.calls('POST /cart/share-collections')).toHaveLength(0);

    await page.getByTestId('cart-item').first().getByRole('checkbox').click();
    await backend.loseNextAnswer('POST /cart/share-collections');
    await button(page, 'Share (50)').click();
    await expect(page.getByText("The items couldn't be shared")).toBeVisible();
    await button(page, 'Share (50)').click();
    await expect(page.getByText('50 items', { exact: true }).first()).toBeVisible();
    await button(page, 'Copy link').click();
    await expect(page.getByText('Link copied')).toBeVisible();
    const copied = await device.calls('clipboard.write');
    expect(copied).toEqual([await page.evaluate(() => navigator.clipboard.readText())]);

    await page.getByRole('checkbox', { name: 'Select All' }).click();
    await expect(button(page, 'Delete (51)')).toBeVisible();
    await page.getByRole('checkbox', { name: 'Select All' }).click();
    await expect(button(page, 'Delete')).toBeDisabled();
  },
);
