import { type CartItem, groupByCreator, mergeCart, recomputeSummary } from './schema';

const line = (id: string, { creator = 'x', price = 10, ...fields } = {}): CartItem => ({
  id,
  skuId: id,
  quantity: 1,
  selected: true,
  invalidReason: null,
  product: { id, title: id, creator: { id: creator, name: creator } },
  sku: { price, isAvailable: true, color: '', size: '', material: '' },
  ...fields,
});
const cartOf = (...items: CartItem[]) => ({ items, summary: recomputeSummary(items) });

test('an answer leaves each line where it was, and puts new ones last', () => {
  const shown = cartOf(line('a'), line('b'), line('c'));
  const answer = cartOf(line('c', { price: 12 }), line('d'), line('a'));
  const merged = mergeCart(shown, answer);
  expect(merged.items.map(({ id, sku }) => [id, sku.price])).toEqual([
    ['a', 10],
    ['c', 12],
    ['d', 10],
  ]);
  expect(merged.summary).toBe(answer.summary);
});

test('a line that cannot be bought counts only as a line', () => {
  const gone = { ...line('b'), sku: { ...line('b').sku, isAvailable: false } };
  const chosen = { ...line('a', { price: 12.5 }), quantity: 3 };
  expect(recomputeSummary([chosen, gone, { ...line('c'), selected: false }])).toEqual({
    totalCount: 3,
    validCount: 2,
    selectedCount: 1,
    selectedQuantity: 3,
    selectedAmount: 37.5,
  });
});

test('creators stand in the order of their first lines, whatever their ids are', () => {
  const items = ['20', '3', '20'].map((creator, index) => line(`${index}`, { creator }));
  const groups = groupByCreator(items).map((group) => group.items.map(({ id }) => id));
  expect(groups).toEqual([['0', '2'], ['1']]);
});
