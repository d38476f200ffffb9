import type { Page } from '@playwright/test';

import { seededRandom } from '../backend/art/random';
import { bottomTab } from './support/find';
import { expect, journey } from './support/journey';

journey.beforeEach(({ signedInAs }) => signedInAs('linxi'));

const SECTIONS = {
  Products: 'profile-products',
  Drafts: 'profile-drafts',
  Works: 'gallery-creations-scroll',
  Images: 'profile-materials-scroll',
};
type Section = keyof typeof SECTIONS;

const tabs = (page: Page) => page.getByTestId('profile-section-tabs');
const sectionTab = (page: Page, name: Section) =>
  tabs(page).getByRole('tab', { name, exact: true });

journey('Me shows who is signed in, and what is theirs', async ({ page }) => {
  await page.goto('/profile');
  await expect(page.getByRole('heading', { name: '林溪' })).toBeVisible();
  await expect(page.getByRole('button', { name: /^View followers, [1-9]/ })).toBeVisible();
  await sectionTab(page, 'Images').click();
  await page.getByRole('button', { name: 'View image' }).nth(4).click();
  // Of the first 30 files, two are no pictures. The next 30 may have come already.
  await expect(page.getByText(/^5 \/ [25]8$/)).toBeVisible();
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Orders' }).click();
  await expect(page).toHaveURL('/orders');
});

journey(
  'who could not be read at first is there after a pull',
  async ({ page, backend, touch }) => {
    // Until the app has given up once, and has begun anew.
    await backend.failNext('GET /user/profile', { status: 503, times: 5 });
    await page.goto('/profile');
    await expect(page.getByRole('heading', { name: 'User' })).toBeVisible();
    await touch.drag({ x: 200, y: 400 }, { x: 200, y: 750 });
    await expect(page.getByRole('heading', { name: '林溪' })).toBeVisible();
  },
);

journey('works that cannot be read are not called none', async ({ page, backend }) => {
  const tasks = 'GET /gallery/tasks';
  await backend.failNext(tasks, { status: 503, times: 50 });
  await backend.failNext('GET /gallery/me/publications', { status: 503, times: 3 });
  await page.goto('/profile?section=works');
  const list = page.getByTestId(SECTIONS.Works);
  await expect(list.getByText("Couldn't load works")).toBeVisible();
  // What one list has stays in sight while the other one is tried again.
  await expect(list.getByTestId(/^profile-work-grid-card-/).first()).toBeVisible();
  await expect(list.getByText("Couldn't load works")).toBeVisible();
  await expect(list.getByText('No more items')).toHaveCount(0);
  const skeletons = await page.evaluateHandle(() => {
    const seen = { times: 0 };
    const look = () => {
      if (document.querySelector('[data-testid="profile-works-skeleton"]')) seen.times += 1;
    };
    new MutationObserver(look).observe(document.body, { childList: true, subtree: true });
    return seen;
  });
  const tries = (await backend.calls(tasks)).length;
  await expect.poll(async () => (await backend.calls(tasks)).length).toBeGreaterThan(tries + 3);
  expect(await skeletons.jsonValue()).toEqual({ times: 0 });
});

for (const [section, route, text] of [
  ['products', 'GET /creator/products', "Couldn't load your products"],
  ['materials', 'GET /user-assets', "Couldn't load your images"],
] as const) {
  journey(`${section} that cannot be read are not called none`, async ({ page, backend }) => {
    await backend.failNext(route, { status: 503, times: 3 });
    await page.goto(`/profile?section=${section}`);
    await expect(page.getByText(text)).toBeVisible();
    await expect(page.getByText(text)).toHaveCount(0);
  });
}

journey('the tabs lie below the entries from the first moment on', async ({ page }) => {
  await page.goto('/');
  const gaps = await page.evaluateHandle(() => {
    const seen: number[] = [];
    const placeOf = (selector: string) => document.querySelector(selector)?.getBoundingClientRect();
    const look = () => {
      const tabs = placeOf('[data-testid="profile-section-tabs"]');
      const entry = placeOf('[aria-label="Orders"]');
      const gap = tabs && entry && Math.round(tabs.top - entry.bottom);
      if (gap !== undefined && gap !== seen.at(-1)) seen.push(gap);
      requestAnimationFrame(look);
    };
    look();
    return seen;
  });
  // Until the session is known, this tab takes no presses; then the other one has its count.
  await expect(bottomTab(page, 'Messages')).toContainText(/\d/);
  await bottomTab(page, 'Me').click();
  await expect(page.getByRole('heading', { name: '林溪' })).toBeVisible();
  expect(await gaps.jsonValue()).toEqual([10]);
});

journey('nobody sees a profile of their own', async ({ page, context }) => {
  await context.clearCookies();
  await page.goto('/profile');
  await expect(page).toHaveURL('/');
  await expect(page.getByRole('tab', { name: 'Home' })).toHaveAttribute('aria-selected', 'true');
});

