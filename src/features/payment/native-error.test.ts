/*
 * Checks that signing values are redacted from error messages, however they are quoted, while the
 * text around them and the code survive.
 */
import { describeNativeError } from './native-error';

// In the cut-off case 147 characters precede the value, so the limit of 160 leaves 13 of it and no
// closing quote.
test.each([
  ['a bare value', 'bad sign=ab12, try', 'bad sign=[redacted], try'],
  ['quotes with a blank', "nonce: 'a b' end", 'nonce: [redacted] end'],
  ['JSON', '{"paySign":"x y","appid":"wx1"}', '{"paySign":[redacted],"appid":"wx1"}'],
  [
    'escaped JSON',
    String.raw`{\"sign\":\"x y\",\"a\":1}`,
    String.raw`{\"sign\":[redacted],\"a\":1}`,
  ],
  ['a quote in the value', String.raw`"sign":"a\"b c", "a":1`, '"sign":[redacted], "a":1'],
  [
    'a value that is cut off',
    `${'-'.repeat(140)} sign: "secret words that go on`,
    `${'-'.repeat(140)} sign: [redacted]`,
  ],
])('no signature stays readable: %s', (_case, message, expected) => {
  expect(describeNativeError({ message, code: 'ERR' })).toEqual({ message: expected, code: 'ERR' });
});
