/*
 * Connects the shared download store to the part of an update sheet that shows progress and
 * buttons. The hook reads the store, compares it with the release its sheet is about, and returns
 * the values and handlers the area needs. The area keeps no state of its own and picks its content
 * by phase alone. A press goes through a handler to the store or the browser, and a change in the
 * store comes back through the hook as new props.
 */
import { useLingui } from '@lingui/react';
import { View } from 'react-native';

import { Button } from '@/components/ui/button';
import { Typography } from '@/components/ui/typography';

import { isSafeToInstall } from './apk-download';
import type { Release } from './check-update';
import { type DownloadPhase, useDownloadStore } from './download-store';
import { isInstallerAvailable, openUpdateTarget } from './install';

/** From this many failures on, the browser is offered as well. */
const FAILURES_BEFORE_BROWSER = 2;

/**
 * The hook returns these same fields, so a sheet can spread its result into the area and replace a
 * single handler, such as `onPrimary`, to do something extra first.
 */
type UpdateAreaProps = {
  phase: DownloadPhase;
  progress: number;
  errorCount: number;
  onPrimary: () => void;
  onInstall: () => void;
  onBrowserFallback: () => void;
};

/** The download of a version, as its sheet shows it and acts on it. */
export function useAndroidInAppUpdate(latest: Release): UpdateAreaProps & { inApp: boolean } {
  const { phase, progress, errorCount, readyVersion, start, install } = useDownloadStore();
  const inApp = isInstallerAvailable() && isSafeToInstall(latest);
  // Both sheets share one download, which may have brought another version.
  const isStale = phase === 'ready' && readyVersion !== latest.versionName;
  const onBrowserFallback = () => void openUpdateTarget(latest);
  // When the file cannot be installed from within the app, the main button opens the browser. The
  // store is then not touched, so the phase does not change.
  const onPrimary = inApp ? () => void start(latest) : onBrowserFallback;
  // If the store holds 1.1.0 and the sheet is about 1.2.0, the phase reads "idle" and both
  // handlers lead to fetching 1.2.0. Without this the button would install the older file. The
  // store accepts that start because "ready" does not count as busy.
  return {
    inApp,
    phase: isStale ? 'idle' : phase,
    progress,
    errorCount,
    onPrimary,
    onInstall: isStale ? onPrimary : () => void install(),
    onBrowserFallback,
  };
}

export function AndroidUpdateArea({
  phase,
  progress,
  errorCount,
  onPrimary,
  onInstall,
  onBrowserFallback,
}: UpdateAreaProps) {
  const { _ } = useLingui();
  // Each phase has its own case and there is no default, so a phase added to `DownloadPhase` needs
  // one here as well.
  switch (phase) {
    case 'downloading':
    case 'verifying':
    case 'installing': {
      // A progress of 0.456 shows as 46. Checking and installing report no share of their own, so
      // the bar stays full and the percentage below it is left out.
      const pct = phase === 'downloading' ? Math.round(progress * 100) : 100;
      return (
        <View className="min-h-14 justify-center gap-2">
          <DownloadProgressBar pct={pct} />
          {phase === 'downloading' && (
            <Typography className="text-center text-sm text-muted-foreground tabular-nums">
              {_('8eIrhB' /* {pct}% */, { pct })}
            </Typography>
          )}
        </View>
      );
    }
    case 'ready':
      return (
        <Button className="rounded-full" onPress={onInstall}>
          {_('SMsdCp' /* Install */)}
        </Button>
      );
    // After one failure there is only the retry; from the second on, the browser button joins it.
    // The count falls back to 0 with a finished download or a reset.
    case 'error':
      return (
        <View className="gap-2">
          <Typography aria-live="polite" className="text-center text-sm text-muted-foreground">
            {_('dwnF4l' /* The download didn't finish. Check your connection. */)}
          </Typography>
          <Button className="rounded-full" onPress={onPrimary}>
            {_('YvXpzm' /* Try again */)}
          </Button>
          {errorCount >= FAILURES_BEFORE_BROWSER && (
            <Button variant="ghost" onPress={onBrowserFallback}>
              {_('0ds1e9' /* Download in browser */)}
            </Button>
          )}
        </View>
      );
    case 'idle':
      return (
        <Button className="rounded-full" onPress={onPrimary}>
          {_('vxzZi9' /* Update now */)}
        </Button>
      );
  }
}

export function DownloadProgressBar({ pct }: { pct: number }) {
  // Keeps the width and the value told to screen readers within the stated range: 104 becomes 100
  // and -5 becomes 0.
  const shown = Math.min(Math.max(pct, 0), 100);
  return (
    <View
      accessible
      role="progressbar"
      aria-valuenow={shown}
      aria-valuemin={0}
      aria-valuemax={100}
      testID="download-progress-bar"
      className="h-1.5 w-full overflow-hidden rounded-full bg-primary/20"
    >
      <View className="h-full rounded-full bg-primary" style={{ width: `${shown}%` }} />
    </View>
  );
}
