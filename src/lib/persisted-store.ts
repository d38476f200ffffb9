import type { z } from 'zod';
import type { PersistOptions } from 'zustand/middleware';

import { mmkvStorageAdapter } from './storage';

/**
 * Options for zustand's `persist`: keeps the named fields of a store and takes back only those that
 * still fit their schema. A stored null in place of a list would otherwise break each start.
 *
 *   create<Cart>()(persist(() => …, persistFields('cart-v1', { ids: z.array(z.string()) })));
 */
export function persistFields<State extends object, Name extends keyof State & string>(
  name: string,
  fields: { [Field in Name]: z.ZodType<State[Field]> },
): PersistOptions<State, Partial<State>> {
  const entries = Object.entries(fields) as [Name, z.ZodType<State[Name]>][];
  return {
    name,
    storage: {
      getItem: (key) => {
        const text = mmkvStorageAdapter.getItem(key);
        try {
          return typeof text === 'string' ? JSON.parse(text) : null;
        } catch {
          return null;
        }
      },
      setItem: (key, value) => mmkvStorageAdapter.setItem(key, JSON.stringify(value)),
      removeItem: (key) => mmkvStorageAdapter.removeItem(key),
    },
    partialize: (state) => {
      const kept: Partial<State> = {};
      for (const [field] of entries) kept[field] = state[field];
      return kept;
    },
    merge: (stored, initial) => {
      const state = { ...initial };
      for (const [field, schema] of entries) {
        const { success, data } = schema.safeParse((stored as Partial<State> | null)?.[field]);
        if (success) state[field] = data;
      }
      return state;
    },
  };
}
