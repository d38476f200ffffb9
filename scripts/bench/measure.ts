import type { Page } from '@playwright/test';

/** Figures by their names, with the unit. */
export type Figures = Record<string, number>;
/** Opens a path of one build, and returns once it can be used. `prepare` runs in the page first. */
export type Open = (path: string, prepare?: () => void) => Promise<Page>;
export type Comparison = { app: () => Promise<Figures>; bare?: () => Promise<Figures> };

const SCROLLED = 4800;
const DP_A_SECOND = 600;

export async function usedMemory(page: Page): Promise<number> {
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('HeapProfiler.collectGarbage');
  const { usedSize } = await devtools.send('Runtime.getHeapUsage');
  return usedSize / 1e6;
}

/** The time that each frame of a while took. */
export const frames = (page: Page, duration: number): Promise<number[]> =>
  page.evaluate(async (whole) => {
    const times: number[] = [];
    do times.push(await new Promise(requestAnimationFrame));
    while ((times.at(-1) ?? 0) - (times[0] ?? 0) < whole);
    return times.slice(1).map((time, index) => time - (times[index] ?? 0));
  }, duration);

/** Scrolls steadily, and gives the time that each frame took. */
export async function scroll(page: Page, way: 'down' | 'up' = 'down'): Promise<number[]> {
  const devtools = await page.context().newCDPSession(page);
  const times = frames(page, (SCROLLED / DP_A_SECOND) * 1000);
  await devtools.send('Input.synthesizeScrollGesture', {
    x: 195,
    y: 600,
    yDistance: way === 'down' ? -SCROLLED : SCROLLED,
    speed: DP_A_SECOND,
    gestureSourceType: 'mouse',
  });
  return times;
}

export async function slowDown(page: Page, rate: number): Promise<void> {
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate });
}

/** Until a touch would be answered at once. */
export const rest = (page: Page) =>
  page.evaluate(() => new Promise((done) => requestIdleCallback(done)));

export function portion(figures: number[], share: number): number {
  const sorted = [...figures].sort((a, b) => a - b);
  return sorted[Math.floor(sorted.length * share)] ?? 0;
}

/** The list's own `scrollTo` glides past all that was seen, and the frames of that would count. */
export const jumpToStart = (page: Page, list: string): Promise<void> =>
  page.getByTestId(list).evaluate((element) => {
    element.scrollTop = 0;
  });

/** Scrolls on until so many cards of a list have been drawn, and gives the height of each. */
export const seeCards = (
  page: Page,
  names: { list: string; card: string },
  count: number,
): Promise<number[]> =>
  page.getByTestId(names.list).evaluate(
    async (list, { card, wanted }) => {
      const kept = list as typeof list & { seen?: Map<string, number> };
      const seen = (kept.seen ??= new Map());
      let lastNews = performance.now();
      while (seen.size < wanted) {
        const before = seen.size;
        list
          .querySelectorAll<HTMLElement>(`[data-testid^=${card}]`)
          .forEach((item) => seen.set(item.dataset.testid ?? '', item.offsetHeight));
        if (seen.size > before) lastNews = performance.now();
        if (performance.now() - lastNews > 30_000) throw new Error(`Only ${before} ${card}`);
        list.scrollBy(0, 600);
        await new Promise(requestAnimationFrame);
      }
      return [...seen.values()];
    },
    { card: names.card, wanted: count },
  );
