import { useEffect } from 'react';

import { useViewerId } from './session';

/**
 * Tells a store whose it is, through its own `syncUser`. While nobody can say who is signed in, as
 * after an offline start, it stays with the user that it had.
 */
export function useStoreOwner(syncUser: (userId: string | null) => void): void {
  const viewerId = useViewerId();
  useEffect(() => {
    if (viewerId !== undefined) syncUser(viewerId);
  }, [syncUser, viewerId]);
}
