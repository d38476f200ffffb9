import type { QueryKey } from '@tanstack/react-query';

import { queryClient } from '@/lib/query-client';

import type { PagedList } from './paged-list';
import { refreshQueries } from './write';

type Tracked = { id: string; status: string };

/**
 * A record's own page can know more than the lists that led to it. They are then read again, and with
 * them what else `outdated` names. `field` holds the items of their pages.
 */
export function tellLists<Item extends Tracked>(
  record: Item,
  field: string,
  lists: QueryKey,
  outdated = [lists],
): Item {
  const known = queryClient.getQueriesData<PagedList<string, Tracked>>({
    queryKey: lists,
    // The others are about to be read anyway.
    predicate: ({ state }) => !state.isInvalidated,
  });
  const isOld = ({ id, status }: Tracked) => id === record.id && status !== record.status;
  if (known.some(([, list]) => list?.pages.some((page) => page[field]?.some(isOld)))) {
    void refreshQueries(outdated);
  }
  return record;
}
