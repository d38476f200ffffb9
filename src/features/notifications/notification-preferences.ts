import { useQuery } from '@tanstack/react-query';
import { z } from 'zod';

import { showError } from '@/components/ui/toast';
import { change } from '@/data/edits';
import { checkData } from '@/data/read-data';
import { useViewerId } from '@/data/session';
import { useIsSignedIn } from '@/data/signed-in';
import { useWrite } from '@/data/write';
import { apiClient } from '@/lib/api-client';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';

const preferencesSchema = z.object({
  service: z.boolean().optional(),
  community: z.boolean().optional(),
});
type NotificationPreferences = z.infer<typeof preferencesSchema>;

const PATH = '/push/preferences';

export const pushKeys = {
  all: ['push'],
  preferences: (userId: string) => ['push', 'preferences', userId] as const,
};

/** What the account wants to be told, on all of its devices. */
export function useNotificationPreferences() {
  return useQuery({
    queryKey: pushKeys.preferences(useViewerId() ?? ''),
    queryFn: async () => checkData(preferencesSchema, await apiClient.get(PATH)),
    enabled: useIsSignedIn(),
  });
}

export function useUpdateNotificationPreference() {
  const key = pushKeys.preferences(useViewerId() ?? '');
  return useWrite({
    repeatable: 'change',
    send: async (body: NotificationPreferences) =>
      checkData(preferencesSchema, await apiClient.post(PATH, { body })),
    preview: (changes) => [
      change(key, (saved: NotificationPreferences) => saved && { ...saved, ...changes }),
    ],
    apply: (saved) => [change(key, () => saved)],
    outdates: () => [key],
    onError: showSaveFailure,
    failureLog: 'Update notification preference failed',
    logTo: getLogger('PUSH').error,
  });
}

export const showSaveFailure = () =>
  showError(i18n._('Ry3kaJ' /* Couldn't save this setting. … */));
