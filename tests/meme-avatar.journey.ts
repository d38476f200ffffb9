import type { Locator, Page } from '@playwright/test';
import sharp from 'sharp';

import { button } from './support/find';
import { expect, journey } from './support/journey';
import { signIn } from './support/sign-in';
import { pastDoubleTap } from './support/touch';

const DRAWN_AFTER_MS = 8000;

/** Until the app knows who is signed in, a press does nothing. */
async function startQuiz(page: Page): Promise<void> {
  await expect(async () => {
    if (!page.url().includes('/quiz')) await button(page, 'Start the quiz').click();
    await expect(page).toHaveURL(/quiz\?type/, { timeout: 1000 });
  }).toPass();
}

/** The second tap falls on whatever the first one has put in the same place. */
const doubleTap = (target: Locator) =>
  target.evaluate(async (element: HTMLElement) => {
    const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));
    const { x, y, width, height } = element.getBoundingClientRect();
    element.click();
    await pause(200);
    const next = document.elementFromPoint(x + width / 2, y + height / 2);
    if (next instanceof HTMLElement) next.click();
    await pause(200);
  });

async function choosePhoto(page: Page, name = 'Choose a photo'): Promise<void> {
  const buffer = await sharp({
    create: { width: 2000, height: 1600, channels: 3, background: '#D98C5F' },
  })
    .jpeg()
    .toBuffer();
  const chooser = page.waitForEvent('filechooser');
  await button(page, name).click();
  await (await chooser).setFiles({ name: 'me.jpg', mimeType: 'image/jpeg', buffer });
  await expect(page.getByRole('img', { name: 'The photo you chose' })).toBeVisible();
}

journey(
  'a quiz ends in an avatar, which goes into the photos and onto a T-shirt',
  async ({ page, device, backend, signedInAs }) => {
    await signedInAs('linxi');
    await device.set('photos.write', 'all');
    await page.goto('/meme');
    await page.getByTestId('meme-series-section-series-personality-header').click();
    await startQuiz(page);
    const answer = async () => {
      // The last question fades away beside the new one.
      await expect(page.getByRole('heading')).toHaveCount(1);
      await doubleTap(page.getByTestId('quiz-option').first());
    };
    for (let question = 1; question <= 12; question += 1) {
      await expect(page.getByText(`Question ${question}/12`)).toBeVisible();
      await answer();
      if (question === 3) {
        await expect(page.getByText('Question 4/12')).toBeVisible();
        await button(page, 'Back').click();
        await expect(page.getByText('Question 3/12')).toBeVisible();
        await pastDoubleTap(page);
        await answer();
      }
    }
    await expect(page.getByText('Your SBTI is')).toBeVisible();
    const [submission] = await backend.calls('POST /meme/mbti/quiz/submit');
    expect(submission?.body).toMatchObject({ type: 'sbti', answers: Array(12).fill(1) });
    await page.getByRole('radio').nth(1).click();
    const code = await page.getByRole('heading').first().textContent();
    await button(page, 'Make my avatar').click();

    await expect(page.getByText(code ?? '', { exact: true })).toBeVisible();
    await choosePhoto(page);
    await button(page, 'Draw my avatar').click();
    await expect(page.getByText('Looking at your photo')).toBeVisible();
    await backend.moveClock(DRAWN_AFTER_MS);
    await doubleTap(button(page, 'Save image'));
    await expect(page.getByText('Saved to your photos')).toBeVisible();
    const [upload] = await backend.calls('POST /meme/mbti/avatar');
    expect(upload?.files).toMatchObject([{ field: 'photo', type: 'image/jpeg' }]);
    expect(await device.calls('photos.save')).toHaveLength(1);
    await button(page, 'Print it').click();
    await expect(page.getByTestId('product-pattern-delete')).toBeVisible();
  },
);

