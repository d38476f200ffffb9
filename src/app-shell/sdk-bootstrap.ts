import { initPhoneAuthSdk } from '@/features/auth/phone-auth';
import { initAliyunPushSdk } from '@/features/notifications/push-registration';
import { initWeChat } from '@/features/wechat/wechat-app';
import { getLogger } from '@/lib/logger';
import { map } from '@/platform/map';
import { MissingSdkError } from '@/platform/native-sdk';

import { runOtaCheck } from './updates/ota-updates';

const MAP_PRIVACY_VERSION = '2026-04-13';

const logger = getLogger('NETWORK');

let isStarted = false;

/** Starts the outside SDKs once. Call it only with privacy consent on record. */
export function bootstrapSdks(): void {
  if (isStarted) return;
  isStarted = true;
  // Each handles its own failure, and none waits for another.
  void bootstrapGaodeSdk();
  void initWeChat();
  void initPhoneAuthSdk();
  void initAliyunPushSdk();
  void runOtaCheck();
}

async function bootstrapGaodeSdk(): Promise<void> {
  try {
    const { isReady, agreedPrivacyVersion } = await map.getPrivacyStatus();
    if (!isReady || agreedPrivacyVersion !== MAP_PRIVACY_VERSION) {
      await map.setPrivacyConfig({
        hasShow: true,
        hasContainsPrivacy: true,
        hasAgree: true,
        privacyVersion: MAP_PRIVACY_VERSION,
      });
    }
    await map.init({});
    logger.info('Gaode SDK initialized');
  } catch (error) {
    if (error instanceof MissingSdkError) {
      logger.error('Gaode native module unavailable; SDK bootstrap skipped');
    } else {
      logger.error('Gaode SDK bootstrap failed', error);
    }
  }
}
