import { authClient } from '@/data/auth-client';
import { getSessionCached, onSignedIn } from '@/data/session';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';
import { toE164 } from '@/lib/phone-number';

export type CodeFailure = {
  success: false;
  /** Ready to show. */
  error: string;
  /** The server's own name for what is wrong. */
  code?: string;
  /** Seconds until the server takes another request. */
  retryAfter?: number;
};
export type CodeResult = { success: true } | CodeFailure;

export type ServerError = { status: number; code?: string; message?: string };

const signInLogger = getLogger('OTP_AUTH');
const bindingLogger = getLogger('PHONE_BIND');

export const failure = (error: string, details?: Partial<CodeFailure>): CodeFailure => ({
  success: false,
  error,
  ...details,
});
const unreachable = () =>
  failure(i18n._('8iX3IM' /* Network error. Please check your connection. */));

const mask = (phone: string) => phone.replace(/(\d{3})\d{4}(\d{4})/, '$1****$2');

/** Sends a code with which a number signs in, or signs up. */
export const sendOtp = (phone: string) => requestCode(phone, signInLogger, 'OTP');

/** Sends a code with which a signed-in user binds a number. */
export const sendBindOtp = (phone: string) => requestCode(phone, bindingLogger, 'bind OTP');

async function requestCode(
  phone: string,
  logger: typeof signInLogger,
  kind: 'OTP' | 'bind OTP',
): Promise<CodeResult> {
  let retryAfter: number | undefined;
  const onError = ({ response }: { response: Response }) => {
    if (response.status === 429) retryAfter = readRetryAfter(response.headers);
  };
  try {
    const phoneNumber = toE164(phone);
    const { error } = await authClient.phoneNumber.sendOtp({ phoneNumber }, { onError });
    if (!error) {
      if (kind === 'OTP') logger.info('OTP sent', { phone: mask(phone) });
      else logger.info('Bind OTP sent');
      return { success: true };
    }
    const { status, message } = error;
    logger.error(`Send ${kind} failed`, { status, message });
    if (status !== 429)
      return failure(i18n._('qKff7D' /* Couldn't send the code. Please try again later. */));
    return failure(statusText(status), retryAfter ? { retryAfter } : {});
  } catch (error) {
    logger.error(`Send ${kind} exception`, error);
    return unreachable();
  }
}

/** Seconds, or undefined where the server names none. */
export const readRetryAfter = (headers: Headers): number | undefined =>
  Number(/^\s*(\d+)/.exec(headers.get('X-Retry-After') ?? '')?.[1]) || undefined;

export async function verifyOtp(phone: string, code: string): Promise<CodeResult> {
  try {
    const phoneNumber = toE164(phone);
    const { error } = await authClient.phoneNumber.verify({ phoneNumber, code });
    if (error && !(await hasWorkedBefore(phoneNumber, error))) {
      signInLogger.error('Verify OTP failed', describe(error));
      return failure(signInRefusalText(error));
    }
    signInLogger.info('OTP verify success');
    await onSignedIn();
    return { success: true };
  } catch (error) {
    signInLogger.error('Verify OTP exception', error);
    return unreachable();
  }
}

/** Puts the number on the account that is signed in. */
export async function verifyBindPhone(phone: string, code: string): Promise<CodeResult> {
  try {
    const phoneNumber = toE164(phone);
    const { error } = await authClient.phoneNumber.verify({
      phoneNumber,
      code,
      updatePhoneNumber: true,
    });
    if (error && !(await hasWorkedBefore(phoneNumber, error))) {
      bindingLogger.error('Bind verify failed', describe(error));
      return failure(bindingRefusalText(error), { code: error.code });
    }
    bindingLogger.info('Phone bound successfully');
    await onSignedIn();
    return { success: true };
  } catch (error) {
    bindingLogger.error('Bind verify exception', error);
    return unreachable();
  }
}

/**
 * When the answer to an accepted code is lost, people enter it again. The server then no longer
 * knows the code, or finds the number taken: by this very account.
 */
export async function hasWorkedBefore(
  phoneNumber: string,
  { code }: ServerError,
): Promise<boolean> {
  if (code !== 'OTP_NOT_FOUND' && code !== 'PHONE_NUMBER_EXIST') return false;
  const session = await getSessionCached();
  return session?.user.phoneNumber === phoneNumber;
}

const describe = ({ status, code, message }: ServerError) => ({ status, code, message });

/** At sign-in the status says more than the code; at binding it is the other way round. */
function signInRefusalText({ status, code }: ServerError): string {
  if (status === 429 || status === 403) return statusText(status);
  if (code === 'OTP_EXPIRED' || code === 'OTP_NOT_FOUND')
    return i18n._('HEixho' /* This code has expired. Get a new one. */);
  // Nobody should doubt a right code because the server is in trouble.
  if (status >= 500) return i18n._('m5lOU3' /* Couldn't verify the code. Please try again. */);
  return i18n._('RJFq0r' /* That code isn't right */);
}

function bindingRefusalText({ status, code }: ServerError): string {
  switch (code) {
    case 'INVALID_PHONE_NUMBER':
      return i18n._('_3xZbQ' /* This phone number isn't valid */);
    case 'OTP_NOT_FOUND':
      return i18n._('wiGKVn' /* Get a code for this number first */);
    case 'OTP_EXPIRED':
      return i18n._('HEixho' /* This code has expired. Get a new one. */);
    case 'INVALID_OTP':
      return i18n._('QLM-EY' /* Wrong code. Check it and enter it again. */);
    case 'TOO_MANY_ATTEMPTS':
      return i18n._('CPm_He' /* Too many attempts. Try again later. */);
    case 'PHONE_NUMBER_EXIST':
      return i18n._('365Eeq' /* Phone number already in use */);
    case 'UNAUTHORIZED':
      return i18n._('2pqb1E' /* Session expired, please log in again */);
  }
  return status === 429 || status === 403
    ? statusText(status)
    : i18n._('7P4YO0' /* Binding failed. Please try again. */);
}

export const statusText = (status: 429 | 403) =>
  status === 429
    ? i18n._('zIApu1' /* Too many requests. Please try again later. */)
    : i18n._('kXG2eg' /* This request was refused. Please try again later. */);
