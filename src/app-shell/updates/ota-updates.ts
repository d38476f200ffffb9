/*
 * Fetches newer JavaScript bundles and decides when the app restarts into them. A check first
 * looks for obstacles, then asks the server and hands any update to a download that runs on by
 * itself. A forced update restarts the app once the user confirms, while others wait on the
 * device. The hook looks again when the app returns after a long absence: it applies a waiting
 * bundle, or checks for one if there is none. A restart hold stops both ways of restarting, but
 * not the download.
 */
import { useEffect } from 'react';
import { AppState } from 'react-native';

import { showAlert } from '@/components/ui/alert-dialog';
import { keepPushThroughRestart } from '@/features/notifications/push-registration';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';
import { isNativeForceUpdateActive } from '@/lib/native-force-update';
import { hasPrivacyConsent } from '@/lib/privacy-consent';
import { isRestartHeld } from '@/lib/restart-hold';
import { steadyNow } from '@/lib/steady-clock';
import { type BundleUpdate, updateClient } from '@/platform/update-client';

/**
 * Two minutes: an absence of 90,000 ms changes nothing, one of 120,000 ms is long enough.
 */
const RESUME_RELOAD_MIN_BACKGROUND_MS = 120_000;

const logger = getLogger('OTA');

let isChecking = false;

/** Asks the update server once for newer screens and logic. Never rejects. */
export async function runOtaCheck(): Promise<void> {
  if (isChecking) return;
  const obstacle = findObstacle();
  if (obstacle) {
    logger.debug(`Skip — ${obstacle}`);
    return;
  }
  // Nothing is awaited between the test of this flag and here, so two calls cannot both get
  // through.
  isChecking = true;
  try {
    const update = await updateClient.checkForUpdate({ updateStrategy: 'fingerprint' });
    // Not awaited, so the check ends while the download goes on. `stage` catches the failures of
    // its download and restart itself, as nobody else would see them.
    if (update) void stage(update);
    else logger.debug('Up to date');
  } catch (error) {
    logger.error('Check failed', error);
  } finally {
    isChecking = false;
  }
}

/**
 * The first obstacle found is the one that is logged. A bundle already on the device stops further
 * checks until a restart has applied it.
 */
function findObstacle(): string | null {
  if (isNativeForceUpdateActive()) return 'native force update active';
  if (!hasPrivacyConsent()) return 'no privacy consent';
  if (updateClient.isUpdateDownloaded()) return 'staged bundle already downloaded';
  return null;
}

/** Downloads an update. It takes effect at the next start, or at once when it must. */
async function stage({ id, status, shouldForceUpdate, updateBundle }: BundleUpdate) {
  logger.info('Update available', { id, status, shouldForceUpdate });
  try {
    if (!(await updateBundle())) {
      logger.error('Bundle download returned false', { id });
      return;
    }
  } catch (error) {
    logger.error('Bundle download failed', error);
    return;
  }
  logger.info('Bundle staged', { id, force: shouldForceUpdate });
  // The bundle is on the device by now, so returning here loses nothing: it waits for a later
  // restart.
  if (!shouldForceUpdate || isRestartHeld()) return;
  await confirmForceUpdate();
  try {
    await restart();
  } catch (error) {
    logger.error('Force update reload failed (will retry on next cold start)', error);
  }
}

/**
 * The push step has to come before the reload, which ends the running JavaScript and anything
 * placed after it.
 */
function restart(): Promise<void> {
  keepPushThroughRestart();
  return updateClient.reload();
}

/**
 * Settles only when the button is pressed, since the alert cannot be cancelled and has a single
 * action. Until then the forced restart waits.
 */
function confirmForceUpdate(): Promise<void> {
  return new Promise((resolve) => {
    showAlert({
      title: i18n._('BREsDb' /* Update ready */),
      message: i18n._('Ckvh1c' /* We've shipped improvements and fixes. … */),
      cancelable: false,
      actions: [{ label: i18n._('vxzZi9' /* Update now */), onPress: resolve }],
    });
  });
}

/** Applies a waiting update when the user comes back after a long time. */
export function useOtaResumeReload(): void {
  useEffect(() => {
    let leftAt: number | null = null;
    const subscription = AppState.addEventListener('change', (state) => {
      if (state === 'background' || state === 'inactive') leftAt = steadyNow();
      if (state !== 'active' || leftAt === null) return;
      const backgroundedForMs = steadyNow() - leftAt;
      // Clearing the time makes each absence count once. A later "active" without a departure
      // before it stops at the null check above.
      leftAt = null;
      if (backgroundedForMs < RESUME_RELOAD_MIN_BACKGROUND_MS || !hasPrivacyConsent()) return;
      if (!updateClient.isUpdateDownloaded()) void runOtaCheck();
      else if (!isRestartHeld()) {
        logger.info('Applying staged bundle on resume', { backgroundedForMs });
        restart().catch((error) => logger.error('Reload on resume failed', error));
      }
    });
    return () => subscription.remove();
  }, []);
}
