import { useEffect } from 'react';

import { useStoreOwner } from '@/data/store-owner';

import { useGenerationSessionStore } from './generation-session-store';
import { dismissGenerationLocalNotifications } from './local-notifications';

/** Keeps the record of followed generations, and the phone's notice of them, with their user. */
export function GallerySessionBoundary() {
  // Ahead of the first change of owner, which may come at once.
  useEffect(
    () =>
      useGenerationSessionStore.subscribe((now, before) => {
        if (before.ownerUserId && now.ownerUserId !== before.ownerUserId) {
          void dismissGenerationLocalNotifications(before.taskIds);
        }
      }),
    [],
  );
  useStoreOwner(useGenerationSessionStore(({ syncUser }) => syncUser));
  return null;
}
