import { readdirSync, readFileSync } from 'node:fs';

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

test('LIGHT_PATHS agrees with the theme that each route gives its screen', () => {
  const themes = readdirSync('routes', { recursive: true, encoding: 'utf8' })
    .filter((name) => name.endsWith('.tsx'))
    .map((name) => {
      const theme = /withScreenTheme\(.*'(\w+)'\)/s.exec(
        readFileSync(`routes/${name}`, 'utf8'),
      )?.[1];
      return { path: `/${name.replace(/(\/index)?\.tsx$/, '')}`, theme };
    })
    .filter(({ theme }) => theme);
  expect(themes.length).toBeGreaterThan(0);
  const others = themes.filter(({ path, theme }) => themeForPath(path) !== theme);
  expect(others.map(({ path, theme }) => `${path} is ${theme}`)).toEqual([]);
});
