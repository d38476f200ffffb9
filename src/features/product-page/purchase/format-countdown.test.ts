/*
 * Checks the English countdown text around the points where hours and days come in.
 */
import { changeLocale } from '@/lib/i18n/i18n';

import { formatCountdown } from './format-countdown';

beforeAll(() => changeLocale('en'));

test.each([
  [0, '00:00'],
  [65, '01:05'],
  [3600, '1:00:00'],
  [86_400, '1d 00:00:00'],
  [90_061, '1d 01:01:01'],
])('%i seconds read %s', (seconds, text) => {
  expect(formatCountdown(seconds)).toBe(text);
});
