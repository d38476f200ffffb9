import { nativeSdk } from './native-sdk';

/** How the payment app says that it ended; versions differ in the name of the code. */
export type AlipayResult = {
  resultStatus?: string | number;
  result_status?: string | number;
  memo?: string;
};

export type AlipaySdk = {
  registerApp(appId: string): Promise<void>;
  /** Ends with "foreground" when the user is back and the payment app has said nothing. */
  pay(request: { orderInfo: string }): Promise<AlipayResult | 'foreground'>;
};

export const alipay = nativeSdk<AlipaySdk>('AlipaySdk');
