import type { Locator, Page } from '@playwright/test';

import { expect, journey } from './support/journey';

/** The catalogue shows each component in all its states; it opens in the light theme. */
async function openStates(page: Page, component: string): Promise<Locator> {
  await page.goto('/settings/ui-catalog');
  await page.getByRole('button', { name: component, exact: true }).click();
  return page.getByTestId(`${component} in light`);
}

// The stand-in has no brand font, and the catalogue asks for it.
journey.beforeEach(({ backend }) => backend.expectRefusal('GET /app/font/:name'));

journey('a pasted phone number loses its country code and can be cleared', async ({ page }) => {
  const states = await openStates(page, 'Phone input');
  const field = states.getByRole('textbox', { name: 'Enter your phone number' }).first();
  await field.fill('+86 138-0013-8000');
  await expect(field).toHaveValue('138 0013 8000');
  await expect(states.getByText('Kept: 13800138000')).toBeVisible();

  // A slow press takes the focus from the field before it ends.
  await states.getByRole('button', { name: 'Clear' }).click({ delay: 300 });
  await expect(field).toHaveValue('');
  await expect(states.getByRole('button', { name: 'Clear' })).toBeHidden();
});

journey('a label works its control, and disabled controls do nothing', async ({ page }) => {
  await page.goto('/settings/ui-catalog');
  const checkbox = page.getByRole('checkbox', { name: 'Agree' });
  await expect(checkbox).toBeChecked();
  await page.getByText('Agree', { exact: true }).click();
  await expect(checkbox).not.toBeChecked();
  await checkbox.click();
  await expect(checkbox).toBeChecked();

  const compact = page.getByRole('radio', { name: 'Compact density' });
  await page.getByText('Compact density', { exact: true }).click();
  await expect(compact).toBeChecked();
  await page.getByText('Disabled density', { exact: true }).click({ force: true });
  await expect(compact).toBeChecked();

  const disabledSwitch = page.getByRole('switch', { name: 'Disabled Switch' });
  await disabledSwitch.click({ force: true });
  await expect(disabledSwitch).not.toBeChecked();
});

journey('chips and tabs show the same choice', async ({ page }) => {
  await page.goto('/settings/ui-catalog');
  await page.getByTestId('catalog-chip-spec').click();
  await expect(page.getByRole('tab', { name: 'Spec' })).toHaveAttribute('aria-selected', 'true');
  await page.getByRole('tab', { name: 'Preview' }).click();
  await expect(page.getByTestId('catalog-chip-preview')).toHaveAttribute('aria-selected', 'true');
});

journey('a busy pill keeps its width and takes no second press', async ({ page }) => {
  const states = await openStates(page, 'Pill action');
  const pill = states.getByRole('button').first();
  const { width } = (await pill.boundingBox())!;
  await pill.click();
  await expect(pill).toHaveAttribute('aria-busy', 'true');
  await expect(pill).toBeDisabled();
  expect((await pill.boundingBox())!.width).toBeCloseTo(width, 0);
  await expect(pill).toHaveText('Load again');
});
