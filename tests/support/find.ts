import type { Locator, Page } from '@playwright/test';

/** The button with exactly this name, or one that fits the pattern. */
export const button = (place: Page | Locator, name: string | RegExp) =>
  place.getByRole('button', { name, exact: true });

/** A tab at the lower edge of the app. */
export const bottomTab = (page: Page, name: string) =>
  page.getByRole('tablist').last().getByRole('tab', { name, exact: true });

export const codeField = (page: Page) => page.getByRole('textbox', { name: 'Verification code' });
