/*
 * Follows a product page from its pictures, colours and prices to buying, failed loading, blocking
 * and reporting. Journeys set up the backend first and then act as a visitor or a signed-in
 * person. Where the state between a request and its answer matters, the answer is held or delayed,
 * the screen is checked, and only then does the answer arrive. Such a hold or failure has to be
 * set before the action that sends the request.
 */
import type { Page } from '@playwright/test';

import { button } from './support/find';
import { expect, journey } from './support/journey';

const heroPage = (page: Page, index: number) => page.getByTestId(`product-hero-page-${index}`);
const thumbnail = (page: Page, colour: string) =>
  page.getByTestId(`product-color-thumbnail-${colour}`);
const priceBlock = (page: Page) => page.getByTestId('product-price');

journey('pictures and colours find each other', async ({ page, backend, touch, device }) => {
  await page.goto('/product/koi-tee');
  await expect(button(page, 'Images')).toHaveAttribute('aria-selected', 'true');
  await thumbnail(page, 'BLACK').click();
  // Not whole, where the page has scrolled to the colours.
  await expect(heroPage(page, 2)).toBeInViewport({ ratio: 0.7 });
  await expect(button(page, 'Colors')).toHaveAttribute('aria-selected', 'true');
  await expect(page.getByText('Charcoal')).toHaveCount(2);

  // Brick has no flat picture. A refresh that brings more sales leaves the choice alone.
  await thumbnail(page, 'BRICK').click();
  await backend.seed({ products: { 'koi-tee': { totalSales: 9 } } });
  await device.toBackground();
  await backend.moveClock(120_000);
  await page.clock.setFixedTime(Date.now() + 120_000);
  await device.toForeground();
  // The new sales figure proves that the refresh has arrived. Without this wait the next check
  // could pass on the state from before it, as BRICK was already selected then.
  await expect(page.getByText('9 sold')).toBeVisible();
  await expect(thumbnail(page, 'BRICK')).toHaveAttribute('aria-selected', 'true');

  // A picture of no colour gives the choice up.
  await touch.drag({ x: 60, y: 250 }, { x: 330, y: 250 });
  await expect(heroPage(page, 1)).toBeInViewport({ ratio: 0.7 });
  await expect(thumbnail(page, 'WHITE')).toHaveAttribute('aria-selected', 'true');
  await heroPage(page, 1).click();
  await expect(page.getByTestId('image-viewer-pages')).toBeVisible();

  // The colour of a flat main picture comes first, wherever colours stand.
  await page.goto('/product/hills-hoodie');
  await expect(page.getByTestId(/^product-color-thumbnail-/).first()).toHaveText('Oatmeal');
  await button(page, 'Buy now').click();
  await expect(page.getByTestId(/^sku-color-option-/).first()).toHaveText('Oatmeal');
});

journey('of two colours tapped in a row, the last one stays', async ({ page }) => {
  await page.goto('/product/sale-tee');
  await thumbnail(page, 'SKY').click();
  // The listener is sent off before the second tap and deliberately not awaited here: waiting
  // would let the first scroll finish, and the taps would no longer overlap. It is awaited after
  // the second tap, so the checks see where the pictures come to rest and not a page passing by.
  const rest = page
    .getByTestId('product-hero')
    .evaluate((hero) => new Promise<void>((end) => (hero.onscrollend = () => end())));
  await thumbnail(page, 'WHITE').click();
  await rest;
  await expect(heroPage(page, 0)).toBeInViewport({ ratio: 0.7 });
  await expect(thumbnail(page, 'WHITE')).toHaveAttribute('aria-selected', 'true');
});

journey('a discount is never taken off the price of another size', async ({ page, backend }) => {
  await page.goto('/product/sale-tee');
  const sale = page.getByRole('link', { name: /¥69 instead of/ });
  await expect(sale).toBeVisible();

  const answer = await backend.holdNext('POST /checkout/preview');
  await button(page, 'Buy now').click();
  await page.getByRole('radio', { name: '2XL' }).click();
  // While the answer is held, the full price of the larger size has to show. Taking the ¥30
  // between ¥109 and ¥79 off it would be wrong, since the server then answers with ¥76.
  await expect(page.getByText('¥109', { exact: true }).last()).toBeVisible();
  await expect(page.getByText('¥79')).toHaveCount(0);
  await answer();
  await expect(page.getByText('¥76').first()).toBeVisible();
});

