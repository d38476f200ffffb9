import { runBackend } from '../../../tests/support/unit-backend';

const LEGACY_URL = 'https://chat.test/legacy';

const backend = runBackend();
let openCustomerService: typeof import('./customer-service').openCustomerService;
const openChat = jest.fn(async (_corpId: string, _url: string) => true);
const openedUrls = () => openChat.mock.calls.map(([, url]) => url);

beforeAll(async () => {
  process.env.EXPO_PUBLIC_API_ORIGIN = backend.origin;
  process.env.EXPO_PUBLIC_WECHAT_LEGACY_SERVICE_URL = LEGACY_URL;
  Object.assign(globalThis.expo.modules, {
    WeChatOpenSdk: {
      registerApp: async () => true,
      isWXAppInstalled: async () => true,
      openWeChatCustomerServiceChat: openChat,
    },
  });
  const { setCookieReader } = jest.requireActual('@/lib/request-policy');
  setCookieReader(() => backend.sessionCookie('linxi'));
  jest.requireActual('@/lib/i18n/i18n').initI18n();
  await jest.requireActual('@/features/wechat/wechat-app').initWeChat();
  ({ openCustomerService } = jest.requireActual('./customer-service'));
});
beforeEach(() => openChat.mockClear());

test('two quick taps open one chat, with the desk for the order', async () => {
  await Promise.all([1, 2].map(() => openCustomerService({ source: 'order', orderId: '7' })));
  expect(openedUrls()).toEqual([expect.stringMatching(/order-7$/)]);
});

test.each([
  ['the backend is down, the legacy chat opens', { status: 503 }, [LEGACY_URL]],
  ['the answer is lost, the legacy chat opens', { loseAnswer: true }, [LEGACY_URL]],
  ['there were too many requests, no chat opens', { status: 429 }, []],
  ['nobody is signed in, no chat opens', { status: 401 }, []],
])('when %s', async (_case, failure, expected) => {
  await backend.failNext('GET /app/customer-service/link', failure);
  await openCustomerService({ source: 'other' });
  expect(openedUrls()).toEqual(expected);
});
