import type { Page } from '@playwright/test';
import QRCode from 'qrcode';

import { placePhoto } from './support/creation';
import { bottomTab, button } from './support/find';
import { expect, journey } from './support/journey';
import type { Backend } from './support/stand-in';
import { pastDoubleTap, tapIntoNextScreen } from './support/touch';

const MINUTE = 60_000;
/** Pictures of products are drawn without a graphics card here. */
const ONCE_DRAWN = { timeout: 90_000 };

const wallet = (page: Page) => page.getByTestId('wallet-card');
const read = async (page: Page, path: string) =>
  (await (await page.request.get(`/api${path}`)).json()).data;

/** Every answer takes a while, as on a train. */
const slowDown = (backend: Backend) => backend.failNext('GET /*', { delay: 150, times: 10_000 });

/** In the messages, what the newest one with this title is about. */
async function openMessage(page: Page, title: string): Promise<void> {
  await page.goto('/messages');
  await page.getByTestId('inbox-all').getByRole('button', { name: title }).first().click();
}

/** On the page of an order that waits for it. */
async function pay(page: Page): Promise<void> {
  await page.getByTestId('payment-modal-pay').click();
  await button(page, 'Pay').click();
  await expect(page.getByRole('heading', { name: 'Waiting for production' })).toBeVisible();
}

/** From the wallet, with everything that the first time asks for. */
async function withdrawAll(page: Page, backend: Backend, name: string): Promise<void> {
  await page.getByRole('button', { name: /^Identity · Not verified/ }).click();
  await button(page, 'Start verification').click();
  await button(page, 'Card and face match').click();
  await expect(page.getByText('Withdrawals are now enabled')).toBeVisible();
  await page.goBack();

  await button(page, 'Withdraw').click();
  await page.getByRole('button', { name: /No payout account chosen/ }).click();
  await button(page, 'Add payout method').click();
  await page.getByRole('textbox', { name: 'Alipay account' }).fill('me@parvelo.test');
  await page.getByRole('textbox', { name: "Holder's name" }).fill(name);
  await button(page, 'Add Alipay').click();
  await button(page, 'Withdraw all').click();

  // The money leaves, but the app does not hear of it.
  await backend.loseTrackOfNext('POST /withdrawals', 'GET /withdrawals');
  await button(page, /^Withdraw ¥/).click();
  await button(page, 'Confirm submit').click();
  await expect(page.getByText('Submit failed')).toBeVisible();
  await expect(page.getByText('Balance ¥0.00')).toBeVisible();
}

journey(
  'messages lead a buyer from the payment to the refund, and the seller to the money and its end',
  async ({ page, backend, signedInAs }) => {
    journey.slow();
    await backend.seed({
      products: { 'her-tee': { owner: 'shuyao', title: 'Night owl tee' } },
      addressBook: { akin: [{ isDefault: true }] },
    });
    await slowDown(backend);
    await signedInAs('akin');
    await page.goto('/product/her-tee');
    await button(page, 'Buy now').click();
    await page.getByRole('button', { name: /^Buy now ¥/ }).click();
    await pay(page);
    const order = new URL(page.url()).pathname;
    await openMessage(page, 'Payment successful');
    await expect(page).toHaveURL(order);
    await backend.moveClock(4 * MINUTE);
    await openMessage(page, 'Your package is on its way');
    await expect(page).toHaveURL(order.replace('/orders/', '/orders/logistics/'));
    await page.goto(order);
    await backend.loseNextAnswer('POST /orders/:id/confirm');
    await button(page, 'Confirm receipt').click();
    await button(page, 'Confirm receipt').last().click();
    await expect(page.getByRole('heading', { name: 'Received' })).toBeVisible();

    await signedInAs('shuyao');
    await openMessage(page, 'You made a sale');
    await expect(page).toHaveURL('/product/her-tee');
    await expect(page.getByText('1 sold')).toBeVisible();
    await page.goto('/earnings');
    const { pendingSettlement } = await read(page, '/wallet/me');
    await expect(wallet(page)).toContainText(`Pending¥${pendingSettlement}`);
    await backend.moveClock(4 * MINUTE);
    await page.reload();
    await withdrawAll(page, backend, '舒遥');
    await backend.moveClock(3 * MINUTE);
    await openMessage(page, 'Withdrawal received');
    await expect(page.getByText('Payout success')).toBeVisible();

    await signedInAs('akin');
    await page.goto(order);
    await button(page, 'Refund this order').click();
    await button(page, 'Reason for the request').click();
    await page.getByRole('radio', { name: "It isn't what I ordered" }).click();
    await page.getByRole('textbox').fill('A size too small');
    await button(page, 'Submit').click();
    await expect(page.getByRole('heading', { name: 'Waiting for support' })).toBeVisible();
    await backend.moveClock(5 * MINUTE);
    await openMessage(page, 'Refund received');
    await expect(page.getByRole('heading', { name: 'Refund complete' })).toBeVisible();

    await signedInAs('shuyao');
    await page.goto('/earnings');
    await expect(wallet(page)).toContainText(`-¥${pendingSettlement}`);
    await expect(page.getByRole('button', { name: /^Refunded/ })).toBeVisible();
  },
);

