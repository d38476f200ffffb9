/*
 * Plays one-click sign-in for a browser. Device settings say whether there is a SIM card and which
 * number it has, and a page outside the app asks for consent. The user's choice there becomes the
 * result of the sign-in, and only consent brings a token, made from the full number.
 */
import { deviceSetting, recordDeviceCall } from './browser-console';
import { visitOutsideApp } from './outside-app';

const SUCCESS = { resultCode: '600000' };
const NO_SIM_CARD = { resultCode: '600007' };
const CANCELLED = { resultCode: '700000' };
const OTHER_METHOD = { resultCode: '700001' };

type Sdk = typeof import('./phone-auth').phoneAuth;
type CallsOfTheApp =
  'initSdk' | 'checkEnvAvailable' | 'accelerateLoginPage' | 'oneClickLogin' | 'dismissLoginPage';

export const phoneAuth: Pick<Sdk, CallsOfTheApp> = {
  initSdk: async () => {
    recordDeviceCall('phone-auth.initSdk');
    return SUCCESS;
  },
  checkEnvAvailable: async () =>
    deviceSetting('phone-auth.simCard', true) ? SUCCESS : NO_SIM_CARD,
  accelerateLoginPage: async () => SUCCESS,
  oneClickLogin: () => {
    const phone = deviceSetting('phone-auth.phone', '13800138000');
    // Shows the first three and last four digits: 13800138000 becomes 138****8000.
    const number = `${phone.slice(0, 3)}****${phone.slice(-4)}`;
    return visitOutsideApp({
      app: 'Phone number',
      text: `Sign in to Parvelo with this number?\n${number}\n\nBy signing in, you accept its terms and privacy policy.`,
      answers: {
        'Agree and Sign In': { ...SUCCESS, token: `sim:${phone}` },
        'Other methods': OTHER_METHOD,
        Cancel: CANCELLED,
      },
    });
  },
  dismissLoginPage: async () => {},
};
