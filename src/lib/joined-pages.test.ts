/*
 * Checks that joined pages hold each id once, at its first place, and that the list is remembered
 * per pages and per selection: another selection of the same pages gets its own.
 */
import { itemsOf, joinPages } from './joined-pages';

test('an item that moved between two loads comes once, and equal pages give the same list', () => {
  const pages = [
    { items: [{ id: 'a', at: 1 }, { id: 'b' }] },
    { items: [{ id: 'a' }, { id: 'c' }] },
  ];
  const items = joinPages(pages, itemsOf);
  expect(items).toEqual([{ id: 'a', at: 1 }, { id: 'b' }, { id: 'c' }]);
  expect(joinPages(pages, itemsOf)).toBe(items);
  expect(joinPages(pages, ({ items }) => items.slice(1))).toEqual([{ id: 'b' }, { id: 'c' }]);
  expect(joinPages(undefined, () => [])).toBe(joinPages(undefined, () => []));
});
