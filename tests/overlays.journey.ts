import type { Locator, Page } from '@playwright/test';

import { expect, journey } from './support/journey';

/** A press that lasts, because a quick one would count as the second tap of a double tap. */
const BESIDE = { position: { x: 20, y: 20 }, delay: 400 };

/** Opens the states of one component in the catalogue and gives back those in the light theme. */
async function openStates(page: Page, title: string) {
  await page.goto('/settings/ui-catalog');
  await page.getByRole('button', { name: title, exact: true }).click();
  return page.getByTestId(`${title} in light`);
}

journey('a sheet tells who closed it, and when it is gone', async ({ page, touch }) => {
  const name = 'As high as its content';
  const states = await openStates(page, 'Bottom sheet');
  const sheet = page.getByRole('dialog', { name });
  const endings: string[] = [];
  const expectEndings = async (...more: string[]) => {
    endings.push(...more);
    await expect(states.getByText(endings.join(', '), { exact: true })).toBeVisible();
    await expect(sheet).toHaveCount(0);
  };

  await states.getByRole('button', { name }).click();
  await sheet.getByRole('button', { name: 'Done' }).click();
  await expectEndings('dismissed');

  await states.getByRole('button', { name }).click();
  await expect(sheet.getByText(name)).toBeInViewport();
  await touch.drag(sheet.getByText(name), { x: 195, y: 840 });
  await expectEndings('closed by the user', 'dismissed');

  await states.getByRole('button', { name }).click();
  await page.getByRole('button', { name: 'Close' }).click(BESIDE);
  await expectEndings('closed by the user', 'dismissed');
});

journey('a sheet hides with its screen and comes back as it was', async ({ page }) => {
  const states = await openStates(page, 'Bottom sheet');
  await states.getByRole('button', { name: 'A screen over the sheet' }).click();
  const sheet = page.getByRole('dialog', { name: 'A screen over the sheet' });
  await sheet.getByPlaceholder('Name').fill('Sea and moss');
  await sheet.getByRole('button', { name: 'Open another screen' }).click();
  await expect(sheet).toHaveCount(0);

  await page.getByRole('button', { name: 'Back' }).last().click();
  await expect(sheet.getByPlaceholder('Name')).toHaveValue('Sea and moss');
  await expect(states.getByText('dismissed')).toHaveCount(0);
});

journey('a sheet that is wanted again on its way down comes back up', async ({ page }) => {
  const states = await openStates(page, 'Bottom sheet');
  await states.getByRole('button', { name: 'Opened again on its way down' }).click();
  const sheet = page.getByRole('dialog', { name: 'Opened again on its way down' });
  await sheet.getByRole('button', { name: 'Close and open' }).click();
  await expect(states.getByText('dismissed', { exact: true })).toBeVisible();
  await sheet.getByRole('button', { name: 'Done' }).click();
  await expect(states.getByText('dismissed, dismissed', { exact: true })).toBeVisible();
});

journey(
  'the back button closes what lies on top, and a screen reader follows',
  async ({ page }) => {
    const states = await openStates(page, 'Bottom sheet');
    const lower = page.getByRole('dialog', { name: 'A sheet over a sheet' });
    const upper = page.getByRole('dialog', { name: 'The second sheet' });
    const alert = page.getByText('Close both sheets?');
    await states.getByRole('button', { name: 'A sheet over a sheet' }).click();
    await expect(lower).toBeFocused();
    await lower.getByRole('button', { name: 'The second sheet' }).click();
    await expect(upper).toBeFocused();
    await upper.getByRole('button', { name: 'Ask something' }).click();
    await expect(alert).toBeVisible();
    await expect(page.getByRole('dialog', { name: 'Close both sheets?' })).toBeFocused();

    await page.keyboard.press('Escape');
    await expect(alert).toBeHidden();
    await expect(upper).toBeFocused();
    await page.keyboard.press('Escape');
    await expect(upper).toHaveCount(0);
    await expect(lower).toBeFocused();
    await page.keyboard.press('Escape');
    await expect(lower).toHaveCount(0);
  },
);

journey('a field in a sheet stays above the keyboard', async ({ page, device }) => {
  const states = await openStates(page, 'Bottom sheet');
  await states.getByRole('button', { name: 'A field above the keyboard' }).click();
  const field = page.getByRole('dialog').getByPlaceholder('Name');
  await field.click();
  await device.set('keyboard.height', 320);
  const bottomOf = async () => {
    const box = await page.getByRole('button', { name: 'Done' }).boundingBox();
    return box && box.y + box.height;
  };
  await expect.poll(bottomOf).toBeLessThanOrEqual(844 - 320);
  await device.set('keyboard.height', 0);
  await expect.poll(bottomOf).toBeGreaterThan(844 - 100);
});

