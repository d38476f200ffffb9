import { expoClient, storageAdapter } from '@better-auth/expo/client';

import { secureStorage } from './secure-storage';

const STORAGE_PREFIX = 'parvelo';
const CACHE_KEY = `${STORAGE_PREFIX}_session_data`;

/**
 * Android can lose the key to an entry, as after a restored backup or a failing update. The entry
 * then counts as gone: as a failure it would end every request of the app, also the next sign-in.
 */
const sessionStorage = {
  ...secureStorage,
  getItemAsync: (key: string) => secureStorage.getItemAsync(key).catch(() => null),
};

// A long session is stored in pieces, which this puts together again.
const storage = storageAdapter(sessionStorage);

/** The copy of the session that counts until the server has answered, and offline. */
export const sessionCache = {
  read: (): string | null => storage.getItem(CACHE_KEY),
  write: (text: string): Promise<void> => storage.setItemAsync(CACHE_KEY, text),
};

/** Keeps the session cookie, sends it by hand, and writes the cache with every session it gets. */
export function sessionStore() {
  const plugin = expoClient({
    scheme: 'parvelo',
    storagePrefix: STORAGE_PREFIX,
    storage: sessionStorage,
  });
  return {
    ...plugin,
    fetchPlugins: plugin.fetchPlugins.map((step) => ({
      ...step,
      // It throws the session away before it asks to sign out, which the server may refuse.
      init: async (url: string, options: Parameters<typeof step.init>[1]) => ({
        ...(await step.init(url === '/sign-out' ? '/' : url, options)),
        url,
      }),
    })),
    getActions: (...[fetch, store]: Parameters<typeof plugin.getActions>) =>
      plugin.getActions(fetch, store),
  };
}