journey(
  'an avatar is never begun again by itself, and a failed one can be drawn again',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await backend.seed({ memeAvatars: { next: [{}, { errorCode: 'IMAGE_FAILED' }] } });
    await backend.loseNextAnswer('POST /meme/mbti/avatar');
    await page.goto('/meme/mbti/avatar?kind=mbti&code=INFP');
    await choosePhoto(page);
    await button(page, 'Draw my avatar').click();
    await expect(page.getByText("The avatar couldn't be started. Please try again.")).toBeVisible();
    await button(page, 'Draw my avatar').click();
    await expect(page.getByText('Looking at your photo')).toBeVisible();
    expect(await backend.calls('POST /meme/mbti/avatar')).toHaveLength(2);

    await backend.moveClock(DRAWN_AFTER_MS);
    await expect(page.getByText("The avatar didn't come out")).toBeVisible();
    await button(page, 'Try Again').click();
    await expect(page.getByText('Drawing your avatar')).toBeVisible();
    await backend.moveClock(DRAWN_AFTER_MS);
    await expect(button(page, 'Print it')).toBeVisible();
  },
);

journey(
  'an avatar that is still being fetched opens nothing once its page has closed',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/meme/mbti/avatar?kind=mbti&code=INFP');
    await choosePhoto(page);
    await button(page, 'Draw my avatar').click();
    await expect(page.getByText('Looking at your photo')).toBeVisible();
    await backend.moveClock(DRAWN_AFTER_MS);
    await expect(button(page, 'Print it')).toBeVisible();
    const arrive = await backend.holdNext('GET /uploads/:name');
    await button(page, 'Print it').click();
    await button(page, 'Back').click();
    const file = page.waitForResponse(/\/uploads\//);
    await arrive();
    await (await file).finished();
    await page.waitForTimeout(1000);
    await expect(page).not.toHaveURL(/quick-design/);
  },
);

journey(
  'an avatar without an end says so, and is asked about again',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await backend.seed({ memeAvatars: { next: [{ stopsPolling: true }] } });
    await page.goto('/meme/mbti/avatar?kind=sbti&code=ZZZZ');
    await choosePhoto(page);
    await button(page, 'Draw my avatar').click();
    await expect(page.getByText("Couldn't check your avatar's progress")).toBeVisible();
    await backend.moveClock(DRAWN_AFTER_MS);
    await button(page, 'Try again').click();
    await expect(button(page, 'Print it')).toBeVisible();
  },
);

journey(
  'whose session has ended signs in to hear of the avatar',
  async ({ page, context, backend, signedInAs }) => {
    backend.expectRefusal('GET /*');
    await signedInAs('linxi');
    await backend.seed({ memeAvatars: { next: [{ stopsPolling: true }] } });
    await page.goto('/meme/mbti/avatar?kind=sbti&code=ZZZZ');
    await choosePhoto(page);
    await button(page, 'Draw my avatar').click();
    await expect(page.getByText("Couldn't check your avatar's progress")).toBeVisible();
    await backend.moveClock(DRAWN_AFTER_MS);
    await context.clearCookies();
    await button(page, 'Try again').click();
    await expect(page.getByText('Session expired, please log in again')).toBeVisible();
    await signIn(page, backend);
    await expect(button(page, 'Print it')).toBeVisible();
  },
);

journey('a quiz is not lost by a slip of the thumb', async ({ page, signedInAs }) => {
  await signedInAs('linxi');
  await page.goto('/meme/mbti');
  await page.getByRole('radio', { name: 'MBTI' }).click();
  await startQuiz(page);
  await page.getByTestId('quiz-option').first().click();
  await expect(page.getByText('Question 2/23')).toBeVisible();
  await button(page, 'Close').click();
  await button(page, 'Keep going').click();
  await expect(page.getByText('Question 2/23')).toBeVisible();
  await button(page, 'Close').click();
  await button(page, 'Leave').click();
  await expect(button(page, 'Start the quiz')).toBeVisible();
});

journey('a guest signs in before the quiz, and comes back to its door', async ({ page }) => {
  await page.goto('/meme/mbti/avatar?kind=sbti&code=ZZZZ');
  await expect(page).toHaveURL(/login\?redirect=%2Fmeme%2Fmbti$/);
});

journey('signing in for an avatar leaves the memes below in place', async ({ page }) => {
  const feed = page.getByTestId('meme-home-feed');
  await page.goto('/meme');
  await page.getByTestId('meme-series-section-series-personality-header').click();
  await button(page, 'Start the quiz').click();
  await button(page, 'Sign in with phone').click();
  await button(page, 'Agree and Sign In').click();
  await expect(page).toHaveURL(/\/meme\/mbti/);
  await button(page, 'Back').click();
  await expect(feed.getByRole('button').first()).toBeVisible();
});
