import type { Page } from '@playwright/test';

import { button } from './support/find';
import { expect, journey } from './support/journey';
import { savedCodes } from './support/saved-codes';
import { signIn } from './support/sign-in';

// As sharp as a phone, or nothing could read the small codes.
journey.use({ deviceScaleFactor: 3 });

const BUYER = '13800138009';
const wechat = (page: Page) => page.getByRole('dialog', { name: 'WeChat' });

async function openShareSheet(page: Page, productId: string) {
  await page.goto(`/product/${productId}`);
  await button(page, 'Share').click();
  await expect(button(page, 'Copy link')).toBeVisible();
}

journey('posters of a product lead to it', async ({ page, signedInAs, backend, device }) => {
  await signedInAs('qiudaoyu');
  await openShareSheet(page, 'koi-tee');
  // Pressed at once, and twice, while the picture is still on its way.
  await button(page, 'Save poster').dblclick();
  await expect(page.getByText('Saved to your photos')).toBeVisible();

  await button(page, 'Poster').click();
  await button(page, 'Save').click();
  await expect(button(page, 'Save')).toBeHidden();

  // On a tablet.
  await page.setViewportSize({ width: 1280, height: 800 });
  await button(page, 'Share').click();
  await button(page, 'Poster').click();
  await button(page, 'Save').click();
  await expect(button(page, 'Save')).toBeHidden();
  const link = `${backend.origin}/product/koi-tee`;
  expect(await savedCodes(device)).toEqual([link, link, link]);
});

journey('a poster without its picture is not saved', async ({ page, backend, device }) => {
  await backend.failNext('GET /pictures/*', { status: 503, delay: 3000, times: 1000 });
  await openShareSheet(page, 'hills-hoodie');
  await button(page, 'Save poster').click();
  await expect(button(page, 'Save poster')).toHaveAttribute('aria-busy', 'true');
  await expect(page.getByText("Couldn't save the image. Please try again.")).toBeVisible();
  expect(await device.calls('photos.save')).toHaveLength(0);
});

journey(
  'titles changed quickly end the same on the card and the server',
  async ({ page, signedInAs, backend, device }) => {
    await signedInAs('qiudaoyu');
    await openShareSheet(page, 'koi-tee');
    const rename = async (title: string) => {
      await button(page, /^Product name: /).click();
      await page.getByRole('textbox', { name: 'Product name' }).fill(title);
      await page.keyboard.press('Enter');
    };
    const shown = (title: string) => expect(button(page, `Product name: ${title}`)).toBeVisible();

    const answer = await backend.holdNext('PATCH /beta-products/:id');
    await rename(' Quiet pond ');
    await backend.failNext('PATCH /beta-products/:id', { status: 422, code: 'CONTENT_REJECTED' });
    await rename('Loud pond');
    await shown('Loud pond');
    await answer();
    await shown('Quiet pond');
    // After a lost answer, the title is simply sent again.
    await backend.loseNextAnswer('PATCH /beta-products/:id');
    await rename('Deep pond');
    await expect.poll(() => backend.calls('PATCH /beta-products/:id')).toHaveLength(4);
    await rename('   ');
    await shown('Deep pond');

    // The press that sends the card also ends the editing.
    await button(page, /^Product name: /).click();
    await page.getByRole('textbox', { name: 'Product name' }).fill('Still pond');
    await button(page, 'WeChat').click();
    await expect(wechat(page).getByText('「Still pond」')).toBeVisible();
    await wechat(page).getByText('Cancel').click();
    const [card] = await device.calls('wechat.shareMiniProgram');
    expect(card).toMatchObject({
      path: '/pages/product/detail/index?id=koi-tee',
      thumbBase64OrImageUri: expect.stringMatching(/^file:.*share-image-/),
    });
    await page.reload();
    await expect(page.getByText('Still pond').first()).toBeVisible();
  },
);

journey(
  'a guest opens a shared cart of 50 lines, signs in and buys',
  async ({ page, signedInAs, backend, context, device }) => {
    // Sells nothing: creators have to buy more of their own.
    await backend.seed({
      people: [{ username: 'buyer', phoneNumber: `+86${BUYER}` }],
      addressBook: { buyer: [{ isDefault: true }] },
    });
    await signedInAs('laozhou');
    await page.goto('/cart');
    await button(page, 'Manage').click();
    await page.getByTestId('cart-item').first().getByRole('checkbox').click();
    await button(page, 'Share (50)').click();
    await button(page, /^Collection title: /).click();
    await page.getByRole('textbox', { name: 'Collection title' }).fill('For the whole family');
    await button(page, 'Poster').click();
    await button(page, 'Save').click();
    // The stand-in first draws all the pictures that the cart has asked for.
    await expect(page.getByText('Saved to your photos')).toBeVisible({ timeout: 90_000 });
    const [link] = await savedCodes(device);
    expect(link).toMatch(/\/share\/cart\/[\w-]+$/);

    // The app does not know yet that the session has ended, and asks for what is the user's.
    for (const path of [
      '/inbox/unread-count',
      '/creator-growth',
      '/moderation/blocks',
      '/user/onboarding',
    ]) {
      backend.expectRefusal(`GET ${path}`);
    }
    await context.clearCookies();
    await page.goto(link!);
    await expect(page.getByText('For the whole family')).toBeVisible();
    await expect(page.getByTestId('shared-item')).toHaveCount(50);
    await page.getByTestId('landing-batch-add').click();
    await signIn(page, backend, BUYER);
    await expect(page).toHaveURL(link!);
    await page.getByTestId('landing-batch-add').dblclick();
    await page.getByTestId('landing-go-cart').click();
    await expect(page).toHaveURL('/cart');
    await button(page, 'Check out (50)').click();
    await button(page, 'Place order').click();
    await expect(page).toHaveURL(/\/orders\/[^/]+\?showPay=1$/);
  },
);

