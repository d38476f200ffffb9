import type { Page } from '@playwright/test';

import { expect, journey } from './support/journey';
import { signIn } from './support/sign-in';

/** A tap counts once the app knows who is signed in. */
const openProfile = (page: Page) =>
  expect(async () => {
    await page.getByRole('tab', { name: 'Me', exact: true }).click();
    await expect(page).toHaveURL('/profile', { timeout: 1000 });
  }).toPass();

journey(
  'a session survives restarts, also without a network',
  async ({ page, device, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/');
    await openProfile(page);

    await device.goOffline();
    await page.goto('/');
    await page.getByRole('tab', { name: 'Messages' }).click();
    await expect(page).toHaveURL('/messages');

    await device.goOnline();
    await page.getByRole('tab', { name: 'Me', exact: true }).click();
    await expect(page).toHaveURL('/profile');
  },
);

journey(
  'who was offline while the server ended the session is told so',
  async ({ page, backend, device, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/');
    await openProfile(page);

    await device.goOffline();
    await backend.reset();
    // What was being read is asked for once more, in the session that is gone.
    backend.expectRefusal('GET /*');
    await device.goOnline();
    await expect(page).toHaveURL('/login?reason=expired');
  },
);

journey(
  'whose session has ended learns it from the next action, and is a guest from then on',
  async ({ page, context, backend, signedInAs }) => {
    backend.expectRefusal('PUT /gallery/posts/:id/like');
    await signedInAs('linxi');
    await page.goto('/discover');
    await page.getByRole('tab', { name: 'Community' }).click();
    const like = page.getByRole('button', { name: 'Like', exact: true }).first();
    await expect(like).toBeVisible();

    await context.clearCookies();
    await like.click();
    await expect(page.getByText('Session expired, please log in again')).toBeVisible();
    await page.getByRole('button', { name: 'Close' }).click();
    await like.click();
    await expect(page.getByText('Sign in to create, share and shop')).toBeVisible();
    expect(await backend.calls('PUT /gallery/posts/:id/like')).toHaveLength(1);
  },
);

journey(
  'once the server has ended a session, its lists are gone',
  async ({ page, context, device, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/gallery/follows');
    const people = page.getByRole('button', { name: /^(Follow|Following) / });
    await expect(people.first()).toBeVisible();

    await device.toBackground();
    await context.clearCookies();
    await device.toForeground();
    await page.getByRole('button', { name: 'Close' }).click();
    await expect(page.getByTestId('follow-list-screen')).toBeVisible();
    await expect(people).toHaveCount(0);
  },
);

journey(
  'what was being written outlasts the end of the session',
  async ({ page, context, backend, device, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/address/edit');
    const recipient = page.getByRole('textbox', { name: 'Recipient' });
    await recipient.fill('陈静');

    await device.toBackground();
    await context.clearCookies();
    await device.toForeground();
    await expect(page.getByText('Session expired, please log in again')).toBeVisible();
    await signIn(page, backend);
    await expect(recipient).toHaveValue('陈静');
  },
);
