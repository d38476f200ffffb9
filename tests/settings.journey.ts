import { button } from './support/find';
import { expect, journey } from './support/journey';
import { pastDoubleTap } from './support/touch';
import { signOut } from './support/sign-in';

journey(
  'a new language shows on all open screens at once, and after a restart',
  async ({ page, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/settings');
    await button(page, 'Language').click();
    await page.getByRole('radio', { name: /繁體中文/ }).click();
    await expect(page.getByRole('heading', { name: '語言' })).toBeVisible();
    await page.goBack();
    await expect(page.getByRole('heading', { name: '設定' })).toBeVisible();
    await page.reload();
    await expect(button(page, '清除快取')).toBeVisible();
  },
);

journey(
  'signing out leads home, unless something else is open',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    // What is open is read once more, for nobody.
    backend.expectRefusal('GET /*');
    await page.goto('/');
    await page.goto('/settings');
    await button(page, 'Clear cache').click();
    await expect(page.getByText('Cache cleared')).toBeVisible();

    await button(page, 'Sign Out').click();
    await button(page, 'Cancel').click();
    await expect(button(page, 'Edit profile')).toBeVisible();
    await backend.failNext('POST /auth/sign-out', 500);
    await signOut(page);
    await expect(page.getByText("That didn't work. Please try again.")).toBeVisible();

    const answer = await backend.holdNext('POST /auth/sign-out');
    await signOut(page);
    await button(page, 'Terms and policies').click();
    await expect(button(page, 'Privacy Policy')).toBeVisible();
    await answer();
    await page.waitForTimeout(500);
    await expect(page).toHaveURL('/settings/agreements');
    await page.goBack();
    await expect(page).toHaveURL('/');
    await expect(page.getByRole('tablist')).toHaveCount(1);
  },
);

journey('a double tap presses nothing on the page that it opens', async ({ page, signedInAs }) => {
  await signedInAs('linxi');
  await page.goto('/settings');
  await button(page, 'Privacy').click();
  const visibility = page.getByRole('switch', { name: 'Show followers list' });
  await expect(visibility).toBeChecked();
  const { x, y, width, height } = (await visibility.boundingBox())!;
  const [tapX, tapY] = [x + width / 2, y + height / 2];
  await page.goBack();
  await pastDoubleTap(page);
  // The entry goes where the switch will be.
  const entry = (await button(page, 'Privacy').boundingBox())!;
  await page.mouse.move(tapX, tapY);
  await page.mouse.wheel(0, entry.y + entry.height / 2 - tapY);
  await page.waitForTimeout(500);
  await page.mouse.dblclick(tapX, tapY);
  await expect(visibility).toBeVisible();
  await page.waitForTimeout(500);
  await expect(visibility).toBeChecked();
});

journey('who leaves a switch hears that it went back', async ({ page, backend, signedInAs }) => {
  await signedInAs('linxi');
  await page.goto('/settings');
  await button(page, 'Privacy').click();
  await backend.failNext('PATCH /user/profile', { status: 503, delay: 2000 });
  await page.getByRole('switch', { name: 'Show followers list' }).click();
  await button(page, 'Back').click();
  await expect(button(page, 'Privacy')).toBeVisible();
  await expect(page.getByText(/^Couldn't save this setting/)).toBeVisible();
});

journey(
  'an invite code is bound by the user, and by no link',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/settings');
    await expect(button(page, 'Invite code')).toBeVisible();
    await page.goto(`/settings/invite-code?code=${'MOSS10'.repeat(7)}`);
    await expect(page.getByText('Invite codes have at most 40 characters')).toBeVisible();
    await page.goto('/settings/invite-code?code=MOSS10&autobind=1');
    const field = page.getByRole('textbox', { name: 'Enter the invite code' });
    await expect(field).toHaveValue('MOSS10');
    await expect(button(page, 'Add code')).toBeEnabled();
    expect(await backend.calls('POST /app/attribution/bind')).toEqual([]);

    backend.expectRefusal('POST /app/attribution/bind');
    await field.fill('nobody');
    await button(page, 'Add code').click();
    await expect(page.getByText("This code isn't valid.")).toBeVisible();
    await field.fill('ink155');
    await field.press('Enter');
    const gift = page.getByRole('dialog');
    await expect(gift).toContainText('15.5%');
    await expect(gift).toContainText('Up to ¥30 off');
    await button(page, 'Use it now').click();
    await expect(page).toHaveURL('/');

    await page.goto('/settings');
    await expect(button(page, 'Language')).toBeVisible();
    await expect(button(page, 'Invite code')).toBeHidden();
  },
);

journey(
  'an invite code counts also when the answer is lost',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/settings');
    await button(page, 'Invite code').click();
    await page.getByRole('textbox', { name: 'Enter the invite code' }).fill('HELLO');
    await backend.loseNextAnswer('POST /app/attribution/bind');
    await button(page, 'Add code').click();
    await expect(page.getByText('Invite code added')).toBeVisible();
    await expect(button(page, 'Language')).toBeVisible();
    await expect(button(page, 'Invite code')).toBeHidden();
  },
);

journey(
  'an invitation that the user copied binds by itself, once',
  async ({ page, device, backend, signedInAs }) => {
    await signedInAs('shuyao');
    await device.set('clipboard.text', 'parvelo://app?c=MOSS10');
    await page.goto('/');
    await expect(page.getByRole('dialog')).toContainText('A coupon from Moss Books');
    await button(page, 'Later').click();
    await expect(page).toHaveURL('/');
    expect(await backend.calls('POST /app/attribution/bind')).toHaveLength(1);
  },
);
