import { type Comparison, type Figures, type Open, portion } from './measure';

const STARTS = 9;
/** The browser keeps the compiled code of scripts that it has seen a few times. */
const FIRST_STARTS = 3;

/** Until Home can be used: the time, and two counts that a busy machine does not change. */
export const startRows = (app: Open, bare: Open): Comparison[] => [
  { app: () => timeStart(app), bare: () => timeStart(bare) },
  { app: () => countStart(app), bare: () => countStart(bare) },
];

async function timeStart(open: Open): Promise<Figures> {
  const times: number[] = [];
  let scripts = 0;
  for (let start = 0; start < FIRST_STARTS + STARTS; start += 1) {
    const page = await open('/');
    times.push(await page.evaluate(() => performance.now()));
    scripts = await page.evaluate(() =>
      (performance.getEntriesByType('resource') as PerformanceResourceTiming[])
        .filter(({ name }) => name.endsWith('.js'))
        .reduce((sum, { decodedBodySize }) => sum + decodedBodySize, 0),
    );
    await page.close();
  }
  return {
    'Home can be used, ms': portion(times.slice(FIRST_STARTS), 0.5),
    'Scripts until then, MB': scripts / 1e6,
  };
}

async function countStart(open: Open): Promise<Figures> {
  const page = await open('/', watchStart);
  const { components, modules } = await page.evaluate<StartCounts>('startCounts');
  await page.close();
  return { 'Components in the first drawing': components, 'Modules run until then': modules };
}

type StartCounts = { components: number; modules: number };
type Fiber = { tag: number; child: Fiber | null; sibling: Fiber | null };
type Define = (run: (...parts: unknown[]) => unknown, ...rest: unknown[]) => void;

/** Runs in the page ahead of the app, in the places where the bundler and React look for tools. */
function watchStart(): void {
  const counts: StartCounts = { components: 0, modules: 0 };

  let modules = 0;
  let define: Define;
  Object.defineProperty(globalThis, '__d', {
    get: () => define,
    set: (original: Define) => {
      define = (run, ...rest) =>
        original(
          (...parts) => {
            modules += 1;
            return run(...parts);
          },
          ...rest,
        );
    },
  });

  // React's numbers for functions, classes, and what forwardRef and memo make of them.
  const components = [0, 1, 11, 14, 15];
  const count = (fiber: Fiber | null): number =>
    fiber ? Number(components.includes(fiber.tag)) + count(fiber.child) + count(fiber.sibling) : 0;
  const tools = {
    supportsFiber: true,
    inject: () => 1,
    onCommitFiberRoot(_renderer: number, { current }: { current: Fiber }) {
      if (counts.components > 0) return;
      Object.assign(counts, { components: count(current), modules });
    },
    onCommitFiberUnmount() {},
    onPostCommitFiberRoot() {},
  };
  Object.assign(globalThis, { startCounts: counts, __REACT_DEVTOOLS_GLOBAL_HOOK__: tools });
}
