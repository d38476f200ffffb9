import { initI18n } from '@/lib/i18n/i18n';

import { fmtDateTime } from './wording';

beforeAll(initI18n);
afterEach(() => jest.useRealTimers());

const at = (...parts: [number, number, number, number?, number?]) => new Date(...parts);

test.each([
  ['earlier today', at(2025, 5, 9, 9, 5), at(2025, 5, 9, 20), '今天 09:05'],
  ['before midnight', at(2025, 5, 8, 23, 59), at(2025, 5, 9, 0, 1), '昨天 23:59'],
  ['last year, but yesterday', at(2024, 11, 31, 8), at(2025, 0, 1, 9), '昨天 08:00'],
  ['this year', at(2025, 0, 2, 8), at(2025, 5, 9), '01-02 08:00'],
  ['tomorrow', at(2025, 5, 10, 8), at(2025, 5, 9), '06-10 08:00'],
  ['an earlier year', at(2023, 11, 31, 18), at(2025, 5, 9), '2023-12-31 18:00'],
])('a time %s', (_case, time, now, text) => {
  jest.useFakeTimers({ now });
  expect(fmtDateTime(time.toISOString())).toBe(text);
});

test.each([null, '', 'soon'])('%p is no time', (text) => {
  expect(fmtDateTime(text)).toBe('');
});
