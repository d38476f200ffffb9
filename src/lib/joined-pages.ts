const joined = new WeakMap<readonly unknown[], unknown[]>();

/**
 * All items of an infinite query's pages in one list, each id once: a record that moved between
 * two page loads comes twice. As long as the pages are the same, so is the list.
 */
export function joinPages<Page, Item extends { id: string }>(
  pages: readonly Page[] | undefined,
  itemsOf: (page: Page) => readonly Item[],
): Item[] {
  if (!pages) return NONE;
  let items = joined.get(pages) as Item[] | undefined;
  if (!items) {
    const byId = new Map<string, Item>();
    for (const item of pages.flatMap(itemsOf)) if (!byId.has(item.id)) byId.set(item.id, item);
    items = [...byId.values()];
    joined.set(pages, items);
  }
  return items;
}

const NONE: never[] = [];
