import { authClient } from '@/data/auth-client';
import { NoAnswerError } from '@/lib/api-errors';
import { PHONE_AUTH_SECRET } from '@/lib/config';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';
import { answerWithin, resultWithin } from '@/lib/time-limit';
import { untilSuccess } from '@/lib/until-success';
import { phoneAuth } from '@/platform/phone-auth';
import { ResultCode } from '@/platform/phone-auth-codes';

import { flowError, signInAtServer, type SignInFlowResult } from './outside-sign-in';
import { getAuthPageConfig } from './phone-auth-page';

const TIMEOUT_SECONDS = 5;
/** The SDK may never answer. */
const LONGEST_CALL_MS = 10_000;

const logger = getLogger('PHONE_AUTH');

const sdkStart = untilSuccess(async () => {
  try {
    const result = await answerWithin(LONGEST_CALL_MS, phoneAuth.initSdk(PHONE_AUTH_SECRET));
    if (result.resultCode === ResultCode.SUCCESS) {
      logger.info('Phone auth SDK initialized');
      return true;
    }
    logger.error('Phone auth SDK init failed', result);
  } catch (error) {
    logger.error('Phone auth SDK init exception', error);
  }
  return false;
});

const environmentCheck = untilSuccess(async () => {
  if (!(await initPhoneAuthSdk())) return false;
  try {
    const { resultCode } = await answerWithin(LONGEST_CALL_MS, phoneAuth.checkEnvAvailable());
    const available =
      resultCode === ResultCode.SUCCESS || resultCode === ResultCode.ENV_CHECK_SUCCESS;
    logger.debug('Phone auth env check', { available, resultCode });
    return available;
  } catch (error) {
    logger.error('Phone auth env check exception', error);
    return false;
  }
});

const warmUp = untilSuccess(
  async () => (await checkPhoneAuthAvailable()) && (await prefetchPhoneAuth()),
);

// None of these rejects.
export const initPhoneAuthSdk = () => sdkStart.run();
/** Whether one-click sign-in can be offered on this phone now. */
export const checkPhoneAuthAvailable = () => environmentCheck.run();
/** Prepares everything, so that the carrier's page opens at once. */
export const warmUpPhoneAuth = () => warmUp.run();

/** Fetches the carrier's page and the masked number, so that the page opens at once. */
export async function prefetchPhoneAuth(): Promise<boolean> {
  try {
    const call = phoneAuth.accelerateLoginPage(TIMEOUT_SECONDS);
    const result = await answerWithin(LONGEST_CALL_MS, call);
    if (result.resultCode === ResultCode.SUCCESS) {
      logger.info('Phone auth prefetch success');
      return true;
    }
    logger.warn('Phone auth prefetch failed', result);
  } catch (error) {
    logger.error('Phone auth prefetch exception', error);
  }
  return false;
}

/** "switch": the person wants to sign in another way. */
type OneClickResult = SignInFlowResult | { type: 'switch' };

/** Opens the carrier's page and signs in with the number of the SIM card. Never rejects. */
export async function performOneClickLogin({
  showSwitchButton = true,
} = {}): Promise<OneClickResult> {
  try {
    await warmUp.settle();
    const page = getAuthPageConfig(showSwitchButton);
    const result = await phoneAuth.oneClickLogin(TIMEOUT_SECONDS, page);
    const { resultCode, token, msg, vendorName, carrierFailedResultData: carrierData } = result;
    switch (resultCode) {
      case ResultCode.USER_CANCEL:
        logger.info('User cancelled phone login');
        return { type: 'cancelled' };
      case ResultCode.SUSPENDED_DISMISS:
      case ResultCode.AUTH_PAGE_DESTROYED:
        return { type: 'cancelled' };
      case ResultCode.USER_SWITCH:
        logger.info('User switched to other login method');
        return { type: 'switch' };
    }
    if (resultCode === ResultCode.SUCCESS && token) {
      await resultWithin(LONGEST_CALL_MS, phoneAuth.dismissLoginPage(true));
      return await signInWithPhoneToken(token);
    }
    logger.error('Phone login failed', { resultCode, msg, vendorName, carrierData });
    return flowError(getErrorMessage(resultCode));
  } catch (error) {
    logger.error('Phone login exception', error);
    return flowError(getErrorMessage());
  }
}

function signInWithPhoneToken(accessToken: string): Promise<SignInFlowResult> {
  const ask = () => authClient.signIn.pnvs({ accessToken });
  // The server may have begun a session, but a phone only has it with the answer.
  const askAgain = (error: unknown) => {
    if (error instanceof NoAnswerError) throw error;
    return ask();
  };
  return signInAtServer(() => ask().catch(askAgain), {
    logger,
    server: 'Server',
    flow: 'Phone auth',
    rejected: () => i18n._('HyU9Z5' /* Phone sign-in was refused. Please sign in another way. */),
  });
}

function getErrorMessage(resultCode?: string): string {
  switch (resultCode) {
    case ResultCode.NO_SIM_CARD:
      return i18n._('JnoZsh' /* No SIM card found. Please use email to sign in. */);
    case ResultCode.NO_CELLULAR:
      return i18n._('V6aRQ5' /* Turn on mobile data and try again */);
    case ResultCode.TIMEOUT:
      return i18n._('RiL3as' /* Sign-in timed out. Please try again. */);
    case ResultCode.AUTH_PAGE_FAILED:
    case ResultCode.GET_TOKEN_FAILED:
    case ResultCode.PREFETCH_FAILED:
      return i18n._('ULxhD9' /* Couldn't read this phone's number */);
    case ResultCode.DEVICE_UNSAFE:
      return i18n._('1QRXLv' /* Device environment unsafe. Please use email to sign in. */);
    case ResultCode.PHONE_BLACKLISTED:
      return i18n._('YUA6zi' /* Your carrier blocks sign-in with this number */);
    case ResultCode.CARRIER_CHANGED:
      return i18n._('ax7GP1' /* Your SIM card has changed. Please try again. */);
    case ResultCode.UNKNOWN_OPERATOR:
      return i18n._('xeOTIu' /* Unknown carrier. Please use email to sign in. */);
    case ResultCode.OPERATOR_DEMOTED:
    case ResultCode.OPERATOR_LIMITED:
      return i18n._('gFvOar' /* Your carrier's service is busy. Please try again later. */);
    case ResultCode.SDK_INFO_PARSE_FAILED:
      return i18n._('7h0fED' /* App configuration error. Please contact support. */);
    case ResultCode.AUTH_PAGE_ALREADY_LOADED:
      return i18n._('mbpl8t' /* Try again later */);
    default:
      return i18n._('D58x8X' /* One-tap login unavailable. Please use email to sign in. */);
  }
}
