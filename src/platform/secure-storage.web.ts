const PREFIX = 'secure.';

/** A browser has no encrypted store; the session cookie itself stays out of the page's reach. */
export const secureStorage: typeof import('./secure-storage').secureStorage = {
  getItem: (key) => localStorage.getItem(PREFIX + key),
  getItemAsync: async (key) => localStorage.getItem(PREFIX + key),
  setItem: (key, value) => localStorage.setItem(PREFIX + key, value),
  setItemAsync: async (key, value) => localStorage.setItem(PREFIX + key, value),
  deleteItemAsync: async (key) => localStorage.removeItem(PREFIX + key),
};
