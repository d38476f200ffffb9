// eslint-disable-next-line no-restricted-imports -- it ends the session that others keep up
import { useIsMutating, useMutation } from '@tanstack/react-query';

import { showError } from '@/components/ui/toast';
import { signOut } from '@/data/session';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';

const SIGN_OUT_KEY = ['sign-out'];

const logger = getLogger('AUTH');

/** With whether somebody is being signed out, which another screen may have begun. */
export function useSignOut(onSuccess?: () => void) {
  const { mutate } = useMutation({
    mutationKey: SIGN_OUT_KEY,
    mutationFn: signOut,
    meta: { failureLog: 'Sign-out failed', logTo: logger.warn },
    onSuccess,
    // Somebody who gives the phone away must know that they are still signed in.
    onError: () => showError(i18n._('jOW5WY' /* That didn't work. … */)),
  });
  return [() => mutate(), useIsMutating({ mutationKey: SIGN_OUT_KEY }) > 0] as const;
}
