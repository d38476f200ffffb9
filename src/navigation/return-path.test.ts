import { returnPath, safeReturnPath } from './return-path';

test.each([
  ['gone/../home', '/gallery/tag/gone%2F..%2Fhome'],
  ['..', '/'],
  ['', '/'],
])('the tag "%s" returns to %s', (name, expected) => {
  expect(returnPath('/gallery/tag', name)).toBe(expected);
});

test.each([
  [' /share/cart/7 ', '/share/cart/7'],
  ['/meme/maker?text=a%26b%20c', '/meme/maker?text=a%26b%20c'],
  ['/product/../settings/invite-code', null],
  ['/product/%2E%2e/settings', null],
  ['//elsewhere.example/login', null],
  ['https://elsewhere.example', null],
  ['tel:110', null],
  ['  ', null],
  [undefined, null],
])('the return path "%s" is followed as %s', (text, expected) => {
  expect(safeReturnPath(text)).toBe(expected);
});
