import type { Locator, Page } from '@playwright/test';

import { button } from './support/find';
import { expect, journey } from './support/journey';
import { signIn } from './support/sign-in';
import type { Backend } from './support/stand-in';

const option = (page: Page, name: string) => page.getByRole('radio', { name, exact: true });
const sheet = (page: Page) => page.getByTestId('product-sheet');
const slide = (page: Page, index: number) => page.getByTestId(`model-gallery-slide-${index}`);
const card = (page: Page) => page.getByTestId('mockup-shipping-address-card');
const pay = (page: Page) => button(page, 'Pay Now');

async function open(page: Page): Promise<void> {
  await page.getByTestId('product-sheet-shared-buy').click();
  await expect(pay(page)).toBeVisible();
}

/** The sides and colours of the photographs; a product of linxi has white and moss. */
const seedPhotographs = (backend: Backend, ...photographs: ['front' | 'back', string?][]) =>
  backend.seed({
    products: {
      'linxi-tee': {
        images: photographs.map(([side, colour], index) => ({
          type: 'FULLSCREEN_MODEL',
          url: `${backend.origin}/pictures/art/koi/${index + 1}/360x640.jpg`,
          side,
          colour,
        })),
      },
    },
  });

const ordered = async (backend: Backend) =>
  (await backend.calls('POST /orders')).map(({ body }) => body);

/** The price still comes, and the order is refused. */
async function payWithEndedSession(page: Page, backend: Backend): Promise<void> {
  await page.waitForLoadState('networkidle');
  const price = await backend.holdNext('POST /checkout/preview');
  await pay(page).click();
  await expect(button(page, 'Placing order...')).toBeVisible();
  await page.context().clearCookies();
  await price();
  await expect(page).toHaveURL(/\/login\?reason=expired/);
}

journey(
  'a swipe to somebody in another colour chooses that colour, which is then ordered once',
  async ({ page, touch, backend, signedInAs }) => {
    await signedInAs('shanyue');
    await backend.seed({ addressBook: { shanyue: [{ isDefault: true }] } });
    await seedPhotographs(backend, ['back', 'WHITE'], ['front', 'WHITE'], ['front', 'moss']);
    await page.goto('/product/mockup/linxi-tee?color=moss&surfaces=front');
    await expect(slide(page, 1)).toHaveCSS('opacity', '1');
    await open(page);
    await option(page, 'Off-white').click();
    await expect(slide(page, 0)).toHaveCSS('opacity', '1');
    await button(page, 'Hide buying options').click();
    await expect(page.getByTestId(/^model-gallery-dot/)).toHaveCount(2);
    // Further than a tap, but not as far as a swipe.
    await touch.drag({ x: 200, y: 300 }, { x: 165, y: 300 });
    await touch.drag({ x: 300, y: 300 }, { x: 240, y: 300 });
    await expect(slide(page, 1)).toHaveCSS('opacity', '1');

    await open(page);
    await expect(option(page, 'Moss')).toBeChecked();
    await option(page, 'L').click();
    await button(page, 'Increase quantity').click();
    const answer = await backend.holdNext('POST /checkout/preview');
    await pay(page).dblclick();
    await expect(button(page, 'Placing order...')).toBeVisible();
    await answer();
    await expect(page).toHaveURL(/\/orders\/[^/]+\?showPay=1$/);
    expect(await ordered(backend)).toMatchObject([
      { items: [{ skuId: 'linxi-tee-moss-l', quantity: 2 }] },
    ]);
  },
);

journey(
  'whose session ends at the press finds everything as it was chosen',
  async ({ page, backend, signedInAs }) => {
    backend.expectRefusal('POST /orders');
    await signedInAs('linxi');
    await page.goto('/product/mockup/koi-tee?color=black&color=white&surfaces=front&surfaces=back');
    await open(page);
    await expect(option(page, 'Charcoal')).toBeChecked();
    await option(page, 'L').click();
    await button(page, 'Increase quantity').click();
    await expect(card(page)).toContainText('狮峰路18号');
    await payWithEndedSession(page, backend);
    await signIn(page, backend);
    await expect(option(page, 'L')).toBeChecked();
    await expect(card(page)).toContainText('狮峰路18号');
    await pay(page).click();
    await expect(page).toHaveURL(/\/orders\/[^/]+\?showPay=1$/);
    const items = [{ skuId: 'koi-tee-black-l', quantity: 2 }];
    expect(await ordered(backend)).toMatchObject([{ items }, { items }]);
  },
);

journey(
  'the first address is added on the way, and the order goes there',
  async ({ page, backend, device, signedInAs }) => {
    await signedInAs('shuyao');
    await device.set('clipboard.text', '王芳\n13900139000\n四川省甘孜州康定市向阳街5号');
    await page.goto('/product/mockup/koi-tee');
    await open(page);
    await card(page).click();
    await button(page, 'Add address').click();
    await button(page, 'Paste & Detect').click();
    await expect(page.getByRole('textbox', { name: 'Recipient' })).toHaveValue('王芳');
    await button(page, 'Save').click();
    await page.getByTestId('address-card').getByText('向阳街5号').click();
    await expect(card(page)).toContainText('王芳');
    await pay(page).click();
    await expect(page).toHaveURL(/\/orders\/[^/]+\?showPay=1$/);
    expect(await ordered(backend)).toMatchObject([{ addressId: expect.any(String) }]);
  },
);

