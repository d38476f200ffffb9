import { deviceSetting, recordDeviceCall } from './browser-console';
import { visitPaymentApp } from './payment-app';

const CODES = { paid: '9000', cancelled: '6001' };

export const alipay: typeof import('./alipay').alipay = {
  registerApp: async (appId) => recordDeviceCall('alipay.registerApp', { appId }),
  pay: async ({ orderInfo }) => {
    recordDeviceCall('alipay.pay', { orderInfo });
    const payOrderId = new URLSearchParams(orderInfo).get('out_trade_no') ?? '';
    const outcome = await visitPaymentApp('Alipay', payOrderId);
    if (outcome === 'silent') return 'foreground';
    const code = outcome === 'failed' ? deviceSetting('alipay.failure', '4000') : CODES[outcome];
    return { resultStatus: code, memo: '' };
  },
};
