import { useEffect, useState } from 'react';
import { useStore } from 'zustand';

import { createEvidenceQueue, type EvidenceItem, hasExpired, secondsUntil } from './evidence-queue';

export type Evidence = ReturnType<typeof useEvidence>;

/** The photos of an application. They and their files go away with the form. */
export function useEvidence(userId: string, orderId: string) {
  const [queue] = useState(() => createEvidenceQueue(userId, orderId));
  const { items, picking, pickerError, cooldownEnd, now } = useStore(queue.store);
  useEffect(() => queue.open(), [queue]);

  const isTicking = items.length > 0 || cooldownEnd > 0;
  useEffect(() => {
    if (!isTicking) return;
    const timer = setInterval(queue.tick, 1000);
    return () => clearInterval(timer);
  }, [isTicking, queue]);

  const expired = (item: EvidenceItem) => hasExpired(item, now);
  const { add, remove, retry } = queue;
  return {
    items,
    add,
    remove,
    retry,
    expired,
    picking,
    pickerError,
    cooldown: secondsUntil(cooldownEnd, now),
    /** Whether all that was added can be handed in. */
    ready: !picking && items.every((item) => item.status === 'success' && !expired(item)),
  };
}
