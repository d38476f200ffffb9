import { DeviceEventEmitter, NativeModules } from 'react-native';

import { i18n, initI18n } from '@/lib/i18n/i18n';

const requestAuth = jest.fn();

/** As a plain module of React Native: its events come by the emitter that all of these share. */
NativeModules.WeChatOpenSdk = Object.create({
  isWXAppInstalled: async () => true,
  requestAuth,
  addListener() {},
  removeListeners() {},
});

const { checkWeChatAvailable, performWeChatLogin } =
  jest.requireActual<typeof import('./wechat-login')>('./wechat-login');

beforeAll(() => initI18n());
beforeEach(() => {
  jest.spyOn(console, 'error').mockReturnValue();
  jest.spyOn(console, 'warn').mockReturnValue();
  // The server takes any code that WeChat has given.
  jest.spyOn(globalThis, 'fetch').mockImplementation(async () => Response.json({ success: true }));
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());

const says = (answer: object) => async () => {
  setTimeout(() => DeviceEventEmitter.emit('onAuthResult', answer), 100);
  return true;
};

test.each([
  ['declines', says({ errorCode: -4 }), () => i18n._('ivduL0' /* WeChat sign-in wasn't allowed */)],
  [
    'answers another request',
    says({ errorCode: 0, code: 'of-somebody-else', state: 'another' }),
    () => i18n._('EuOy22' /* WeChat authorization failed. Please try again. */),
  ],
  [
    'never says anything',
    () => new Promise(() => {}),
    () => i18n._('nEBWng' /* WeChat didn't answer. Please try again. */),
  ],
])('whoever signs in hears when WeChat %s', async (_case, answer, message) => {
  expect(await checkWeChatAvailable()).toBe(true);
  requestAuth.mockImplementation(answer);
  const result = performWeChatLogin();
  await jest.advanceTimersByTimeAsync(60_000);
  expect(await result).toEqual({ type: 'error', message: message() });
});
