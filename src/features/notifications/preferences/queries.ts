import { useQuery } from '@tanstack/react-query';

import { useViewerId } from '@/data/session';
import { useIsSignedIn } from '@/data/signed-in';

import { fetchPreferences } from './api';

export const pushKeys = {
  all: ['push'],
  preferences: (userId: string) => ['push', 'preferences', userId] as const,
};

/** What the account wants to be told, on all of its devices. */
export const useNotificationPreferences = () =>
  useQuery({
    queryKey: pushKeys.preferences(useViewerId() ?? ''),
    queryFn: fetchPreferences,
    enabled: useIsSignedIn(),
  });
