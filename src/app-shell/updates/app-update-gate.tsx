import { useEffect, useState } from 'react';

import { useHasOpenOverlay } from '@/components/ui/open-overlays';
import { setNativeForceUpdateActive } from '@/lib/native-force-update';
import { usePrivacyConsent } from '@/lib/privacy-consent';
import { useIsIdle } from '@/lib/use-is-idle';

import { isSnoozed, type Release, snooze, useCheckUpdate } from './check-update';
import { useDownloadStore } from './download-store';
import { ForceUpdateSheet, SoftUpdateSheet } from './update-sheets';

type GateState = { mode: 'none'; latest: null } | { mode: 'force' | 'soft'; latest: Release };

export function useAppUpdateGate(): { state: GateState; dismissSoft: () => void } {
  // An offer can wait until the first screen has been drawn.
  const isIdle = useIsIdle();
  const { data } = useCheckUpdate(usePrivacyConsent() && isIdle);
  const [dismissed, setDismissed] = useState<string | null>(null);
  const latest = (data?.hasUpdate && data.latest) || null;
  const isForced = Boolean(latest && data?.forceUpdate);

  useEffect(() => {
    setNativeForceUpdateActive(isForced);
    if (isForced) return useDownloadStore.getState().reset;
  }, [isForced]);

  function dismissSoft() {
    if (!latest) return;
    snooze(latest.versionName);
    setDismissed(latest.versionName);
  }
  return { state: gateState(latest, isForced, dismissed), dismissSoft };
}

function gateState(latest: Release | null, isForced: boolean, dismissed: string | null): GateState {
  if (latest && isForced) return { mode: 'force', latest };
  const isPutOff = latest?.versionName === dismissed || (latest && isSnoozed(latest.versionName));
  return latest && !isPutOff ? { mode: 'soft', latest } : { mode: 'none', latest: null };
}

/** One overlay often leads to the next, which would then lie above the offer. */
const PAUSE_MS = 600;

/** Turns true once no overlay has been open for a moment, and stays so for as long as `isDue` does. */
function useFreeMoment(isDue: boolean): boolean {
  const isCovered = useHasOpenOverlay();
  const [hasCome, setHasCome] = useState(false);
  if (hasCome && !isDue) setHasCome(false);
  useEffect(() => {
    if (!isDue || isCovered) return;
    const timer = setTimeout(() => setHasCome(true), PAUSE_MS);
    return () => clearTimeout(timer);
  }, [isDue, isCovered]);
  return hasCome;
}

/** Offers a newer version of the app, or holds the app until it is installed. */
export function AppUpdateGate() {
  const { state, dismissSoft } = useAppUpdateGate();
  const { mode, latest } = state;
  const isOffered = useFreeMoment(mode === 'soft');
  return (
    <>
      <ForceUpdateSheet visible={mode === 'force'} latest={mode === 'force' ? latest : null} />
      <SoftUpdateSheet
        visible={isOffered}
        latest={mode === 'soft' ? latest : null}
        onClose={dismissSoft}
      />
    </>
  );
}
