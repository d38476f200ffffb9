import { QueryClientProvider } from '@tanstack/react-query';
import { act, configure, renderHook, waitFor } from '@testing-library/react-native';
import type { ReactNode } from 'react';

import type { Seeds } from '../../backend/core/feature';
import { matchesRoute } from '../../backend/core/route-pattern';
import { galleryFeed } from '../../backend/gallery-feed';
import { galleryPeople } from '../../backend/gallery-people';
import { galleryPosts } from '../../backend/gallery-posts';
import { galleryTasks } from '../../backend/gallery-tasks';
import { galleryTemplates } from '../../backend/gallery-templates';
import { galleryWorks } from '../../backend/gallery-works';
import { inbox } from '../../backend/inbox';
import { userAssets } from '../../backend/user-assets';
import { authClient } from '../../src/features/auth/auth-client';
import { onSignedIn, signOut } from '../../src/features/auth/session';
import { queryClient } from '../../src/lib/query-client';
import { startStandIn } from './unit-stand-in';

const features = {
  // Ahead of the others, because it finishes what is due before they answer.
  galleryTasks,
  galleryFeed,
  galleryPeople,
  galleryPosts,
  galleryTemplates,
  galleryWorks,
  inbox,
  userAssets,
};

// A busy machine is no reason to fail.
configure({ asyncUtilTimeout: 15_000 });

const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
);

/** The gallery's hooks in a unit test, over the app's own session and query cache. */
export async function startGallery() {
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
      const { result, unmount } = await renderHook(hook, { wrapper });
      await waitFor(() => expect(isReady(result.current)).toBe(true));
      return { result, unmount };
    },

    /** The next call of a route waits until the returned function is called. */
    hold(route: string, then: Parameters<typeof switches.arm>[1] = {}): () => Promise<void> {
      const id = switches.arm(route, { ...then, hold: true });
      return () => act(async () => switches.release(id));
    },

    calls: (route: string) =>
      log.calls.filter(({ method, path }) => matchesRoute(route, method, path)),
  };
}
