import { authClient } from '@/data/auth-client';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';
import { resultWithin } from '@/lib/time-limit';
import { wechat } from '@/platform/wechat';

import { flowError, signInAtServer, type SignInFlowResult } from './outside-sign-in';

const CANCELLED = -2;
const DENIED = -4;
const ANSWER_LIMIT_MS = 30_000;

const logger = getLogger('WECHAT_AUTH');

export async function checkWeChatAvailable(): Promise<boolean> {
  try {
    const isInstalled = await wechat.isWXAppInstalled();
    logger.debug('WeChat installed check', { isInstalled });
    return isInstalled;
  } catch (error) {
    logger.error('WeChat installed check exception', error);
    return false;
  }
}

type AuthResult = { errorCode: number; code?: string; state?: string };

/** Asks WeChat who its user is, and signs that person in. Never rejects. */
export async function performWeChatLogin(): Promise<SignInFlowResult> {
  const state = `parvelo_${Date.now()}`;
  const answer = waitForAnswer();
  try {
    // Whether it was taken may never be told either.
    const request = wechat.requestAuth({ scope: 'snsapi_userinfo', state });
    if (!(await resultWithin(ANSWER_LIMIT_MS, request))) {
      logger.error('Failed to send WeChat auth request');
      return flowError(
        i18n._('5IoXmr' /* Unable to launch WeChat. Please ensure WeChat is installed. */),
      );
    }
    const result = await answer.result;
    if (!result) return flowError(i18n._('nEBWng' /* WeChat didn't answer. Please try again. */));
    return await followAnswer(result, state);
  } catch (error) {
    logger.error('WeChat login exception', error);
    return flowError(i18n._('27VZeV' /* WeChat login failed. Please try again. */));
  } finally {
    answer.stop();
  }
}

/** The next answer of WeChat, or null when none comes in time. */
function waitForAnswer() {
  let stop = () => {};
  const result = new Promise<AuthResult | null>((resolve) => {
    const timer = setTimeout(() => {
      stop();
      resolve(null);
    }, ANSWER_LIMIT_MS);
    const subscription = wechat.addListener('onAuthResult', (event) => {
      stop();
      resolve(event);
    });
    stop = () => {
      clearTimeout(timer);
      subscription.remove();
    };
  });
  return { result, stop: () => stop() };
}

async function followAnswer(answer: AuthResult, state: string): Promise<SignInFlowResult> {
  const { errorCode, code } = answer;
  if (errorCode === CANCELLED) {
    logger.info('User cancelled WeChat login');
    return { type: 'cancelled' };
  }
  if (errorCode === DENIED) {
    logger.warn('User denied WeChat login');
    return flowError(i18n._('ivduL0' /* WeChat sign-in wasn't allowed */));
  }
  if (errorCode !== 0 || !code || answer.state !== state) {
    logger.error('WeChat auth failed', { errorCode, hasCode: Boolean(code) });
    return flowError(i18n._('EuOy22' /* WeChat authorization failed. Please try again. */));
  }
  logger.info('WeChat auth code obtained');
  return signInAtServer(() => authClient.signIn.wechatApp({ code }), {
    logger,
    server: 'WeChat server',
    flow: 'WeChat',
    rejected: () => i18n._('27VZeV' /* WeChat login failed. Please try again. */),
  });
}
