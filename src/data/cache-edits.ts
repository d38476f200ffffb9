import type { InfiniteData, QueryClient, QueryKey } from '@tanstack/react-query';

import { settleWithin } from '@/lib/one-run';

export type CacheSnapshot = [key: QueryKey, value: unknown][];

export function restoreSnapshot(queryClient: QueryClient, snapshot: CacheSnapshot): void {
  for (const [key, value] of snapshot) queryClient.setQueryData(key, value);
}

/** `map` that gives the same list back when no item changed. */
export function mapKept<Item>(items: Item[], change: (item: Item) => Item): Item[] {
  let changed: Item[] | null = null;
  for (let index = 0; index < items.length; index += 1) {
    const item = change(items[index]!);
    if (item === items[index]) continue;
    changed ??= [...items];
    changed[index] = item;
  }
  return changed ?? items;
}

export type PagedList<Field extends string, Item> = InfiniteData<Record<Field, Item[]>>;

/**
 * Changes items of a paged list. Pages without a change stay the same objects, and so does the
 * whole list when nothing changed: only then do lists on screen draw nothing again.
 */
export function mapItems<Field extends string, Item>(
  data: PagedList<Field, Item> | undefined,
  field: Field,
  change: (item: Item) => Item,
): PagedList<Field, Item> | undefined {
  if (!data) return data;
  const pages = mapKept(data.pages, (page) => {
    const items = mapKept(page[field], change);
    return items === page[field] ? page : { ...page, [field]: items };
  });
  return pages === data.pages ? data : { ...data, pages };
}

/**
 * Changes what is cached without making it look newly loaded: a list that was due to be read again
 * is still due.
 */
export function editQueries<Data>(
  queryClient: QueryClient,
  queryKey: QueryKey,
  edit: (data: Data | undefined) => Data | undefined,
): void {
  for (const query of queryClient.getQueryCache().findAll({ queryKey })) {
    const { data, dataUpdatedAt: updatedAt, isInvalidated } = query.state;
    const edited = edit(data as Data | undefined);
    if (edited === data) continue;
    query.setData(edited, { updatedAt, manual: true });
    if (isInvalidated) query.invalidate();
  }
}

/**
 * Loads that a change cancels do not begin again by themselves: a list would stay a skeleton, or
 * lack its next page. Call this before the change, and what it returns once the server has answered.
 */
export function noteLoads(queryClient: QueryClient, prefixes: QueryKey[]): () => void {
  const loads = prefixes
    .flatMap((queryKey) => queryClient.getQueryCache().findAll({ queryKey, type: 'active' }))
    .filter(({ state }) => state.fetchStatus !== 'idle')
    // Tells whether it was the whole list or its next page.
    .map((query) => ({ query, meta: query.state.fetchMeta ?? undefined }));
  return () => {
    for (const { query, meta } of loads) {
      if (query.isActive() && query.state.fetchStatus === 'idle') {
        query.fetch(undefined, { meta }).catch(() => {});
      }
    }
  };
}

const LONGEST_REFRESH_MS = 5000;

/**
 * Reads again what a write has changed, by the beginnings of its keys. A button that is busy until
 * then is free after a few seconds, however bad the connection is.
 */
export const refreshQueries = (queryClient: QueryClient, prefixes: QueryKey[]): Promise<void> =>
  settleWithin(
    LONGEST_REFRESH_MS,
    Promise.all(prefixes.map((queryKey) => queryClient.invalidateQueries({ queryKey }))),
  );
