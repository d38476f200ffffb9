process.env.EXPO_PUBLIC_SITE_ORIGIN = 'https://site.test';
process.env.EXPO_PUBLIC_SITE_WWW_ORIGIN = 'https://www.site.test';
process.env.EXPO_PUBLIC_SITE_STAGING_ORIGIN = 'http://staging.site.test:8080';
// Loaded after the origins are set, because the module keeps them from the start.
const links = jest.requireActual<typeof import('./app-links')>('./app-links');

test.each([
  ['a product', ' https://site.test/product/42 ', { type: 'product', id: '42' }],
  ['a product on the www host', 'https://WWW.site.test/product/42', { type: 'product', id: '42' }],
  ['a product with more behind it', 'http://site.test/product/42/a', { type: 'product', id: '42' }],
  ['the default port', 'https://site.test:443/product/42', { type: 'product', id: '42' }],
  [
    'an encoded name',
    'https://site.test/shop/%E5%B0%8F%E7%8E%8B',
    { type: 'shop', username: '小王' },
  ],
  ['a shared cart', 'https://site.test/share/cart/c1?from=x', { type: 'cartShare', id: 'c1' }],
  ['the beta invitation', 'https://site.test/app/beta-invitation/', { type: 'betaInvitation' }],
  ['an invite', 'https://site.test/app?c=%20AB12%20', { type: 'invite', code: 'AB12' }],
  [
    'dots that stay in the id',
    'https://site.test/product/..%2F..%2Fx',
    { type: 'product', id: '../../x' },
  ],
])('%s opens its own screen', (_case, text, route) => {
  expect(links.parseScannedUrl(text)).toMatchObject({ kind: 'native', route });
});

test.each([
  ['another page', 'https://site.test/about'],
  ['a product without an id', 'https://site.test/product/'],
  ['an invite without a code', 'https://site.test/app?c=%20'],
  ['a path in other letters', 'https://site.test/Product/42'],
  ['a name that cannot be decoded', 'https://site.test/shop/%E5%B0'],
  ['a path that climbs out', 'https://site.test/product/../settings'],
  ['a path that climbs out encoded', 'https://site.test/product/%2e%2e/settings'],
  ['a port that is configured', 'http://staging.site.test:8080/'],
])('%s on the site opens the web view', (_case, text) => {
  expect(links.toAppUrlHref(text)).toEqual({
    pathname: '/webview',
    params: { url: new URL(text).href },
  });
});

test.each([
  ['nothing', '  '],
  ['no address', 'product/42'],
  ['another scheme', 'ftp://site.test/product/42'],
  ['a script', 'javascript:alert(1)//site.test'],
  ['another host', 'https://site.test.evil.test/product/42'],
  ['another host behind a user name', 'https://site.test@evil.test/product/42'],
  ['another port', 'https://site.test:8443/product/42'],
  ['a configured host without its port', 'https://staging.site.test/'],
])('%s is no app link', (_case, text) => {
  expect(links.parseScannedUrl(text)).toEqual({ kind: 'invalid' });
  expect(links.toAppUrlHref(text)).toBeNull();
});

test.each([
  ['parvelo://product/42', { kind: 'route', route: { type: 'product', id: '42' } }],
  [' PARVELO:///product/42 ', { kind: 'route', route: { type: 'product', id: '42' } }],
  ['parvelo://app?c=AB12', { kind: 'route', route: { type: 'invite', code: 'AB12' } }],
  ['parvelo://Product/42', { kind: 'unrecognized' }],
  ['parvelo://product/%', { kind: 'unrecognized' }],
  ['parvelo://settings/invite-code?code=AB12', { kind: 'unrecognized' }],
  ['parvelo:/product/42', { kind: 'none' }],
  ['Look: parvelo://product/42', { kind: 'none' }],
  ['https://site.test/product/42', { kind: 'none' }],
])('the clipboard text "%s"', (text, expected) => {
  expect(links.parseClipboardCommand(text)).toEqual(expected);
});

test('each kind of link has one destination', () => {
  expect(links.toRouterHref({ type: 'shop', username: 'wang' })).toEqual({
    pathname: '/gallery/author/[username]',
    params: { username: 'wang', section: 'products' },
  });
  expect(links.toRouterHref({ type: 'betaInvitation' })).toEqual({
    pathname: '/(tabs)',
    params: { modal: 'beta-invitation' },
  });
  expect(links.toRouterHref({ type: 'invite', code: 'AB12' })).toEqual({
    pathname: '/settings/invite-code',
    params: { code: 'AB12' },
  });
  expect(links.toActivityWebviewHref('creatorIncentive').params).toEqual({
    url: 'https://site.test/activity/creator-incentive',
  });
});

test.each([
  ['http://site.test/a?b=1#c', 'https://site.test/a?b=1#c'],
  ['http://staging.site.test:8080/a', 'http://staging.site.test:8080/a'],
  ['https://site.test//evil.test/a', 'https://site.test//evil.test/a'],
])('%s is loaded as %s', (address, loaded) => {
  expect(links.toAppOrigin(new URL(address)).href).toBe(loaded);
});
