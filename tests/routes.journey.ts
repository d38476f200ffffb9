import { readdirSync } from 'node:fs';

import { expect, journey } from './support/journey';

const NOT_FOUND = "This page doesn't exist.";

/** The addresses of all screens, by the folder that their files stand in. */
const paths = readdirSync('routes', { recursive: true, encoding: 'utf8' })
  .filter((file) => /\.tsx$/.test(file) && !/(^|\/)(_layout|\+.*)\.tsx$/.test(file))
  .map((file) =>
    `/${file}`
      .replace(/\.tsx$/, '')
      .replace(/\/\([^)]+\)/g, '')
      .replace(/\/index$/, '')
      .replace(/\[[^\]]+\]/g, 'sample'),
  );
const folderOf = (path: string) => path.split('/')[1] ?? '';

for (const folder of new Set(paths.map(folderOf))) {
  journey(`every screen of /${folder} opens`, async ({ page, backend, signedInAs }) => {
    // For each screen the app starts anew.
    journey.slow();
    // The samples in these addresses do not exist.
    backend.expectRefusal('GET /*');
    await signedInAs('linxi');
    for (const path of paths.filter((each) => folderOf(each) === folder)) {
      await page.goto(path || '/');
      await expect(page.locator('#root')).toContainText(/\S/);
      await expect(page.getByText(NOT_FOUND), path).toBeHidden();
    }
  });
}

journey('an address without a screen says so and leads home', async ({ page }) => {
  await page.goto('/no/such/page');
  await expect(page.getByText(NOT_FOUND)).toBeVisible();
  await page.getByText('Back to Home').click();
  await expect(page).toHaveURL('/');
});
