import { getLogger } from '@/lib/logger';
import { APP_ORIGINS } from '@/navigation/app-links';
import { continueDownload } from '@/platform/continued-download';
import {
  cacheFolder,
  deleteFile,
  fileExists,
  fileMd5,
  listFolder,
  safeFileName,
} from '@/platform/files';

import type { Release } from './check-update';

const UPDATE_FOLDER = `${cacheFolder}updates/`;
const APK_FILE = /^parvelo-.*\.apk$/;
const REPORT_INTERVAL_MS = 200;
const REPORT_STEP = 0.01;

const logger = getLogger('UPDATE');

/**
 * Only a file that arrives over a safe road and can be checked is installed from inside the app.
 * For any other, the browser takes over.
 */
export function isSafeToInstall({ apkUrl, apkMd5 }: Release): boolean {
  if (!apkUrl || !apkMd5) return false;
  try {
    const { protocol, origin } = new URL(apkUrl);
    // Only development builds have an app origin without encryption.
    return protocol === 'https:' || APP_ORIGINS.includes(origin);
  } catch {
    return false;
  }
}

/** Gives the address of a whole and checked file, or fails. */
export async function downloadApk(
  latest: Release,
  onProgress: (fraction: number) => void,
  signal?: AbortSignal,
): Promise<string> {
  const { apkUrl, apkMd5, apkSize, versionName } = latest;
  if (!apkUrl) throw new Error('apkUrl missing');
  if (!isSafeToInstall(latest)) throw new Error('apk cannot be checked');
  const name = apkFileName(versionName);
  const target = UPDATE_FOLDER + name;
  clearStaleApks(versionName);

  if (!(await md5Matches(target, apkMd5))) {
    const report = throttle(onProgress);
    await continueDownload(apkUrl, target, {
      signal,
      onProgress: ({ bytesWritten, totalBytes }) => {
        // A size that the server does not tell arrives as -1.
        const total = totalBytes > 0 ? totalBytes : (apkSize ?? 0);
        report(total > 0 ? Math.min(bytesWritten / total, 1) : 0);
      },
    });
    if (!(await md5Matches(target, apkMd5))) {
      deleteFile(target);
      logger.error('APK md5 mismatch — deleted', { versionName });
      throw new Error('APK md5 mismatch');
    }
  }
  onProgress(1);
  return target;
}

/** Every event would render the sheet anew, dozens of times a second. */
function throttle(report: (fraction: number) => void): (fraction: number) => void {
  let reportedAt = -Infinity;
  let reported = 0;
  return (fraction) => {
    const now = Date.now();
    if (now - reportedAt < REPORT_INTERVAL_MS && fraction - reported < REPORT_STEP) return;
    reportedAt = now;
    reported = fraction;
    report(fraction);
  };
}

const apkFileName = (versionName: string) => safeFileName(`parvelo-${versionName}.apk`);

/** Removes the files of other versions, which are large and of no more use. */
export function clearStaleApks(versionName: string): void {
  try {
    for (const name of listFolder(UPDATE_FOLDER)) {
      const isStale = APK_FILE.test(name) && name !== apkFileName(versionName);
      if (isStale) deleteFile(UPDATE_FOLDER + name);
    }
  } catch (error) {
    logger.warn('clearStaleApks failed (best-effort, ignored)', { error: String(error) });
  }
}

/** Without an expected value, any file that exists matches. */
export async function md5Matches(
  fileUri: string,
  expected: string | null | undefined,
): Promise<boolean> {
  if (!fileExists(fileUri)) return false;
  return !expected || (await fileMd5(fileUri)).toLowerCase() === expected.toLowerCase();
}
