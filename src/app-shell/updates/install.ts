import { showError } from '@/components/ui/toast';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';
import { apkInstaller } from '@/platform/apk-installer';
import { openUrl } from '@/platform/open-url';

import type { Release } from './check-update';

const GRANT_READ_PERMISSION = 1;

const logger = getLogger('UPDATE');

let wasAsked = false;

export function isInstallerAvailable(): boolean {
  if (!apkInstaller && !wasAsked) {
    logger.warn('Installer native modules unavailable — will fall back to browser');
  }
  wasAsked = true;
  return apkInstaller !== null;
}

/** Opens the system's installer on a file. It fails when no installer takes it. */
export async function launchInstaller(fileUri: string): Promise<void> {
  if (!apkInstaller) throw new Error('Installer unavailable');
  const intent = { data: apkInstaller.contentUri(fileUri), flags: GRANT_READ_PERMISSION };
  try {
    await apkInstaller.start({ action: 'android.intent.action.INSTALL_PACKAGE', ...intent });
  } catch (error) {
    logger.warn('INSTALL_PACKAGE failed, falling back to ACTION_VIEW', { error: String(error) });
    await apkInstaller.start({
      action: 'android.intent.action.VIEW',
      type: 'application/vnd.android.package-archive',
      ...intent,
    });
  }
}

export function canJumpToUpdate({ apkUrl }: Release): boolean {
  // The address comes from outside, and the system would open any kind of it.
  return /^https?:\/\//i.test(apkUrl ?? '');
}

/** Leaves the download to the browser. */
export async function openUpdateTarget(latest: Release): Promise<void> {
  const { apkUrl } = latest;
  try {
    if (!apkUrl || !canJumpToUpdate(latest)) throw new Error('No web address');
    await openUrl(apkUrl);
  } catch (error) {
    logger.warn('Open update url failed', { url: apkUrl, error: String(error) });
    showError(i18n._('_YKxaS' /* Couldn't open the download page */));
  }
}
