/*
 * Pins down which messages from a web page the parser lets through. Every message is turned into
 * JSON text first, as the parser takes text, and the result is compared with the original or with
 * null. Three tables cover messages accepted unchanged, the one version field that is converted,
 * and messages refused. Several rows sit directly on either side of a limit, so a limit that moves
 * by one makes a row fail.
 */
import { parseAppWebViewBridgeMessage } from './bridge-messages';

/**
 * Turning a message into text drops fields that are undefined, so such a field reaches the parser
 * as missing.
 */
const parse = (message: unknown) => parseAppWebViewBridgeMessage(JSON.stringify(message));
/**
 * Gives an address of exactly `length` characters: the start has 15, so 4096 adds 4081 times "x".
 */
const image = (length: number) => 'https://a.test/'.padEnd(length, 'x');

// The rows also show what is left alone. The unknown field `extra` survives, a category may have
// the full 100 characters, a product id may hold a line break and a whole emoji, and `params` is
// not checked for an action that does not use it.
test.each<[string, object]>([
  ['an address', { type: 'url', url: 'https://a.test/', extra: 1 }],
  ['an address with history', { type: 'url', url: '', title: '', reason: 'x', canGoBack: false }],
  ['a click', { type: 'link-click', url: 'mailto:a@a.test' }],
  ['an upload', { type: 'pick-image', requestId: '1', uploadEndpoint: '/a?b=c' }],
  ['a sign-in', { type: 'request-login', version: 1, returnUrl: '/activity/a' }],
  ['a QR code', { type: 'save-qr-and-open-wechat', version: 1, imageUrl: image(4096) }],
  ['a profile', { type: 'open-social-profile', version: 1, platform: 'douyin' }],
  ['a creation', { type: 'open-native', version: 1, action: 'pod-create' }],
  [
    'a creation from a category',
    {
      type: 'open-native',
      version: 1,
      action: 'pod-create',
      params: { categorySlug: 'a'.repeat(100) },
    },
  ],
  [
    'a product',
    { type: 'open-native', version: 1, action: 'product-detail', params: { id: '1\n🐈' } },
  ],
  [
    'an action without params',
    { type: 'open-native', version: 1, action: 'creator-apply', params: 1 },
  ],
])('%s is accepted as it came', (_case, message) => {
  expect(parse(message)).toEqual(message);
});

// Going back works whatever version is sent. The text "2" becomes the number 2, while "x" and an
// object give NaN and end up undefined.
test.each([
  [undefined, undefined],
  [1, 1],
  ['2', 2],
  ['x', undefined],
  [{}, undefined],
])('going back is accepted with the version %j', (version, expected) => {
  // `toEqual` treats an undefined field like a missing one, so these rows do not tell the two
  // apart.
  expect(parse({ type: 'navigate-back', version })).toEqual({
    type: 'navigate-back',
    version: expected,
  });
});

// Many rows are an accepted message with one thing changed, which shows what the refusal depends
// on. The address of 4097 characters and the category of 101 are each one over the limit. The lone
// half of an emoji survives the trip through JSON as an escape, so it is the id pattern that
// refuses it.
test.each<[string, unknown]>([
  ['no object', 'url'],
  ['null', null],
  ['no type', { url: 'https://a.test/' }],
  ['an unknown type', { type: 'pay', version: 1 }],
  ['an address that is none', { type: 'url', url: 1 }],
  ['history as text', { type: 'url', url: '', canGoBack: 'true' }],
  ['an upload to another host', { type: 'pick-image', requestId: '1', uploadEndpoint: '//a.test' }],
  ['a version as text', { type: 'request-login', version: '1', returnUrl: '/' }],
  ['no version', { type: 'request-login', returnUrl: '/' }],
  ['a newer version', { type: 'request-login', version: 2, returnUrl: '/' }],
  [
    'a long picture address',
    { type: 'save-qr-and-open-wechat', version: 1, imageUrl: image(4097) },
  ],
  [
    'a picture behind a user name',
    { type: 'save-qr-and-open-wechat', version: 1, imageUrl: 'https://a@a.test/' },
  ],
  [
    'a picture on the device',
    { type: 'save-qr-and-open-wechat', version: 1, imageUrl: 'file:///a.png' },
  ],
  ['an unknown platform', { type: 'open-social-profile', version: 1, platform: 'x' }],
  ['an unknown action', { type: 'open-native', version: 1, action: 'x' }],
  [
    'a blank product',
    { type: 'open-native', version: 1, action: 'product-detail', params: { id: ' ' } },
  ],
  [
    'half a character as a product',
    { type: 'open-native', version: 1, action: 'product-detail', params: { id: 'a\ud83d' } },
  ],
  ['no product', { type: 'open-native', version: 1, action: 'product-detail' }],
  ...['-a', '_a', 'a b', 'a'.repeat(101)].map((categorySlug): [string, unknown] => [
    `the category "${categorySlug.slice(0, 5)}"`,
    { type: 'open-native', version: 1, action: 'pod-create', params: { categorySlug } },
  ]),
])('%s is refused', (_case, message) => {
  expect(parse(message)).toBeNull();
});