journey('a dialog higher than the screen keeps its buttons in sight', async ({ page, device }) => {
  const states = await openStates(page, 'Dialog');
  await states.getByRole('button', { name: 'Dialog higher than the screen' }).click();
  const goOn = page.getByRole('button', { name: 'Go on' });
  await expect(goOn).toBeInViewport({ ratio: 1 });
  await device.set('keyboard.height', 320);
  await expect
    .poll(async () => {
      const { y, height } = (await goOn.boundingBox())!;
      return y + height;
    })
    .toBeLessThanOrEqual(844 - 320);
  await device.set('keyboard.height', 0);
  await goOn.click();
  await expect(goOn).toHaveCount(0);
});

journey('an alert says once that it is over, however it ends', async ({ page }) => {
  const states = await openStates(page, 'Alert dialog');
  const events: string[] = [];
  const expectEvents = async (...more: string[]) => {
    events.push(...more);
    await expect(states.getByText(events.join(', '), { exact: true })).toBeVisible();
  };
  const ask = states.getByRole('button', { name: 'Ask to confirm' });

  await ask.click();
  await page.getByRole('button', { name: 'Delete' }).click();
  await expectEvents('deleted', 'over');
  await ask.click();
  await page.getByTestId('alert-dialog-overlay').click(BESIDE);
  await expectEvents('kept', 'over');

  await states.getByRole('button', { name: 'Two at once' }).click();
  await expect(page.getByText('Second question')).toBeVisible();
  await expectEvents('first over');
  await page.getByRole('button', { name: 'Keep it' }).click();
  await expectEvents('kept', 'second over');

  await states.getByRole('button', { name: 'Ask without a way out' }).click();
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Restart' }).click();
  await expectEvents('restarted', 'over');
});

journey('a long alert keeps its buttons on a small screen', async ({ page }) => {
  await page.setViewportSize({ width: 320, height: 568 });
  const states = await openStates(page, 'Alert dialog');
  await states.getByRole('button', { name: 'Long texts' }).click();
  const alert = page.getByTestId('alert-dialog-frame');
  await expect(alert.getByRole('heading')).toBeInViewport({ ratio: 1 });
  await expect(alert.getByRole('button', { name: 'Keep it' })).toBeInViewport({ ratio: 1 });
});

journey('toasts leave the page under them usable', async ({ page }) => {
  const states = await openStates(page, 'Toast');
  const button = states.getByRole('button', { name: 'Long toast' });
  await button.click();
  const toast = page.getByText('Save this design to every collection').last();
  await expect(toast).toBeVisible();

  const topOf = async (place: Locator) => (await place.boundingBox())?.y ?? NaN;
  const distance = async () => (await topOf(button)) - (await topOf(toast));
  await button.hover();
  await page.mouse.wheel(0, await distance());
  // Less than half of the button, whose middle is clicked.
  await expect.poll(async () => Math.abs(await distance())).toBeLessThan(15);
  await button.click();
  await expect(page.getByText('Save this design to every collection')).toHaveCount(2);
});

journey('toasts and permission notices lie over an alert', async ({ page }) => {
  const toasts = await openStates(page, 'Toast');
  await page.getByRole('button', { name: 'Alert dialog', exact: true }).click();
  await page.getByRole('button', { name: 'Permission notice', exact: true }).click();
  await page.getByRole('button', { name: 'camera', exact: true }).click();
  await toasts.getByRole('button', { name: 'Long toast' }).click();
  await page.getByRole('button', { name: 'Long texts' }).click();
  await expect(page.getByTestId('alert-dialog-frame')).toBeVisible();

  // They let touches through, so they have to take them to tell what lies on top.
  const isOnTop = (place: Locator) =>
    place.evaluate((element) => {
      element.style.pointerEvents = 'auto';
      const { x, y, width, height } = element.getBoundingClientRect();
      return element.contains(document.elementFromPoint(x + width / 2, y + height / 2));
    });
  const toast = page.getByLabel('Save this design to every collection').last();
  await expect.poll(() => isOnTop(toast)).toBe(true);
  await expect.poll(() => isOnTop(page.getByText('Camera permission'))).toBe(true);
});

journey('a permission notice is in sight when the system asks', async ({ page }) => {
  // As on Android, which stops all animations behind a question of its own.
  await page.addInitScript(() => {
    new MutationObserver((changes) => {
      const added = changes.flatMap(({ addedNodes }) => Array.from(addedNodes));
      if (added.some((node) => node instanceof Element && node.querySelector('[aria-modal]')))
        document.getAnimations().forEach((animation) => animation.pause());
    }).observe(document, { childList: true, subtree: true });
  });
  await page.goto('/scan');
  await expect(page.getByRole('dialog', { name: 'Android' })).toBeVisible();
  const opacity = page.getByText('Camera permission').evaluate((notice) => {
    let product = 1;
    for (let view: Element | null = notice; view; view = view.parentElement)
      product *= Number(getComputedStyle(view).opacity);
    return product;
  });
  expect(await opacity).toBe(1);
});
