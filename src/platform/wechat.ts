import { nativeSdk, type SdkEvents } from './native-sdk';

export type WeChatScene = 'session' | 'timeline';

export type WeChatPayRequest = {
  partnerId: string;
  prepayId: string;
  nonceStr: string;
  timeStamp: number;
  sign: string;
  package: string;
  extraData: string;
};

export type MiniProgramCard = {
  id: string;
  type: 'release';
  path: string;
  scene: WeChatScene;
  webpageUrl: string;
  title: string;
  thumbBase64OrImageUri?: string;
};

type Events = {
  onAuthResult: { errorCode: number; code?: string; state?: string };
  onPayResult: { errorCode: number; errorMessage?: string };
  /** WeChat opened the app; `extInfo` is what the page or card there passes along. */
  onLaunchFromWeChat: { extInfo?: string };
};

export type WeChatSdk = SdkEvents<Events> & {
  registerApp(appId: string, universalLink: string): Promise<boolean>;
  isWXAppInstalled(): Promise<boolean>;
  openWXApp(): Promise<void>;
  openWeChatCustomerServiceChat(corpId: string, url: string): Promise<boolean>;
  /** Resolves to whether WeChat took the request; its answer comes as `onAuthResult`. */
  requestAuth(request: { scope: string; state: string }): Promise<boolean>;
  /** Resolves to whether WeChat took the request; its answer comes as `onPayResult`. */
  pay(request: WeChatPayRequest): Promise<boolean>;
  shareImage(image: { base64OrImageUri: string; scene: WeChatScene }): Promise<void>;
  shareMiniProgram(card: MiniProgramCard): Promise<void>;
};

/** The WeChat Open SDK, for everything that the app does with WeChat. */
export const wechat = nativeSdk<WeChatSdk>('WeChatOpenSdk');