journey('a flash sale ends by the clock of the server', async ({ page, backend }) => {
  await backend.seed({
    products: {
      'ending-tee': { flashSale: { id: 'soon', percentOff: 30, stockLeft: 3, lasts: 4000 } },
    },
  });
  // The phone is an hour ahead.
  await page.addInitScript(() => {
    // The original function is kept in a constant, as the replacement would otherwise call itself
    // without end. Being an init script, it is in place before the page's own scripts read the
    // time.
    const now = Date.now;
    Date.now = () => now() + 3_600_000;
  });
  await page.goto('/product/ending-tee');
  await expect(page.getByRole('link', { name: /¥69 instead of/ })).toBeVisible();
  // The sale lasts 4 seconds by the backend, so 9 seconds leave room for its end and a new price.
  // By the phone's clock it would have been over from the start, and the check above would have
  // failed.
  await expect(priceBlock(page)).not.toContainText('¥69', { timeout: 9000 });
  await expect(priceBlock(page)).toContainText('¥99');
  // Counted over the whole visit, so an app that keeps asking for the price while the sale runs
  // would fail here.
  expect(await backend.calls('POST /checkout/preview')).toHaveLength(2);
});

journey(
  'a flash sale goes on when only the clock of the phone was set forward',
  async ({ page, backend }) => {
    await backend.seed({
      products: {
        'ending-tee': { flashSale: { id: 'long', percentOff: 30, stockLeft: 3, lasts: 600_000 } },
      },
    });
    await page.goto('/product/ending-tee');
    const sale = page.getByRole('link', { name: /¥69 instead of/ });
    await expect(sale).toBeVisible();
    const answer = await backend.holdNext('POST /checkout/preview');
    // Here the clock jumps while the page is open. The sale has at most 10 minutes left, so an
    // hour's leap puts its end in the past for the phone only. The held answer keeps the mistaken
    // notice on screen long enough to be seen, and its release brings the sale back.
    await page.evaluate(() => {
      const now = Date.now;
      Date.now = () => now() + 3_600_000;
    });
    await expect(page.getByText(/This round of flash sales has ended/)).toBeVisible();
    await answer();
    await expect(sale).toBeVisible();
  },
);

journey('who may buy a product, and how', async ({ page, backend, signedInAs }) => {
  // With its one seeded colour inactive, the hoodie has nothing to offer, which is why it is
  // expected as not for sale below.
  const colours = [{ id: 'GREY', name: 'Grey', hex: '#888888', isActive: false }];
  await backend.seed({ products: { 'hills-hoodie': { colours } } });
  await signedInAs('linxi');
  for (const [id, badge, control] of [
    ['delisted-tote', null, 'No longer for sale'],
    ['withdrawn-tote', null, 'Product status is currently unavailable'],
    ['hills-hoodie', null, 'Not for sale'],
    ['bare-cap', null, 'Buy now'],
    ['linxi-tee', 'For sale', '¥59.00 wholesale · 12+'],
    ['linxi-new-tee', 'For sale', '¥62.00 wholesale · 5+'],
    ['linxi-draft-tee', null, 'Buy now'],
  ] as const) {
    await page.goto(`/product/${id}`);
    await expect(page.getByText(control)).toBeVisible();
    // The match is exact because a loose one ignores case and would also find “No longer for sale”
    // and “Not for sale”. It runs after the control has shown, so a count of 0 can't come from a
    // page that is still empty. Of the badge column, only whether it is null matters.
    await expect(page.getByText('For sale', { exact: true })).toHaveCount(badge ? 1 : 0);
  }
  await page.goto('/product/delisted-tote');
  await page.getByText('2 colors').click();
  await expect(page.getByRole('radio')).toHaveCount(0);
});

journey(
  'a product that does not load can be tried again, and one that is gone cannot',
  async ({ page, backend }) => {
    await backend.failNext('GET /products/koi-tee', { status: 503, times: 3 });
    await page.goto('/search?q=Koi pond');
    await page.getByTestId('search-product-koi-tee').click();
    await expect(page.getByText("Couldn't load this product")).toBeVisible({ timeout: 9000 });
    // Opened once more, it is on its way again, and nothing has failed yet.
    await button(page, 'Back').click();
    // The delay of half a second keeps the request open long enough for the skeleton to be seen.
    // Without it, the failure could replace the skeleton before the check looks.
    await backend.failNext('GET /products/koi-tee', { status: 503, times: 3, delay: 500 });
    await page.getByTestId('search-product-koi-tee').click();
    await expect(page.getByTestId('product-skeleton')).toBeVisible();
    await expect(page.getByText("Couldn't load this product")).toBeVisible({ timeout: 9000 });
    const answer = await backend.holdNext('GET /products/koi-tee');
    await button(page, 'Try again').click();
    // The message has to stay while the new attempt is under way; the product takes its place only
    // after the held answer is released.
    await expect(page.getByText("Couldn't load this product")).toBeVisible();
    await answer();
    await expect(page.getByRole('heading', { name: 'Koi pond heavyweight tee' })).toBeVisible();

    await backend.failNext('GET /products/gone', { status: 404, code: 'PRODUCT_NOT_FOUND' });
    await backend.failNext('GET /products/gone/colors', 404);
    await page.goto('/product/gone');
    await expect(page.getByText('Product Not Found')).toBeVisible();
  },
);

