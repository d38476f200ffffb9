import { useCallback, useEffect, useRef, useState } from 'react';

import { type PendingApplication, pendingApplications } from '../pending-applications';

type Journal = { pending: PendingApplication | null; isRead: boolean; error: unknown };

const UNREAD: Journal = { pending: null, isRead: false, error: null };

/** The application for this order that still waits on the phone to be confirmed. */
export function useJournal(userId: string, orderId: string) {
  const [journal, setJournal] = useState(UNREAD);
  const reads = useRef(0);
  const refresh = useCallback(async () => {
    const read = (reads.current += 1);
    const found: Journal = await pendingApplications.read(userId, orderId).then(
      (pending) => ({ pending, isRead: true, error: null }),
      (error: unknown) => ({ ...UNREAD, error }),
    );
    // An older read may end later, and would bring back what was there before.
    if (read === reads.current) setJournal(found);
  }, [userId, orderId]);
  useEffect(() => {
    void refresh();
  }, [refresh]);
  const retry = () => {
    setJournal(UNREAD);
    return refresh();
  };
  return { ...journal, refresh, retry };
}
