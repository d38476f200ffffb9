import { mkdirSync, readdirSync, statSync } from 'node:fs';
import { join, resolve } from 'node:path';

import { chromium, type Browser, type Page } from '@playwright/test';

import { startStandIn } from '../tests/support/stand-in';
import { timeLikes } from './bench/like';
import { ensureChromium, findChromium } from './chromium';
import { run } from './command';
import { BROWSER_BUILD } from './web-build';

/** Figures by their names, with the unit. */
type Figures = Record<string, number>;
/** Opens a path of one build, and returns once it can be used. */
type Open = (path: string) => Promise<Page>;
type Comparison = { app: () => Promise<Figures>; bare?: () => Promise<Figures> };

const FOLDERS = { app: 'dist/bench/app', bare: 'dist/bench/bare', cards: 'dist/bench/cards' };
type Build = keyof typeof FOLDERS;

/**
 * The rows. A figure means something on any machine only beside the same figure of something bare;
 * what that is stands in scripts/bench.
 */
const compare = ({ app, bare, cards }: Record<Build, Open>): Comparison[] => [
  { app: () => androidBundle('app'), bare: () => androidBundle('bare') },
  { app: () => timeUntilHomeCanBeUsed(app), bare: () => timeUntilHomeCanBeUsed(bare) },
  { app: () => visitedTab(app) },
  { app: () => scrollCards(cards, '/'), bare: () => scrollCards(cards, '/?boxes=1') },
  ...feedBesideBoxes(app, cards),
  { app: () => likeInALongFeed('app'), bare: () => likeInALongFeed('bare') },
  ...printsOnPhotographs(app),
];

const PROCESSOR_SLOWED = 4;
const STARTS = 9;
const TAB_VISITS = 10;
const SCROLLED = 4800;
const DP_A_SECOND = 600;

async function androidBundle(build: Build): Promise<Figures> {
  const scripts = join(FOLDERS[build], '_expo/static/js/android');
  const sizes = readdirSync(scripts).map((name) => statSync(join(scripts, name)).size);
  return { 'Android bundle, MB': sizes.reduce((sum, size) => sum + size, 0) / 1e6 };
}

async function timeUntilHomeCanBeUsed(open: Open): Promise<Figures> {
  const times: number[] = [];
  let scripts = 0;
  for (let start = 0; start < STARTS; start += 1) {
    const page = await open('/');
    times.push(await page.evaluate(() => performance.now()));
    scripts = await page.evaluate(() =>
      (performance.getEntriesByType('resource') as PerformanceResourceTiming[])
        .filter(({ name }) => name.endsWith('.js'))
        .reduce((sum, { decodedBodySize }) => sum + decodedBodySize, 0),
    );
    await page.close();
  }
  return { 'Home can be used, ms': portion(times, 0.5), 'Scripts until then, MB': scripts / 1e6 };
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
          heights = await seePosts(page, posts);
          memory.push(await usedMemory(page));
        }
        await page.getByTestId('discover-community-feed').evaluate((list) => list.scrollTo(0, 0));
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

/** Scrolls on until so many posts have been drawn, and gives the height of each. */
const seePosts = (page: Page, count: number): Promise<number[]> =>
  page.getByTestId('discover-community-feed').evaluate(async (list, wanted) => {
    const kept = list as typeof list & { seen?: Map<string, number> };
    const seen = (kept.seen ??= new Map());
    while (seen.size < wanted) {
      list
        .querySelectorAll<HTMLElement>('[data-testid^=discover-community-card]')
        .forEach((card) => seen.set(card.dataset.testid ?? '', card.offsetHeight));
      list.scrollBy(0, 600);
      await new Promise(requestAnimationFrame);
    }
    return [...seen.values()];
  }, count);

async function usedMemory(page: Page): Promise<number> {
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('HeapProfiler.collectGarbage');
  const { usedSize } = await devtools.send('Runtime.getHeapUsage');
  return usedSize / 1e6;
}

/** Twenty photographs with two prints each, beside a plain copy of as many pixels. */
function printsOnPhotographs(open: Open): Comparison[] {
  const textures = 'Textures after 20 photographs, beside before';
  const times: Record<'first' | 'second', number> = { first: 0, second: 0 };
  let page: Page;
  let before = 0;
  return [
    {
      app: async () => {
        page = await open('/settings/ui-catalog');
        await page.evaluate(countTextures);
        before = await page.evaluate('liveTextures.size');
        await page.getByRole('button', { name: 'Mockup times', exact: true }).click();
        const text = page.getByTestId('mockup-times').filter({ hasText: '}' });
        const { first, second } = JSON.parse(await text.innerText({ timeout: 300_000 }));
        Object.assign(times, { first: portion(first, 0.5), second: portion(second, 0.5) });
        return { 'Print put onto a photograph, ms': times.second };
      },
      bare: async () => ({ 'Print put onto a photograph, ms': await page.evaluate(copyPixels) }),
    },
    {
      app: async () => ({
        'The same photograph once more, beside its first time, ms': times.second,
      }),
      bare: async () => ({
        'The same photograph once more, beside its first time, ms': times.first,
      }),
    },
    {
      app: async () => ({ [textures]: await page.evaluate('liveTextures.size') }),
      bare: async () => {
        await page.close();
        return { [textures]: before };
      },
    },
  ];
}

