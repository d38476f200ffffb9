import { AppState } from 'react-native';
import { z } from 'zod';

import { initWeChat } from '@/features/wechat/wechat-app';
import { i18n } from '@/lib/i18n/i18n';
import { wechat, type WeChatPayRequest } from '@/platform/wechat';

import { describeNativeError, type NativeErrorDescription } from './native-error';

const filled = z.string().min(1);
const wxappPayInfoSchema = z
  .object({
    partnerId: filled,
    prepayId: filled,
    package: filled,
    noncestr: filled,
    timestamp: z
      .union([filled, z.number()])
      .transform(Number)
      .pipe(z.number({ error: () => i18n._('irA7ph' /* The time stamp isn't a number */) })),
    sign: filled,
    extraData: z.string().optional(),
  })
  .transform(({ noncestr, timestamp, extraData = '', ...same }): WeChatPayRequest => ({
    ...same,
    nonceStr: noncestr,
    timeStamp: timestamp,
    extraData,
  }));

/** Reads what the server gives for WeChat; throws when that cannot be paid with. */
export const parseWxappPayInfo = (text: string): WeChatPayRequest =>
  wxappPayInfoSchema.parse(JSON.parse(text));

export type WechatPayOutcome =
  | { type: 'sdk-event'; payload: { errorCode: number; errorMessage?: string } }
  | { type: 'foreground' }
  | { type: 'send-failed'; reason: 'not-registered' | 'not-sent' | 'launch-timeout' }
  | { type: 'send-failed'; reason: 'rejected'; description: NativeErrorDescription };

const LAUNCH_TIMEOUT_MS = 8000;
/** After the return, the result of the payment may still be on its way. */
const RESULT_DELAY_MS = 200;

/**
 * Hands a payment to WeChat and waits for the first sign of how it went. It may be no more than that
 * the user is back. Never rejects.
 */
export async function wechatPay(request: WeChatPayRequest): Promise<WechatPayOutcome> {
  if (!(await initWeChat())) return { type: 'send-failed', reason: 'not-registered' };
  return new Promise((resolve) => {
    let isSettled = false;
    let hasLeft = false;
    let returnTimer: ReturnType<typeof setTimeout> | undefined;

    const settle = (outcome: WechatPayOutcome) => {
      if (isSettled) return;
      isSettled = true;
      results.remove();
      appStates.remove();
      clearTimeout(launchTimer);
      clearTimeout(returnTimer);
      resolve(outcome);
    };

    const results = wechat.addListener('onPayResult', (payload) =>
      settle({ type: 'sdk-event', payload }),
    );
    const appStates = AppState.addEventListener('change', (state) => {
      if (state !== 'active') {
        hasLeft = true;
        clearTimeout(launchTimer);
      } else if (hasLeft) {
        clearTimeout(returnTimer);
        returnTimer = setTimeout(() => settle({ type: 'foreground' }), RESULT_DELAY_MS);
      }
    });
    const launchTimer = setTimeout(
      () => settle({ type: 'send-failed', reason: 'launch-timeout' }),
      LAUNCH_TIMEOUT_MS,
    );

    const reject = (error: unknown) =>
      settle({ type: 'send-failed', reason: 'rejected', description: describeNativeError(error) });
    try {
      wechat.pay(request).then((isSent) => {
        if (!isSent) settle({ type: 'send-failed', reason: 'not-sent' });
      }, reject);
    } catch (error) {
      reject(error);
    }
  });
}
