import { themeForPath } from './route-themes';

test.each([
  ['/', 'dark'],
  ['/settings', 'dark'],
  ['/cart', 'light'],
  ['/orders/42', 'light'],
  ['/earnings/withdrawals/new', 'light'],
  ['/searching', 'dark'],
  ['/gallery/search', 'dark'],
  ['/product/42', 'light'],
  ['/product', 'dark'],
  ['/share/cart/7', 'light'],
  ['/share/cart', 'dark'],
])('%s is %s', (pathname, theme) => expect(themeForPath(pathname)).toBe(theme));
