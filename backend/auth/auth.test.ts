import { runBackend } from '../../tests/support/unit-backend';

const backend = runBackend();

const FIVE_MINUTES = 300_000;
const phoneNumber = '+8613900000000';

async function ask(path: string, body?: object, cookie = '', language = '') {
  const response = await fetch(`${backend.origin}/api/auth${path}`, {
    method: body ? 'POST' : 'GET',
    headers: {
      'Content-Type': 'application/json',
      'Accept-Language': language,
      Origin: 'parvelo://',
      Cookie: cookie,
    },
    body: body && JSON.stringify(body),
  });
  const [newCookie = ''] = response.headers.getSetCookie();
  return { status: response.status, cookie: newCookie.split(';')[0], ...(await response.json()) };
}

async function sentCode(): Promise<string> {
  await ask('/phone-number/send-otp', { phoneNumber });
  return backend.codeFor('139 0000 0000');
}

test('a code signs a new number up, with a handle of its own', async () => {
  const code = await sentCode();
  const { cookie } = await ask('/phone-number/verify', { phoneNumber, code });
  const { user } = await ask('/get-session', undefined, cookie);
  expect(user.phoneNumberVerified).toBe(true);
  expect(user.username).toMatch(/^pv\d+$/);
});

test('each new person has another name, which tells nothing about them', async () => {
  const names = [];
  for (const [path, body] of [
    ['/phone-number/verify', { phoneNumber, code: await sentCode() }],
    ['/sign-in/pnvs', { accessToken: 'sim:13900000001' }],
    ['/sign-in/pnvs', { accessToken: 'sim:13900000002' }],
    ['/sign-in/wechat-app', { code: 'wechat:stranger' }],
  ] as const) {
    const { cookie } = await ask(path, body);
    names.push((await ask('/get-session', undefined, cookie)).user.name);
  }
  expect(new Set(names).size).toBe(4);
  for (const name of names) expect(name).toMatch(/^\p{Script=Han}+$/u);
});

test('who signs up in English has an English name, also for readers of Chinese', async () => {
  for (const [path, body] of [
    ['/phone-number/verify', { phoneNumber, code: await sentCode() }],
    ['/sign-in/wechat-app', { code: 'wechat:stranger' }],
  ] as const) {
    const { cookie } = await ask(path, body, '', 'en');
    const { user } = await ask('/get-session', undefined, cookie, 'zh-Hans');
    expect(user.name).toMatch(/^[A-Z][a-z-]+ [A-Z][a-z]+$/);
  }
});

test('a wrong code, too many of them and an old code are refused in Chinese', async () => {
  const code = await sentCode();
  const wrong = code === '000000' ? '111111' : '000000';
  const tries = [];
  for (let count = 0; count < 4; count += 1) {
    tries.push(await ask('/phone-number/verify', { phoneNumber, code: wrong }));
  }
  expect(tries.map((answer) => answer.code)).toEqual([
    ...Array(3).fill('INVALID_OTP'),
    'TOO_MANY_ATTEMPTS',
  ]);
  expect(tries[0].message).toBe('验证码不对，请检查后再试');

  const old = await sentCode();
  await backend.moveClock(FIVE_MINUTES + 1000);
  expect((await ask('/phone-number/verify', { phoneNumber, code: old })).code).toBe('OTP_EXPIRED');
});

test('binding a number needs a session, and a refused try leaves the code valid', async () => {
  const code = await sentCode();
  const binding = { phoneNumber, code, updatePhoneNumber: true };
  expect(await ask('/phone-number/verify', binding)).toMatchObject({
    status: 401,
    code: 'UNAUTHORIZED',
  });
  const cookie = await backend.sessionCookie('akin');
  expect((await ask('/phone-number/verify', binding, cookie)).user.phoneNumber).toBe(phoneNumber);
});

test.each([
  ['/sign-in/phone-number', { phoneNumber: '+8613800138000', password: 'ink2wear' }, '林溪'],
  ['/sign-in/email', { email: 'linxi@parvelo.test', password: 'ink2wear' }, '林溪'],
  ['/sign-in/username', { username: 'LinXi', password: 'ink2wear' }, '林溪'],
  ['/sign-in/pnvs', { accessToken: 'sim:13800138000' }, '林溪'],
  ['/sign-in/wechat-app', { code: 'wechat:akin' }, 'Akin'],
])('%s with %p signs %s in', async (path, body, name) => {
  const { cookie } = await ask(path, body);
  expect((await ask('/get-session', undefined, cookie)).user.name).toBe(name);
});

test.each([
  ['/sign-in/phone-number', { phoneNumber: '+8613800138000', password: 'wrong-one' }, /密码不对/],
  ['/sign-in/email', { email: '1234', password: 'ink2wear' }, /邮箱地址不对/],
  ['/sign-in/email', { email: 1 }, /内容不完整/],
  ['/sign-in/pnvs', { accessToken: 'forged' }, /本机号码/],
  ['/sign-in/wechat-app', { code: 'forged' }, /授权已失效/],
])('%s with %p is refused', async (path, body, message) => {
  expect(await ask(path, body)).toMatchObject({
    cookie: '',
    message: expect.stringMatching(message),
  });
});

test('the app learns whether somebody has a password', async () => {
  const hasPassword = async (username: string) =>
    (await ask('/set-password', undefined, await backend.sessionCookie(username))).hasPassword;
  expect([await hasPassword('linxi'), await hasPassword('shuyao')]).toEqual([true, false]);
});

test('a call with a session from a foreign page is refused', async () => {
  const response = await fetch(`${backend.origin}/api/auth/sign-out`, {
    method: 'POST',
    headers: { Origin: 'https://elsewhere.test', Cookie: await backend.sessionCookie('linxi') },
  });
  expect(response.status).toBe(403);
});
