import { isSafeRelativePath } from './safe-path';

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
