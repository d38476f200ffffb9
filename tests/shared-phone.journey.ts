import type { Page } from '@playwright/test';

import { openWorkbench, placePhoto } from './support/creation';
import { expect, journey } from './support/journey';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const drafts = (page: Page) => page.getByTestId('draft-cell');
const PRODUCT = '/product/koi-tee';

journey(
  'what one person keeps on the phone stays for them, and nobody else sees it',
  async ({ page, backend, context, device, signedInAs }) => {
    await backend.seed({ moderationBlocks: { linxi: ['qiudaoyu'] } });
    await device.set('photos.read', 'all');
    await signedInAs('linxi');
    await openWorkbench(page);
    await placePhoto(page);
    await button(page, 'Double-sided').click();
    await button(page, 'Close product workbench').click();
    await button(page, 'Save Draft').click();
    await expect(page.getByText('Draft saved')).toBeVisible();
    await device.filesWritten();

    await page.goto(PRODUCT);
    const block = page.getByText('You have blocked this creator');
    await expect(block).toBeVisible();
    const newShopper = button(page, 'Enter body measurements');
    await newShopper.click();
    await button(page, 'Confirm').click();
    const knownShopper = page.getByRole('button', { name: /165cm 55kg/ });
    await expect(knownShopper).toBeVisible();

    // The app still trusts the session that it had.
    backend.expectRefusal('GET /*');
    await context.clearCookies();
    await page.goto(PRODUCT);
    await expect(newShopper).toBeVisible();
    await expect(block).toBeHidden();

    await signedInAs('newcomer');
    await page.goto('/profile?section=drafts');
    await expect(page.getByText('No drafts yet')).toBeVisible();

    await signedInAs('linxi');
    await page.goto('/profile?section=drafts');
    await expect(drafts(page)).toHaveCount(1);
    await page.goto(PRODUCT);
    await expect(block).toBeVisible();
    await expect(knownShopper).toBeVisible();
  },
);
