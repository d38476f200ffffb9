import { button } from './support/find';
import { expect, journey } from './support/journey';
import { photo } from './support/photo';

const FIVE_MINUTES = 300_000;

journey.beforeEach(({ device }) => device.letTimersRest());

journey(
  'a page that was loading when its reader left is there after the return',
  async ({ page, backend, device, signedInAs }) => {
    await signedInAs('linxi');
    await backend.holdNext('GET /addresses');
    await page.goto('/address');
    await expect.poll(() => backend.calls('GET /addresses')).toHaveLength(1);
    await device.restFor(FIVE_MINUTES);
    await expect(page.getByTestId('address-card').first()).toBeVisible();
    expect(await backend.calls('GET /addresses')).toHaveLength(2);
  },
);

journey(
  'a photo arrives though its owner looks at another app, and the connection breaks',
  async ({ page, backend, device, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/products/linxi-tee');
    const choosing = page.waitForEvent('filechooser');
    await button(page, 'Add').first().click();
    await backend.loseNextAnswer('POST /upload');
    const answer = await backend.holdNext('POST /upload');
    await (await choosing).setFiles(await photo('a.jpg'));
    await expect.poll(() => backend.calls('POST /upload')).toHaveLength(2);
    await device.restFor(FIVE_MINUTES);
    await answer();
    await expect(page.getByText('1 image added')).toBeVisible();
  },
);

journey(
  'who comes back reads what has failed meanwhile',
  async ({ page, backend, device, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/products/linxi-tee');
    const choosing = page.waitForEvent('filechooser');
    await button(page, 'Add').first().click();
    const answer = await backend.holdNext('POST /upload', { status: 413, message: 'Too large' });
    await (await choosing).setFiles(await photo('a.jpg'));
    await expect.poll(() => backend.calls('POST /upload')).toHaveLength(1);
    const failure = page.getByText('Too large');
    await device.restFor(FIVE_MINUTES, async () => {
      await answer();
      await expect(failure).toBeVisible();
    });
    await page.waitForTimeout(500);
    await expect(failure).toBeVisible();
    await expect(failure).toBeHidden();
  },
);
