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

/** Every call of the SDK. Those with a time limit wait for 5 seconds unless told otherwise. */
export type PhoneAuthSdk = {
  initSdk(authorisationKey: string): Promise<PhoneAuthResult>;
  checkEnvAvailable(): Promise<PhoneAuthResult>;
  /** Fetches the page and the masked number ahead, so that the page opens at once. */
  accelerateLoginPage(timeoutSeconds?: number): Promise<PhoneAuthResult>;
  setAuthPageConfig(page: PhoneAuthPageConfig): void;
  oneClickLogin(
    timeoutSeconds: number | undefined,
    page: PhoneAuthPageConfig,
  ): Promise<PhoneAuthPageResult>;
  dismissLoginPage(animated?: boolean): Promise<void>;
  hideLoginLoading(): void;
  closePrivacyAlertView(): void;
  setCheckboxChecked(isChecked: boolean): void;
  queryCheckboxChecked(): boolean;

  /** Proves that a number which somebody typed is that of the SIM card. */
  getVerifyToken(timeoutSeconds?: number): Promise<PhoneAuthResult>;
  accelerateVerify(timeoutSeconds?: number): Promise<PhoneAuthResult>;

  getVersion(): string;
  setLoggerEnabled(isEnabled: boolean): void;
  getCurrentCarrierName(): string;
  getNetworkType(): string;
  hasSIMCard(): boolean;
  isCellularEnabled(): boolean;
  isWWANOpen(): boolean;
};

/** One-click sign-in with the number of the phone's own SIM card. */
export const phoneAuth = nativeSdk<PhoneAuthSdk>('AliyunPhoneAuth');
