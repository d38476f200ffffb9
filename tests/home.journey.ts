import { bottomTab, button } from './support/find';
import { expect, journey } from './support/journey';
import { signOut } from './support/sign-in';

const picture = (id: string, linkUrl?: string) => ({
  id,
  mediaType: 'image' as const,
  imageUrl: '/pictures/banner/summer.jpg',
  linkUrl,
});

journey('the banner goes round by itself and opens what it shows', async ({ page, backend }) => {
  const items = [picture('a', `${backend.origin}/shop/aju`), picture('b')];
  await backend.seed({ appImages: { home_banner: items } });
  await page.goto('/');
  const banner = (position: number) => page.getByLabel(`Banner ${position} of 2`, { exact: true });
  await expect(banner(1)).toBeInViewport({ ratio: 0.99 });
  await expect(banner(2)).toBeInViewport({ ratio: 0.99, timeout: 8000 });
  await expect(banner(1)).toBeInViewport({ ratio: 0.99, timeout: 8000 });
  await banner(1).click();
  await expect(page).toHaveURL(/\/gallery\/author\/aju\?.*section=products/);
});

journey('the banner follows the finger, and its film rests with it', async ({ page, touch }) => {
  await page.goto('/');
  const banner = (position: number) => page.getByLabel(`Banner ${position} of 3`, { exact: true });
  // Quickly, or the banner goes on by itself under the finger.
  const swipe = (from: number, to: number) =>
    touch.drag({ x: from, y: 120 }, { x: to, y: 120 }, { isQuick: true });
  await expect(banner(1)).toBeInViewport({ ratio: 0.99 });
  await swipe(60, 330);
  await expect(banner(3)).toBeInViewport({ ratio: 0.99 });
  await swipe(60, 330);
  await expect(banner(2)).toBeInViewport({ ratio: 0.99 });
  await expect(page).toHaveURL('/');

  const isPlaying = () =>
    page.evaluate(() =>
      Array.from(document.querySelectorAll('video'), ({ paused }) => paused).includes(false),
    );
  await expect.poll(isPlaying).toBe(true);
  await page.getByRole('tab', { name: 'Discover' }).click();
  await expect.poll(isPlaying).toBe(false);
  await page.getByRole('tab', { name: 'Home' }).click();
  await expect.poll(isPlaying).toBe(true);
});

journey('a film that cannot be played does not stop the banner', async ({ page, backend }) => {
  const film = { ...picture('a'), mediaType: 'video' as const, videoUrl: '/missing.mp4' };
  await backend.seed({ appImages: { home_banner: [film, picture('b')] } });
  await backend.failNext('GET /missing.mp4', { status: 404, times: 9 });
  await page.goto('/');
  await expect(page.getByLabel('Banner 2 of 2')).toBeInViewport({ ratio: 0.99, timeout: 20_000 });
});

journey('topics load again after a failure, and lead to their page', async ({ page, backend }) => {
  // The first request and its two repeats.
  await backend.failNext('GET /gallery/home/features', { status: 503, times: 3 });
  await page.goto('/');
  await page.getByRole('button', { name: 'Try again' }).click({ timeout: 15_000 });
  await page
    .getByRole('button', { name: /^View topic/ })
    .first()
    .click();
  await expect(page.getByTestId('community-header')).toBeVisible();
  await page.getByTestId('community-work-list').getByRole('button', { name: 'Back' }).click();
  await expect(page.getByRole('button', { name: /^View topic/ }).first()).toBeVisible();
});

journey('a double tap on "back" closes one screen, not two', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('link', { name: 'View all' }).click();
  const list = page.getByTestId('all-topics-app-bar');
  await expect(list).toBeVisible();
  await page
    .getByRole('button', { name: /^Open topic/ })
    .first()
    .click();
  const back = page.getByTestId('community-header').getByRole('button', { name: 'Back' });
  await back.dblclick();
  await expect(back).toHaveCount(0);
  await expect(list).toBeVisible();
  await expect(page).toHaveURL('/gallery/topics');
});

journey('without a network, topics say so and come once it is back', async ({ page, context }) => {
  await page.goto('/');
  await expect(page.getByRole('button', { name: /^View topic/ }).first()).toBeVisible();
  await context.setOffline(true);
  await page.getByRole('link', { name: 'View all' }).click();
  await expect(page.getByText('Topic loading failed, please check the network')).toBeVisible();
  await context.setOffline(false);
  await expect(page.getByTestId(/^featured-topic-card/).first()).toBeVisible();
});

journey('a topic that is gone says so', async ({ page, backend }) => {
  backend.expectRefusal('GET /gallery/features/*');
  await page.goto('/gallery/community/gone');
  await expect(page.getByText('This topic no longer exists')).toBeVisible({ timeout: 15_000 });
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
});

journey('a topic without previews shows its cover, which opens it', async ({ page, backend }) => {
  await backend.seed({ galleryFeed: { topicsWithoutPreviews: ['summer'] } });
  await page.goto('/');
  await page.getByTestId('gallery-home-feature-strip-summer').getByRole('button').click();
  await expect(page).toHaveURL('/gallery/community/summer');
});

journey('a beta invitation opens on Home, once', async ({ page }) => {
  await page.goto('/?modal=beta-invitation');
  await expect(page.getByText('Join the Parvelo beta')).toBeVisible();
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(page.getByText('Join the Parvelo beta')).toBeHidden();
  await page.getByRole('tab', { name: 'Discover' }).click();
  await page.getByRole('tab', { name: 'Home' }).click();
  await expect(page.getByText('Join the Parvelo beta')).toBeHidden();
});

journey("the browser's back finds Home where it was left", async ({ page }) => {
  await page.goto('/');
  await expect(page.getByText('Wear the summer')).toBeVisible();
  await page.mouse.move(195, 500);
  await page.mouse.wheel(0, 900);
  const topic = page.getByText('A courtyard, made new', { exact: true });
  await topic.click();
  await expect(page.getByTestId('community-header')).toBeVisible();
  await page.goBack();
  await expect(topic).toBeInViewport();
});

journey(
  'the pictures of Home are in sight after signing out',
  async ({ page, backend, signedInAs }) => {
    // What is still on its way when the session ends is refused.
    backend.expectRefusal('GET /*');
    await signedInAs('linxi');
    await page.goto('/');
    const pictures = page.getByTestId(/^gallery-home-feature-preview-/).locator('img');
    const opacities = () =>
      pictures.evaluateAll((images) => images.slice(0, 3).map((image) => image.style.opacity));
    await expect.poll(opacities).toEqual(['1', '1', '1']);
    // Until the session is known, this tab takes no presses; then the other one has its count.
    await expect(bottomTab(page, 'Messages')).toContainText(/\d/);
    await bottomTab(page, 'Me').click();
    await button(page, 'Settings').click();
    await signOut(page);
    await expect(page).toHaveURL('/');
    await expect.poll(opacities).toEqual(['1', '1', '1']);
  },
);
