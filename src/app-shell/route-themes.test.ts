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

test('what lies around a screen has the theme that its route gives it', () => {
  const routes = readdirSync('routes', { recursive: true, encoding: 'utf8' });
  const themes = routes
    .filter((name) => name.endsWith('.tsx'))
    .map((name) => [
      name,
      /withScreenTheme\(.*'(\w+)'\)/s.exec(readFileSync(`routes/${name}`, 'utf8'))?.[1],
    ])
    .filter(([, theme]) => theme);
  expect(themes.length).toBeGreaterThan(0);
  const around = themes.map(([name]) => [
    name,
    themeForPath(`/${name!.replace(/(\/index)?\.tsx$/, '')}`),
  ]);
  expect(around).toEqual(themes);
});
