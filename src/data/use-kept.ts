import { useState } from 'react';

import { useWorkOwnerId } from './session';

/**
 * Signing in empties the cache. What somebody reads or fills in stays until it is read anew, also
 * while their session is lost, but nobody else gets to see it.
 */
export function useKept<Data>(data: Data | undefined): Data | undefined {
  const ownerId = useWorkOwnerId();
  const [kept, setKept] = useState({ data, ownerId });
  if (data !== undefined && data !== kept.data) setKept({ data, ownerId });
  const isTheirs = kept.ownerId === null || kept.ownerId === ownerId;
  return data ?? (isTheirs ? kept.data : undefined);
}
