import type { Page } from '@playwright/test';
import sharp from 'sharp';

import { artPicture } from '../backend/art/pictures';
import { seededRandom } from '../backend/art/random';
import { button } from './support/find';
import { expect, journey } from './support/journey';
import { photo } from './support/photo';

const field = (page: Page) => page.getByRole('textbox');
const upgradeDialog = (page: Page) => page.getByRole('alert', { name: 'Confirm creator upgrade' });
const UPGRADE = 'POST /creator-verifications/upgrade';
const PRODUCT = '/products/linxi-tee';
const EDIT = 'PATCH /beta-products/linxi-tee';

const cover = (seed: string) => ({
  ...artPicture({ style: 'mascot', seed }),
  id: seed,
  type: 'COVER' as const,
  isOwn: true,
});
const managed = async (page: Page) =>
  (await (await page.request.get('/api/beta-products/linxi-tee')).json()).data;
/** The pictures of the first group, in the order in which they stand on the screen. */
const covers = (page: Page) =>
  page.getByTestId('product-images-COVER').getByRole('button', { name: /^Cover/ });
const seedOf = (address: string) => /mascot\/(\w+)/.exec(address)?.[1];
const coverOrder = async (page: Page) => {
  const pictures = await covers(page).evaluateAll((cells) =>
    cells.map((cell) => {
      const { x, y } = cell.getBoundingClientRect();
      return { at: Math.round(y) * 1000 + x, address: cell.querySelector('img')?.src ?? '' };
    }),
  );
  return pictures.sort((one, other) => one.at - other.at).map(({ address }) => seedOf(address));
};

journey(
  'somebody becomes a creator and sells a design at a price of her own',
  async ({ page, backend, signedInAs }) => {
    await backend.seed({
      products: { 'her-tee': { owner: 'shuyao', title: 'Night owl tee' } },
      creatorProgramme: { of: { shuyao: { boughtOwnDesign: true, verifiedAt: null } } },
    });
    await signedInAs('shuyao');
    await page.goto(
      `/webview?url=${encodeURIComponent(`${backend.origin}/activity/creator-incentive`)}`,
    );
    const manage = page.frameLocator('iframe').getByRole('button', { name: 'Manage my products' });
    await manage.click();
    await expect(page).toHaveURL('/creator-apply');

    // The server makes her one, and the news is lost on its way.
    await backend.loseNextAnswer(UPGRADE);
    await button(page, 'Become a creator').click();
    await expect(page.getByText("You're a verified creator")).toBeVisible();
    await expect(page.getByRole('img', { name: 'Community QR code' })).toBeVisible();

    await page.goBack();
    await manage.click();
    await button(page, /Night owl tee/).click();
    await button(page, 'Change status').click();
    await button(page, 'For sale').click();
    await expect(page.getByText('Status updated')).toBeVisible();
    await button(page, /^Price/).click();
    await field(page).fill('1');
    await expect(page.getByText(/^Sale price cannot be lower/)).toBeVisible();
    await field(page).fill('¥129.509');
    await button(page, 'Save').click();
    await expect(button(page, /^Price ¥129.5/)).toBeVisible();

    // Somebody finds it, and has it in hand some minutes later.
    await backend.moveClock(10 * 60_000);
    await page.goBack();
    await page.reload();
    await expect(button(page, /Night owl tee.*1 sold/)).toBeVisible();
    const earnings = await (await page.request.get('/api/earnings')).json();
    expect(earnings.data.items).toContainEqual(
      expect.objectContaining({ betaProductId: 'Night owl tee', grossAmount: '129.50' }),
    );
  },
);

