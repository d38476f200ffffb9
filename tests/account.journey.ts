import { button, codeField } from './support/find';
import { expect, journey } from './support/journey';
import { signIn } from './support/sign-in';

journey(
  'a new number is bound once, though a wrong code and a lost answer come first',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/settings/account-security');
    await button(page, 'Change Phone Number, +8613800138000').click();
    await page.getByRole('textbox', { name: 'Enter your phone number' }).fill('13912345678');
    await button(page, 'Get code').click();
    await expect(page.getByText(/^Resend in \d+s$/)).toBeVisible();

    // Back and on again sends no second code.
    await button(page, 'Back').last().click();
    await button(page, 'Get code').click();
    await expect(codeField(page)).toBeFocused();
    expect(await backend.calls('POST /auth/phone-number/send-otp')).toHaveLength(1);

    const code = await backend.codeFor('13912345678');
    backend.expectRefusal('POST /auth/phone-number/verify');
    await codeField(page).fill(code === '000000' ? '111111' : '000000');
    await expect(page.getByText("That code isn't right.")).toBeVisible();
    await backend.loseNextAnswer('POST /auth/phone-number/verify');
    await codeField(page).fill(code);
    await expect(page.getByText('Network error. Please check your connection.')).toBeVisible();
    await codeField(page).fill(code);
    await expect(page.getByText('Phone number changed')).toBeVisible();
    await expect(button(page, 'Change Phone Number, +8613912345678')).toBeVisible();
  },
);

journey(
  'a first password is set with a code, and opens the account',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('shuyao');
    await page.goto('/settings/account-security');
    await button(page, 'Set a password, Not set').click();
    const field = page.getByRole('textbox', { name: 'Enter new password' });
    await field.fill('mossmoss');
    await expect(button(page, 'Get code')).toBeDisabled();
    await field.fill('moss2026');

    // A send that gets no answer counts for nothing.
    await backend.loseNextAnswer('POST /auth/phone-number/request-password-reset');
    await button(page, 'Get code').click();
    await expect(page.getByText('Network error. Please check your connection.')).toBeVisible();
    await button(page, 'Resend code').click();
    await expect(page.getByText('Code sent', { exact: true })).toBeVisible();
    await codeField(page).fill(await backend.codeFor('13800138001'));
    await expect(page.getByText('Password changed')).toBeVisible();
    await expect(button(page, 'Change password, Set')).toBeVisible();

    const credentials = { phoneNumber: '+8613800138001', password: 'moss2026' };
    const signIn = await page.request.post('/api/auth/sign-in/phone-number', {
      data: credentials,
      headers: { origin: backend.origin },
    });
    expect(signIn.ok()).toBe(true);
  },
);

journey(
  'the server gets the number of an old account with its country code',
  async ({ page, backend, signedInAs }) => {
    await backend.seed({ people: [{ username: 'linxi', phoneNumber: '13800138000' }] });
    await signedInAs('linxi');
    await page.goto('/settings/change-password');
    await page.getByRole('textbox', { name: 'Enter new password' }).fill('moss2026');
    await button(page, 'Get code').click();
    await expect(codeField(page)).toBeVisible();
    const [call] = await backend.calls('POST /auth/phone-number/request-password-reset');
    expect(call?.body).toMatchObject({ phoneNumber: '+8613800138000' });
  },
);

journey(
  'a new number that meets the end of the session is bound once its owner has signed in',
  async ({ page, context, backend, signedInAs }) => {
    backend.expectRefusal('* /*');
    await signedInAs('linxi');
    await page.goto('/settings/change-phone');
    await page.getByRole('textbox', { name: 'Enter your phone number' }).fill('13912345678');
    await button(page, 'Get code').click();
    await expect(codeField(page)).toBeFocused();
    await context.clearCookies();
    await codeField(page).fill(await backend.codeFor('13912345678'));
    await expect(page.getByText('Session expired, please log in again')).toBeVisible();
    await signIn(page, backend);
    await expect(page.getByText('Phone number changed')).toBeVisible();
  },
);

journey(
  'whose session ends while a password is set is a guest in the settings, too',
  async ({ page, context, backend, signedInAs }) => {
    backend.expectRefusal('GET /*');
    await signedInAs('shuyao');
    await page.goto('/settings/account-security');
    await button(page, 'Set a password, Not set').click();
    await page.getByRole('textbox', { name: 'Enter new password' }).fill('moss2026');
    await button(page, 'Get code').click();
    await expect(codeField(page)).toBeFocused();
    await context.clearCookies();
    await codeField(page).fill(await backend.codeFor('13800138001'));
    await expect(page.getByText('Password changed')).toBeVisible();
    await expect(button(page, 'Change Phone Number, Not linked')).toBeVisible();
  },
);

journey(
  'whoever wants to close the account is told the truth',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    // What is open is read once more, for nobody.
    backend.expectRefusal('GET /*');
    await page.goto('/');
    await page.goto('/settings/account-security');
    await button(page, 'Cancel account').click();
    await button(page, 'Got it, continue cancellation').click();
    await expect(page.getByText('To cancel it, contact support')).toBeVisible();
    await button(page, 'Go back').click();
    await backend.failNext('POST /auth/sign-out', 500);
    await button(page, 'Got it, continue cancellation').click();
    await button(page, 'Sign out now').click();
    await expect(page.getByText("That didn't work. Please try again.")).toBeVisible();

    await page.goto('/settings/account-deletion');
    const answer = await backend.holdNext('POST /auth/sign-out');
    await button(page, 'Got it, continue cancellation').click();
    await button(page, 'Sign out now').click();
    // Nobody waits for the answer on a slow network.
    await page.getByRole('tab', { name: 'Me', exact: true }).click();
    await button(page, 'Settings').click();
    await expect(button(page, 'Sign Out')).toBeDisabled();
    await answer();
    await expect.poll(() => backend.calls('POST /auth/sign-out')).toHaveLength(2);
    await page.goto('/settings');
    await expect(button(page, 'Language')).toBeVisible();
    await expect(button(page, 'Edit profile')).toBeHidden();
  },
);
