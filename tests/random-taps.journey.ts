import type { Page } from '@playwright/test';

import { seededRandom } from '../backend/art/random';
import { watchCalls } from './support/calls';
import { bottomTab } from './support/find';
import { expect, journey } from './support/journey';

const TAPS = 7;
/** Where each round begins: a tab, and what is pressed there. */
const BEGINNINGS = [
  ['Home'],
  ['Discover'],
  ['Messages'],
  ['Me', 'Cart'],
  ['Me', 'Orders'],
  ['Me', 'My shop'],
  ['Me', 'Settings'],
] as const;
/** Whoever signs out or reads another language cannot be compared with who began. */
const LEFT_ALONE = /^(Sign out|Language|Delete account|Account deletion|Create)$/i;
const TROUBLE = [{ loseAnswer: true }, { status: 500 }, { status: 429 }, { delay: 700 }] as const;
const WRITES = ['POST', 'PATCH', 'PUT', 'DELETE'];

type Target = { x: number; y: number; name: string; takesText: boolean };

/** Runs in the page: what a finger can reach. */
function findTargets(): Target[] {
  const controls = document.querySelectorAll<HTMLElement>(
    'button, input, textarea, [role=button], [role=tab], [role=radio], [role=checkbox], [role=switch]',
  );
  return Array.from(controls).flatMap((control) => {
    const { left, top, width, height } = control.getBoundingClientRect();
    const [x, y] = [left + width / 2, top + height / 2];
    const isOff = control.ariaDisabled === 'true' || control.hasAttribute('disabled');
    if (isOff || !control.contains(document.elementFromPoint(x, y))) return [];
    const name = control.ariaLabel || control.innerText.replaceAll('\n', ' ');
    return [{ x, y, name, takesText: control.matches('input, textarea') }];
  });
}

/** Runs in the page: the words and marks that are in sight, without what time alone changes. */
function readScreen(): string[] {
  const seen: string[] = [];
  const isInSight = (element: Element) => {
    const { left, top, width, height } = element.getBoundingClientRect();
    const top1 = document.elementFromPoint(left + width / 2, top + height / 2);
    return top1 !== null && (element.contains(top1) || top1.contains(element));
  };
  const walker = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
  while (walker.nextNode()) {
    const { parentElement, textContent } = walker.currentNode;
    if (parentElement && textContent?.trim() && isInSight(parentElement)) seen.push(textContent);
  }
  for (const mark of Array.from(document.querySelectorAll('[aria-checked]'))) {
    if (isInSight(mark)) seen.push(`${mark.ariaLabel}: ${mark.ariaChecked}`);
  }
  return seen.map((text) =>
    text.replace(/\d+:\d\d(:\d\d)?/, 'time').replace(/\d+ (min|s)\b/, '$1'),
  );
}

/** Behind a tab there may be nothing but the browser's empty page. */
async function goBack(page: Page): Promise<void> {
  if (/^\/(discover|messages|profile)?$/.test(new URL(page.url()).pathname)) return;
  await page.goBack({ timeout: 2000 }).catch(() => null);
}

/** Back by back; whoever is asked whether to leave a form goes home by its address. */
async function openTab(page: Page, name: string): Promise<void> {
  const wanted = bottomTab(page, name);
  for (let tries = 0; tries < 20; tries += 1) {
    if (await wanted.isVisible()) {
      // Until the app knows who is signed in, a press does nothing; nor does one below a picture.
      const isPressed = await wanted.click({ timeout: 2000 }).then(
        () => true,
        () => false,
      );
      const state = await wanted.getAttribute('aria-selected').catch(() => null);
      if (isPressed && state === 'true') return;
      await page.keyboard.press('Escape');
    } else if (tries < 10) {
      await page.keyboard.press('Escape');
      await goBack(page);
    } else if (tries === 10) await page.goto('/');
    await page.waitForTimeout(400);
  }
  throw new Error(`No way to ${name} from ${page.url()}`);
}

journey.describe(() => {
  journey.use({ provoked: true });
  for (const seed of ['one', 'two']) {
    journey(
      `whatever is tapped, the app ends with what the server has: ${seed}`,
      async ({ page, context, backend, signedInAs }) => {
        journey.slow();
        const random = seededRandom(seed);
        const told: string[] = [];
        page.on('popup', (popup) => void popup.close());
        // Another app can come to the front long after the tap that leads there.
        const wayBack = page.getByRole('button', { name: 'Back to Parvelo' });
        await page.addLocatorHandler(wayBack, () => wayBack.click());
        const calm = watchCalls(page);
        await signedInAs('linxi');
        await page.goto('/');
        await expect(bottomTab(page, 'Me')).toBeVisible();
        for (const [where, entry] of random.shuffled(BEGINNINGS)) {
          await openTab(page, where);
          if (entry) await page.getByRole('button', { name: entry, exact: true }).first().click();
          for (let step = 0; step < TAPS; step += 1) {
            await calm();
            if (random.chance(0.2)) {
              await backend.failNext(`${random.pick(WRITES)} /*`, random.pick(TROUBLE));
            }
            const targets = (await page.evaluate(findTargets)).filter(
              ({ name }) => !LEFT_ALONE.test(name),
            );
            const isInside = !(await bottomTab(page, 'Me').isVisible());
            if (isInside && (targets.length === 0 || random.chance(0.1))) {
              told.push('back');
              await goBack(page);
              continue;
            }
            if (targets.length === 0) continue;
            const { x, y, name, takesText } = random.pick(targets);
            told.push(`${new URL(page.url()).pathname}: ${name.slice(0, 40)}`);
            await page.mouse.click(x, y);
            if (takesText) await page.keyboard.type('12');
          }
        }

        // A second start of the app knows nothing but what the server says.
        const fresh = await context.newPage();
        for (const [entry, path] of Object.entries({
          Orders: '/orders',
          Cart: '/cart',
          'My shop': '/products/manage',
          Earnings: '/earnings',
          Settings: '/settings',
        })) {
          await openTab(page, 'Me');
          await page.getByRole('button', { name: entry, exact: true }).first().click();
          await expect(page).toHaveURL(path);
          await fresh.goto(path);
          await expect(async () => {
            const shown = await page.evaluate(readScreen);
            expect(shown.length).toBeGreaterThan(3);
            expect(shown, told.join('\n')).toEqual(await fresh.evaluate(readScreen));
          }).toPass({ timeout: 30_000 });
        }
      },
    );
  }
});
