import { Keyboard } from 'react-native';

import { showError } from '@/components/ui/toast';
import { i18n } from '@/lib/i18n/i18n';
import { useBusyRun } from '@/lib/one-run';
import { type GuardedNavigation } from '@/navigation/guarded-navigation';
import { useNavigateWhenFocused } from '@/navigation/navigate-when-focused';

import type { CodeResult } from './one-time-codes';
import { isOtpRecentForPhone, markOtpSent } from './resend-memory';

/**
 * Sends a code and opens the step that takes it, also when sending fails: from there another can be
 * had. A number that got its code just now goes on to the step at once.
 */
export function useCodeRequest(
  send: (phone: string) => Promise<CodeResult>,
  openCodeStep: (navigation: GuardedNavigation, phone: string) => void,
) {
  const navigateWhenFocused = useNavigateWhenFocused();
  const sendCode = async (phone: string) => {
    const result = await send(phone);
    markOtpSent(phone);
    if (!result.success) {
      showError(result.error || i18n._('AyzDbI' /* Failed to send verification code */));
    }
  };
  const [requestCode, isSending] = useBusyRun(async (phone: string) => {
    Keyboard.dismiss();
    if (!isOtpRecentForPhone(phone)) {
      await sendCode(phone).catch(() =>
        showError(i18n._('8iX3IM' /* Network error. Please check your connection. */)),
      );
    }
    navigateWhenFocused((navigation) => openCodeStep(navigation, phone));
  });
  return { isSending, requestCode };
}
