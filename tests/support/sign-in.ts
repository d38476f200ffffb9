import type { Page } from '@playwright/test';

import { button, codeField } from './find';
import { expect } from './journey';
import type { Backend } from './stand-in';

/** In the settings. */
export async function signOut(page: Page): Promise<void> {
  // The question may still be on its way out, and has a button of the same name.
  await button(page, 'Sign Out').first().click();
  await button(page.getByTestId('alert-dialog-frame'), 'Sign Out').click();
}

/** On the sign-in screen, as a rule with the number of linxi. */
export async function signIn(page: Page, backend: Backend, phone = '13800138000'): Promise<void> {
  await button(page, 'Sign in with phone').click();
  await button(page, 'Other methods').click();
  await page.getByRole('textbox', { name: 'Enter your phone number' }).fill(phone);
  await button(page, 'Get code').click();
  await button(page, 'Agree and continue').click();
  await expect(codeField(page)).toBeFocused();
  await codeField(page).fill(await backend.codeFor(phone));
}
