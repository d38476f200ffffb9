/*
 * Plays out what can happen between handing a payment to WeChat and learning its outcome. Each
 * case gives the SDK's answer to the request and a timeline of app states and results, which the
 * test feeds through captured listeners under fake timers. It then compares the outcome and checks
 * the clean-up.
 */
import { AppState, type AppStateStatus } from 'react-native';

import { wechat } from '@/platform/wechat';

import { wechatPay } from './wechat-pay';

// Jest lifts this above the imports, so the platform module already finds the fake SDK when it
// loads. The same object is returned on every call.
jest.mock('expo', () => {
  const sdk = { registerApp: async () => true, addListener: jest.fn(), pay: jest.fn() };
  return { requireOptionalNativeModule: () => sdk };
});

const REQUEST = {
  partnerId: '1',
  prepayId: 'p',
  package: 'Sign=WXPay',
  nonceStr: 'n',
  timeStamp: 1,
  sign: 's',
  extraData: '',
};
const CANCELLED = { errorCode: -2 };

/** What happens while WeChat is open, after so many milliseconds. */
type Happening = [after: number, what: AppStateStatus | typeof CANCELLED];

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

// Times count from the start of the payment. A return at 9000 allows 200 ms for a result: 9100 is
// in time, 9300 is not. Leaving at 8100 is too late for the launch limit of 8000.
test.each<[string, () => Promise<boolean>, Happening[], object]>([
  [
    'the result may come shortly after the return',
    async () => true,
    [
      [100, 'background'],
      [9000, 'active'],
      [9100, CANCELLED],
    ],
    { type: 'sdk-event', payload: CANCELLED },
  ],
  [
    'nobody waits long for it',
    async () => true,
    [
      [100, 'background'],
      [9000, 'active'],
      [9300, CANCELLED],
    ],
    { type: 'foreground' },
  ],
  [
    'WeChat does not open',
    async () => true,
    [[8100, 'background']],
    { type: 'send-failed', reason: 'launch-timeout' },
  ],
  [
    'WeChat does not take the request',
    async () => false,
    [],
    { type: 'send-failed', reason: 'not-sent' },
  ],
  [
    'the SDK refuses',
    () => Promise.reject(Object.assign(new Error('No'), { code: 'ERR_ODD' })),
    [],
    { type: 'send-failed', reason: 'rejected', description: { code: 'ERR_ODD', message: 'No' } },
  ],
])('%s', async (_case, pay, happenings, expected) => {
  const remove = jest.fn();
  let sendResult: (result: typeof CANCELLED) => void = () => {};
  let changeState: (state: AppStateStatus) => void = () => {};
  jest.mocked(wechat.pay).mockImplementation(pay);
  jest.mocked(wechat.addListener).mockImplementation((_name, listener) => {
    sendResult = listener as typeof sendResult;
    return { remove };
  });
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_name, listener) => {
    changeState = listener;
    return { remove };
  });

  const outcome = wechatPay(REQUEST);
  // Lets the awaited registration finish, so that both listeners are captured before anything
  // happens; until then sendResult and changeState do nothing.
  await jest.advanceTimersByTimeAsync(0);
  let now = 0;
  for (const [after, what] of happenings) {
    // The timeline is absolute but the clock moves by steps: from 9000 to 9100 it advances 100.
    await jest.advanceTimersByTimeAsync(after - now);
    now = after;
    if (typeof what === 'string') changeState(what);
    else sendResult(what);
  }
  // Longer than the 200 ms delay, so a pending return timer would still run out.
  await jest.advanceTimersByTimeAsync(1000);
  expect(await outcome).toMatchObject(expected);
  // Once for the result listener and once for the app state listener; a late event must not repeat
  // the clean-up.
  expect(remove).toHaveBeenCalledTimes(2);
});
