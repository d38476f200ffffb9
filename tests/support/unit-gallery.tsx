import { act, configure, renderHook, waitFor } from '@testing-library/react-native';

import { type Random, seededRandom } from '../../backend/art/random';
import type { Seeds } from '../../backend/core/feature';
import { matchesRoute } from '../../backend/core/route-pattern';
import { features } from '../../backend/features';
import { authClient } from '../../src/data/auth-client';
import { onSignedIn, signOut } from '../../src/data/session';
import { pause } from '../../src/lib/pause';
import { queryClient } from '../../src/lib/query-client';
import { DataProviders } from './data-providers';
import { startStandIn } from './unit-stand-in';

// A busy machine is no reason to fail.
configure({ asyncUtilTimeout: 15_000 });

const UNUSABLE = /Unusable answer|Left out a broken record/;

/** The gallery's hooks in the unit tests of a file, over the app's own session and query cache. */
export function runGallery() {
  const app = {} as Awaited<ReturnType<typeof startGallery>>;
  beforeAll(async () => Object.assign(app, await startGallery()));
  beforeEach(() => {
    // Refusals are provoked here, and the log tells them.
    jest.spyOn(console, 'error').mockReturnValue();
    jest.spyOn(console, 'warn').mockReturnValue();
  });
  afterEach(() => {
    const unusable = app.takeUnusable();
    jest.restoreAllMocks();
    app.switches.disarm();
    // The app has to get by with whatever the server may answer.
    expect(unusable).toEqual([]);
  });
  afterAll(() => app.stop());
  return app;
}

/** What can become of a call. */
const FATES = [{ status: 409 }, { status: 500 }, { loseAnswer: true }, { delay: 40 }];

/** Waits for all calls, and for the reads that follow them. */
const settled = () =>
  waitFor(() => expect(queryClient.isMutating() + queryClient.isFetching()).toBe(0));

async function startGallery() {
  const standIn = await startStandIn(features);
  const { people, switches, log } = standIn;
  const { queries, mutations } = queryClient.getDefaultOptions();
  queryClient.setDefaultOptions({ queries: { ...queries, retryDelay: 1 }, mutations });

  return {
    ...standIn,

    seed(states: Seeds<typeof features>): void {
      for (const [name, state] of Object.entries(states)) standIn.seeds[name]?.(state as never);
    },

    async signInAs(username: string): Promise<string> {
      const { id, phoneNumber } = people.named(username);
      await authClient.signIn.pnvs({ accessToken: `sim:${phoneNumber?.slice(3)}` });
      await onSignedIn();
      return id;
    },
    signOut,

    /** Mounts a hook, and waits until `isReady` says so. */
    async mount<Result>(hook: () => Result, isReady: (result: Result) => boolean = () => true) {
      const mounted = await renderHook(hook, { wrapper: DataProviders });
      await waitFor(() => expect(isReady(mounted.result.current)).toBe(true));
      return mounted;
    },

    /** The next call of a route waits until the returned function is called. */
    hold(route: string, then: Parameters<typeof switches.arm>[1] = {}): () => Promise<void> {
      const id = switches.arm(route, { ...then, hold: true });
      return () => act(async () => switches.release(id));
    },

    settled,

    /** What the app warned of because it could not use it. A test that provokes that takes it. */
    takeUnusable(): string[] {
      const { calls } = jest.mocked(console.warn).mock;
      return calls
        .splice(0)
        .map(String)
        .filter((line) => UNUSABLE.test(line));
    },

    /** One edit after the other, by chance. Calls of these routes fail, come late or lose their answer. */
    async editAtRandom(
      { seed, steps, routes }: { seed: string; steps: number; routes: string[] },
      editsOf: (random: Random, step: number) => (() => unknown)[],
    ): Promise<void> {
      const random = seededRandom(seed);
      for (let step = 0; step < steps; step += 1) {
        if (random.chance(0.4)) switches.arm(random.pick(routes), random.pick(FATES));
        const edit = random.pick(editsOf(random, step));
        // Some fail, and what then is on the screen counts.
        await act(async () => void Promise.resolve(edit()).catch(() => {}));
        if (random.chance(0.3)) await act(() => pause(30));
      }
      await settled();
    },

    calls: (route: string) =>
      log.calls.filter(({ method, path }) => matchesRoute(route, method, path)),
  };
}
