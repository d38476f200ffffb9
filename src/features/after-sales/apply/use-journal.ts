/*
 * Reads the pending application of one order into state and reads it again on demand, letting only
 * the newest read set the state.
 */
import { useCallback, useEffect, useState } from 'react';

import { trackNewest } from '@/lib/track-newest';

import { type PendingApplication, pendingApplications } from '../pending-applications';

type Journal = { pending: PendingApplication | null; isRead: boolean; error: unknown };

const UNREAD: Journal = { pending: null, isRead: false, error: null };

/**
 * A failed read resolves too, with its error as a value, so callers of refresh need no catch for
 * it.
 */
const readJournal = (userId: string, orderId: string): Promise<Journal> =>
  pendingApplications.read(userId, orderId).then(
    (pending) => ({ pending, isRead: true, error: null }),
    (error: unknown) => ({ ...UNREAD, error }),
  );

/** The application for this order that still waits on the phone to be confirmed. */
export function useJournal(userId: string, orderId: string) {
  const [journal, setJournal] = useState(UNREAD);
  const [beginRead] = useState(trackNewest);
  const refresh = useCallback(() => {
    const isNewest = beginRead();
    return readJournal(userId, orderId).then((found) => {
      if (isNewest()) setJournal(found);
    });
  }, [beginRead, userId, orderId]);
  useEffect(() => {
    void refresh();
  }, [refresh]);
  // Unlike refresh, which leaves the last result standing while it reads, this clears it first.
  const retry = () => {
    setJournal(UNREAD);
    return refresh();
  };
  return { ...journal, refresh, retry };
}
