import type { Page } from '@playwright/test';

import { bottomTab } from './support/find';
import { expect, journey } from './support/journey';

const tiles = (page: Page) => page.getByTestId(/^public-post-masonry-card-/);
const chip = (page: Page, name: string) =>
  page.getByTestId('discover-category-scroll').getByRole('button', { name, exact: true });
const openDiscover = async (page: Page) => {
  await page.goto('/');
  await bottomTab(page, 'Discover').click();
};
const openCommunity = async (page: Page) => {
  await openDiscover(page);
  await page.getByTestId('discover-section-tab-community').click();
};
const cards = (page: Page) => page.getByTestId(/^discover-community-card-/);

async function scroll(page: Page, distance: number): Promise<void> {
  await page.mouse.move(195, 500);
  await page.mouse.wheel(0, distance);
}

journey('a category picked from the full list is shown on Discover', async ({ page }) => {
  await openDiscover(page);
  for (let round = 0; round < 2; round += 1) {
    await page.getByRole('button', { name: 'All categories' }).click();
    await page.getByRole('button', { name: 'View category Night sky' }).click();
    await expect(chip(page, 'Night sky')).toHaveAttribute('aria-selected', 'true');
    await expect(chip(page, 'Night sky')).toBeInViewport({ ratio: 1 });
    await chip(page, 'Pixels').click();
    await expect(chip(page, 'Night sky')).toHaveAttribute('aria-selected', 'false');
  }
});

journey('categories that could not be read at first come later', async ({ page, backend }) => {
  await backend.failNext('GET /gallery/categories', { status: 503, times: 3 });
  await openDiscover(page);
  await expect(chip(page, 'Night sky')).toBeVisible();
});

journey('posts without pictures do not hide the pages behind them', async ({ page, backend }) => {
  await openDiscover(page);
  await chip(page, 'Musings').click();
  await expect(tiles(page).first()).toBeVisible();
  const requests = await backend.calls('GET /gallery/feed/tag');
  expect(requests.length).toBeGreaterThan(1);
});

journey('a community goes on behind a page of which nothing is left', async ({ page }) => {
  await page.route(
    /\/gallery\/posts\?/,
    (route) => route.fulfill({ json: { success: true, data: { items: [], nextCursor: '0' } } }),
    { times: 1 },
  );
  await openCommunity(page);
  await expect(cards(page).first()).toBeVisible();
});

