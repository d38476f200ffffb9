import { PHONE_AUTH_SECRET } from '@/lib/config';
import { getLogger } from '@/lib/logger';
import { phoneAuth } from '@/platform/phone-auth';

const SUCCESS = '600000';

const logger = getLogger('PHONE_AUTH');

/** Prepares one-click sign-in. Never rejects. */
export async function initPhoneAuthSdk(): Promise<boolean> {
  try {
    const result = await phoneAuth.initSdk(PHONE_AUTH_SECRET);
    if (result.resultCode === SUCCESS) return true;
    logger.error('Phone auth SDK init failed', result);
  } catch (error) {
    logger.error('Phone auth SDK init exception', error);
  }
  return false;
}
