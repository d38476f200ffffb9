import { requireOptionalNativeModule } from 'expo';

/** Texts or colours for the pages of the check, by the SDK's own names. */
export type KycPageConfig = Record<
  'guideConfig' | 'faceConfig' | 'docConfig',
  Record<string, string>
>;

export type KycVerifyOptions = {
  ui?: KycPageConfig;
  text?: KycPageConfig;
  /** Asks for the film of the face, which then lies on the phone. */
  returnVideo?: boolean;
};

export type KycVerifyResult = {
  /** One of `KycResultCode`, or another. */
  code: number;
  reason?: string;
  subCode?: string;
  subMsg?: string;
  videoFilePath?: string;
};

export type KycSdk = {
  install(flag: boolean): void;
  /** What the server needs to know of this device before it opens a check. */
  getMetaInfo(): string | Promise<string>;
  /** Shows the pages of the check above the app, and ends when they have closed. */
  verify(certifyId: string, options: KycVerifyOptions | null): Promise<KycVerifyResult>;
  setCustomUIConfig(config: KycPageConfig): void;
  setCustomTxtConfig(config: KycPageConfig): void;
};

const nativeModule = requireOptionalNativeModule<KycSdk>('AliyunKyc');

/** Unlike the calls of other SDKs, some of these answer at once, so without it all of them throw. */
function sdk(): KycSdk {
  if (!nativeModule) throw new Error('Aliyun KYC is unavailable in the iOS simulator build');
  return nativeModule;
}

/** The check of somebody's identity card and face. */
export const kyc = {
  install: (flag = false) => sdk().install(flag),
  getMetaInfo: () => sdk().getMetaInfo(),
  verify: (certifyId: string, options?: KycVerifyOptions) =>
    sdk().verify(certifyId, options ?? null),
  setCustomUIConfig: (config: KycPageConfig) => sdk().setCustomUIConfig(config),
  setCustomTxtConfig: (config: KycPageConfig) => sdk().setCustomTxtConfig(config),
};