journey(
  'a page offers to become a creator, and a refusal leaves the offer open',
  async ({ page, backend, device, signedInAs }) => {
    await backend.seed({
      creatorProgramme: { of: { shuyao: { boughtOwnDesign: true, verifiedAt: null } } },
    });
    await signedInAs('shuyao');
    await page.goto(
      `/webview?url=${encodeURIComponent(`${backend.origin}/activity/creator-incentive`)}`,
    );
    const body = page.frameLocator('iframe').locator('body');
    const open = () => body.evaluate("tell({ type: 'open-native', action: 'creator-apply' })");
    await open();
    await expect(upgradeDialog(page)).toBeVisible();
    // A notice can lead to another screen, over which nobody is asked anything.
    const extInfo = JSON.stringify({ v: 1, path: '/product/koi-tee' });
    await device.emit('wechat.onLaunchFromWeChat', { extInfo });
    await expect(page).toHaveURL(/koi-tee/);
    await expect(upgradeDialog(page)).toBeHidden();
    await page.goBack();
    await backend.failNext(UPGRADE, { status: 409, code: 'TASK_NOT_COMPLETED' });
    await button(page, 'Confirm upgrade').dblclick();
    const refusal = page.getByText('Upgrade requirements are not met yet');
    await expect(refusal).toBeVisible();
    await page.keyboard.press('Escape');
    await expect(upgradeDialog(page)).toBeHidden();

    await open();
    const answer = await backend.holdNext(UPGRADE);
    await button(page, 'Confirm upgrade').dblclick();
    await page.keyboard.press('Escape');
    await expect(upgradeDialog(page)).toBeVisible();
    await answer();
    await expect(page.getByText('Upgrade complete')).toBeVisible();
    await expect(upgradeDialog(page)).toBeHidden();
    await expect(body.getByText('You are a creator')).toBeVisible();
    await expect(button(body, 'Become a creator')).toBeHidden();
    expect(await backend.calls(UPGRADE)).toHaveLength(2);
  },
);

journey(
  'a late answer neither closes the next sheet nor takes away what is being typed',
  async ({ page, backend, device, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto(PRODUCT);
    await button(page, /^Product name/).click();
    await field(page).fill('Another name');
    const answer = await backend.holdNext(EDIT);
    await button(page, 'Save').click();
    await button(page, 'Cancel').click();
    await button(page, /^Description/).click();
    await field(page).fill('  Printed by hand');
    await answer();
    await expect(page.getByText('Saved')).toBeVisible();
    await backend.seed({ products: { 'linxi-tee': { description: 'From another phone' } } });
    await device.toBackground();
    await device.toForeground();
    await expect(field(page)).toHaveValue('  Printed by hand');

    await backend.failNext(EDIT, { status: 503, message: 'Not now' });
    await button(page, 'Save').click();
    await expect(page.getByText('Not now', { exact: true })).toBeVisible();
    await expect(field(page)).toHaveValue('  Printed by hand');
    await button(page, 'Save').click();
    await expect(field(page)).toBeHidden();
    expect(await managed(page)).toMatchObject({
      title: 'Another name',
      description: 'Printed by hand',
    });
  },
);

journey(
  'on a small phone, the keyboard covers nothing of a description',
  async ({ page, device, signedInAs }) => {
    await page.setViewportSize({ width: 360, height: 640 });
    await signedInAs('linxi');
    await page.goto(PRODUCT);
    await button(page, /^Description/).click();
    const count = page.getByText(/^\d+\/\d+$/);
    await device.set('keyboard.height', 320);
    await expect
      .poll(async () => {
        const { y, height } = (await count.boundingBox())!;
        return y + height;
      })
      .toBeLessThanOrEqual(640 - 320);
    // Three lines at least.
    expect((await field(page).boundingBox())!.height).toBeGreaterThan(72);
  },
);

journey(
  'a price that the server refuses shows the limits of now',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto(PRODUCT);
    await button(page, /^Price/).click();
    await field(page).fill('70');
    await backend.seed({ products: { 'linxi-tee': { wholesale: { price: 80_00, minimum: 12 } } } });
    backend.expectRefusal(EDIT);
    await button(page, 'Save').click();
    await expect(page.getByText('Sale price cannot be lower than ¥88.00')).toBeVisible();
    await expect(button(page, 'Save')).toBeDisabled();
  },
);

