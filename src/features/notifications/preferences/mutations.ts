import { showError } from '@/components/ui/toast';
import { change } from '@/data/edits';
import { useViewerId } from '@/data/session';
import { useWrite } from '@/data/write';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';

import { savePreferences } from './api';
import { pushKeys } from './queries';
import type { NotificationPreferences } from './schema';

export function useUpdateNotificationPreference() {
  const key = pushKeys.preferences(useViewerId() ?? '');
  return useWrite({
    repeatable: 'change',
    send: savePreferences,
    preview: (changes) => [
      change(key, (saved: NotificationPreferences) => ({ ...saved, ...changes })),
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
