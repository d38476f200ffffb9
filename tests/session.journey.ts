import { expect, journey } from './support/journey';

journey(
  'a session survives restarts, also without a network',
  async ({ page, device, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/');
    await page.getByRole('tab', { name: 'Me', exact: true }).click();
    await expect(page).toHaveURL('/profile');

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
    await page.getByRole('tab', { name: 'Me', exact: true }).click();
    await expect(page).toHaveURL('/profile');

    await device.goOffline();
    await backend.reset();
    await device.goOnline();
    await expect(page).toHaveURL('/login?reason=expired');
  },
);
