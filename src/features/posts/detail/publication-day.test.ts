/*
 * Checks the wording at the edges of each age range against a fixed present, with a missing, an
 * unreadable and a future time among the inputs.
 */
import { changeLocale } from '@/lib/i18n/i18n';

import { formatPublicationDay } from './publication-day';

const NOW = Date.parse('2026-03-31T12:00:00Z');
const HOUR = 3_600_000;

test.each([
  [undefined, 'Just now'],
  ['soon', 'Just now'],
  [NOW + HOUR, 'Today'],
  [NOW - 23 * HOUR, 'Today'],
  [NOW - 24 * HOUR, 'Yesterday'],
  [NOW - 29 * 24 * HOUR, '29 days ago'],
  [NOW - 30 * 24 * HOUR, '3/1/2026'],
])('published at %s: %s', (publishedAt, expected) => {
  changeLocale('en');
  expect(formatPublicationDay(publishedAt, NOW)).toBe(expected);
});
