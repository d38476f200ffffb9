/*
 * Keeps the session cache up to date by watching the auth client's successful answers. What
 * `/get-session` returns is stored as JSON; a sign-out overwrites the entry with `{}` and then
 * empties the session atom. `getActions` hands over the store that the sign-out step needs, so it
 * has to run before that.
 */
import type { BetterAuthClientPlugin, ClientStore } from 'better-auth/client';

import { secureStorage } from './secure-storage';

const CACHE_KEY = 'parvelo_session_data';

export const sessionCache: typeof import('./session-store').sessionCache = {
  read: () => secureStorage.getItem(CACHE_KEY),
  write: (text) => secureStorage.setItemAsync(CACHE_KEY, text),
};

/** The browser keeps and sends the cookie itself, out of the page's reach; this keeps the cache. */
export function sessionStore() {
  let store: ClientStore | undefined;
  return {
    id: 'browser-session',
    getActions: (_fetch, clientStore) => {
      store = clientStore;
      return { getCookie: async () => '' };
    },
    fetchPlugins: [
      {
        id: 'browser-session',
        name: 'Browser session',
        hooks: {
          async onSuccess({ request, data }) {
            const { pathname } = new URL(request.url);
            if (pathname.endsWith('/get-session')) await sessionCache.write(JSON.stringify(data));
            if (pathname.endsWith('/sign-out')) {
              await sessionCache.write('{}');
              const session = store?.atoms.session;
              // The spread keeps the atom's other fields, and setting it tells its subscribers
              // that the session is gone.
              session?.set({ ...session.get(), data: null, error: null, isPending: false });
            }
          },
        },
      },
    ],
  } satisfies BetterAuthClientPlugin;
}