journey('the header leads to each part of the page', async ({ page }) => {
  await page.goto('/product/koi-tee');
  await expect(page.getByRole('heading', { name: 'Size guide' })).toBeAttached();
  // The wheel acts on what lies under the pointer, so the pointer is moved onto the page before
  // scrolling.
  await page.mouse.move(200, 600);
  await page.mouse.wheel(0, 700);
  for (const [tab, heading] of [
    ['Details', 'Product details'],
    ['Looks', 'Looks'],
    ['Size', 'Size guide'],
  ] as const) {
    await page.getByRole('tab', { name: tab }).click();
    await expect(page.getByRole('heading', { name: heading })).toBeInViewport();
    await expect(page.getByRole('tab', { name: tab })).toHaveAttribute('aria-selected', 'true');
  }
});

journey(
  'an unblocked creator is blocked again if the server refuses',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await backend.seed({ moderationBlocks: { linxi: ['qiudaoyu'] } });
    // The refusal comes 3 seconds late, so the notice can be seen to vanish at once and then
    // return. Only one request is set to fail, which lets the second press below succeed.
    await backend.failNext('DELETE /moderation/blocks/:id', { status: 500, delay: 3000 });
    await page.goto('/product/koi-tee');
    // What is in the cart shows once the app knows who is signed in.
    await expect(button(page, /^Cart/)).toContainText(/\d/);
    const notice = page.getByText('You have blocked this creator');
    await button(page, 'Unblock').click();
    await expect(notice).toBeHidden();
    await expect(notice).toBeVisible();
    await expect(page.getByText("That didn't work. Please try again.")).toBeVisible();
    await button(page, 'Unblock').click();
    await expect(page.getByText('Unblocked')).toBeVisible();
    await expect(notice).toBeHidden();
  },
);

journey('a product that somebody made opens like any other', async ({ page, signedInAs }) => {
  await signedInAs('linxi');
  // The `..` is resolved before the request is sent, so the path asked for begins with /pictures
  // and not with /api.
  const picture = await page.request.get('/api/../pictures/art/koi/5/900x1200.jpg');
  // Requests made through `page.request` share the cookies of the page, so the uploads and the
  // product belong to whoever is signed in at that moment. This has to happen before the second
  // sign-in below.
  const upload = async () => {
    const file = { name: 'a.jpg', mimeType: 'image/jpeg', buffer: await picture.body() };
    return (await (await page.request.post('/api/upload', { multipart: { file } })).json()).assetId;
  };
  // Without a colour, `colorIdentifier` is undefined and drops out of the JSON that is sent, as
  // with the pattern.
  const image = async (imageType: string, colorIdentifier?: string) => ({
    assetId: await upload(),
    imageType,
    side: 'front',
    colorIdentifier,
  });
  const images = [
    await image('PATTERN'),
    await image('FLAT', 'white'),
    await image('FLAT', 'navy'),
  ];
  const data = { skuCategory: 'T_SHIRT', printComboKey: 'front', title: 'My own koi', images };
  await page.request.post('/api/beta-products/print-on-demand', { data });
  await page.request.patch('/api/beta-products/made-1/status', { data: { status: 'LISTED' } });

  await signedInAs('shuyao');
  await page.goto('/gallery/author/linxi');
  await page.getByRole('tab', { name: 'Products' }).click();
  await page.getByTestId('shop-product-made-1').click();
  await expect(page.getByRole('heading', { name: 'My own koi' })).toBeVisible();
  await thumbnail(page, 'navy').click();
  await expect(heroPage(page, 1)).toBeInViewport({ ratio: 0.6 });
  // Three images were sent, but only the two flat ones become pages: white is page 0 and navy page
  // 1. A page 2 would mean that the pattern is shown as a picture.
  await expect(heroPage(page, 2)).toHaveCount(0);
  await button(page, 'Buy now').click();
  await expect(page.getByRole('radio', { name: '2XL' })).toBeVisible();
});

journey('more actions open once their sheet has closed', async ({ page, signedInAs }) => {
  await signedInAs('linxi');
  await page.goto('/product/koi-tee');
  await button(page, 'More').click();
  await button(page, 'Report').click();
  // The question mark is escaped because this is a regular expression. The owner has to come along
  // in the address, next to the product.
  await expect(page).toHaveURL(
    /moderation\/report\?targetType=product&targetId=koi-tee&ownerId=person-qiudaoyu/,
  );
});
