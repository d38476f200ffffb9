import type { InfiniteData } from '@tanstack/react-query';

import { mapKept } from '@/lib/map-kept';

export type PagedList<Field extends string, Item> = InfiniteData<Record<Field, Item[]>>;

/**
 * Changes the items of each page of a list. Pages without a change stay the same objects, and so
 * does the whole list when nothing changed: only then do lists on screen render nothing again.
 */
export function mapPages<Field extends string, Item>(
  list: PagedList<Field, Item>,
  field: Field,
  change: (items: Item[]) => Item[],
): PagedList<Field, Item> {
  const pages = mapKept(list.pages, (page) => {
    const items = change(page[field]);
    return items === page[field] ? page : { ...page, [field]: items };
  });
  return pages === list.pages ? list : { ...list, pages };
}

/** The same for each item by itself. */
export const mapItems = <Field extends string, Item>(
  list: PagedList<Field, Item>,
  field: Field,
  change: (item: Item) => Item,
): PagedList<Field, Item> => mapPages(list, field, (items) => mapKept(items, change));
