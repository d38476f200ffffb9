import { useEffect, useState } from 'react';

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

/** Offers a newer version of the app, or holds the app until it is installed. */
export function AppUpdateGate() {
  const { state, dismissSoft } = useAppUpdateGate();
  const { mode, latest } = state;
  return (
    <>
      <ForceUpdateSheet visible={mode === 'force'} latest={mode === 'force' ? latest : null} />
      <SoftUpdateSheet
        visible={mode === 'soft'}
        latest={mode === 'soft' ? latest : null}
        onClose={dismissSoft}
      />
    </>
  );
}
