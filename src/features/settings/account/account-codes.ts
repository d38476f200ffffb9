import { authClient } from '@/data/auth-client';
import { recoverSession } from '@/data/session';
import {
  type CodeResult,
  failure,
  hasWorkedBefore,
  readRetryAfter,
  type ServerError,
  statusText,
} from '@/features/auth/one-time-codes';
import { isUnauthorizedError } from '@/lib/api-errors';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';
import { toE164 } from '@/lib/phone-number';

// All of these throw when there is no answer. The first two take the number in its E.164 form.

const logger = getLogger('AUTH');

export async function sendResetCode(phoneNumber: string): Promise<CodeResult> {
  let retryAfter: number | undefined;
  const onError = ({ response }: { response: Response }) => {
    if (response.status === 429) retryAfter = readRetryAfter(response.headers);
  };
  const { error } = await authClient.phoneNumber.requestPasswordReset({ phoneNumber }, { onError });
  if (!error) return { success: true };
  if (error.status === 429) return failure(statusText(429), { retryAfter });
  return failure(error.message ?? '');
}

export async function resetPassword(
  phoneNumber: string,
  otp: string,
  newPassword: string,
): Promise<CodeResult> {
  const { error } = await authClient.phoneNumber.resetPassword({ phoneNumber, otp, newPassword });
  if (!error) return { success: true };
  logger.error('Reset password failed', error);
  // A code works once. Entered again after a lost answer, it is no longer known.
  return error.code === 'OTP_NOT_FOUND'
    ? failure(
        i18n._('s1y8F_' /* This code no longer works. Your password may have changed already. */),
      )
    : refusal(error);
}

/** Puts another number on the account. */
export async function changePhone(phone: string, code: string): Promise<CodeResult> {
  const phoneNumber = toE164(phone);
  const change = { phoneNumber, code, updatePhoneNumber: true };
  let { error } = await authClient.phoneNumber.verify(change);
  // The code is as good once its owner has signed in again.
  if (isUnauthorizedError(error) && (await recoverSession())) {
    ({ error } = await authClient.phoneNumber.verify(change));
  }
  if (!error || (await hasWorkedBefore(phoneNumber, error))) return { success: true };
  logger.error('Update phone verify failed', error);
  return refusal(error);
}

const refusal = ({ status, message }: ServerError) =>
  failure(
    status === 429 || status === 403
      ? statusText(status)
      : message || i18n._('RJFq0r' /* That code isn't right */),
  );
