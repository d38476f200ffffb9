type Select<Page, Item> = (page: Page) => readonly Item[];

/** What most pages are: a list of items, and what else the server says of them. */
export const itemsOf = <Item>({ items }: { items: readonly Item[] }) => items;

const joined = new WeakMap<readonly unknown[], WeakMap<object, unknown[]>>();

/**
 * All items of an infinite query's pages in one list, each id once: a record that moved between
 * two page loads comes twice. As long as pages and selection are the same, so is the list.
 */
export function joinPages<Page, Item extends { id: string }>(
  pages: readonly Page[] | undefined,
  itemsOf: Select<Page, Item>,
): Item[] {
  if (!pages) return NONE;
  const lists = joined.get(pages) ?? new WeakMap<object, unknown[]>();
  joined.set(pages, lists);
  if (!lists.has(itemsOf)) {
    lists.set(
      itemsOf,
      withoutRepeats(pages.flatMap(itemsOf), ({ id }) => id),
    );
  }
  return lists.get(itemsOf) as Item[];
}

const NONE: never[] = [];

/** What comes twice stays where it was first. */
export function withoutRepeats<Item>(
  items: readonly Item[],
  keyOf: (item: Item, index: number) => string,
): Item[] {
  const seen = new Set<string>();
  return items.filter((item, index) => {
    const key = keyOf(item, index);
    return !seen.has(key) && seen.add(key);
  });
}
