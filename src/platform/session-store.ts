import { expoClient, storageAdapter } from '@better-auth/expo/client';

import { secureStorage } from './secure-storage';

const STORAGE_PREFIX = 'parvelo';
const CACHE_KEY = `${STORAGE_PREFIX}_session_data`;

// A long session is stored in pieces, which this puts together again.
const storage = storageAdapter(secureStorage);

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
    storage: secureStorage,
  });
  return {
    ...plugin,
    getActions: (...[fetch, store]: Parameters<typeof plugin.getActions>) =>
      plugin.getActions(fetch, store),
  };
}
