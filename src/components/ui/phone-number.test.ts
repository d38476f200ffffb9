/*
 * Pins how typed or pasted text becomes digits, and how digits are grouped for display.
 */
import { formatPhoneDigits, readPhoneDigits } from './phone-number';

// 8613800138000 loses its 86 because a 1 and exactly ten digits follow; 8613 keeps it, having too
// few.
test.each([
  ['138-0013 8000', '13800138000'],
  ['1380013800012', '13800138000'],
  ['+86 138 0013 8000', '13800138000'],
  ['0086 138 0013 8000', '13800138000'],
  ['(+86)13800138000', '13800138000'],
  ['＋86 13800138000', '13800138000'],
  ['8613800138000', '13800138000'],
  ['8613', '8613'],
  ['abc', ''],
])('"%s" is read as "%s"', (text, digits) => {
  expect(readPhoneDigits(text)).toBe(digits);
});

test.each([
  ['138', '138'],
  ['1380', '138 0'],
  ['1380013', '138 0013'],
  ['13800138000', '138 0013 8000'],
  ['', ''],
])('%s is shown as "%s"', (digits, shown) => {
  expect(formatPhoneDigits(digits)).toBe(shown);
});
