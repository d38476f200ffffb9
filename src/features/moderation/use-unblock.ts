/*
 * Takes a user out of the stored blocks before the server is asked, and puts the entry back if the
 * request fails. The returned function runs the write inside the auth gate, shows a toast on
 * success and hands a failure to the gate.
 */
import { usePathname } from 'expo-router';
import { z } from 'zod';

import { showToast } from '@/components/ui/toast';
import { readData } from '@/data/read-data';
import { useWrite } from '@/data/write';
import { useAuthActionGate } from '@/features/auth/auth-gate';
import { apiClient } from '@/lib/api-client';
import { isUnauthorizedError } from '@/lib/api-errors';
import { apiPath } from '@/lib/api-path';
import { FEATURES } from '@/lib/feature-switches';
import { i18n } from '@/lib/i18n/i18n';

import { useModerationStore } from './moderation-store';

/** Ends a block at once; it comes back if the server refuses. */
export function useUnblock(): (userId: string) => void {
  const gate = useAuthActionGate(usePathname());
  const { mutateAsync } = useWrite({
    subject: (userId) => `block ${userId}`,
    send: async (userId: string) => {
      const { blocks, addBlock, removeBlock } = useModerationStore.getState();
      // Read before the removal, as the catch below needs it; if the user was not blocked it is
      // undefined, and nothing is put back.
      const block = blocks[userId];
      removeBlock(userId);
      // With the switch off, the removal stays local and still counts as a success, toast
      // included.
      if (!FEATURES.moderationApiEnabled) return;
      try {
        await readData(z.unknown(), apiClient.delete(apiPath`/moderation/blocks/${userId}`));
      } catch (error) {
        if (block) addBlock(block);
        throw error;
      }
    },
    onError: (error) => {
      if (isUnauthorizedError(error)) return;
      showToast({ text: i18n._('jOW5WY' /* That didn't work. … */), preset: 'error' });
    },
  });
  return (userId) =>
    gate.run(async () => {
      try {
        await mutateAsync(userId);
        showToast({ text: i18n._('4ZJw7X' /* Unblocked */), preset: 'success' });
      } catch (error) {
        gate.recoverAuthentication(error);
      }
    });
}