journey(
  'an order never goes to an address that the buyer has not seen',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    // The list comes first, and the default address stands last in it.
    const usual = await backend.holdNext('GET /addresses/default');
    await page.goto('/product/mockup/koi-tee');
    await open(page);
    await expect(pay(page)).toBeDisabled();
    await usual();
    await expect(card(page)).toContainText('狮峰路18号');

    // An address that is deleted has only the default one to take its place.
    await signedInAs('laozhou');
    await page.reload();
    await open(page);
    await card(page).click();
    const picked = page.getByTestId('address-card').filter({ hasText: '沔街大道18号' });
    await picked.getByRole('button', { name: 'Delete' }).click();
    await page.getByRole('button', { name: 'Delete' }).last().click();
    await expect(picked).toHaveCount(0);
    await button(page, 'Back').last().click();
    await expect(card(page)).toContainText('Add a shipping address');
    await pay(page).click();
    await expect(page.getByTestId('checkout-address')).toContainText('解放北路8号');
    // Long enough for an order to go out.
    await page.waitForTimeout(1000);
    expect(await ordered(backend)).toEqual([]);
  },
);

journey(
  'without a connection nothing is offered, and with one the product is there',
  async ({ page, device }) => {
    await page.goto('/');
    await device.goOffline();
    await page.goto('/product/mockup/koi-tee');
    await expect(page.getByText("Couldn't load this product")).toBeVisible();
    await device.goOnline();
    await expect(page.getByTestId('product-sheet-shared-title')).toContainText('Koi pond');
  },
);

journey(
  'a showcase that could not be read again says when it is trying',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/product/mockup/koi-tee');
    await open(page);
    await expect(card(page)).toContainText('狮峰路18号');
    // What is refused has the product read again.
    await backend.failNext('POST /orders', { status: 409, code: 'PRODUCT_DELISTED' });
    await backend.failNext('GET /products/koi-tee', 404);
    await pay(page).click();
    const answer = await backend.holdNext('GET /products/koi-tee');
    await button(page, 'Reload this product').click();
    await expect(page.getByText('Getting your product ready')).toBeVisible();
    await answer();
    await expect(page.getByTestId('product-sheet-shared-title')).toContainText('Koi pond');
  },
);

journey(
  'the next person buys to an address of their own',
  async ({ page, backend, signedInAs }) => {
    backend.expectRefusal('POST /orders');
    const home = { detailAddress: '解放北路8号', isDefault: true };
    await backend.seed({ addressBook: { shuyao: [home] } });
    await signedInAs('linxi');
    await page.goto('/product/mockup/koi-tee');
    await open(page);
    await expect(card(page)).toContainText('狮峰路18号');
    await payWithEndedSession(page, backend);
    await signIn(page, backend, '13800138001');
    await expect(card(page)).toContainText('解放北路8号');
  },
);

journey('the sheet follows the finger and never jumps', async ({ page, touch }) => {
  await page.goto('/product/mockup/mock');
  const title = page.getByTestId('product-sheet-shared-title');
  const handle = page.getByTestId('product-sheet-handle');
  await expect(title).toBeVisible();
  const frames = await watchFrames(sheet(page));

  await handle.click();
  await expect(pay(page)).toBeVisible();
  await handle.click();
  // Turns round on its way.
  await page.waitForTimeout(100);
  await handle.click();
  await expect(pay(page)).toBeVisible();
  const { x, y } = (await title.boundingBox())!;
  await touch.drag({ x: x + 40, y: y + 10 }, { x: x + 40, y: y + 170 });
  await expect(button(page, 'Hide buying options')).toHaveCount(0);
  // Nothing is bought by a press on a sheet that is only on its way up.
  await page.getByTestId('product-sheet-shared-buy').dblclick();
  await expect(pay(page)).toBeVisible();
  await expect(page.getByText('Product information is loading')).toHaveCount(0);

  const steps = await frames();
  expect(steps.length).toBeGreaterThan(5);
  expect(Math.max(...steps)).toBeLessThan(60);
});

/**
 * How far the upper edge of something moves from frame to frame. On a busy machine frames are left
 * out, and the next one makes up for them: what counts is the way for each that was due.
 */
async function watchFrames(place: Locator): Promise<() => Promise<number[]>> {
  const steps = await place.evaluateHandle((element) => {
    const moves: number[] = [];
    let last = { time: performance.now(), top: element.getBoundingClientRect().top, due: 1 };
    const look = () => {
      const { top } = element.getBoundingClientRect();
      const time = performance.now();
      const due = Math.max(1, (time - last.time) / (1000 / 60));
      // What moved late in the frame before is seen only in this one.
      if (top !== last.top) moves.push(Math.abs(top - last.top) / Math.max(due, last.due));
      last = { time, top, due };
      requestAnimationFrame(look);
    };
    requestAnimationFrame(look);
    return moves;
  });
  return () => steps.jsonValue();
}
