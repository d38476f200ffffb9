import { readdirSync, statSync } from 'node:fs';
import { join } from 'node:path';

import { chromium, type Browser, type Page } from '@playwright/test';

import { startStandIn } from '../tests/support/stand-in';
import { timeLikes } from './bench/like';
import { ensureChromium, findChromium } from './chromium';
import { run } from './command';
import { QUIET_TOOLS } from './web-build';

type Build = { source: string; folder: string; list: string };
type Open = (path: string) => Promise<Page>;
/** Names with their units, and figures; for a build that has no such thing, none. */
type Figures = Record<string, number>;

const APP: Build = { source: '.', folder: 'dist/bench/app', list: '/settings/ui-catalog' };
/** The same libraries with next to nothing on top, so that a figure means something anywhere. */
const BARE: Build = { source: 'scripts/bench/bare', folder: 'dist/bench/bare', list: '/list' };

/** Each measures one build, and may open pages of it. More rows are more functions here. */
const MEASURES: ((build: Build, open: Open) => Promise<Figures>)[] = [
  androidBundle,
  timeUntilHomeCanBeUsed,
  scrollingALongList,
  likeInALongFeed,
];

const PROCESSOR_SLOWED = 4;
const STARTS = 9;

async function androidBundle({ folder }: Build): Promise<Figures> {
  const scripts = join(folder, '_expo/static/js/android');
  const sizes = readdirSync(scripts).map((name) => statSync(join(scripts, name)).size);
  return { 'Android bundle, MB': sizes.reduce((sum, size) => sum + size, 0) / 1e6 };
}

async function timeUntilHomeCanBeUsed(_build: Build, open: Open): Promise<Figures> {
  const times: number[] = [];
  for (let start = 0; start < STARTS; start += 1) {
    const page = await open('/');
    times.push(await page.evaluate(() => performance.now()));
    await page.close();
  }
  return { 'Home can be used, ms': middle(times) };
}

async function scrollingALongList({ list }: Build, open: Open): Promise<Figures> {
  const page = await open(list);
  const devtools = await page.context().newCDPSession(page);
  const frames = page.evaluate(async () => {
    const times: number[] = [];
    do times.push(await new Promise(requestAnimationFrame));
    while ((times.at(-1) ?? 0) - (times[0] ?? 0) < 4000);
    return times.slice(1).map((time, index) => time - (times[index] ?? 0));
  });
  await devtools.send('Input.synthesizeScrollGesture', {
    x: 195,
    y: 600,
    yDistance: -8000,
    speed: 2000,
    gestureSourceType: 'touch',
  });
  const lengths = (await frames).sort((a, b) => a - b);
  await devtools.send('HeapProfiler.collectGarbage');
  const { usedSize } = await devtools.send('Runtime.getHeapUsage');
  await page.close();
  return {
    'Long list, usual frame, ms': middle(lengths),
    'Long list, worst 5 % of frames, ms': lengths[Math.floor(lengths.length * 0.95)] ?? 0,
    'Long list, memory, MB': usedSize / 1e6,
  };
}

/** Without a page, and so at the full speed of this machine; a frame lasts 16,667 µs. */
async function likeInALongFeed(build: Build): Promise<Figures> {
  const times = await timeLikes(build === APP ? 'app' : 'bare');
  return { 'Like in a feed of 50 pages, µs': middle(times) * 1000 };
}

const middle = (figures: number[]) => [...figures].sort((a, b) => a - b)[figures.length >> 1] ?? 0;

async function serve({ folder }: Build, browser: Browser) {
  const backend = await startStandIn(['--build', folder]);
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    hasTouch: true,
  });
  await context.addInitScript(() => {
    localStorage.setItem('mmkv.default\\privacy-consent-accepted', 'true');
  });
  const open: Open = async (path) => {
    const page = await context.newPage();
    const devtools = await context.newCDPSession(page);
    await devtools.send('Emulation.setCPUThrottlingRate', { rate: PROCESSOR_SLOWED });
    await page.goto(backend.origin + path, { waitUntil: 'commit' });
    // There is something to read, and a touch would be answered at once.
    await page.waitForFunction(() => document.getElementById('root')?.innerText.trim());
    await page.evaluate(() => new Promise((resolve) => requestIdleCallback(resolve)));
    return page;
  };
  return { open, stop: backend.stop };
}

const round = (figure: number) => Math.round(figure * 10) / 10;

async function main(): Promise<void> {
  const lacking = await ensureChromium();
  if (lacking) throw new Error(lacking);
  for (const { source, folder } of [APP, BARE]) {
    console.log(`Building ${source === '.' ? 'the app' : source}`);
    const target = join(process.cwd(), folder);
    const command = `expo export --platform android --platform web --output-dir ${target}`;
    const { ok, output } = await run(command, { cwd: source, env: QUIET_TOOLS });
    if (!ok) throw new Error(output);
  }

  const browser = await chromium.launch({ executablePath: findChromium() });
  const [app, bare] = [await serve(APP, browser), await serve(BARE, browser)];
  const rows: Record<string, object> = {};
  for (const measure of MEASURES) {
    const figures = await measure(APP, app.open);
    // Right after the other, so that both meet the machine in the same mood.
    const beside = await measure(BARE, bare.open);
    for (const [name, figure] of Object.entries(figures)) {
      const bareFigure = beside[name];
      rows[name] = {
        'this app': round(figure),
        ...(bareFigure && {
          'bare libraries': round(bareFigure),
          times: round(figure / bareFigure),
        }),
      };
    }
  }
  await browser.close();
  app.stop();
  bare.stop();
  console.table(rows);
}

void main();
