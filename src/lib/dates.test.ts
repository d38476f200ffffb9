import { AppState } from 'react-native';

import { formatDate, formatTimeAgo, MOMENT, readDate } from './dates';
import { changeLocale } from './i18n/i18n';

test.each([null, undefined, '', 'soon', NaN, {}, new Date(NaN)])('%p is no date', (value) => {
  expect(readDate(value)).toBeNull();
  expect(formatDate(value, { month: 'numeric' })).toBeNull();
});

test('a date is written in the current language', () => {
  const options = { month: 'long', day: 'numeric', timeZone: 'UTC' } as const;
  changeLocale('zh-Hans');
  expect(formatDate('2026-03-05T00:00:00Z', options)).toBe('3月5日');
  changeLocale('en');
  expect(formatDate('2026-03-05T00:00:00Z', options)).toBe('March 5');
});

test.each([
  ['zh-Hans', '2026年3月5日 09:05'],
  ['en', expect.stringMatching(/^Mar 5, 2026, 9:05/)],
] as const)('a moment in the morning reads as people write it in %s', (locale, expected) => {
  changeLocale(locale);
  expect(formatDate(new Date(2026, 2, 5, 9, 5), MOMENT)).toEqual(expected);
});

test('whoever has travelled reads the time of the place', () => {
  const [[, comeBack] = []] = jest.mocked(AppState.addEventListener).mock.calls;
  const zone = jest.spyOn(Intl.DateTimeFormat.prototype, 'resolvedOptions');
  const readIn = (timeZone: string) => {
    comeBack?.('active');
    zone.mockReturnValue({ timeZone } as Intl.ResolvedDateTimeFormatOptions);
    return formatDate('2026-12-25T10:15:00Z', MOMENT);
  };
  changeLocale('zh-Hans');
  expect(readIn('Asia/Shanghai')).toBe('2026年12月25日 18:15');
  expect(readIn('Europe/London')).toBe('2026年12月25日 10:15');
  // Such a name is refused, but the engine knows the zone all the same.
  expect(readIn('GMT+08:00')).toMatch(/^2026年12月/);
  zone.mockRestore();
});

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

test.each([
  [-DAY, '刚刚'],
  [MINUTE - 1, '刚刚'],
  [MINUTE, '1分钟前'],
  [HOUR - 1, '59分钟前'],
  [HOUR, '1小时前'],
  [DAY - 1, '23小时前'],
  [DAY, '1天前'],
  [29 * DAY, '29天前'],
  [30 * DAY, '1个月前'],
  [400 * DAY, '13个月前'],
])('%s ms ago is %s', (ms, text) => {
  changeLocale('zh-Hans');
  expect(formatTimeAgo(1e12 - ms, 1e12)).toBe(text);
});
