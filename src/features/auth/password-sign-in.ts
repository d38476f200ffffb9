import { authClient } from '@/data/auth-client';
import { onSignedIn } from '@/data/session';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';
import { toE164 } from '@/lib/phone-number';

import { isPhoneNumber } from './password-rules';

const logger = getLogger('AUTH');

/** Signs in with a phone number or an e-mail address. Returns what to show, or null on success. */
export async function signInWithAccount(account: string, password: string): Promise<string | null> {
  try {
    const name = account.trim();
    const isPhone = isPhoneNumber(name);
    const { error } = isPhone
      ? await authClient.signIn.phoneNumber({ phoneNumber: toE164(name), password })
      : await authClient.signIn.email({ email: name, password });
    if (error) {
      logger.error('Login failed', error);
      return error.message || i18n._('-iL8ef' /* Internal server error */);
    }
    if (isPhone) logger.info('User logged in with phone', { phone: `${name.slice(0, 3)}****` });
    else logger.info('User logged in with email', { email: name });
    await onSignedIn();
    return null;
  } catch (error) {
    logger.error('Login exception', error);
    return i18n._('8iX3IM' /* Network error. Please check your connection. */);
  }
}

/** Returns what to show, or null on success. */
export async function signInWithEmail(address: string, password: string): Promise<string | null> {
  try {
    const email = address.trim();
    const { error } = await authClient.signIn.email({ email, password });
    if (error) {
      logger.error('Email login failed', error);
      if (error.status === 429)
        return i18n._('zIApu1' /* Too many requests. Please try again later. */);
      return error.message || i18n._('UJjQA8' /* Email sign-in failed. Please try again. */);
    }
    logger.info('User logged in with email', { email });
    await onSignedIn();
    return null;
  } catch (error) {
    logger.error('Email login exception', error);
    return i18n._('8iX3IM' /* Network error. Please check your connection. */);
  }
}