journey('Discover is as it was left', async ({ page }) => {
  await openDiscover(page);
  await chip(page, 'Chinese style').click();
  await expect(tiles(page).first()).toBeVisible();
  await scroll(page, 300);
  const tile = tiles(page).nth(4);
  const place = await tile.boundingBox();

  await bottomTab(page, 'Home').click();
  await bottomTab(page, 'Discover').click();
  await expect(chip(page, 'Chinese style')).toHaveAttribute('aria-selected', 'true');
  await expect.poll(() => tile.boundingBox()).toEqual(place);

  await tile.click();
  await expect(page).toHaveURL(/\/gallery\/post\//);
  await page.goBack();
  await expect.poll(() => tile.boundingBox()).toEqual(place);

  await bottomTab(page, 'Discover').click();
  await expect(chip(page, 'Chinese style')).toBeInViewport();
});

journey('who opens or closes a folding phone goes on at the same works', async ({ page }) => {
  const closed = { width: 380, height: 900 };
  const open = { width: 700, height: 800 };
  await page.setViewportSize(closed);
  await openDiscover(page);
  await expect(tiles(page).first()).toBeVisible();
  await scroll(page, 2500);
  await expect(page.getByTestId('discover-work-list-header')).not.toBeInViewport();
  let seen: string | undefined;
  const isAtRest = async () => {
    const before = seen;
    seen = await page.evaluate(tileAtTop);
    return seen !== undefined && seen === before;
  };
  await expect.poll(isAtRest).toBe(true);
  const first = page.getByTestId(seen!);
  // There and back must not lead further up each time.
  for (const size of [open, closed, open, closed, open, closed]) {
    await page.setViewportSize(size);
    await expect(first).toBeInViewport();
    await expect.poll(isAtRest).toBe(true);
  }
});

/** Runs in the page. */
const tileAtTop = () => {
  const distance = (tile: HTMLElement) => Math.abs(tile.getBoundingClientRect().top - 60);
  return Array.from(
    document.querySelectorAll<HTMLElement>('[data-testid^="public-post-masonry-card-"]'),
  )
    .filter((tile) => tile.checkVisibility())
    .sort((one, other) => distance(one) - distance(other))[0]?.dataset.testid;
};

journey('a list whose end fails to load can go on', async ({ page, backend }) => {
  await openDiscover(page);
  await expect(tiles(page).first()).toBeVisible();
  await backend.failNext('GET /gallery/feed', { status: 500, times: 3 });
  const requests = async () => (await backend.calls('GET /gallery/feed')).length;
  // The list grows while it is being measured, so that one long way down can end above its end.
  const scrollUntilAsked = (times: number) =>
    expect(async () => {
      await scroll(page, 9000);
      expect(await requests()).toBeGreaterThanOrEqual(times);
    }).toPass({ timeout: 30_000 });
  await scrollUntilAsked(4);
  await expect(tiles(page).first()).toBeVisible();
  await scrollUntilAsked(5);
});

journey(
  'who reaches the end during a refresh gets the next page all the same',
  async ({ page, backend, touch }) => {
    const note = { author: 'shuyao', communityId: 'pets', content: 'A short note' };
    await backend.seed({ galleryPosts: { clear: true, posts: Array(30).fill(note) } });
    await openCommunity(page);
    await expect(cards(page).first()).toBeVisible();
    const requests = async () => (await backend.calls('GET /gallery/posts')).length;
    const before = await requests();
    const finishRefresh = await backend.holdNext('GET /gallery/posts');
    await expect(async () => {
      await touch.drag({ x: 195, y: 400 }, { x: 195, y: 650 });
      await expect.poll(requests, { timeout: 3000 }).toBe(before + 1);
    }).toPass();
    await scroll(page, 20_000);
    await expect(cards(page).first()).not.toBeInViewport();
    await finishRefresh();
    await expect.poll(requests).toBe(before + 2);
  },
);

journey(
  'likes, saves and follows show at once; a refused one is taken back',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await openCommunity(page);
    const card = cards(page).first();

    const save = card.getByRole('button', { name: 'collect' });
    await save.click();
    await expect(card.getByRole('button', { name: 'Saved' })).toBeVisible();

    const like = card.getByRole('button', { name: 'Like', exact: true });
    await backend.failNext('PUT /gallery/posts/:id/like', 500);
    await like.click();
    await expect(page.getByText("Couldn't like this")).toBeVisible();
    await expect(like).toBeVisible();

    const follow = page.getByRole('button', { name: /^Follow / }).first();
    const name = (await follow.getAttribute('aria-label'))!.replace('Follow ', '');
    await follow.click();
    await expect(page.getByRole('button', { name: `Unfollow ${name}` }).first()).toBeVisible();
  },
);

journey(
  'a reblog is sent once the user has confirmed it',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await openCommunity(page);
    const reblog = cards(page).first().getByRole('button', { name: 'Repost' });
    await reblog.click();
    await page.getByRole('button', { name: 'Cancel' }).click();
    await reblog.click();
    await page.getByRole('button', { name: 'Repost' }).last().click();
    await expect(page.getByText('Reposted')).toBeVisible();
    expect(await backend.calls('POST /gallery/posts/:id/reblog')).toHaveLength(1);
  },
);

journey(
  'a reblog is that of the post that was pressed, though other posts take its place meanwhile',
  async ({ page, backend, touch, signedInAs }) => {
    const posts = (name: string) =>
      Array.from({ length: 30 }, (_post, index) => ({
        ...{ id: `${name}-${index}`, author: 'shuyao', communityId: 'pets', content: name },
      }));
    await backend.seed({ galleryPosts: { clear: true, posts: posts('old') } });
    await signedInAs('linxi');
    await openCommunity(page);
    const card = cards(page).first();
    await expect(card).toContainText('old');
    const [, pressed = ''] = /(old-\d+)$/.exec((await card.getAttribute('data-testid'))!)!;

    const finishRefresh = await backend.holdNext('GET /gallery/posts');
    const requests = async () => (await backend.calls('GET /gallery/posts')).length;
    const before = await requests();
    await expect(async () => {
      await touch.drag({ x: 195, y: 400 }, { x: 195, y: 650 });
      await expect.poll(requests, { timeout: 3000 }).toBe(before + 1);
    }).toPass();
    await card.getByRole('button', { name: 'Repost' }).click();
    await expect(page.getByText('Repost this?')).toBeVisible();
    await backend.seed({ galleryPosts: { posts: posts('new') } });
    await finishRefresh();
    await expect(card).toContainText('new');
    await page.getByRole('button', { name: 'Repost' }).last().click();
    await expect(page.getByText('Reposted')).toBeVisible();
    const [reblog] = await backend.calls('POST /gallery/posts/:id/reblog');
    expect(reblog?.path).toContain(pressed);
  },
);

