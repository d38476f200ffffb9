/*
 * Checks how a filter becomes the time bounds sent to the server, and the date helpers beneath it.
 * A fixed present is passed in, so results don't depend on the day of the run.
 */
import { daysInMonth, NO_FILTER, parseDate, toQueryFilters } from './filter';

/**
 * Months count from zero here, so this is 31 March.
 */
const NOW = new Date(2026, 2, 31, 15, 30);
/**
 * Builds the expected bounds in local time, as the filter does, so the tests hold in any time
 * zone.
 */
const at = (...parts: [number, number, number, number?, number?, number?, number?]) =>
  String(new Date(...parts).getTime());

test.each([
  // The last of March has no counterpart in February, and runs on into March.
  ['1month', at(2026, 2, 3, 15, 30), at(2026, 2, 31, 15, 30)],
  ['this_year', at(2026, 0, 1), at(2026, 2, 31, 15, 30)],
  ['year_2024', at(2024, 0, 1), at(2024, 11, 31, 23, 59, 59, 999)],
  ['older', '0', at(2023, 0, 1)],
])('the range of %s', (time, startTime, endTime) => {
  expect(toQueryFilters({ ...NO_FILTER, time }, NOW)).toEqual({ startTime, endTime });
});

test.each([
  ['both dates, in either order', '2024-03-10', '2024-03-01'],
  ['both dates', '2024-03-01', '2024-03-10'],
])('%s', (_case, startDate, endDate) => {
  expect(toQueryFilters({ ...NO_FILTER, startDate, endDate }, NOW)).toEqual({
    startTime: at(2024, 2, 1),
    endTime: at(2024, 2, 10, 23, 59, 59, 999),
  });
});

test('only what was chosen is asked for', () => {
  expect(toQueryFilters(NO_FILTER, NOW)).toBeUndefined();
  // The key year_x has no four digits, so it yields no bounds and the category remains alone.
  expect(toQueryFilters({ ...NO_FILTER, time: 'year_x', category: 'MUG' }, NOW)).toEqual({
    category: 'MUG',
  });
  expect(toQueryFilters({ ...NO_FILTER, endDate: '2024-02-29' }, NOW)).toEqual({
    endTime: at(2024, 1, 29, 23, 59, 59, 999),
  });
});

test('months end where they end, and what is no date is today', () => {
  expect([daysInMonth(2024, 2), daysInMonth(2025, 2), daysInMonth(2026, 12)]).toEqual([29, 28, 31]);
  // Month 00 becomes zero, which counts as missing.
  expect(parseDate('2024-00-01', NOW)).toEqual({ year: 2026, month: 3, day: 31 });
});
