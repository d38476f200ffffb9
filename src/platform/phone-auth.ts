import { nativeSdk } from './native-sdk';

type PhoneAuthResult = { resultCode: string };

export type PhoneAuthPageResult = PhoneAuthResult & {
  /** Proves to our server which number the SIM card has. */
  token?: string;
  msg?: string;
  vendorName?: string;
  carrierFailedResultData?: unknown;
};

/** Colours, texts, sizes and distances of the carrier's page, by the SDK's own names. */
export type PhoneAuthPageConfig = Record<string, unknown>;

export type PhoneAuthSdk = {
  initSdk(authorisationKey: string): Promise<PhoneAuthResult>;
  checkEnvAvailable(): Promise<PhoneAuthResult>;
  /** Fetches the page and the masked number ahead, so that the page opens at once. */
  accelerateLoginPage(timeoutSeconds: number): Promise<PhoneAuthResult>;
  oneClickLogin(timeoutSeconds: number, page: PhoneAuthPageConfig): Promise<PhoneAuthPageResult>;
  dismissLoginPage(animated: boolean): Promise<void>;
};

/** One-click sign-in with the number of the phone's own SIM card. */
export const phoneAuth = nativeSdk<PhoneAuthSdk>('AliyunPhoneAuth');