journey(
  'a guest reads, and is sent to sign-in by what needs an account',
  async ({ page, backend }) => {
    await openCommunity(page);
    const card = cards(page).first();
    const login = `/login?${new URLSearchParams({ redirect: '/(tabs)/discover' })}`;
    for (const control of [
      card.getByRole('button', { name: 'Like', exact: true }),
      card.getByRole('button', { name: 'Repost' }),
      card.getByRole('button', { name: /^Follow / }),
      page.getByRole('tab', { name: 'Following' }),
      page.getByRole('button', { name: 'New post' }),
    ]) {
      await control.click();
      await expect(page).toHaveURL(login);
      await page.goBack();
      await expect(card).toBeVisible();
    }
    expect(await backend.calls('PUT /gallery/posts/:id/like')).toHaveLength(0);
  },
);

journey(
  'who is signed out while reading "Following" sees the feed of all',
  async ({ page, backend, device, signedInAs }) => {
    await signedInAs('linxi');
    await openCommunity(page);
    const sort = (name: string) =>
      page.getByTestId('discover-community-sort-bar').getByRole('tab', { name });
    await sort('Following').click();
    await expect(sort('Following')).toHaveAttribute('aria-selected', 'true');
    await expect(cards(page).first()).toBeVisible();

    await device.goOffline();
    await backend.reset();
    backend.expectRefusal('GET /gallery/follows/state');
    await device.goOnline();
    await expect(page).toHaveURL('/login?reason=expired');
    await page.goBack();
    await expect(sort('For you')).toHaveAttribute('aria-selected', 'true');
    await expect(cards(page).first()).toBeVisible();
  },
);

