import { ALIPAY_APP_ID } from '@/lib/config';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';
import { alipay } from '@/platform/alipay';
import { wechat, type WeChatPayRequest } from '@/platform/wechat';

import { describeNativeError, inOneLine } from './native-error';
import { parseWxappPayInfo, wechatPay, type WechatPayOutcome } from './wechat-pay';

export type PaymentMethod = 'alipay' | 'wechat';

type PaymentRequest = { orderId: string; payData: string; payDataType: string };

/** "returned" says only that the user is back; whether money has moved, only the server knows. */
export type PaymentChannelResult =
  | { status: 'returned'; via: 'sdk-event' | 'foreground'; raw?: unknown }
  | { status: 'cancelled'; raw?: unknown }
  | { status: 'failed'; reason: string; code?: string; raw?: unknown };

export type PaymentChannel = {
  method: PaymentMethod;
  /** Opens the payment app. Whatever goes wrong there is a result, with a text for the user. */
  pay: (request: PaymentRequest) => Promise<PaymentChannelResult>;
};

const logger = getLogger('PAYMENT');

const failed = (reason: string, code?: string, raw?: unknown): PaymentChannelResult => ({
  status: 'failed',
  reason,
  code,
  raw,
});
const wrongType = (payDataType: string) =>
  failed(i18n._('61WVgp' /* Unsupported payment data type: {payDataType} */, { payDataType }));
const paymentFailed = () => i18n._('i2w0yr' /* Payment failed */);
const unknownFailure = () => i18n._('gW2Ujk' /* The payment didn't go through */);

export const alipayChannel: PaymentChannel = {
  method: 'alipay',
  async pay({ orderId, payData, payDataType }) {
    if (payDataType !== 'aliapp') return wrongType(payDataType);
    logger.info('Alipay pay start', { orderId, platform: 'android' });
    try {
      await alipay.registerApp(ALIPAY_APP_ID);
    } catch (error) {
      logger.warn('Alipay registration failed', describeNativeError(error));
    }
    try {
      const result = await alipay.pay({ orderInfo: payData });
      if (result === 'foreground') return { status: 'returned', via: 'foreground' };
      const code = String(result.resultStatus ?? result.result_status ?? '');
      logger.info('Alipay SDK event', { orderId, code, memo: result.memo });
      return readAlipayCode(code, result);
    } catch (error) {
      logger.error('Alipay did not open', { orderId, error: describeNativeError(error) });
      return failed(i18n._('fmvYZD' /* Couldn't open Alipay. Please try again. */));
    }
  },
};

/** Alipay's published codes. */
export function readAlipayCode(code: string, raw?: unknown): PaymentChannelResult {
  switch (code) {
    case '9000': // Paid.
    case '8000': // Under way.
    case '8001':
    case '6004': // Nobody knows: it may have been paid.
      return { status: 'returned', via: 'sdk-event', raw };
    case '6001':
      return { status: 'cancelled', raw };
    case '4000':
      return failed(paymentFailed(), code, raw);
    case '5000':
      return failed(i18n._('sBWv0w' /* This payment was already submitted */), code, raw);
    case '6002':
      return failed(i18n._('Q5rNWM' /* Network problem. Please try again. */), code, raw);
    default:
      return failed(unknownFailure(), code, raw);
  }
}

