import { matchNotificationLinkRoute, resolveInboxHref } from './notification-links';

const origin = process.env.EXPO_PUBLIC_SITE_ORIGIN ?? 'http://10.0.2.2:8787';
const { host } = new URL(origin);

test.each<[link: string, pathname: string, params: Record<string, string> | null]>([
  [`${origin}/post/abc/`, '/gallery/post/[id]', { id: 'abc' }],
  ['gallery/work/a%20b', '/gallery/work/[id]', { id: 'a b' }],
  ['/work/..%2F..%2Fsettings', '/gallery/work/[id]', { id: '../../settings' }],
  ['/u/linxi?from=push#top', '/gallery/author/[username]', { username: 'linxi' }],
  ['/orders/logistics/o1', '/orders/logistics/[id]', { id: 'o1' }],
  ['/orders/o1?afterSaleId=s1', '/after-sales/[id]', { id: 's1' }],
  ['/orders/o1?afterSaleId=s1&afterSaleId=s2', '/orders/[id]', { id: 'o1' }],
  ['/orders/o1?afterSaleId=s.1', '/orders/[id]', { id: 'o1' }],
  ['/after-sales/', '/after-sales', null],
  ['/after-sales/s1', '/after-sales/[id]', { id: 's1' }],
  ['/earnings/withdrawals/w1', '/earnings/withdrawals/[id]', { id: 'w1' }],
  ['/me/tasks/', '/(tabs)/profile', { section: 'works' }],
  [`${origin}///`, '/(tabs)', null],
])('%s opens a screen', (link, pathname, params) => {
  expect(matchNotificationLinkRoute(link)).toEqual({ pathname, ...(params && { params }) });
});

test.each([
  ['/work/%E0%A4', 'a damaged id'],
  ['/Post/1', 'another case'],
  [`/after-sales/${'a'.repeat(192)}`, 'an id that is too long'],
  ['/settings/account-deletion', 'a screen that no notice may open'],
])('%s has no screen (%s), and opens as a page of the site', (link) => {
  expect(matchNotificationLinkRoute(link)).toBeNull();
  expect(resolveInboxHref(link)).toEqual({
    pathname: '/webview',
    params: { url: new URL(link, origin).href },
  });
});

test.each([
  null,
  '',
  'https://evil.example/orders/o1',
  '//evil.example/orders/o1',
  '\\\\evil.example/orders/o1',
  'parvelo://orders/o1',
  'javascript:alert(1)',
  'tel:110',
  `http://linxi@${host}/orders/o1`,
  `http://${host.split(':')[0]}:99/orders/o1`,
  'http://[broken',
])('%s opens nothing', (link) => {
  expect(matchNotificationLinkRoute(link)).toBeNull();
  expect(resolveInboxHref(link)).toBeNull();
});
