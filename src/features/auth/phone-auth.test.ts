/**
 * Checks that phone sign-in gives up with false when the SDK goes silent. The cases share one fake
 * SDK and one loaded module, and each lets the SDK get one call further, so their order matters.
 */
const answers = (resultCode: string) => async () => ({ resultCode });
const never = () => new Promise<never>(() => {});

const sdk = { initSdk: never, checkEnvAvailable: never, accelerateLoginPage: never };
Object.assign(globalThis.expo.modules, { AliyunPhoneAuth: sdk });

const { checkPhoneAuthAvailable, warmUpPhoneAuth } =
  jest.requireActual<typeof import('./phone-auth')>('./phone-auth');

beforeEach(() => {
  jest.spyOn(console, 'error').mockReturnValue();
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());

// In the order in which the SDK gets further.
test.each([
  ['starting', {}, checkPhoneAuthAvailable],
  ['looking for a SIM card', { initSdk: answers('600000') }, checkPhoneAuthAvailable],
  ['fetching the page', { checkEnvAvailable: answers('600024') }, warmUpPhoneAuth],
])('an SDK that never ends %s holds nobody up', async (_case, working, ask) => {
  // Changes the shared object in place, so answers from earlier cases remain.
  Object.assign(sdk, working);
  const answer = ask();
  // Twice the 10 seconds that one SDK call may take.
  await jest.advanceTimersByTimeAsync(20_000);
  expect(await answer).toBe(false);
});