export const wechatChannel: PaymentChannel = {
  method: 'wechat',
  async pay({ orderId, payData, payDataType }) {
    if (payDataType !== 'wxapp') return wrongType(payDataType);
    logger.info('Wechat pay start', { orderId });
    const isInstalled = await isWXAppInstalled().catch((error) => {
      logger.warn('Could not ask for WeChat', describeNativeError(error));
      return false;
    });
    if (!isInstalled) {
      logger.info('wechat not installed', { orderId });
      return failed(i18n._('oC4IuJ' /* WeChat isn't installed on this phone */));
    }
    let request: WeChatPayRequest;
    try {
      request = parseWxappPayInfo(payData);
    } catch (error) {
      // Errors of the parser can quote the text, and with it the signature.
      logger.error('wxapp payInfo parse failed', { orderId, error: describeNativeError(error) });
      return failed(
        i18n._('MCTFOa' /* The payment details can't be used. Please start the payment again. */),
      );
    }
    const outcome = await wechatPay(request);
    if (outcome.type === 'foreground') return { status: 'returned', via: 'foreground' };
    if (outcome.type === 'send-failed') {
      logger.warn('Wechat pay request was not sent', { orderId, ...outcome });
      return readSendFailure(outcome);
    }
    logger.info('Wechat SDK event', { orderId, ...outcome.payload });
    return readWechatCode(outcome.payload.errorCode, outcome.payload);
  },
};

export const isWXAppInstalled = async (): Promise<boolean> => wechat.isWXAppInstalled();

/** The result codes of the WeChat Open SDK. */
export function readWechatCode(errorCode: number, raw?: unknown): PaymentChannelResult {
  switch (errorCode) {
    case 0:
      return { status: 'returned', via: 'sdk-event', raw };
    case -2:
      return { status: 'cancelled', raw };
    case -1:
      return failed(paymentFailed(), '-1', raw);
    case -3:
      return failed(
        i18n._('Nl6UnI' /* The payment couldn't be sent to WeChat */),
        'WXP-SDK-SEND',
        raw,
      );
    case -4:
      return failed(i18n._('ck0kFl' /* WeChat refused this payment */), '-4', raw);
    case -5:
      return failed(
        i18n._('n71vSH' /* Your version of WeChat doesn't support this payment */),
        '-5',
        raw,
      );
    case -6:
      return failed(i18n._('DRLVIe' /* Operation prohibited */), '-6', raw);
    default:
      return failed(unknownFailure(), String(errorCode), raw);
  }
}

/** The codes are shown, so that customer service can tell from a screenshot what went wrong. */
export function readSendFailure(
  outcome: Extract<WechatPayOutcome, { type: 'send-failed' }>,
): PaymentChannelResult {
  switch (outcome.reason) {
    case 'not-registered':
      return failed(
        i18n._(
          '3-NW1X' /* WeChat service registration failed. Install the latest app version and try again. (WXP-REGISTER) */,
        ),
        'WXP-REGISTER',
      );
    case 'not-sent':
      return failed(
        i18n._(
          'EMiEOn' /* WeChat did not accept the payment request. Please send a screenshot of this message. (WXP-SEND) */,
        ),
        'WXP-SEND',
      );
    case 'launch-timeout':
      return failed(i18n._('I7X3Y9' /* WeChat didn't open. Please try again. */), 'WXP-TIMEOUT');
    case 'rejected':
      return readRejection(outcome.description);
  }
}

function readRejection({ code, message: nativeMessage }: { code?: string; message: string }) {
  const nativeCode = inOneLine(code ?? '', 48);
  if (nativeCode === 'ERR_NO_PAYMENT_FEATURE')
    return failed(
      i18n._('l6Jhg5' /* This version of WeChat can't make payments. … */),
      'WXP-NATIVE',
    );
  if (nativeCode === 'ERR_NOT_REGISTERED')
    return failed(
      i18n._(
        'dSZDR-' /* The app isn't registered with WeChat. Please install the latest version. */,
      ),
      'WXP-NOT-REGISTERED',
    );
  const diagnosticCode = nativeCode ? `WXP-REJECT/${nativeCode}` : 'WXP-REJECT';
  const reason = nativeMessage
    ? i18n._('4GvPl1' /* WeChat Pay failed ({diagnosticCode}): {nativeMessage} */, {
        diagnosticCode,
        nativeMessage,
      })
    : i18n._('tSKEs9' /* WeChat Pay failed ({diagnosticCode}) */, { diagnosticCode });
  return failed(reason, diagnosticCode);
}

export const paymentChannels: Record<PaymentMethod, PaymentChannel> = {
  alipay: alipayChannel,
  wechat: wechatChannel,
};