journey(
  'the user orders the categories by dragging',
  async ({ page, backend, touch, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/gallery/categories');
    await page.getByRole('button', { name: 'Edit the order of categories' }).click();
    const rows = page.getByTestId(/^all-gallery-categories-reorder-row-/);
    const first = rows.first();
    await expect(first).toHaveAccessibleName(/Illustration, position 1/);
    // Rows can be picked up a moment after they show, once they are measured.
    await expect(async () => {
      await touch.drag(first, rows.nth(2), { rest: 350 });
      await expect(page.getByLabel(/Pets, position 1/)).toBeVisible({ timeout: 1000 });
    }).toPass();

    await backend.failNext('PUT /gallery/me/category-order', 500);
    const done = page.getByRole('button', { name: 'Save the order of categories' });
    await done.click();
    await expect(page.getByText('Save failed, please try again')).toBeVisible();
    await done.click();
    await expect(page.getByText('Categories reordered')).toBeVisible();

    await openDiscover(page);
    await expect(
      page.getByTestId('discover-category-scroll').getByRole('button').nth(1),
    ).toHaveAccessibleName('Pets');
  },
);

for (const [what, isCancelled] of [
  ['during a save', false],
  ['in a new edit, while the save of a cancelled one goes on', true],
] as const) {
  const title = `categories moved ${what} stay where they are`;
  journey(title, async ({ page, backend, touch, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/gallery/categories');
    const edit = page.getByRole('button', { name: 'Edit the order of categories' });
    const done = page.getByRole('button', { name: 'Save the order of categories' });
    const rows = page.getByTestId(/^all-gallery-categories-reorder-row-/);
    const moveFirstDown = async () => {
      await page.waitForTimeout(300); // the rows are being measured
      await touch.drag(rows.first(), rows.nth(2), { rest: 350 });
    };
    await edit.click();
    await moveFirstDown();
    await expect(page.getByLabel(/Pets, position 1/)).toBeVisible();
    const answer = await backend.holdNext('PUT /gallery/me/category-order');
    await done.click();
    if (isCancelled) {
      await page
        .getByRole('button', { name: 'Cancel and keep the categories as they were' })
        .click();
      await edit.click();
    }
    await moveFirstDown();
    const newest = page.getByLabel(isCancelled ? /Pets, position 1/ : /Chinese style, position 1/);
    await expect(newest).toBeVisible();
    await answer();
    await expect(page.getByText('Categories reordered')).toBeVisible();
    await expect(newest).toBeVisible();
  });
}

journey('a search runs when it is sent, and ends when its text changes', async ({ page }) => {
  await openDiscover(page);
  await page.getByRole('button', { name: 'Search works' }).click();
  const field = page.getByRole('searchbox', { name: 'Search works' });
  const results = page.getByTestId(/^gallery-masonry-work-card-.*[^a]$/);
  await expect(field).toBeFocused();
  await field.fill('  山 ');
  await expect(page.getByText('What are you looking for?')).toBeVisible();
  await field.press('Enter');
  await expect(results.first()).toBeVisible();
  await expect(field).toHaveValue('山');

  await field.fill('山 ');
  await expect(results.first()).toBeVisible();
  await field.fill('山山');
  await expect(page.getByText('What are you looking for?')).toBeVisible();
  await field.press('Enter');
  await expect(page.getByText('No matching works found')).toBeVisible();

  await page.getByRole('button', { name: 'Clear' }).click();
  await expect(field).toBeFocused();
  await field.fill('  ');
  await field.press('Enter');
  await expect(field).toHaveValue('');
  await expect(field).toBeFocused();
});

journey('without a search, tags lead on', async ({ page }) => {
  await page.goto('/gallery/search');
  const tag = page.getByRole('button', { name: /^View tag / }).first();
  const name = (await tag.getAttribute('aria-label'))!.replace('View tag ', '');
  await tag.click();
  await expect(page.getByRole('heading', { name: `#${name}` })).toBeVisible();
  await expect(tiles(page).first()).toBeVisible();
});

journey('a tag that could not be loaded does not count as empty', async ({ page, backend }) => {
  await backend.failNext('GET /gallery/feed/tag', { status: 500, times: 3 });
  await page.goto(`/gallery/tag/${encodeURIComponent('返图')}`);
  await expect(page.getByText('Failed to load posts')).toBeVisible();
  await expect(page.getByText(/\d posts/)).toBeHidden();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(tiles(page).first()).toBeVisible();
});

journey('without a network, the community says so', async ({ page, device }) => {
  await page.goto('/');
  await device.goOffline();
  await bottomTab(page, 'Discover').click();
  await page.getByTestId('discover-section-tab-community').click();
  await expect(page.getByText('Failed to load posts')).toBeVisible();
  await device.goOnline();
  await expect(cards(page).first()).toBeVisible();
});

journey('a tag of a post opens its feed', async ({ page }) => {
  await openCommunity(page);
  const tag = page.getByRole('button', { name: /^View tag / }).first();
  const name = (await tag.getAttribute('aria-label'))!.replace('View tag ', '');
  await tag.click();
  await expect(page.getByRole('heading', { name: `#${name}` })).toBeVisible();
  await expect(tiles(page).last()).toBeVisible();
  await expect(page.getByText(/^[1-9]\d* shown$/)).toBeVisible();
});

journey(
  'follow lists: whom one unfollows leaves, and hidden lists say so',
  async ({ page, backend, signedInAs }) => {
    await signedInAs('linxi');
    await page.goto('/gallery/follows?direction=following');
    const unfollow = page.getByRole('button', { name: /^Unfollow / });
    await expect(unfollow.first()).toBeEnabled();
    const name = (await unfollow.first().getAttribute('aria-label'))!;

    await backend.failNext('DELETE /gallery/follows/:id', 500);
    await page.getByRole('button', { name, exact: true }).click();
    await expect(page.getByText("Couldn't update who you follow")).toBeVisible();
    await expect(page.getByRole('button', { name, exact: true })).toBeEnabled();
    await page.getByRole('button', { name, exact: true }).click();
    await expect(page.getByRole('button', { name, exact: true })).toBeHidden();

    backend.expectRefusal('GET /gallery/users/:username/follows');
    await page.goto('/gallery/follows?username=shanyue');
    await expect(page.getByText("This list isn't public")).toBeVisible();
    await page.getByRole('tab', { name: 'Following', exact: true }).click();
    await expect(page.getByRole('button', { name: /'s profile$/ }).first()).toBeVisible();
  },
);

journey(
  'follow lists: an empty one leads on, and one of nobody says so at once',
  async ({ page, backend, signedInAs }) => {
    backend.expectRefusal('GET /gallery/users/:username/follows');
    await page.goto('/gallery/follows?username=nobody');
    await expect(page.getByText('This user no longer exists')).toBeVisible();
    await expect(page.getByRole('button', { name: 'Try again' })).toBeHidden();
    expect(await backend.calls('GET /gallery/users/:username/follows')).toHaveLength(1);

    await backend.seed({ galleryPeople: { following: { linxi: [] } } });
    await signedInAs('linxi');
    await page.goto('/gallery/follows?direction=following');
    await page.getByRole('button', { name: 'Discover' }).click();
    await expect(page).toHaveURL('/discover');
  },
);
