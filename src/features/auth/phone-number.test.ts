import { formatPhone, formatPhoneWithCode, toE164 } from './phone-number';

test.each([
  ['13800138000', '138 0013 8000'],
  ['12800138000', '12800138000'],
  ['021 6321 0000', '021 6321 0000'],
])('%s is shown as %s', (phone, shown) => expect(formatPhone(phone)).toBe(shown));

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
