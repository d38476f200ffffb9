/*
 * Each `openStore` builds a new store over the same stored text, as a restart of the app would.
 */
import { z } from 'zod';
import { create } from 'zustand';
import { persist } from 'zustand/middleware';

import { persistFields } from './persisted-store';
import { storage } from './storage';

type State = { ids: string[]; size: number; isOpen: boolean };

function openStore() {
  const initial: State = { ids: [], size: 3, isOpen: false };
  const fields = { ids: z.array(z.string()), size: z.number() };
  return create<State>()(
    persist(() => initial, persistFields<State, 'ids' | 'size'>('test', fields)),
  );
}

test('named fields come back after a restart, others do not', () => {
  openStore().setState({ ids: ['a'], isOpen: true });
  expect(openStore().getState()).toEqual({ ids: ['a'], size: 3, isOpen: false });
});

// Fields are checked one by one: in the first row the null ids fall back to [], while size 7 is
// taken. Text that cannot be parsed counts as nothing stored.
test.each([
  ['{"state":{"ids":null,"size":7},"version":0}', 7],
  ['{"state":null,"version":0}', 3],
  ['{half', 3],
])('a field that does not fit keeps its initial value: %s', (text, size) => {
  storage.set('test', text);
  expect(openStore().getState()).toEqual({ ids: [], size, isOpen: false });
});