journey('back from a product, the list stands where it stood', async ({ page, touch }) => {
  await page.goto('/profile');
  const cards = page.getByTestId(/^product-grid-card-[^-]+(-\d+)?$/);
  await expect(cards.first()).toBeVisible();
  await touch.drag({ x: 200, y: 700 }, { x: 200, y: 120 });
  const scrolled = () =>
    page.getByTestId(SECTIONS.Products).evaluate((list) => Math.round(list.scrollTop));
  await expect.poll(scrolled).toBeGreaterThan(400);
  await page.waitForTimeout(500);
  const before = await scrolled();
  await page.mouse.click(100, 400);
  await expect(page).toHaveURL(/\/product\//);
  await page.goBack();
  await expect.poll(scrolled).toBe(before);
  const bar = await tabs(page).boundingBox();
  expect(bar?.y).toBe(54);
});

journey('a link opens a section once, also the same one again', async ({ page }) => {
  await page.goto('/profile?section=works');
  await expect(sectionTab(page, 'Works')).toHaveAttribute('aria-selected', 'true');
  await expect(page.getByTestId(SECTIONS.Works)).toBeInViewport({ ratio: 0.9 });
  await expect(page).toHaveURL('/profile');
  await expect(page.getByText(/^Under review · \w+ \d+$/)).toBeVisible();
  await sectionTab(page, 'Drafts').click();
  await expect(page.getByTestId(SECTIONS.Drafts)).toBeInViewport({ ratio: 0.9 });
});

journey('whoever presses a tab and goes back at once is back', async ({ page }) => {
  await page.goto('/profile');
  await expect(page.getByTestId(/^product-grid-card-/).first()).toBeVisible();
  const waits = [5, 20, 40];
  const places = await page.evaluate(pressAndGoBack, waits);
  expect(places).toEqual(waits.map(() => ['Products', 0]));
});

journey('a section loads no other than its neighbours', async ({ page, backend }) => {
  await page.goto('/profile?section=materials');
  await expect(page.getByRole('button', { name: 'View image' }).first()).toBeVisible();
  expect(await backend.calls('GET /creator/products')).toHaveLength(0);
});

for (const seed of [3, 71]) {
  journey(
    `swiped and left at random (${seed}), tab, page and header agree`,
    async ({ page, touch }) => {
      await page.goto('/profile');
      await expect(page.getByTestId(/^product-grid-card-/).first()).toBeVisible();
      const { chance, pick, whole } = seededRandom(String(seed));
      const leave = async () => {
        await bottomTab(page, 'Home').click();
        await bottomTab(page, 'Me').click();
      };
      const swipe = (distance: number) =>
        touch.drag(
          { x: 195 - distance / 2, y: 600 },
          { x: 195 + distance / 2, y: 600 },
          { isQuick: chance(0.5) },
        );
      const names = Object.keys(SECTIONS) as Section[];
      const acts = [
        () => swipe(-300),
        () => swipe(300),
        () => swipe(pick([90, -90])),
        () => sectionTab(page, pick(names)).click(),
        () => touch.drag({ x: 195, y: 650 }, { x: 195, y: 650 - whole(100, 500) }),
        () => touch.drag({ x: 195, y: 300 }, { x: 195, y: 300 + whole(50, 350) }),
        leave,
        () => page.setViewportSize({ width: pick([390, 700]), height: 844 }),
      ];
      const told: string[] = [];
      for (let round = 0; round < 10; round += 1) {
        for (let step = 0; step < 4; step += 1) {
          const act = whole(0, acts.length - 1);
          told.push(String(act));
          await acts[act]!();
        }
        const read = () => page.evaluate(readPlace, SECTIONS);
        await expect.poll(read, { message: told.join(' ') }).toEqual({
          shown: expect.any(String),
          isMarked: true,
          headerIsOffBy: 0,
        });
      }
    },
  );
}

/** Runs in the page, which is busy between the presses, so that it learns late of the first scroll. */
async function pressAndGoBack(waits: number[]): Promise<unknown[]> {
  const find = (selector: string) => document.querySelector<HTMLElement>(selector)!;
  const tabs = '[data-testid="profile-section-tabs"] ';
  const pause = (ms: number) => new Promise((done) => setTimeout(done, ms));
  const places = [];
  for (const wait of waits) {
    find(`${tabs} [aria-label="Images"]`).click();
    await new Promise(requestAnimationFrame);
    await pause(0);
    for (const end = performance.now() + wait; performance.now() < end;);
    find(`${tabs} [aria-label="Products"]`).click();
    await pause(1000);
    const marked = find(`${tabs} [aria-selected="true"]`).getAttribute('aria-label');
    places.push([marked, find('[data-testid="profile-products"]').getBoundingClientRect().left]);
  }
  return places;
}

/** Runs in the page: which section is in sight, whether its tab says so, and if the header fits. */
function readPlace(sections: Record<string, string>) {
  const find = (id: string) => document.querySelector<HTMLElement>(`[data-testid="${id}"]`);
  const bar = find('profile-section-tabs')!;
  const marked = bar.querySelector('[aria-selected="true"]')?.getAttribute('aria-label') ?? '';
  const shown = Object.keys(sections).find((name) => {
    const left = find(sections[name]!)?.getBoundingClientRect().left;
    return left !== undefined && Math.abs(left) < 1;
  });
  const list = shown && find(sections[shown]!);
  if (!list) return { shown, isMarked: false, headerIsOffBy: 0 };
  // The page begins right below the header, which goes up with it until only bar and tabs are left.
  const content = getComputedStyle(list.firstElementChild!);
  const space = shown === 'Drafts' ? 0 : 12;
  const start = parseFloat(content.paddingTop) - space - list.scrollTop;
  const headerIsOffBy = Math.round(bar.getBoundingClientRect().bottom - Math.max(start, 54 + 48));
  return { shown, isMarked: shown === marked, headerIsOffBy: headerIsOffBy || 0 };
}