/** Runs in the page, before anything is drawn there. */
function countTextures(): void {
  const live = new Set<unknown>();
  const { prototype } = WebGL2RenderingContext;
  const { createTexture, deleteTexture } = prototype;
  prototype.createTexture = function create() {
    const texture = createTexture.call(this);
    live.add(texture);
    return texture;
  };
  prototype.deleteTexture = function remove(texture) {
    live.delete(texture);
    deleteTexture.call(this, texture);
  };
  Object.assign(globalThis, { liveTextures: live });
}

/** Runs in the page: the usual time that one textured draw and its way back to the script take. */
function copyPixels(): number {
  const [width, height] = [1152, 1440];
  const gl = new OffscreenCanvas(width, height).getContext('webgl2')!;
  const program = gl.createProgram();
  const stages: [number, string][] = [
    [
      gl.VERTEX_SHADER,
      `#version 300 es
      out vec2 place;
      void main() {
        place = vec2(gl_VertexID & 1, gl_VertexID >> 1);
        gl_Position = vec4(place * 2.0 - 1.0, 0.0, 1.0);
      }`,
    ],
    [
      gl.FRAGMENT_SHADER,
      `#version 300 es
      precision highp float;
      uniform sampler2D picture;
      in vec2 place;
      out vec4 colour;
      void main() { colour = texture(picture, place); }`,
    ],
  ];
  for (const [kind, text] of stages) {
    const shader = gl.createShader(kind)!;
    gl.shaderSource(shader, text);
    gl.compileShader(shader);
    gl.attachShader(program, shader);
  }
  gl.linkProgram(program);
  gl.useProgram(program);
  gl.bindTexture(gl.TEXTURE_2D, gl.createTexture());
  const picture = new Uint8Array(width * height * 4).fill(200);
  gl.texImage2D(gl.TEXTURE_2D, 0, gl.RGBA, width, height, 0, gl.RGBA, gl.UNSIGNED_BYTE, picture);
  gl.texParameteri(gl.TEXTURE_2D, gl.TEXTURE_MIN_FILTER, gl.LINEAR);
  const times = Array.from({ length: 9 }, () => {
    const start = performance.now();
    gl.drawArrays(gl.TRIANGLE_STRIP, 0, 4);
    gl.readPixels(0, 0, width, height, gl.RGBA, gl.UNSIGNED_BYTE, new Uint8Array(picture.length));
    return performance.now() - start;
  });
  return times.sort((one, other) => one - other)[4]!;
}

/** Without a page, and so at the full speed of this machine. A frame lasts 16,667 µs. */
async function likeInALongFeed(way: 'app' | 'bare'): Promise<Figures> {
  return { 'Like in a feed of 50 pages, µs': portion(await timeLikes(way), 0.5) * 1000 };
}

/** Scrolls steadily, and gives the time that each frame took. */
async function scroll(page: Page): Promise<number[]> {
  const devtools = await page.context().newCDPSession(page);
  const frames = page.evaluate(
    async (duration) => {
      const times: number[] = [];
      do times.push(await new Promise(requestAnimationFrame));
      while ((times.at(-1) ?? 0) - (times[0] ?? 0) < duration);
      return times.slice(1).map((time, index) => time - (times[index] ?? 0));
    },
    (SCROLLED / DP_A_SECOND) * 1000,
  );
  await devtools.send('Input.synthesizeScrollGesture', {
    x: 195,
    y: 600,
    yDistance: -SCROLLED,
    speed: DP_A_SECOND,
    gestureSourceType: 'mouse',
  });
  return frames;
}

async function slowDown(page: Page, rate: number): Promise<void> {
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate });
}

/** Until a touch would be answered at once. */
const rest = (page: Page) => page.evaluate(() => new Promise((done) => requestIdleCallback(done)));

function portion(figures: number[], share: number): number {
  const sorted = [...figures].sort((a, b) => a - b);
  return sorted[Math.floor(sorted.length * share)] ?? 0;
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

async function serve(name: Build, browser: Browser): Promise<{ open: Open; stop: () => void }> {
  const { origin, seed, stop } = await startStandIn(['--build', FOLDERS[name]]);
  await seed({ galleryPosts: { copies: 600 } });
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    hasTouch: true,
  });
  await context.addInitScript(() => {
    localStorage.setItem('mmkv.default\\privacy-consent-accepted', 'true');
  });
  const open: Open = async (path) => {
    const page = await context.newPage();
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
  return { open, stop };
}

const round = (figure: number) => Math.round(figure * 10) / 10;

async function main(): Promise<void> {
  const lacking = await ensureChromium();
  if (lacking) throw new Error(lacking);
  // The bundler writes the bare builds' types there, and does not make the folder.
  mkdirSync('.cache', { recursive: true });
  for (const name of ['app', 'bare', 'cards'] as const) await build(name);

  const browser = await chromium.launch({ executablePath: findChromium() });
  const app = await serve('app', browser);
  const bare = await serve('bare', browser);
  const cards = await serve('cards', browser);
  const rows: Record<string, object> = {};
  for (const row of compare({ app: app.open, bare: bare.open, cards: cards.open })) {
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
  await browser.close();
  for (const { stop } of [app, bare, cards]) stop();
  console.table(rows);
}

void main();
