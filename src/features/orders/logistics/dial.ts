import { getLogger } from '@/lib/logger';
import { openUrl } from '@/platform/open-url';

/** Opens the dialler; the user still has to press the call button. */
export async function dial(phoneNumber: string): Promise<void> {
  try {
    await openUrl(`tel:${phoneNumber}`);
  } catch (error) {
    // Tablets have no dialler.
    getLogger('NAVIGATION').warn('No app takes phone numbers', error);
  }
}
