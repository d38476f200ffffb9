/*
 * Asks the app's server whether a newer release exists and remembers which releases the user has
 * put off. The installed version goes out with the request, and the answer must match a schema
 * before the query hands it to a component. Failures are logged and thrown on, so the query ends
 * in its error state instead of reporting that there is no update. Snoozing is separate from the
 * query: a time is stored for each version name and compared with the clock on reading.
 */
import { queryOptions, useQuery } from '@tanstack/react-query';
import { z } from 'zod';

import { apiClient } from '@/lib/api-client';
import { getLogger } from '@/lib/logger';
import { keepIfPossible, storage } from '@/lib/storage';
import { updateClient } from '@/platform/update-client';

const SNOOZE_MS = 3 * 24 * 60 * 60 * 1000;

const logger = getLogger('UPDATE');

const releaseSchema = z.object({
  versionName: z.string(),
  /** Where the installation file lies, its size in bytes and its MD5 in hexadecimal digits. */
  apkUrl: z.string().nullish(),
  apkSize: z.number().nullish(),
  apkMd5: z.string().nullish(),
  releaseNotes: z.string(),
});
export type Release = z.infer<typeof releaseSchema>;

const answerSchema = z.object({
  success: z.literal(true),
  data: z.object({
    hasUpdate: z.boolean(),
    forceUpdate: z.boolean(),
    latest: releaseSchema.nullable(),
  }),
});

export const appUpdateKeys = {
  all: ['app-update'],
  check: () => [...appUpdateKeys.all, 'check'],
};

/** The installed version, or null when the system does not tell it. */
export function getNativeVersionInfo(): { versionName: string; versionCode: number } | null {
  const versionName = updateClient.getAppVersion();
  // A missing or unreadable build number becomes NaN, and NaN >= 0 is false, so the result is null
  // rather than a broken version.
  const versionCode = parseInt(updateClient.getBuildVersion() ?? '', 10);
  return versionName && versionCode >= 0 ? { versionName, versionCode } : null;
}

async function checkUpdate() {
  const installed = getNativeVersionInfo();
  if (!installed) {
    logger.error('Native version info unavailable — skip check');
    return null;
  }
  const body = { platform: 'ANDROID', ...installed };
  const answer = await apiClient.post('/app/check-update', { body }).catch((error: unknown) => {
    logger.warn('Check-update request failed', { error: String(error) });
    throw error;
  });
  const parsed = answerSchema.safeParse(answer);
  if (parsed.success) return parsed.data.data;
  logger.warn('Check-update envelope invalid', {
    success: (answer as { success?: unknown } | null)?.success,
  });
  throw new Error('check-update envelope invalid');
}

/**
 * An answer counts as fresh for five minutes, and a failed request is not repeated on its own. The
 * null for an unknown installed version is a successful result and is kept in the same way.
 */
const updateCheck = queryOptions({
  queryKey: appUpdateKeys.check(),
  queryFn: checkUpdate,
  staleTime: 300_000,
  retry: false,
});

export const useCheckUpdate = (enabled: boolean) => useQuery({ ...updateCheck, enabled });

const snoozeKey = (versionName: string) => `app-update.snoozed.${versionName}`;

/** Whether the user put this version off less than three days ago. */
export function isSnoozed(versionName: string): boolean {
  // Without a stored time the version is not snoozed, so a release with a new name is offered even
  // when the one before was put off.
  const since = storage.getNumber(snoozeKey(versionName));
  return Boolean(since) && Date.now() - (since ?? 0) < SNOOZE_MS;
}

export function snooze(versionName: string): void {
  keepIfPossible(snoozeKey(versionName), Date.now());
}
