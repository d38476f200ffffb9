import { readWeChatLaunchPath, redirectSystemPath } from './launch-links';

const launch = (path: unknown, v: unknown = 1) => JSON.stringify({ v, path });

test.each([
  [launch('/product/42'), '/product/42?_open=1'],
  [launch('/shop/wang?from=card'), '/shop/wang?from=card&_open=1'],
  [launch('/product/mockup/9', 3), '/product/mockup/9?_open=1'],
  [launch('/product/42', '1'), null],
  [launch('/settings'), null],
  [launch('https://evil.test/product/42'), null],
  [launch('/product/../settings/invite-code?code=A&autobind=1'), null],
  [launch('/product/%2e%2E/settings/invite-code'), null],
  [launch('/shop\\..\\settings'), null],
  [launch('/product/\t../settings'), null],
  [launch(42), null],
  ['/product/42', null],
  ['null', null],
])('a launch from WeChat with %s opens %s', (extInfo, href) => {
  expect(readWeChatLaunchPath(extInfo)).toBe(href);
});

test.each([
  ['https://site.test/app/wechat-return/?code=1', '/', null],
  ['https://site.test/app/beta-invitation', '/', null],
  ['parvelo:///app/x', '/', null],
  ['/app/x#a', '/', null],
  ['parvelo://safepay/?result=1', '/', null],
  ['https://site.test/app?c=A', 'https://site.test/app?c=A', 'https://site.test/app?c=A'],
  ['/app/', '/app/', '/app/'],
  ['https://[', '/', null],
  ['parvelo://expo-development-client/?url=https%3A%2F%2F%5B', '/', null],
  ['parvelo://product/42', 'parvelo://product/42', 'parvelo://product/42'],
  ['parvelo://a/b?next=/app/x', 'parvelo://a/b?next=/app/x', 'parvelo://a/b?next=/app/x'],
])('the system link %s opens %s at launch and %s later', (path, atLaunch, later) => {
  expect(redirectSystemPath({ path, initial: true })).toBe(atLaunch);
  expect(redirectSystemPath({ path, initial: false })).toBe(later);
});
