import { create } from 'zustand';

import { getLogger } from '@/lib/logger';
import { storage } from '@/lib/storage';
import { settleWithin } from '@/lib/time-limit';
import { trackNewest } from '@/lib/track-newest';
import { push } from '@/platform/push';

const STORAGE_KEY = 'push.marketing-pref';
const TAG = 'pref:marketing';
/** The push service may never answer. */
const LONGEST_CALL_MS = 30_000;

const logger = getLogger('PUSH');

type MarketingPreference = {
  enabled: boolean;
  /** Rejects when the push service did not hear of it, and then the former value is back. */
  setEnabled: (enabled: boolean) => Promise<void>;
};

/** Whether this device gets news of campaigns. It belongs to the device, with or without a user. */
export const useMarketingPrefStore = create<MarketingPreference>()((set, get) => {
  const keep = (enabled: boolean) => {
    storage.set(STORAGE_KEY, String(enabled));
    set({ enabled });
  };
  const enabled = (storage.getString(STORAGE_KEY) ?? 'true') === 'true';
  /** What the push service knows, as far as it has answered. */
  let saved = enabled;
  const beginChange = trackNewest();
  return {
    enabled,
    setEnabled: async (wanted) => {
      if (wanted === get().enabled) return;
      const isNewest = beginChange();
      keep(wanted);
      try {
        await writeTag(() => wanted);
        saved = wanted;
        logger.info('Marketing tag updated', { enabled: wanted });
      } catch (error) {
        logger.error('Marketing tag update failed', error);
        // The user has decided anew since, and that call is still to come.
        if (!isNewest()) return;
        keep(saved);
        throw error;
      }
    },
  };
});

/** At each start, because an earlier call may have been lost. */
export async function syncMarketingTagToSdk(): Promise<void> {
  try {
    await writeTag(() => useMarketingPrefStore.getState().enabled);
    const { enabled } = useMarketingPrefStore.getState();
    logger.debug('Marketing tag synced to EMAS', { enabled });
  } catch (error) {
    logger.warn('Marketing tag sync failed (will retry on next init)', error);
  }
}

let lastCall: Promise<unknown> = Promise.resolve();

/** One call after the other: otherwise an early one that takes long has the last word. */
function writeTag(isWanted: () => boolean): Promise<unknown> {
  const call = lastCall.then(() =>
    isWanted() ? push.bindDeviceTag([TAG]) : push.unbindDeviceTag([TAG]),
  );
  lastCall = settleWithin(LONGEST_CALL_MS, call);
  return call;
}
