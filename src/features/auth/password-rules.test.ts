/*
 * Pins down which passwords and phone numbers the login rules accept, mostly at their limits.
 */
import { initI18n } from '@/lib/i18n/i18n';

import { createLoginSchema, isPasswordValid, isPhoneNumber } from './password-rules';

// createLoginSchema looks up its messages while it is built, so translations must be ready first.
beforeAll(() => initI18n());

// Seven Chinese characters and an 8 pass: 8 characters, symbol and digit. Eight Chinese characters
// are symbols only.
test.each([
  ['abcdefgh', false],
  ['abcdefg1', true],
  ['abcd efg', true],
  ['1234567!', true],
  ['abcdef1', false],
  ['abcdefghij0123456789', true],
  ['abcdefghij01234567890', false],
  ['一二三四五六七八', false],
  ['一二三四五六七8', true],
])('the password "%s" is good enough: %s', (password, expected) => {
  expect(isPasswordValid(password)).toBe(expected);
  // The account trims to "a" and passes, which leaves the password to decide.
  expect(createLoginSchema().safeParse({ account: ' a ', password }).success).toBe(expected);
});

test.each([
  ['13800138000', true],
  ['+8613800138000', true],
  [' 12345 ', true],
  ['1234', false],
  ['138-0013-8000', false],
])('the account "%s" is a phone number: %s', (account, expected) =>
  expect(isPhoneNumber(account)).toBe(expected),
);
