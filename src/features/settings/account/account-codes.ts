import { authClient } from '@/data/auth-client';
import {
  type CodeResult,
  failure,
  hasWorkedBefore,
  readRetryAfter,
  type ServerError,
  statusText,
} from '@/features/auth/one-time-codes';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';
import { toE164 } from '@/lib/phone-number';

// All of these throw when there is no answer.

const logger = getLogger('AUTH');

/** The number as the account has it: old ones lack the country code, and the server compares. */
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
  const { error } = await authClient.phoneNumber.verify({
    phoneNumber,
    code,
    updatePhoneNumber: true,
  });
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
