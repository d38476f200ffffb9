/*
 * Checks how viewed entries are cut into calendar days and grid rows, and how a moment is named
 * relative to a given now, with dates built from local parts.
 */
import { dayOf, toHistoryRows } from './history-days';
import { browseHistoryEntrySchema } from './schema';

const seen = (id: string, ...time: [number, number, number, number, number]) =>
  browseHistoryEntrySchema.parse({
    id,
    productId: id,
    lastViewedAt: new Date(...time).toISOString(),
    product: {},
  });

test('midnight where the phone is parts two days, and a day fills its rows from the left', () => {
  // Months count from zero, so these are 1 March and 28 February 2026. The four February entries
  // make one row of three and one of a single entry.
  const entries = [
    seen('a', 2026, 2, 1, 0, 1),
    seen('b', 2026, 1, 28, 23, 59),
    ...['c', 'd', 'e'].map((id) => seen(id, 2026, 1, 28, 9, 0)),
  ];
  const rows = toHistoryRows(entries, 3);
  expect(rows.map((row) => (row.kind === 'day' ? row.count : row.key))).toEqual([
    1,
    'a',
    4,
    'b-c-d',
    'e',
  ]);
});

test.each([
  ['today', new Date(2026, 2, 1, 0, 5)],
  ['yesterday', new Date(2026, 1, 28, 0, 5)],
  ['earlier', new Date(2026, 1, 27, 23, 55)],
])('on the first of March, %s is %s', (expected, moment) => {
  expect(dayOf(moment.toISOString(), new Date(2026, 2, 1, 23, 0))).toBe(expected);
});
