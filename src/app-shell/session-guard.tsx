import { type ReactNode, useEffect, useLayoutEffect, useRef } from 'react';

import {
  hasSignedOutHere,
  noticeRefusal,
  setSignInOpener,
  useSession,
  useViewerId,
} from '@/data/session';
import { askToSignIn } from '@/features/auth/ask-to-sign-in';
import { usePushAccountSync } from '@/features/notifications/push-registration';
import { emptyQueryCache, queryClient } from '@/lib/query-client';

setSignInOpener(askToSignIn);

// A screen would call it a failure, and offer to try again for as long as the app takes the user for
// signed in.
queryClient.getQueryCache().subscribe((event) => {
  if (event.type !== 'updated') return;
  const { action } = event;
  if (action.type === 'failed' || action.type === 'error') noticeRefusal(action.error);
});

/**
 * Follows the end of a session. What was read in it goes, and people who have used it offline are
 * sent to sign-in.
 */
export function SessionGuard({ children }: { children: ReactNode }) {
  usePushAccountSync();
  const viewerId = useViewerId();
  const lastViewerId = useRef(viewerId);
  // After the screens' own effects: until then, what they read is still read for the user.
  useEffect(() => {
    // Somebody else may be signed in at once, as by another tab of the browser.
    const hasLeft = viewerId !== undefined && viewerId !== lastViewerId.current;
    if (lastViewerId.current && hasLeft) emptyQueryCache();
    lastViewerId.current = viewerId;
  }, [viewerId]);
  const { data, isCached, isOffline } = useSession();
  const wasUsedOffline = useRef(false);
  // A layout effect runs before the screens' own effects. One that needs an account would otherwise
  // open sign-in first, without saying that the session has expired.
  useLayoutEffect(() => {
    if (isCached) wasUsedOffline.current = true;
    if (!wasUsedOffline.current || isOffline || data) return;
    wasUsedOffline.current = false;
    if (hasSignedOutHere()) return;
    askToSignIn();
  }, [data, isCached, isOffline]);
  return children;
}
