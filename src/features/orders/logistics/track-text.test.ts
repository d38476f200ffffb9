import { i18n } from '@/lib/i18n/i18n';
import { messages } from '@/lib/i18n/catalogues/en';

import { formatLogisticsTime, splitAtPhoneNumbers } from './track-text';

beforeAll(() => i18n.loadAndActivate({ locale: 'en', messages }));

const NOON = new Date(2026, 2, 10, 12, 0);

test.each([
  ['half a minute ago', new Date(2026, 2, 10, 11, 59, 30), NOON, 'Just now'],
  ['a minute ago', new Date(2026, 2, 10, 11, 59), NOON, '1 min ago'],
  ['an hour ago', new Date(2026, 2, 10, 11, 0), NOON, 'Today 11:00'],
  ['yesterday', new Date(2026, 2, 9, 0, 5), NOON, 'Yesterday 00:05'],
  [
    'yesterday, minutes ago',
    new Date(2026, 2, 9, 23, 50),
    new Date(2026, 2, 10, 0, 10),
    '20 min ago',
  ],
  [
    'yesterday, last year',
    new Date(2025, 11, 31, 9, 5),
    new Date(2026, 0, 1, 12),
    'Yesterday 09:05',
  ],
  ['this year', new Date(2026, 0, 2, 9, 5), NOON, '01-02 09:05'],
  ['another year', new Date(2025, 2, 10, 18, 40), NOON, '2025-03-10 18:40'],
  ['tomorrow', new Date(2026, 2, 11, 8, 0), NOON, '03-11 08:00'],
])('%s', (_case, time, now, expected) => {
  expect(formatLogisticsTime(time.toISOString(), now)).toBe(expected);
});

test('a time that nobody can read stays as it is', () => {
  expect(formatLogisticsTime('soon', NOON)).toBe('soon');
});

test.each([
  ['电话 139 0013-9002，', ['电话 ', '139 0013-9002', '，'], '13900139002'],
  ['0571-88886666-2', ['0571-88886666-2'], '0571888866662'],
  ['No. 2026', ['No. 2026'], undefined],
])('the phone numbers of "%s"', (text, parts, dials) => {
  const found = splitAtPhoneNumbers(text);
  expect(found.map((part) => part.text)).toEqual(parts);
  expect(found.find((part) => part.dials)?.dials).toBe(dials);
});
