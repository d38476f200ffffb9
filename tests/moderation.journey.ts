/*
 * Walks through reporting a product, as a guest who signs in on the way and as a member who leaves
 * before the answer is there. Both end with the same thanks, but the first also compares the
 * bodies that reached the backend, and the second the address that stays open.
 */
import { button } from './support/find';
import { expect, journey } from './support/journey';
import { signIn } from './support/sign-in';

/**
 * The name is encoded twice over: %2541 decodes once to %41, which must be shown as it is.
 * Decoding again would turn 100%41 into 100A.
 */
const REPORT = '/moderation/report?targetType=product&targetId=koi-tee&ownerName=100%2541';

// The refusal comes with a status of success, so the browser announces nothing.
journey.describe('a report that is refused', () => {
  journey.use({ provoked: true });

  journey(
    'a guest signs in and reports, after a try that the server does not take',
    async ({ page, backend }) => {
      await page.goto(REPORT);
      await signIn(page, backend);
      await expect(page.getByText('Product · 100%41')).toBeVisible();
      await button(page, 'Submit report').click();
      await expect(page.getByText('Choose a reason')).toHaveCount(2);
      await page.getByRole('radio', { name: 'Fraud' }).click();
      await expect(page.getByText('Choose a reason')).toHaveCount(1);

      await backend.failNext('POST /moderation/reports', { status: 200, code: 'CLOSED' });
      await button(page, 'Submit report').click();
      await expect(page.getByText("Your report wasn't sent. Please try again.")).toBeVisible();
      await page.getByRole('textbox').fill('No such shop');
      // The list compared below must have exactly two entries, so the double click may send one
      // report, and the submit without a reason none.
      await button(page, 'Submit report').dblclick();
      await expect(page.getByText("Thanks, we've received your report")).toBeVisible();
      await expect(button(page, 'Submit report')).toBeHidden();

      const reports = await backend.calls('POST /moderation/reports');
      expect(reports.map(({ body }) => body)).toMatchObject([
        { reasonCode: 'fraud', note: '' },
        { targetType: 'product', targetId: 'koi-tee', reasonCode: 'fraud', note: 'No such shop' },
      ]);
    },
  );
});

journey(
  'a report that is sent late closes no other screen',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/product/koi-tee');
    await button(page, 'More').click();
    await button(page, 'Report').click();
    await page.getByRole('radio', { name: 'Other' }).click();
    const answer = await backend.holdNext('POST /moderation/reports');
    await button(page, 'Submit report').click();
    // Leaves the form while its answer is held. Going back once more when the answer comes would
    // close the product page.
    await page.goBack();
    await answer();
    await expect(page.getByText("Thanks, we've received your report")).toBeVisible();
    await expect(page).toHaveURL('/product/koi-tee');
  },
);
