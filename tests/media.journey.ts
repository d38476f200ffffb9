import type { Locator, Page } from '@playwright/test';

import { expect, journey } from './support/journey';

/** The catalogue shows each component in all its states. */
async function openStates(page: Page, component: string): Promise<Locator> {
  await page.goto('/settings/ui-catalog');
  await page.getByRole('button', { name: component, exact: true }).click();
  return page.getByTestId(new RegExp(`^${component} in`)).first();
}

const middleOf = async (place: Locator) => {
  await place.scrollIntoViewIfNeeded();
  const { x, y, width, height } = (await place.boundingBox())!;
  return { x: x + width / 2, y: y + height / 2 };
};

journey('tabs and pages lead each other', async ({ page, touch }) => {
  const states = await openStates(page, 'Pager and tab strip');
  const tab = (name: string) => states.getByRole('tab', { name }).first();
  await expect(tab('Community')).toHaveAttribute('aria-selected', 'true');
  await tab('Latest').click();
  await expect(states.getByText('Rests on Latest')).toBeVisible();

  const { x, y } = await middleOf(states.getByText('Page of Latest'));
  await touch.drag({ x, y }, { x: x + 180, y });
  await expect(states.getByText('Rests on Community')).toBeVisible();
  await expect(tab('Community')).toHaveAttribute('aria-selected', 'true');
});

journey('a row of pictures rests on one of them', async ({ page, touch }) => {
  const states = await openStates(page, 'Snapping scroller');
  const { x, y } = await middleOf(states.getByTestId('pictures'));
  await touch.drag({ x: x + 100, y }, { x: x - 60, y });
  await expect(states.getByText('Rests on 3')).toBeVisible();
  await states.getByRole('button', { name: 'To the last' }).click();
  await expect(states.getByText('Rests on 4')).toBeVisible();
});

journey(
  'a list asks again for the page that failed, and a pull starts anew',
  async ({ page, touch }) => {
    const states = await openStates(page, 'List');
    const list = states.getByTestId('pages');
    const middle = await middleOf(list);
    await page.mouse.move(middle.x, middle.y);
    await page.mouse.wheel(0, 400);
    await expect(states.getByText('12 rows, 1 requests')).toBeVisible();
    await page.waitForTimeout(600);
    await expect(states.getByText('12 rows, 1 requests')).toBeVisible();
    await page.mouse.wheel(0, 60);
    await expect(states.getByText('24 rows, 2 requests')).toBeVisible();

    await page.mouse.wheel(0, -2000);
    await expect(list.getByText('Row 1', { exact: true })).toBeInViewport();
    const { x, y } = await middleOf(list);
    await touch.drag({ x, y: y - 60 }, { x, y: y + 120 });
    await expect(states.getByTestId('refreshing')).toBeVisible();
    await expect(states.getByText('12 rows, 0 requests, 1 refreshes')).toBeVisible();
    await expect(states.getByTestId('refreshing')).toBeHidden();
  },
);

journey('a list that drives an animation still shows the rest when rows go', async ({ page }) => {
  const states = await openStates(page, 'List');
  const list = states.getByTestId('lines');
  const middle = await middleOf(list);
  await page.mouse.move(middle.x, middle.y);
  await page.mouse.wheel(0, 4000);
  await expect(list.getByText('Line 60')).toBeInViewport();
  const bar = states.getByTestId('bar');
  await expect.poll(async () => (await bar.boundingBox())!.width).toBeGreaterThan(300);
  await states.getByRole('button', { name: 'Keep three' }).click();
  await expect(list.getByText('Line 1', { exact: true })).toBeInViewport();
  await expect(bar).toHaveCSS('width', '0px');
});

journey('a picture that fails is loaded again', async ({ page, backend }) => {
  const picture = 'GET /pictures/art/sunset/*';
  backend.expectRefusal('GET /pictures/missing.jpg');
  await backend.failNext(picture, 503);
  const states = await openStates(page, 'Image');
  await expect(states.getByRole('img', { name: 'Watched picture' })).toHaveJSProperty(
    'complete',
    true,
  );
  expect((await backend.calls(picture)).length).toBeGreaterThan(1);
});

journey('the viewer pages, zooms and closes', async ({ page, touch }) => {
  await openStates(page, 'Image viewer');
  await page.getByRole('button', { name: 'Open the third picture' }).click();
  await expect(page.getByText('3 / 4')).toBeVisible();
  const picture = page.getByTestId('image-viewer-preview').nth(2);
  const boxOf = async () => (await picture.boundingBox())!;
  const whole = await boxOf();
  const middle = { x: 195, y: 420 };

  // Only a tap closes it, however quick the finger is.
  await touch.drag(middle, { x: 195, y: 620 }, { isQuick: true });
  await touch.pinch(middle, { scale: 3, distance: 100 });
  await expect.poll(async () => (await boxOf()).width).toBeGreaterThan(500);
  const original = (await page.getByTestId('image-viewer-original').boundingBox())!;
  const preview = await boxOf();
  expect(original.x).toBeCloseTo(preview.x, 0);
  expect(original.width).toBeCloseTo(preview.width, 0);

  // One finger now moves the picture, and not the pages.
  const { x } = await boxOf();
  await touch.drag(middle, { x: 35, y: 420 });
  expect((await boxOf()).x).toBeLessThan(x - 100);
  await expect(page.getByText('3 / 4')).toBeVisible();

  // Two taps bring the whole picture back, and the pages turn again.
  await page.touchscreen.tap(middle.x, middle.y);
  await page.touchscreen.tap(middle.x, middle.y);
  await expect.poll(boxOf).toEqual(whole);
  await touch.drag({ x: 340, y: 420 }, { x: 60, y: 420 });
  await expect(page.getByText('4 / 4')).toBeVisible();

  await page.touchscreen.tap(middle.x, middle.y);
  await expect(picture).toBeHidden();
});

journey('what a link opens is not covered by a viewer', async ({ page, device }) => {
  await openStates(page, 'Image viewer');
  await page.getByRole('button', { name: 'Open the third picture' }).click();
  const pages = page.getByTestId('image-viewer-pages');
  await expect(pages).toBeVisible();
  const extInfo = JSON.stringify({ v: 1, path: '/product/koi-tee' });
  await device.emit('wechat.onLaunchFromWeChat', { extInfo });
  await expect(page).toHaveURL(/\/product\/koi-tee/);
  await expect(pages).toBeHidden();
  await page.goBack();
  await expect(pages).toBeVisible();
});

journey('a picture removed from the viewer gives way to the next', async ({ page }) => {
  await openStates(page, 'Image viewer');
  await page.getByRole('button', { name: 'With a bar below' }).click();
  for (const left of [3, 2, 1]) {
    await page.getByRole('button', { name: 'Delete' }).click();
    await expect(page.getByText(`1 / ${left}`)).toBeVisible();
  }
  await page.keyboard.press('Escape');
  await expect(page.getByText('1 / 1')).toBeHidden();
  await expect(page.getByRole('button', { name: 'With a bar below' })).toBeVisible();
});
