import { isSafeRelativePath, withoutAutobind } from './safe-path';

test.each([
  ['/', true],
  ['/upload/images?kind=a%2Fb', true],
  ['/a%20b/%E5%B0%8F', true],
  [undefined, false],
  ['', false],
  ['upload', false],
  ['https://evil.test/', false],
  ['//evil.test/', false],
  ['/%2Fevil.test/', false],
  ['/\\evil.test/', false],
  ['/a%5Cb', false],
  ['/\t/evil.test', false],
  ['/a\u007f', false],
  ['/100%', false],
])('%j is safe: %j', (path, safe) => {
  expect(isSafeRelativePath(path)).toBe(safe);
});

test.each([
  ['/settings/invite-code?code=A&autobind=1', '/settings/invite-code?code=A'],
  ['/settings/invite-code?%61utobind=1#a', '/settings/invite-code#a'],
  ['parvelo:///a?%=1&autobind&b=c%26d', 'parvelo:///a?%=1&b=c%26d'],
  ['/a?b=autobind=1#?autobind=1', '/a?b=autobind=1#?autobind=1'],
])('%s binds no code as %s', (path, expected) => {
  expect(withoutAutobind(path)).toBe(expected);
});