journey(
  'a friend’s link and a scanned code fill one cart, which is bought',
  async ({ page, backend, device, signedInAs }) => {
    await backend.seed({ shareCollections: { picnic: { by: 'linxi' } } });
    await backend.seed({ addressBook: { akin: [{ isDefault: true }] } });
    await slowDown(backend);
    await signedInAs('akin');
    await device.set('clipboard.text', 'parvelo://share/cart/picnic');
    await page.goto('/');
    await expect(page).toHaveURL(/\/share\/cart\/picnic/);
    await backend.loseNextAnswer('POST /cart/items/batch');
    await page.getByTestId('landing-batch-add').click();
    const inCart = async () => (await read(page, '/cart')).items.length;
    await expect.poll(inCart).toBeGreaterThan(1);
    const before = await inCart();

    const code = await QRCode.toDataURL(`${backend.origin}/product/linxi-tee`, { width: 700 });
    await device.set('camera.permission', 'granted');
    await device.set('camera.picture', code);
    await page.goto('/scan');
    await expect(page).toHaveURL('/product/linxi-tee');
    await button(page, 'Add to cart').click();
    await button(page, 'Add to cart').last().click();
    await expect(page.getByTestId('product-cart-badge')).toHaveText(String(before + 1));
    await page.getByTestId('product-cart-badge').click();
    await expect(page.getByTestId('cart-item')).toHaveCount(before + 1);
    await page.getByRole('button', { name: /^Check out/ }).click();
    await expect(page.getByTestId('checkout-item')).toHaveCount(before + 1);
    await button(page, 'Place order').click();
    await pay(page);
    expect(await inCart()).toBe(0);
  },
);

journey(
  'a new avatar stands wherever its owner does, also on screens that were open before',
  async ({ page, backend, signedInAs }) => {
    const title = 'Moon over the roofs';
    const work = { id: 'moon', author: 'linxi', title, status: 'PUBLISHED' } as const;
    await backend.seed({
      galleryWorks: { works: [work] },
      galleryPosts: { clear: true, posts: [{ id: 'note', author: 'linxi', workIds: ['moon'] }] },
    });
    await slowDown(backend);
    await signedInAs('linxi');
    await page.goto('/discover');
    const avatars = (name: string) => page.locator(`img[src*="${name}"]`);
    const expectNewAvatar = async () => {
      await expect(avatars('people-3').filter({ visible: true }).last()).toBeVisible();
      // Not on the screens below either.
      await expect(avatars(earlier)).toHaveCount(0);
    };
    const openProduct = async () => {
      // Until the app knows who is signed in, a press does nothing.
      await expect(async () => {
        await bottomTab(page, 'Me').click();
        await expect(page).toHaveURL('/profile', { timeout: 1000 });
      }).toPass();
      await page.getByTestId('profile-products').getByRole('button').first().click();
      await expect(page.getByTestId('product-cart-badge')).toBeVisible();
    };
    const { image } = await read(page, '/user/profile');
    const earlier = /([\w-]+)\.\w+(\?.*)?$/.exec(image)?.[1] ?? '';
    await expect(avatars(earlier).first()).toBeVisible();
    await expect(page.getByText(title).first()).toBeVisible();
    await openProduct();
    await page.goBack();

    await button(page, 'Change avatar').click();
    await button(page, 'people-3').click();
    // She has it, but the app does not hear of it.
    await backend.loseNextAnswer('PATCH /user/avatar');
    await button(page, 'Save').click();
    await expect(page).toHaveURL('/profile');
    await expectNewAvatar();
    await openProduct();
    await expectNewAvatar();
    await page.goBack();
    await bottomTab(page, 'Discover').click();
    await expectNewAvatar();
    await page.getByText(title).first().click();
    await expect(page).toHaveURL(/\/gallery\/post\/note/);
    await expectNewAvatar();
  },
);

journey(
  'a meme is printed, stands among one’s products, and is bought',
  async ({ page, backend, signedInAs }) => {
    journey.slow();
    await slowDown(backend);
    await signedInAs('linxi');
    await page.goto('/meme/maker?seriesKey=work&caseId=battery');
    const done = button(page, 'Done');
    // On a slow machine the canvas gives up, and is asked again.
    const again = button(page, 'Try again');
    await expect(async () => {
      if (await again.isVisible()) await again.click();
      await expect(done).toBeEnabled({ timeout: 9000 });
    }).toPass();
    await done.click();
    await button(page, 'Print it').click();
    await expect(page.getByTestId('product-pattern-delete')).toBeVisible();
    await button(page, 'Next').click();
    await button(page, 'Create the product').click(ONCE_DRAWN);
    await expect(page).toHaveURL(/\/product\/mockup\/made-1/, ONCE_DRAWN);
    await page.getByTestId('product-sheet-shared-buy').click(ONCE_DRAWN);
    await button(page, 'Pay Now').click();
    await pay(page);
    await page.goto('/profile');
    await expect(page.getByTestId('product-grid-card-made-1')).toBeVisible();
  },
);