journey(
  'only what can be bought comes into the cart, and links lead nowhere else',
  async ({ page, signedInAs, backend }) => {
    await backend.seed({ shareCollections: { mine: { by: 'linxi' } } });
    await signedInAs('akin');
    await page.goto('/share/cart/mine');
    await expect(page.getByText('No longer for sale', { exact: true })).toBeVisible();
    await expect(button(page, 'Add to cart')).toHaveCount(3);

    await backend.failNext('POST /cart/items', 503);
    await button(page, 'Add to cart').first().click();
    await expect(page.getByText("Couldn't add it to your cart. Please try again.")).toBeVisible();
    await button(page, 'Add to cart').first().dblclick();
    await expect(page.getByText('Added to cart', { exact: true })).toBeVisible();
    expect(await backend.calls('POST /cart/items')).toHaveLength(2);

    // All of it is sold out since the page was opened.
    await backend.seed({
      products: Object.fromEntries(
        ['koi-tee', 'hills-hoodie'].map((id) => [id, { status: 'DELISTED' }]),
      ),
    });
    await page.getByTestId('landing-batch-add').click();
    await expect(page.getByText('Added 0 items to cart, 3 no longer available')).toBeVisible();
    await expect(button(page, 'Nothing here can be bought')).toBeDisabled();

    backend.expectRefusal('GET /cart/share-collections/*');
    await page.goto('/share/cart/..%2F..%2Forders%2Forder-1');
    await expect(page.getByText('Collection not found or has been removed')).toBeVisible();
    expect(await backend.calls('GET /orders/:id')).toHaveLength(0);
  },
);

journey.describe('without its name', () => {
  journey.use({ provoked: true });
  journey('the own card is not saved', async ({ page, signedInAs, backend, device }) => {
    await backend.holdNext('GET /username');
    await signedInAs('qiudaoyu');
    await page.goto('/shop-qr');
    await button(page, 'Save').click();
    await expect(page.getByText("Couldn't save the image. Please try again.")).toBeVisible();
    expect(await device.calls('photos.save')).toHaveLength(0);
  });
});

journey(
  'both sides of the own card lead to the shop',
  async ({ page, signedInAs, backend, device }) => {
    await signedInAs('qiudaoyu');
    await page.goto('/shop-qr');
    await expect(page.getByText('qiudaoyu').first()).toBeVisible();
    await button(page, 'Save').click();
    await expect(page.getByText('Saved to your photos')).toBeVisible();
    await page.getByTestId('shop-qr-card-canvas').click();
    await expect(page.getByText('Saved to your photos')).toBeHidden();
    await button(page, 'Save').click();
    await expect(page.getByText('Saved to your photos')).toBeVisible();
    const link = `${backend.origin}/shop/qiudaoyu`;
    expect(await savedCodes(device)).toEqual([link, link]);

    await device.set('wechat.installed', false);
    await button(page, 'Share').click();
    await button(page, 'Moments').click();
    await expect(page.getByText("WeChat isn't installed on this phone")).toBeVisible();
    expect(await device.calls('wechat.shareImage')).toHaveLength(0);
  },
);

journey(
  'a code from a page of ours is saved, and WeChat opens to scan it',
  async ({ page, backend, device }) => {
    await page.goto(
      `/webview?url=${encodeURIComponent(`${backend.origin}/activity/first-creation`)}`,
    );
    const body = page.frameLocator('iframe').locator('body');
    const ask = () =>
      body.evaluate(`tell({
        type: 'save-qr-and-open-wechat',
        imageUrl: '${backend.origin}/pictures/person/1.jpg?name=../../code.apk',
      })`);
    await device.set('photos.write', 'ask');
    await ask();
    await page.getByRole('dialog', { name: 'Android' }).getByText("Don't allow").click();
    await expect(page.getByText('Photo library access required to save images')).toBeVisible();
    await device.set('photos.write', 'all');
    await ask();
    await expect(page.getByText('Saved to your photos. Opening WeChat…')).toBeVisible();
    await wechat(page).getByText('Back to Parvelo').click();
    expect(await device.calls('photos.save')).toEqual([expect.stringMatching(/^[\w-]+\.png$/)]);
  },
);
