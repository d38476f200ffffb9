import { nativeSdk } from './native-sdk';

type PushResult = { code: string; errorMsg?: string };

/** As the server and the phone makers' channels deliver it; the app reads its own fields from it. */
export type PushNotification = Record<string, unknown>;

/** The SDK keeps one listener for each event. */
type Registration = (listener: (notification: PushNotification) => void) => void;

export type PushSdk = {
  setLogLevel(level: 'error'): Promise<void>;
  initPush(appKey: string, appSecret: string): Promise<PushResult>;
  /** Registers with the push services of the phone makers. */
  initAndroidThirdPush(): Promise<PushResult>;
  /** An empty text until the device is registered. */
  getDeviceId(): Promise<string>;
  bindAccount(userId: string): Promise<PushResult>;
  unbindAccount(): Promise<PushResult>;
  bindDeviceTag(tags: string[]): Promise<PushResult>;
  unbindDeviceTag(tags: string[]): Promise<PushResult>;
  createAndroidChannelGroup(id: string, name: string, description: string): Promise<PushResult>;
  createAndroidChannel(channel: {
    id: string;
    name: string;
    desc: string;
    importance: number;
    groupId: string;
    showBadge: boolean;
    vibration: boolean;
    light: boolean;
    lightColor?: number;
  }): Promise<PushResult>;
  addNotificationOpenedCallback: Registration;
  addNotificationClickedWithNoAction: Registration;
  /** Arrived while the app is in front. */
  addNotificationCallback: Registration;
  addMessageCallback: Registration;
};

/**
 * The push service through which the server reaches this device. A tap can start the app: the native
 * half keeps it until somebody listens, and then hands it over once.
 */
export const push = nativeSdk<PushSdk>('AliyunPush');
