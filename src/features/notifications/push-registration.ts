import { useEffect } from 'react';
import { AppState } from 'react-native';
import { create } from 'zustand';

import { offerSettings } from '@/components/ui/ask-with-notice';
import { withPermissionNotice } from '@/components/ui/permission-notice';
import { useViewerId } from '@/data/session';
import { i18n } from '@/lib/i18n/i18n';
import { getLogger } from '@/lib/logger';
import { hasPrivacyConsent } from '@/lib/privacy-consent';
import { keepIfPossible, storage } from '@/lib/storage';
import { answerWithin, settleWithin } from '@/lib/time-limit';
import { untilSuccess } from '@/lib/until-success';
import {
  canAskForNotifications,
  getNotificationPermission,
  requestNotificationPermission,
} from '@/platform/local-notifications';
import { push, type PushNotification } from '@/platform/push';
import { PUSH_SUCCESS_CODE } from '@/platform/push-codes';
import { readPushKeys } from '@/platform/push-keys';

import { syncMarketingTagToSdk } from './preferences/marketing-preference-store';
import { handleRemoteNotificationOpened } from './notification-routes';
import { syncBinding } from './push-account';
import { ensureAndroidChannels } from './push-channels';

/** The push service may never answer. */
const LONGEST_CALL_MS = 10_000;

const logger = getLogger('PUSH');

/** Whether the push service knows this device, and as which. */
const usePushStore = create<{ deviceId: string | null }>()(() => ({ deviceId: null }));

const RESTART_KEY = 'push.restarted-at';
const LONGEST_RESTART_MS = 30_000;

/** Call it before an update starts the app's scripts anew: the SDK runs on beside them. */
export function keepPushThroughRestart(): void {
  if (isInitStarted) keepIfPossible(RESTART_KEY, Date.now());
}

// A moment that is yet to come is from before the phone's clock was set back.
const sinceRestart = Math.abs(Date.now() - (storage.getNumber(RESTART_KEY) ?? 0));
let isInitStarted = sinceRestart < LONGEST_RESTART_MS;

const registration = untilSuccess(async () => {
  let step = 'init';
  try {
    if (!isInitStarted && !(await startSdk())) return false;
    step = 'finishInitialization';
    return await finishInitialization();
  } catch (error) {
    logger.error(`Aliyun push ${step} exception`, error);
    return false;
  }
});

/** Registers this device for the server's notices. Call it as often as you like; it never rejects. */
export const initAliyunPushSdk = (): Promise<boolean> => registration.run();

/** False without keys. The SDK must not be started twice, even if it has failed. */
async function startSdk(): Promise<boolean> {
  const { appKey, appSecret } = readPushKeys();
  if (!appKey || !appSecret) {
    logger.warn('Push appKey/appSecret missing in app.json plugin config; push disabled');
    return false;
  }
  isInitStarted = true;
  await answerWithin(LONGEST_CALL_MS, push.setLogLevel('error')).catch((error: unknown) =>
    logger.warn('Aliyun push setLogLevel exception', error),
  );
  const result = await answerWithin(LONGEST_CALL_MS, push.initPush(appKey, appSecret));
  // Only logged: whether the device gets an id decides.
  if (result.code !== PUSH_SUCCESS_CODE) logger.error('Aliyun push initPush failed', result);
  return true;
}

async function finishInitialization(): Promise<boolean> {
  const deviceId = await answerWithin(LONGEST_CALL_MS, push.getDeviceId());
  if (!deviceId) return false;
  usePushStore.setState({ deviceId });
  logger.info('Aliyun push initialized', { deviceId, platform: 'android' });
  await settleWithin(LONGEST_CALL_MS, ensureAndroidChannels());
  await initVendorChannels();
  registerEventListeners();
  void syncMarketingTagToSdk();
  void ensureNotificationPermission();
  return true;
}

async function initVendorChannels(): Promise<void> {
  try {
    const result = await answerWithin(LONGEST_CALL_MS, push.initAndroidThirdPush());
    if (result.code === PUSH_SUCCESS_CODE) {
      logger.info('Android third-party push channels registered');
    } else {
      logger.warn('initAndroidThirdPush returned non-success', result);
    }
  } catch (error) {
    logger.error('initAndroidThirdPush exception', error);
  }
}

function registerEventListeners(): void {
  const openTapped = (event: string) => (payload: PushNotification) => {
    logger.info(event, payload);
    handleRemoteNotificationOpened(payload);
  };
  push.addNotificationOpenedCallback(openTapped('onNotificationOpened'));
  push.addNotificationClickedWithNoAction(openTapped('onNotificationClickedWithNoAction'));
  push.addMessageCallback((message) => logger.info('onMessage (ACCS 透传)', message));
  push.addNotificationCallback((notification) =>
    logger.debug('onNotification (前台到达)', notification),
  );
}

async function ensureNotificationPermission(): Promise<boolean> {
  let call = 'isAndroidNotificationEnabled';
  try {
    let answer = await getNotificationPermission();
    // Android reports a question that was only dismissed as refused for good. Asking again tells.
    if (!answer.granted && canAskForNotifications) {
      call = 'POST_NOTIFICATIONS';
      answer = await withPermissionNotice('notification', requestNotificationPermission);
      logger.info('POST_NOTIFICATIONS result', answer);
    }
    // Whoever has just refused is left alone. Who did so for good, long ago, is shown the settings.
    if (!answer.granted && !answer.canAskAgain) {
      await offerSettings({
        title: i18n._('Wxdv0S' /* Notifications are off */),
        message: i18n._('lNtRG5' /* Turn them on in system settings to hear about your … */),
      });
    }
    return answer.granted;
  } catch (error) {
    logger.error(`${call} exception`, error);
    return false;
  }
}

/** Keeps the notices of this device with whoever is signed in. */
export function usePushAccountSync(): void {
  const isInitialized = usePushStore(({ deviceId }) => deviceId !== null);
  // Undefined while nobody can tell who it is. That is no reason to unbind anybody.
  const viewerId = useViewerId();
  useEffect(() => {
    if (isInitialized && viewerId !== undefined) void syncBinding(viewerId);
  }, [isInitialized, viewerId]);
  useEffect(() => {
    const subscription = AppState.addEventListener('change', (state) => {
      if (state !== 'active' || !hasPrivacyConsent()) return;
      if (!isInitialized) void initAliyunPushSdk();
      else if (viewerId !== undefined) void syncBinding(viewerId);
    });
    return () => subscription.remove();
  }, [isInitialized, viewerId]);
}
