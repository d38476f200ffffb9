import type { Locator, Page } from '@playwright/test';

import { expect, journey } from './support/journey';

/** The catalogue shows each component in all its states; it opens in the light theme. */
async function openStates(page: Page, component: string): Promise<Locator> {
  await page.goto('/settings/ui-catalog');
  await page.getByRole('button', { name: component, exact: true }).click();
  return page.getByTestId(`${component} in light`);
}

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

journey('a phone number can be corrected in its middle', async ({ page }) => {
  const states = await openStates(page, 'Phone input');
  const field = states.getByRole('textbox', { name: 'Enter your phone number' }).first();
  await field.fill('139345678');
  for (const key of ['Home', 'ArrowRight', 'ArrowRight', 'ArrowRight']) await field.press(key);
  await field.pressSequentially('12');
  await expect(field).toHaveValue('139 1234 5678');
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

journey(
  'a busy button keeps its size and its name, and takes no second press',
  async ({ page }) => {
    const states = await openStates(page, 'Button');
    const button = states.getByRole('button', { name: 'Keep this design' });
    const { width, height } = (await button.boundingBox())!;
    await button.click();
    await expect(button).toHaveAttribute('aria-busy', 'true');
    await expect(button).toBeDisabled();
    expect(await button.boundingBox()).toMatchObject({ width, height });
    await expect(button).toBeEnabled();
  },
);

for (const theme of ['light', 'dark']) {
  journey(`a disabled button can be read on ${theme}`, async ({ page }) => {
    await openStates(page, 'Button');
    const names = page
      .getByTestId(`Button in ${theme}`)
      .locator('[aria-disabled=true]:not([aria-busy=true])');
    const contrasts = await names.evaluateAll((buttons) =>
      buttons.map((button) => {
        const brightness = (colour: string) => {
          const parts = colour
            .match(/[\d.]+/g)!
            .slice(0, 3)
            .map((part) => Number(part) / 255);
          const [red, green, blue] = parts.map((part) =>
            part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4,
          );
          return 0.2126 * red! + 0.7152 * green! + 0.0722 * blue!;
        };
        const { backgroundColor, opacity } = getComputedStyle(button);
        // Those without a fill fade, and stand on the page.
        if (opacity !== '1') return 21;
        const label = getComputedStyle(button.querySelector('[dir=auto]')!).color;
        const [low, high] = [brightness(backgroundColor), brightness(label)].sort((a, b) => a - b);
        return (high! + 0.05) / (low! + 0.05);
      }),
    );
    expect(contrasts.filter((contrast) => contrast < 21)).toHaveLength(6);
    expect(Math.min(...contrasts)).toBeGreaterThan(4);
  });
}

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