journey(
  'a price cannot be changed any more once another phone has taken the product off sale',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto(PRODUCT);
    await button(page, /^Price/).click();
    await field(page).fill('70');
    await page.request.patch('/api/beta-products/linxi-tee/status', {
      data: { status: 'DELISTED' },
    });
    backend.expectRefusal(EDIT);
    await button(page, 'Save').click();
    await expect(page.getByText('No longer for sale')).toBeVisible();
    await expect(field(page)).toHaveCount(0);
  },
);

journey('of the colours of a product, the last one stays', async ({ page, signedInAs }) => {
  await signedInAs('linxi');
  await page.goto(PRODUCT);
  const colours = page.getByRole('switch');
  await colours.first().click();
  await expect(page.getByText('Disabled', { exact: true })).toBeVisible();
  await colours.last().click();
  await expect(page.getByText('Keep at least one color')).toBeVisible();
  await expect(colours.last()).toBeChecked();
  expect((await managed(page)).colors).toMatchObject([{ isActive: false }, { isActive: true }]);
});

journey(
  'who is no creator any more is told what to do, and a deleted product leaves the list',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/products/manage');
    await page.getByRole('tab', { name: 'Not listed' }).click();
    await page
      .getByRole('button', { name: /Not listed/ })
      .first()
      .click();
    await backend.failNext('PATCH /beta-products/:id/status', { status: 403, code: 'NOT_CREATOR' });
    await button(page, 'More actions').click();
    await button(page, 'Change listing status').click();
    await button(page, 'For sale').click();
    await expect(page).toHaveURL('/creator-apply');
    await page.goBack();

    const address = page.url();
    await button(page, 'More actions').click();
    await button(page, 'Delete product').click();
    await button(page, 'Delete').click();
    await expect(page.getByText('Product deleted')).toBeVisible();
    await expect(page).toHaveURL('/products/manage');
    await expect(page.getByText('No products here')).toBeVisible();

    backend.expectRefusal('GET /beta-products/:id');
    await page.goto(address);
    await expect(page.getByText('Loading failed')).toBeVisible();
    await expect(page.getByText('Check your connection')).toBeHidden();
  },
);

journey(
  'photos are added once, though the answer is lost, and tell nobody where they were taken',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto(PRODUCT);
    const count = (await managed(page)).images.length;
    const add = async (...names: string[]) => {
      const choosing = page.waitForEvent('filechooser');
      await button(page, 'Add').nth(1).click();
      await (await choosing).setFiles(await Promise.all(names.map(photo)));
    };
    await backend.loseTrackOfNext('POST /beta-products/:id/images', 'GET /beta-products/:id');
    await add('a.jpg');
    await expect(page.getByText('Save failed, please try again')).toBeVisible();
    await add('a.jpg');
    await expect(page.getByText('1 image added')).toBeVisible();
    await backend.loseNextAnswer('POST /beta-products/:id/images');
    await add('b.jpg', 'c.jpg');
    await expect(page.getByText('2 images added')).toBeVisible();
    const added = (await managed(page)).images.filter(
      ({ imageType }: { imageType: string }) => imageType === 'SHOWCASE',
    );
    expect(added).toHaveLength(3);
    for (const { url } of added) {
      const picture = sharp(await (await fetch(url)).arrayBuffer());
      expect((await picture.metadata()).exif).toBeUndefined();
    }

    await page.getByTestId('product-images-SHOWCASE').getByRole('button').last().click();
    await button(page, 'Delete').click();
    await button(page, 'Delete').last().click();
    await expect(page.getByText('Deleted', { exact: true })).toBeVisible();
    expect((await managed(page)).images).toHaveLength(count + 2);
  },
);

