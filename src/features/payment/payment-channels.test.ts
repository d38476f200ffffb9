/*
 * Checks how answers from Alipay and WeChat become payment results, and how WeChat's payment data
 * is validated. The readers are called directly with codes and descriptions, so no payment app is
 * involved.
 */
import { messages } from '@/lib/i18n/catalogues/en';
import { i18n } from '@/lib/i18n/i18n';

import { alipayChannel, readAlipayCode, readSendFailure, readWechatCode } from './payment-channels';
import { parseWxappPayInfo } from './wechat-pay';

// The tables below already hold texts.
i18n.loadAndActivate({ locale: 'en', messages });

// toMatchObject compares only the listed fields, so the translated reason may change freely.
test.each([
  // Whoever may have paid is never told to pay again.
  ['Alipay does not know', readAlipayCode('6004'), { status: 'returned' }],
  ['Alipay is still at it', readAlipayCode('8000'), { status: 'returned' }],
  ['Alipay says nothing', readAlipayCode(''), { status: 'failed', code: '' }],
  ['WeChat could not send', readWechatCode(-3), { status: 'failed', code: 'WXP-SDK-SEND' }],
  ['WeChat has a new code', readWechatCode(-9), { status: 'failed', code: '-9' }],
])('%s', (_case, result, expected) => {
  expect(result).toMatchObject(expected);
});

// The first code shows the whitespace being collapsed to "ERR ODD". An empty message must leave no
// dangling colon, and a known code gets its own text in place of the native message.
test.each([
  [{ code: '  ERR \n ODD ', message: 'No' }, 'WXP-REJECT/ERR ODD', /: No$/],
  [{ message: '' }, 'WXP-REJECT', /^WeChat Pay failed \(WXP-REJECT\)$/],
  [{ code: 'ERR_NOT_REGISTERED', message: 'sign=1' }, 'WXP-NOT-REGISTERED', /registered/],
])('a refusal by the SDK, %j', (description, code, reason) => {
  const result = readSendFailure({ type: 'send-failed', reason: 'rejected', description });
  expect(result).toMatchObject({ status: 'failed', code, reason: expect.stringMatching(reason) });
});

// Alipay takes only "aliapp"; any other type fails before the SDK is called, and without a code.
test('an order for one app is not given to the other', async () => {
  const request = { orderId: '1', payData: 'x', payDataType: 'wxapp' };
  expect(await alipayChannel.pay(request)).toMatchObject({ status: 'failed', code: undefined });
});

const INFO = {
  partnerId: '1',
  prepayId: 'p',
  package: 'Sign=WXPay',
  noncestr: 'n',
  timestamp: '1790000000',
  sign: 's',
};
// The unknown appid is dropped, noncestr and timestamp are renamed, the time stamp becomes a
// number and a missing extraData becomes empty. "now" turns into NaN and is refused; "null" is
// valid JSON but no object.
test('what WeChat is paid with is checked first', () => {
  expect(parseWxappPayInfo(JSON.stringify({ ...INFO, appid: 'wx' }))).toEqual({
    partnerId: '1',
    prepayId: 'p',
    package: 'Sign=WXPay',
    nonceStr: 'n',
    timeStamp: 1_790_000_000,
    sign: 's',
    extraData: '',
  });
  expect(() => parseWxappPayInfo(JSON.stringify({ ...INFO, timestamp: 'now' }))).toThrow();
  expect(() => parseWxappPayInfo('null')).toThrow();
});