journey(
  'a newcomer’s road, from the first guide to a withdrawal',
  async ({ page, backend, device, signedInAs }) => {
    journey.slow();
    await device.set('photos.read', 'all');
    await backend.seed({ addressBook: { newcomer: [{ isDefault: true }] } });
    await signedInAs('newcomer');
    await page.goto('/');
    await button(page, 'Start creating').click();
    await page.getByTestId('creation-choice-customize-product').click();
    await button(page, 'Skip this guide').click();
    await placePhoto(page);
    await button(page, 'Skip this guide').click();
    await button(page, 'Next').click();
    await button(page, 'Skip this guide').click();
    await button(page, 'Create the product').click(ONCE_DRAWN);
    await button(page, 'Use').click(ONCE_DRAWN);
    await page.getByTestId('product-sheet-shared-buy').click(ONCE_DRAWN);
    await button(page, 'Pay Now').click();
    await pay(page);

    // Who has bought a design of their own may become a creator.
    await page.goto('/');
    await button(page, 'Upgrade now').click();
    await button(page, 'Confirm upgrade').click();
    await expect(page.getByRole('alert')).toHaveCount(0);
    await page.goto('/products/manage');
    await page.getByRole('button', { name: /Not listed/ }).click();
    await button(page, 'Change status').click();
    await button(page, 'For sale').click();
    await expect(page.getByText('Status updated')).toBeVisible();

    // Somebody finds it, has it in hand some minutes later, and keeps it.
    await backend.moveClock(15 * MINUTE);
    await openMessage(page, 'Earnings to withdraw');
    await expect(page).toHaveURL('/earnings');
    await withdrawAll(page, backend, '小满');
    await backend.moveClock(3 * MINUTE);
    await openMessage(page, 'Withdrawal received');
    await expect(page.getByText('Payout success')).toBeVisible();
  },
);

journey(
  'the second tap of a double tap presses nothing on the screen that the first one opened',
  async ({ page, backend, signedInAs }) => {
    const draft = { author: 'linxi', title: 'Moon cat', status: 'DRAFT' } as const;
    await signedInAs('linxi');
    await backend.seed({
      galleryTemplates: [{ id: 'ready', title: 'Ready', inputs: [] }],
      galleryWorks: { works: [{ ...draft, id: 'own', sourceTaskId: 'task-own' }] },
    });

    await page.goto('/gallery/template/ready');
    await tapIntoNextScreen(page, button(page, /^Generate, /));
    await expect(page).toHaveURL('/profile');
    await expect(page.getByTestId('creation-choice-customize-product')).toHaveCount(0);

    // Where the finger is, there are "Customize" and then "More" on the page of what was published.
    await page.goto('/gallery/work/own/publish');
    await tapIntoNextScreen(page, button(page, 'Publish this work'));
    await expect(page).toHaveURL(/\/gallery\/post\/post-\d+\?workId=own$/);

    await page.goto('/gallery/post/new');
    await page.getByRole('textbox').fill('A cat');
    await tapIntoNextScreen(page, page.getByTestId('post-publish-action'));
    await expect(page).toHaveURL(/\/gallery\/post\/post-\d+$/);
    await expect(page.getByRole('dialog')).toHaveCount(0);
  },
);

journey(
  'what has only just loaded takes no press that was meant for the screen before',
  async ({ page, backend, signedInAs }) => {
    const pages = [
      ['/settings/privacy', 'GET /gallery/users/:name', '[aria-label="Show followers list"]'],
      ['/address', 'GET /addresses', '[role=checkbox][aria-checked=false]'],
    ] as const;
    await signedInAs('linxi');
    for (const [path, route, control] of pages) {
      const answer = await backend.holdNext(route);
      await page.goto(path);
      await expect(button(page, 'Back')).toBeVisible();
      const press = page.evaluate(async (selector) => {
        let box: DOMRect | undefined;
        while (!box?.width) {
          await new Promise(requestAnimationFrame);
          box = document.querySelector(selector)?.getBoundingClientRect();
        }
        const target = document.elementFromPoint(box.x + box.width / 2, box.y + box.height / 2);
        target?.dispatchEvent(new MouseEvent('click', { bubbles: true }));
      }, control);
      await answer();
      await press;
      await pastDoubleTap(page);
      expect(await backend.calls('PATCH /user/profile')).toHaveLength(0);
      expect(await backend.calls('PUT /addresses/:id/default')).toHaveLength(0);
    }
  },
);
