/*
 * Checks the label and format helpers where they must fall back: unknown codes, a foreign
 * currency, and times that are missing.
 */
import { formatDate, formatMoney, isEnded, statusLabel } from './labels';

test('codes that are newer than the app have a neutral text, also odd ones', () => {
  // A plain object would answer "constructor" with an inherited function; the Map behind the
  // labels does not.
  expect(['ON_HOLD', 'constructor', ''].map(statusLabel)).toEqual(Array(3).fill('lo_NNE'));
  expect(isEnded('ON_HOLD')).toBe(false);
});

test('amounts name their currency', () => {
  expect([formatMoney(12.5), formatMoney(3, 'USD')]).toEqual(['¥12.50', 'USD 3.00']);
});

test.each([
  [null, '—'],
  ['', '—'],
  ['2026-12-24T09:05:00Z', expect.stringMatching(/^Dec 24, 2026, .*:05/)],
])('the time %j reads %s', (time, expected) => expect(formatDate(time, 'en')).toEqual(expected));
