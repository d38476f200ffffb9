/*
 * Tables of input and expected output for the functions that read, check, group and prefix phone
 * numbers; no state passes between rows.
 */
import {
  formatPhone,
  formatPhoneDigits,
  formatPhoneWithCode,
  isCompletePhone,
  readPhoneDigits,
  toE164,
} from './phone-number';

// A bare 86 is dropped only before a full number: "8613800138000" loses it, while "8613" keeps it,
// as it may be a number still being typed.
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
  ['12000000000', true],
  ['1380013800', false],
  ['23800138000', false],
])('a code can go to %s: %s', (digits, expected) => expect(isCompletePhone(digits)).toBe(expected));

test.each([
  ['138', '138'],
  ['1380', '138 0'],
  ['1380013', '138 0013'],
  ['13800138000', '138 0013 8000'],
  ['', ''],
])('while typed, %s is shown as "%s"', (digits, shown) => {
  expect(formatPhoneDigits(digits)).toBe(shown);
});

// 12800138000 stays ungrouped because its second digit lies outside 3 to 9, though
// `isCompletePhone` would accept it.
test.each([
  ['13800138000', '138 0013 8000'],
  ['12800138000', '12800138000'],
  ['021 6321 0000', '021 6321 0000'],
])('%s is shown as %s', (phone, shown) => expect(formatPhone(phone)).toBe(shown));

// Only exactly eleven digits are grouped, so 1380 gets no space.
test.each([
  ['138 0013 8000', '+86 138 0013 8000'],
  ['1380', '+86 1380'],
  ['', '+86 '],
])('with its country code, "%s" is shown as "%s"', (phone, shown) =>
  expect(formatPhoneWithCode(phone)).toBe(shown),
);

test.each(['13800138000', '138 0013 8000', '+86 138 0013 8000', '8613800138000'])(
  '%s reaches the server in its one form',
  (phone) => expect(toE164(phone)).toBe('+8613800138000'),
);
