import { nativeSdk, type SdkEvents } from './native-sdk';

type PushResult = { code: string; errorMsg?: string };

/** As the server and the phone makers' channels deliver it; the app reads its own fields from it. */
export type PushNotification = Record<string, unknown>;

type Events = {
  onNotificationOpened: PushNotification;
  onNotificationClickedWithNoAction: PushNotification;
  onNotification: PushNotification;
  onMessage: PushNotification;
};

export type PushSdk = SdkEvents<Events> & {
  setLogLevel(level: 'error'): Promise<void>;
  initPush(appKey: string, appSecret: string): Promise<PushResult>;
  /** Registers with the push services of the phone makers. */
  initVendorChannels(): Promise<PushResult>;
  /** An empty text until the device is registered. */
  getDeviceId(): Promise<string>;
  bindAccount(userId: string): Promise<PushResult>;
  unbindAccount(): Promise<PushResult>;
  bindDeviceTag(tags: string[]): Promise<PushResult>;
  unbindDeviceTag(tags: string[]): Promise<PushResult>;
  createChannelGroup(group: { id: string; name: string; description: string }): Promise<PushResult>;
  createChannel(channel: {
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
};

/**
 * The push service through which the server reaches this device. A tap can start the app: the native
 * half keeps it until somebody listens, and then hands it over once.
 */
export const push = nativeSdk<PushSdk>('AliyunPush');
