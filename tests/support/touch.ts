import type { Locator, Page } from '@playwright/test';

import { DOUBLE_TAP_MS } from '@/components/ui/past-double-tap';
import { NAVIGATION_LOCK_MS } from '@/navigation/navigation-lock';

type Point = { x: number; y: number };
type Place = Point | Locator;

const STEPS = 12;

type Pace = {
  /** How long the fingers lie still first, for what a long press picks up. */
  rest?: number;
  /** Takes no longer than a tap. */
  isQuick?: boolean;
  /** Happens halfway. */
  meanwhile?: () => Promise<void>;
};

export type Touch = ReturnType<typeof createTouch>;

/** Waits until the app takes the next tap for a new one, and not for the second of a double tap. */
export const pastDoubleTap = (page: Page): Promise<void> =>
  page.waitForTimeout(Math.max(DOUBLE_TAP_MS, NAVIGATION_LOCK_MS));

/** Taps, taps the same spot again on the screen that this opens, and waits for what that does. */
export async function tapIntoNextScreen(page: Page, target: Locator): Promise<void> {
  const spot = await pointOf(target);
  const secondTap = page.evaluate(async ({ x, y }) => {
    const { pathname } = location;
    while (location.pathname === pathname) await new Promise(requestAnimationFrame);
    await new Promise((resolve) => setTimeout(resolve, 100));
    const tap = new MouseEvent('click', { bubbles: true });
    document.elementFromPoint(x, y)?.dispatchEvent(tap);
  }, spot);
  await target.click();
  await secondTap;
  await pastDoubleTap(page);
}

/** Fingers on the screen. A place is a point of the window, or the middle of an element. */
export function createTouch(page: Page) {
  /** Each finger is a function from the progress, 0 to 1, to its point. */
  async function move(
    fingers: ((progress: number) => Point)[],
    { rest = 0, isQuick = false, meanwhile }: Pace = {},
  ): Promise<void> {
    const devtools = await page.context().newCDPSession(page);
    const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', progress: number) =>
      devtools.send('Input.dispatchTouchEvent', {
        type,
        touchPoints:
          type === 'touchEnd' ? [] : fingers.map((finger, id) => ({ ...finger(progress), id })),
      });
    await send('touchStart', 0);
    await page.waitForTimeout(rest);
    for (let step = 1; step <= STEPS; step += 1) {
      await send('touchMove', step / STEPS);
      if (step === STEPS / 2) await meanwhile?.();
      if (!isQuick) await page.evaluate(() => new Promise(requestAnimationFrame));
    }
    await send('touchEnd', 1);
    await devtools.detach();
  }

  return {
    async drag(from: Place, to: Place, pace?: Pace): Promise<void> {
      const [start, end] = [await pointOf(from), await pointOf(to)];
      await move([(progress) => between(start, end, progress)], pace);
    },

    /** Two fingers around a place: `scale` 2 spreads them apart, `turn` is in degrees. */
    async pinch(place: Place, { scale = 1, turn = 0, distance = 80 }): Promise<void> {
      const middle = await pointOf(place);
      const finger = (side: 1 | -1) => (progress: number) => {
        const angle = (turn * progress * Math.PI) / 180;
        const radius = (side * distance * (1 + (scale - 1) * progress)) / 2;
        return {
          x: middle.x + radius * Math.cos(angle),
          y: middle.y + radius * Math.sin(angle),
        };
      };
      await move([finger(-1), finger(1)]);
    },
  };
}

const between = (from: Point, to: Point, progress: number): Point => ({
  x: from.x + (to.x - from.x) * progress,
  y: from.y + (to.y - from.y) * progress,
});

async function pointOf(place: Place): Promise<Point> {
  if ('x' in place) return place;
  // What still moves would not be where the finger lands.
  await (await place.elementHandle())?.waitForElementState('stable');
  const box = await place.boundingBox();
  if (!box) throw new Error(`Nothing to touch: ${place}`);
  return { x: box.x + box.width / 2, y: box.y + box.height / 2 };
}