journey(
  'who leaves a product finds its upload again, and hears of a change that was refused',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/products/manage');
    const open = () => button(page, /May in a vase/).click();
    await open();
    const choosing = page.waitForEvent('filechooser');
    await button(page, 'Add').first().click();
    const upload = await backend.holdNext('POST /upload');
    await (await choosing).setFiles(await photo('a.jpg'));
    await expect(page.getByText('Uploading 0/1')).toBeVisible();
    await button(page, 'Back').click();
    await open();
    await expect(page.getByText('Uploading 0/1')).toBeVisible();
    await expect(button(page, 'Add').first()).toBeDisabled();
    await upload();
    await expect(covers(page)).toHaveCount(2);

    await button(page, /^Product name/).click();
    await field(page).fill('Another name');
    await backend.failNext(EDIT, { status: 503, message: 'Not now', delay: 2000 });
    await button(page, 'Save').click();
    await button(page, 'Cancel').click();
    await expect(field(page)).toBeHidden();
    await button(page, 'Back').click();
    await expect(page).toHaveURL('/products/manage');
    await expect(page.getByText('Not now', { exact: true })).toBeVisible();
  },
);

journey(
  'a double tap on a picture opens it and makes it nothing else',
  async ({ page, backend, signedInAs }) => {
    await backend.seed({ products: { 'linxi-tee': { images: ['a', 'b'].map(cover) } } });
    await signedInAs('linxi');
    await page.goto(PRODUCT);
    const picture = covers(page).nth(1);
    // The colors come later, and move the pictures down.
    await expect(page.getByRole('switch').first()).toBeVisible();
    // This waits until the pictures have moved to their places.
    await picture.hover();
    // Where the viewer has its buttons.
    await picture.evaluate((cell) => cell.scrollIntoView({ block: 'end' }));
    const { x, y, width, height } = (await picture.boundingBox())!;
    const spot = { x: x + width / 2, y: y + height / 2 };
    const secondTap = page.evaluate(async (point) => {
      while (!document.body.innerText.includes('Set as cover')) {
        await new Promise(requestAnimationFrame);
      }
      const tap = new MouseEvent('click', { bubbles: true });
      document.elementFromPoint(point.x, point.y)?.dispatchEvent(tap);
    }, spot);
    await page.mouse.click(spot.x, spot.y);
    await secondTap;
    await button(page, 'Delete').click();
    await expect(page.getByText('Delete this image?')).toBeVisible();
    expect(await backend.calls(`${EDIT}/images/:id/main`)).toEqual([]);
  },
);

for (const seed of ['one', 'two']) {
  journey(
    `a series of quick changes ends with the server and the screen equal: ${seed}`,
    async ({ page, backend, touch, signedInAs }) => {
      journey.slow();
      const random = seededRandom(seed);
      await backend.seed({
        products: { 'linxi-tee': { images: ['a', 'b', 'c', 'd'].map(cover) } },
      });
      await signedInAs('linxi');
      await page.goto(PRODUCT);
      await covers(page).first().scrollIntoViewIfNeeded();
      const fates = [{ status: 409 }, { status: 500 }, { loseAnswer: true }, { delay: 700 }];
      for (let step = 0; step < 12; step += 1) {
        if (random.next() < 0.5) {
          const route = random.pick(['images/order', 'colors/:colour/active']);
          await backend.failNext(`${EDIT}/${route}`, random.pick(fates));
        }
        if (random.next() < 0.4) await page.getByRole('switch').nth(random.whole(0, 1)).click();
        else {
          const [from, to] = random.shuffled([0, 1, 2, 3]);
          await touch.drag(covers(page).nth(from!), covers(page).nth(to!), { rest: 250 });
        }
      }
      await page.waitForLoadState('networkidle');
      const { images, colors } = await managed(page);
      const order = images.map(({ url }: { url: string }) => seedOf(url));
      await expect.poll(() => coverOrder(page)).toEqual(order);
      for (const [index, { isActive }] of colors.entries()) {
        await expect(page.getByRole('switch').nth(index)).toBeChecked({ checked: isActive });
      }
    },
  );
}
