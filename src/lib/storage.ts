import { useSyncExternalStore } from 'react';
import { createMMKV } from 'react-native-mmkv';
import type { StateStorage } from 'zustand/middleware';

import { getLogger } from './logger';

const logger = getLogger('STORAGE');

/**
 * Settings, flags, small records and the state of persisted stores. Not encrypted. What screens show
 * belongs in a zustand store with `persistFields`, or in an `ownedStore` if it is one account's. The
 * rest goes through `keepIfPossible` and `readKept`, as `set` throws on a full phone.
 */
export const storage = createMMKV();

/** Entries that expire; written and read through `setCache` and `getCached`. */
export const cacheStorage = createMMKV({ id: 'app.cache' });

const SEVEN_DAYS_MS = 604_800_000;

export function setCache(key: string, data: unknown, ttlMs = SEVEN_DAYS_MS): boolean {
  return keepIfPossible(key, JSON.stringify({ data, expiry: Date.now() + ttlMs }), cacheStorage);
}

/** The caller names the type and checks what matters; entries come from an older app version too. */
export function getCached<Data = unknown>(key: string): Data | null {
  const text = readKept(key, cacheStorage);
  if (!text) return null;
  try {
    const { data, expiry } = JSON.parse(text);
    if (Date.now() <= expiry) return data;
  } catch {
    // A damaged one is as good as none.
  }
  dropKept(key, cacheStorage);
  return null;
}

/** One boolean of the default store, live: the component renders again when it changes. */
export function useStoredBoolean(key: string): boolean | undefined {
  return useSyncExternalStore(subscribe, () => storage.getBoolean(key));
}

function subscribe(onChange: () => void): () => void {
  const subscription = storage.addOnValueChangedListener(onChange);
  return () => subscription.remove();
}

/** Texts for which the phone has no room, by store and key; null is an entry that it cannot delete. */
const unkept = new Map<string, string | null>();

/** False on a full phone, where `readKept` finds the entry only until the app ends. */
export function keepIfPossible(key: string, value: string | number, store = storage): boolean {
  try {
    store.set(key, value);
    unkept.delete(`${store.id} ${key}`);
    return true;
  } catch (error) {
    logger.warn('Failed to keep an entry', { key, error });
    unkept.set(`${store.id} ${key}`, String(value));
    return false;
  }
}

export function readKept(key: string, store = storage): string | undefined {
  const text = unkept.get(`${store.id} ${key}`);
  return text === undefined ? store.getString(key) : (text ?? undefined);
}

export function dropKept(key: string, store = storage): void {
  // The file notes a deletion at its end, for which a full phone may have no room.
  if (store.remove(key) || !store.contains(key)) unkept.delete(`${store.id} ${key}`);
  else unkept.set(`${store.id} ${key}`, null);
}

/** Where persisted zustand stores keep their state. */
export const mmkvStorageAdapter: StateStorage = {
  getItem: (name) => readKept(name) ?? null,
  setItem: (name, text) => keepIfPossible(name, text),
  removeItem: (name) => dropKept(name),
};
