/*
 * Opens the store several times over one device storage, each opening standing for an app start.
 */
import { z } from 'zod';

import { ownedStore } from './owned-store';
import { storage } from './storage';

const open = () =>
  ownedStore({
    key: 'owned',
    schema: { ids: z.array(z.string()) },
    empty: { ids: [] as string[], isOpen: false },
  });

test('the content stays with its user, also over a restart', () => {
  const store = open();
  store.getState().syncUser('lin');
  store.setState({ ids: ['a'], isOpen: true });
  // The same user again changes nothing, so even `isOpen`, which is not kept, stays true.
  store.getState().syncUser('lin');
  expect(store.getState()).toMatchObject({ ids: ['a'], isOpen: true });

  const later = open();
  expect(later.getState()).toMatchObject({ ownerUserId: 'lin', ids: ['a'], isOpen: false });
  later.getState().syncUser(null);
  expect(open().getState()).toMatchObject({ ownerUserId: null, ids: [] });
});

test('what was stored by an unknown user reaches nobody', () => {
  // The 7 fails its schema and the owner stays null, while the ids load; `syncUser('lin')` then
  // differs from null and empties them.
  storage.set('owned', '{"state":{"ids":["a"],"ownerUserId":7},"version":0}');
  const store = open();
  store.getState().syncUser('lin');
  expect(store.getState().ids).toEqual([]);
});
