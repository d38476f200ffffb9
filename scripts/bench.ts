import { mkdirSync, mkdtempSync, readdirSync, rmSync, statSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';

import { chromium } from '@playwright/test';

import { startStandIn } from '../tests/support/stand-in';
import { creationRows, printsOnPhotographs } from './bench/creation';
import { timeLikes } from './bench/like';
import {
  type Comparison,
  type Figures,
  jumpToStart,
  type Open,
  portion,
  rest,
  scroll,
  seeCards,
  slowDown,
  usedMemory,
} from './bench/measure';
import { searchRow } from './bench/search';
import { startRows } from './bench/start';
import { ensureChromium, findChromium } from './chromium';
import { run } from './command';
import { BROWSER_BUILD } from './web-build';

const FOLDERS = { app: 'dist/bench/app', bare: 'dist/bench/bare', cards: 'dist/bench/cards' };
type Build = keyof typeof FOLDERS;

const PROCESSOR_SLOWED = 4;
const TAB_VISITS = 10;

/**
 * The rows. A figure means something on any machine only beside the same figure of something bare;
 * what that is stands in scripts/bench.
 */
const compare = (
  { app, bare, cards }: Record<Build, Open>,
  signIn: () => Promise<void>,
): Comparison[] => [
  { app: () => androidBundle('app'), bare: () => androidBundle('bare') },
  ...startRows(app, bare),
  { app: () => visitedTab(app) },
  { app: () => scrollCards(cards, '/'), bare: () => scrollCards(cards, '/?boxes=1') },
  ...feedBesideBoxes(app, cards),
  searchRow(app, cards),
  { app: () => likeInALongFeed('app'), bare: () => likeInALongFeed('bare') },
  ...printsOnPhotographs(app),
  ...creationRows(app, cards, signIn),
];

async function androidBundle(build: Build): Promise<Figures> {
  const scripts = join(FOLDERS[build], '_expo/static/js/android');
  const sizes = readdirSync(scripts).map((name) => statSync(join(scripts, name)).size);
  return { 'Android bundle, MB': sizes.reduce((sum, size) => sum + size, 0) / 1e6 };
}

/** From the tap until the screen can be seen. */
async function visitedTab(open: Open): Promise<Figures> {
  const page = await open('/');
  const times: number[] = [];
  for (let visit = 0; visit < TAB_VISITS + 2; visit += 1) {
    const [tab, content] = visit % 2 ? [0, 'home-banner-bleed'] : [1, 'discover-work-feed'];
    const shown = page.evaluate(async (testId) => {
      const tap = await new Promise<Event>((done) => {
        addEventListener('pointerup', done, { capture: true, once: true });
      });
      while (!document.querySelector(`[data-testid=${testId}]`)?.checkVisibility())
        await new Promise(requestAnimationFrame);
      await new Promise(requestAnimationFrame);
      return performance.now() - tap.timeStamp;
    }, content);
    await page.getByRole('tablist').last().getByRole('tab').nth(tab).tap();
    times.push(await shown);
    await rest(page);
  }
  await page.close();
  return { 'Tab visited before is shown, ms': portion(times.slice(2), 0.5) };
}

async function scrollCards(open: Open, path: string): Promise<Figures> {
  // The first time fetches the pictures.
  const first = await open(path);
  await scroll(first);
  await first.close();
  const page = await open(path);
  const frames = await scroll(page);
  const memory = await usedMemory(page);
  await page.close();
  return {
    '900 cards scrolled, usual frame, ms': portion(frames, 0.5),
    '900 cards scrolled, 95th percentile, ms': portion(frames, 0.95),
    '900 cards scrolled, memory, MB': memory,
  };
}

const FEED = { list: 'discover-community-feed', card: 'discover-community-card' };

/** The community's newest posts. All 900 are loaded and seen; the first of them are then timed. */
function feedBesideBoxes(app: Open, boxes: Open): Comparison[] {
  const frames = 'Start of a feed of 900 posts scrolled, 95th percentile, ms';
  const growth = 'Memory after the third 300 posts, beside the second, MB';
  const memory: number[] = [];
  let heights: number[] = [];
  return [
    {
      app: async () => {
        const page = await app('/discover');
        await page.getByTestId('discover-section-tab-community').tap();
        await page.getByTestId('discover-community-sort-bar').getByRole('tab').last().tap();
        await slowDown(page, 1);
        for (const posts of [300, 600, 900]) {
          heights = await seeCards(page, FEED, posts);
          memory.push(await usedMemory(page));
        }
        await jumpToStart(page, FEED.list);
        await slowDown(page, PROCESSOR_SLOWED);
        await rest(page);
        const times = await scroll(page);
        await page.close();
        return { [frames]: portion(times, 0.95) };
      },
      bare: async () => {
        const page = await boxes(`/boxes?heights=${heights}`);
        const times = await scroll(page);
        await page.close();
        return { [frames]: portion(times, 0.95) };
      },
    },
    {
      app: async () => ({ [growth]: memory[2] ?? 0 }),
      bare: async () => ({ [growth]: memory[1] ?? 0 }),
    },
  ];
}

/** Without a page, and so at the full speed of this machine. A frame lasts 16,667 µs. */
async function likeInALongFeed(way: 'app' | 'bare'): Promise<Figures> {
  return { 'Like in a feed of 50 pages, µs': portion(await timeLikes(way), 0.5) * 1000 };
}

async function build(name: Build): Promise<void> {
  console.log(`Building ${name}`);
  const command = `expo export --platform android --platform web --output-dir ${resolve(FOLDERS[name])}`;
  const { ok, output } = await run(command, {
    cwd: name === 'app' ? '.' : 'scripts/bench',
    env: { ...BROWSER_BUILD, BENCH_PAGES: name },
  });
  if (!ok) throw new Error(output);
}

async function serve(name: Build) {
  const standIn = await startStandIn(['--build', FOLDERS[name]]);
  const { origin, seed, stop } = standIn;
  await seed({ galleryPosts: { copies: 600 }, search: { copies: 2000 } });
  // A phone runs finished bytecode. Only a browser with a profile of its own keeps compiled code.
  const profile = mkdtempSync(join(tmpdir(), 'bench-'));
  const context = await chromium.launchPersistentContext(profile, {
    executablePath: findChromium(),
    viewport: { width: 390, height: 844 },
    hasTouch: true,
  });
  await context.addInitScript(() => {
    localStorage.setItem('mmkv.default\\privacy-consent-accepted', 'true');
    localStorage.setItem('mmkv.default\\user-locale', 'en');
  });
  const open: Open = async (path, prepare) => {
    const page = await context.newPage();
    // The compiler of these scripts marks functions with a helper that no page has.
    const helper = 'globalThis.__name = (made) => made';
    if (prepare) await page.addInitScript(`${helper}; (${prepare})()`);
    await slowDown(page, PROCESSOR_SLOWED);
    await page.goto(origin + path, { waitUntil: 'commit' });
    await page.waitForFunction(
      () =>
        document.querySelector<HTMLElement>('#root')?.innerText ||
        document.querySelector('[data-testid=box]'),
    );
    await rest(page);
    return page;
  };
  async function signIn(): Promise<void> {
    const [cookie = '', value = ''] = (await standIn.sessionCookie('linxi')).split('=');
    await context.addCookies([{ name: cookie, value, url: origin, httpOnly: true }]);
  }
  async function end(): Promise<void> {
    await context.close();
    rmSync(profile, { recursive: true, force: true });
    stop();
  }
  return { open, signIn, end };
}

const round = (figure: number) => Math.round(figure * 10) / 10;

async function main(): Promise<void> {
  const lacking = await ensureChromium();
  if (lacking) throw new Error(lacking);
  // The bundler writes the bare builds' types there, and does not make the folder.
  mkdirSync('.cache', { recursive: true });
  for (const name of ['app', 'bare', 'cards'] as const) await build(name);

  const app = await serve('app');
  const bare = await serve('bare');
  const cards = await serve('cards');
  const opens = { app: app.open, bare: bare.open, cards: cards.open };
  const rows: Record<string, object> = {};
  for (const row of compare(opens, app.signIn)) {
    const figures = await row.app();
    const besides = (await row.bare?.()) ?? {};
    for (const [name, figure] of Object.entries(figures)) {
      const beside = besides[name];
      rows[name] = {
        app: round(figure),
        ...(beside && { bare: round(beside), times: (figure / beside).toFixed(2) }),
      };
    }
  }
  for (const { end } of [app, bare, cards]) await end();
  console.table(rows);
}

void main();
