import { useEffect } from 'react';

import { useViewerId } from './session';

type OwnedStore = { getState: () => { syncUser: (userId: string | null) => void } };

/**
 * Tells a store made by `ownedStore` whose it is. While nobody can say who is signed in, as after an
 * offline start, it stays with the user that it had.
 */
export function useStoreOwner(store: OwnedStore): void {
  const viewerId = useViewerId();
  useEffect(() => {
    if (viewerId !== undefined) store.getState().syncUser(viewerId);
  }, [store, viewerId]);
}
