import { useState } from 'react';

import { useViewerId } from './session';

/**
 * Another number for another person, who cannot use the pictures of the one before. Guests who sign
 * in keep theirs, and with it what they have filled in.
 */
export function useOwnerNumber(): number {
  const viewerId = useViewerId();
  const [owner, setOwner] = useState({ id: viewerId, number: 0 });
  if (viewerId && viewerId !== owner.id)
    setOwner({ id: viewerId, number: owner.id ? owner.number + 1 : owner.number });
  return owner.number;
}
