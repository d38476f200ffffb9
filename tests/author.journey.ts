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
  await page
    .getByRole('button', { name: /^Follow / })
    .first()
    .click();
  await expect(page.getByRole('button', { name: /^Unfollow / }).first()).toBeVisible();
  await expect(followers).toContainText(String(before + 1));

  // A refusal takes the change back.
  await backend.failNext('DELETE /gallery/follows/:id', 503);
  await page
    .getByRole('button', { name: /^Unfollow / })
    .first()
    .click();
  await expect(followers).toContainText(String(before + 1));
  await expect(page.getByRole('button', { name: /^Unfollow / }).first()).toBeEnabled();
});
