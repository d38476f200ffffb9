import { useState } from 'react';

/** Signing in empties the cache. What somebody reads or fills in stays until it is read anew. */
export function useKept<Data>(data: Data | undefined): Data | undefined {
  const [kept, setKept] = useState(data);
  if (data !== undefined && data !== kept) setKept(data);
  return data ?? kept;
}
