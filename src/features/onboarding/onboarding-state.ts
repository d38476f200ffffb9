import { queryOptions, skipToken, useQuery } from '@tanstack/react-query';
import { z } from 'zod';

import { readData } from '@/data/read-data';
import { text } from '@/data/schema-parts';
import { getViewerId, useViewerId } from '@/data/session';
import { apiClient } from '@/lib/api-client';
import { FEATURES } from '@/lib/feature-switches';
import { getLogger } from '@/lib/logger';
import { queryClient } from '@/lib/query-client';
import { dropKept, keepIfPossible, readKept } from '@/lib/storage';

const stateSchema = z.object({
  /** When the user was first asked to complete the profile, as an ISO date. */
  profileReminderSeenAt: text.transform((time) => time ?? null),
  completedGuides: z.array(z.string()).default([]),
});
export type OnboardingState = z.infer<typeof stateSchema>;

type OnboardingPatch = { profileReminderSeenAt?: string; addCompletedGuides?: string[] };

export const EMPTY_ONBOARDING_STATE: OnboardingState = {
  profileReminderSeenAt: null,
  completedGuides: [],
};

export const onboardingKeys = {
  all: ['onboarding'] as const,
  state: (userId: string) => [...onboardingKeys.all, userId] as const,
};

const logger = getLogger('ONBOARDING');

const storageKey = (userId: string) => `onboarding.${userId}`;

/** What this phone knows of a user. An entry that cannot be read is thrown away. */
export function readOnboardingCache(userId: string): OnboardingState | null {
  const entry = readKept(storageKey(userId));
  if (!entry) return null;
  try {
    return stateSchema.parse(JSON.parse(entry));
  } catch {
    dropKept(storageKey(userId));
    return null;
  }
}

/** Nothing is ever taken back: a time that is known stays, and guides are only added. */
function addToCache(userId: string, more: OnboardingState): OnboardingState {
  const known = readOnboardingCache(userId) ?? EMPTY_ONBOARDING_STATE;
  const state = {
    profileReminderSeenAt: known.profileReminderSeenAt || more.profileReminderSeenAt,
    completedGuides: [...new Set([...known.completedGuides, ...more.completedGuides])],
  };
  keepIfPossible(storageKey(userId), JSON.stringify(state));
  return state;
}

export const mergeOnboardingCache = (userId: string, patch: OnboardingPatch): OnboardingState =>
  addToCache(userId, {
    profileReminderSeenAt: patch.profileReminderSeenAt ?? null,
    completedGuides: patch.addCompletedGuides ?? [],
  });

export const reconcileServerState = addToCache;

async function fetchState(userId: string): Promise<OnboardingState> {
  if (!FEATURES.onboardingBackendSync) return readOnboardingCache(userId) ?? EMPTY_ONBOARDING_STATE;
  // After a change of account, a retry would fetch the record of the next user.
  if (getViewerId() !== userId) throw new Error('The account has changed');
  return reconcileServerState(
    userId,
    await readData(stateSchema, apiClient.get('/user/onboarding')),
  );
}

const stateQuery = (userId: string | null | undefined) =>
  queryOptions({
    queryKey: onboardingKeys.state(userId ?? 'anonymous'),
    queryFn: userId ? () => fetchState(userId) : skipToken,
    initialData: () => (userId && readOnboardingCache(userId)) || undefined,
    initialDataUpdatedAt: 0,
    staleTime: 30_000,
  });

/** Which guides and reminders the signed-in user has seen. Without data, nothing is shown yet. */
export const useOnboardingState = () => useQuery(stateQuery(useViewerId()));

/** Takes effect on this phone at once. The server is told, but nothing waits for its answer. */
function record(userId: string, patch: OnboardingPatch): OnboardingState {
  const show = (state: OnboardingState) =>
    queryClient.setQueriesData({ queryKey: onboardingKeys.state(userId) }, state);
  const merged = mergeOnboardingCache(userId, patch);
  show(merged);
  if (FEATURES.onboardingBackendSync) {
    readData(stateSchema, apiClient.patch('/user/onboarding', { body: patch })).then(
      (state) => show(reconcileServerState(userId, state)),
      (error) => logger.warn('Onboarding PATCH failed, will reconcile on next fetch', error),
    );
  }
  return merged;
}

export const recordGuideCompleted = (userId: string, guide: string) =>
  record(userId, { addCompletedGuides: [guide] });

export const recordProfileReminderSeen = (userId: string) =>
  record(userId, { profileReminderSeenAt: new Date().toISOString() });
