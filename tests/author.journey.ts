import { button } from './support/find';
import { expect, journey } from './support/journey';
import { signIn } from './support/sign-in';

journey('a guest follows an author after signing in', async ({ page, backend }) => {
  await page.goto('/gallery/author/shuyao');
  const followers = page.getByRole('button', { name: /^View followers/ });
  await expect(followers).toContainText(/[1-9]/);
  const before = Number(await followers.innerText().then((text) => /\d+/.exec(text)?.[0]));
  await page
    .getByRole('button', { name: /^Follow / })
    .first()
    .click();
  await signIn(page, backend);
  await expect(page).toHaveURL('/gallery/author/shuyao');
  const follow = page.getByRole('button', { name: /^Follow / }).first();
  await expect(follow).toBeEnabled();
  const answer = await backend.holdNext('POST /gallery/follows');
  // Both taps arrive before the first one shows.
  await follow.evaluate((pressed: HTMLElement) => {
    pressed.click();
    pressed.click();
  });
  await expect(page.getByRole('button', { name: /^Unfollow / }).first()).toBeVisible();
  await expect(followers).toContainText(String(before + 1));
  await answer();

  // A refusal takes the change back.
  await backend.failNext('DELETE /gallery/follows/:id', 503);
  await page
    .getByRole('button', { name: /^Unfollow / })
    .first()
    .click();
  await expect(followers).toContainText(String(before + 1));
  await expect(page.getByRole('button', { name: /^Unfollow / }).first()).toBeEnabled();
});

journey(
  'a guest signs in and blocks an author, which their products tell',
  async ({ page, backend }) => {
    const startBlocking = async () => {
      await button(page, 'Share').click();
      await button(page, 'Block').click();
    };
    await page.goto('/gallery/author/shuyao?section=products');
    await startBlocking();
    await signIn(page, backend);
    await expect(page).toHaveURL(/^[^?]*\/gallery\/author\/shuyao/);
    const follow = page.getByRole('button', { name: /^Follow / }).first();
    await follow.click();
    await expect(follow).toBeHidden();
    await startBlocking();
    await expect(page.getByText('Block this user?')).toBeVisible();
    await button(page, 'Block').click();
    await expect(page.getByText('Blocked', { exact: true })).toBeVisible();
    expect(await backend.calls('POST /moderation/blocks')).toHaveLength(1);
    await expect(follow).toBeVisible();

    await page.getByRole('tab', { name: 'Products' }).click();
    await page
      .getByTestId(/^shop-product-/)
      .first()
      .click();
    await expect(button(page, 'Unblock')).toBeVisible();
  },
);

journey('a shop that could not be read at first opens later', async ({ page, backend }) => {
  await backend.failNext('GET /shop/:username/products', { status: 503, times: 3 });
  await page.goto('/gallery/author/shuyao');
  await expect(page.getByRole('tab', { name: 'Products' })).toBeVisible({ timeout: 15_000 });
});
