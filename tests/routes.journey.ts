import { readdirSync } from 'node:fs';

import type { Page } from '@playwright/test';

import { watchCalls } from './support/calls';
import { findBarriers } from './support/barriers';
import { enlargeLetters, findCutWords } from './support/cut-words';
import { expect, journey } from './support/journey';

const NOT_FOUND = /^(This page doesn't exist|这个页面不存在)/;
const PARAMETER = /\[\w+\]/;

const HOODIE = {
  skuId: 'hills-hoodie-sand-cotton-l',
  productId: 'hills-hoodie',
  productName: 'Far hills hoodie',
  creatorName: '山月',
  color: 'SAND',
  size: 'L',
  material: 'COTTON',
  price: 199,
  quantity: 2,
};

/** What screens need to show something: a query, the value of their parameter, or a list of such. */
const SAMPLES: Record<string, string> = {
  '/after-sales/[id]': '/after-sales',
  '/after-sales/apply/[orderId]': 'order-2',
  '/bind-verify-code': '?phone=13900000000',
  '/checkout': `?${new URLSearchParams({ items: JSON.stringify([HOODIE]) })}`,
  '/earnings/[id]': '/earnings',
  '/earnings/withdrawals/[id]': '/withdrawals',
  '/gallery/author/[username]': 'yunduo',
  '/gallery/community/[key]': 'summer',
  '/gallery/post/[id]': '/gallery/users/linxi/posts',
  '/gallery/search': '?q=koi',
  '/gallery/tag/[name]': '插画',
  '/gallery/task/[id]': '/gallery/tasks',
  '/gallery/template/[id]': 'prompt-poster',
  '/gallery/template/[id]/free-edit': 'prompt-poster',
  '/gallery/work/[id]': '/gallery/users/linxi/works',
  '/gallery/work/[id]/publish': '/gallery/me/publications',
  '/legal-doc/[slug]': 'user-agreement',
  '/legal/[slug]': 'user-agreement',
  '/meme/collection/[key]': 'soon',
  '/meme/maker': '?seriesKey=work&caseId=battery',
  '/meme/mbti/avatar': '?kind=mbti&code=INFP',
  '/meme/series/[key]': 'seasons',
  '/moderation/report': '?targetType=gallery_post&targetId=post',
  '/orders/[id]': 'order-1',
  '/orders/logistics/[id]': 'order-2',
  '/product/[id]': 'koi-tee',
  '/product/mockup/[id]': 'koi-tee',
  '/products/[id]': 'linxi-tee',
  '/search': '?q=koi',
  '/share/cart/[id]': 'mine',
  '/shop/[username]': 'linxi',
  '/verify-code': '?phone=13900000000',
};

/** The paths of all screens, with the names of their parameters. */
const screens = readdirSync('routes', { recursive: true, encoding: 'utf8' })
  .filter((file) => /\.tsx$/.test(file) && !/(^|\/)(_layout|\+.*)\.tsx$/.test(file))
  .map((file) => `/${file}`.replace(/\.tsx$/, '').replace(/\/(\([^)]+\)|index$)/g, '') || '/')
  .sort();

/** The screen's address with something that exists; a sample that begins with "/" lists it. */
async function addressOf(path: string, { request }: Page): Promise<string> {
  let sample = SAMPLES[path] ?? '';
  if (sample.startsWith('/')) {
    const list = await (await request.get(`/api${sample}`)).text();
    sample = /"id":"([^"]+)"/.exec(list)![1]!;
  }
  return sample.startsWith('?')
    ? path + sample
    : path.replace(PARAMETER, encodeURIComponent(sample));
}

/** Goes on in the running app, as the buttons of a browser do. That is quicker than a new start. */
const openInside = (page: Page, address: string) =>
  page.evaluate((to) => {
    history.pushState(null, '', to);
    dispatchEvent(new PopStateEvent('popstate'));
  }, address);

/** The catalogue shows the states of a component once they are opened. */
const openStates = (page: Page) =>
  page.evaluate(() => {
    const closed = document.querySelectorAll<HTMLElement>('[aria-expanded=false]');
    for (const title of Array.from(closed)) {
      // Drawings have no words.
      if (!/^(Mockup|Drawing)/.test(title.innerText)) title.click();
    }
  });

async function expectScreen(page: Page, path: string, calm: () => Promise<void>): Promise<void> {
  await expect(page.locator('#root'), path).toContainText(/\S/, { useInnerText: true });
  await calm();
  await expect(page.getByText(NOT_FOUND), path).toBeHidden();
}

for (const { language, journeys, startsAnew } of [
  { language: 'en', journeys: 6, startsAnew: true },
  { language: 'zh-Hans', journeys: 3, startsAnew: false },
] as const) {
  journey.describe(language, () => {
    journey.use({ language, isMobile: true, viewport: { width: 320, height: 568 } });

    for (let part = 0; part < journeys; part += 1) {
      const name = `every screen opens, with room for its words (${part + 1} of ${journeys})`;
      journey(name, async ({ page, backend, device, signedInAs }) => {
        journey.slow();
        // The catalogue shows what becomes of it.
        backend.expectRefusal('GET /pictures/missing.jpg');
        await backend.seed({ shareCollections: { mine: { by: 'linxi' } } });
        await signedInAs('linxi');
        await enlargeLetters(page, device);
        const calm = watchCalls(page);
        const paths = screens.filter((_, index) => index % journeys === part);
        for (const [turn, path] of paths.entries()) {
          const address = await addressOf(path, page);
          await (startsAnew || turn === 0 ? page.goto(address) : openInside(page, address));
          await expectScreen(page, path, calm);
          if (path === '/settings/ui-catalog') await openStates(page);
          expect.soft(await findCutWords(page, language), path).toEqual([]);
          // Names and colours are alike in both languages, and parts of a screen have none by themselves.
          if (language === 'en' && !path.includes('ui-catalog')) {
            expect.soft(await findBarriers(page), path).toEqual([]);
          }
        }
      });
    }
  });
}

journey.describe('on a narrow phone', () => {
  journey.use({ isMobile: true, viewport: { width: 320, height: 568 } });

  journey(
    'there is room for the words that only newcomers read',
    async ({ page, backend, device, signedInAs }) => {
      await backend.seed({ creatorProgramme: { of: { newcomer: { popups: [] } } } });
      await signedInAs('newcomer');
      await enlargeLetters(page, device);
      await page.goto('/');
      await expect(page.getByText('Add an avatar and bio')).toBeVisible();
      expect.soft(await findCutWords(page, 'en')).toEqual([]);
      await page.goto('/earnings/withdrawals/new');
      await expect(page.getByText('No payout account chosen')).toBeVisible();
      expect(await findCutWords(page, 'en')).toEqual([]);
    },
  );
});

journey('a screen also opens for something that is gone', async ({ page, backend, signedInAs }) => {
  backend.expectRefusal('GET /*');
  await signedInAs('linxi');
  await page.goto('/');
  const calm = watchCalls(page);
  for (const path of screens.filter((each) => PARAMETER.test(each))) {
    await openInside(page, path.replace(PARAMETER, 'gone'));
    await expectScreen(page, path, calm);
  }
});

journey('an address without a screen says so and leads home', async ({ page }) => {
  await page.goto('/no/such/page');
  await expect(page.getByText(NOT_FOUND)).toBeVisible();
  await page.getByText('Back to Home').click();
  await expect(page).toHaveURL('/');
});
