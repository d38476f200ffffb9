import { once } from 'node:events';
import { createServer, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';

import { waitFor } from '@testing-library/react-native';

import { entries, UNREADABLE } from '../../tests/support/native-secure-store';
import { runBackend } from '../../tests/support/unit-backend';

const CACHE_KEY = 'parvelo_session_data';
const UNREACHABLE = 'http://127.0.0.1:9';

const backend = runBackend();
let app: ReturnType<typeof startApp>;

/** A new process of the app: nothing but the encrypted store remains of the last one. */
function startApp(origin = backend.origin) {
  jest.resetModules();
  process.env.EXPO_PUBLIC_SITE_ORIGIN = origin;
  const session = jest.requireActual<typeof import('./session')>('./session');
  session.hydrateSessionFromCache();
  return {
    ...session,
    ...jest.requireActual<typeof import('./auth-client')>('./auth-client'),
    ...jest.requireActual<typeof import('@/lib/request-policy')>('@/lib/request-policy'),
    ...jest.requireActual<typeof import('@tanstack/react-query')>('@tanstack/react-query'),
  };
}

async function signIn() {
  await app.authClient.signIn.pnvs({ accessToken: 'sim:13800138000' });
  return app.onSignedIn();
}

beforeEach(() => {
  entries.clear();
  app = startApp();
});

test('a session is sent by hand, survives a restart and ends with the sign-out', async () => {
  const session = await signIn();
  expect(session?.user).toMatchObject({ username: 'linxi', phoneNumberVerified: true });
  expect((await app.requestHeaders()).Cookie).toMatch(/^better-auth\.session_token=/);

  app = startApp();
  expect(app.getViewerId()).toBe(session?.user.id);
  expect((await app.authClient.getSession()).data?.user.name).toBe('林溪');

  await app.signOut();
  expect(app.getViewerId()).toBeNull();
  expect((await app.requestHeaders()).Cookie).toBeUndefined();
  app = startApp();
  expect(app.getViewerId()).toBeUndefined();
  await app.refreshSession();
  expect(app.getViewerId()).toBeNull();
});

test('entries that the system can no longer decrypt do not keep anybody from signing in', async () => {
  for (const key of [CACHE_KEY, 'parvelo_cookie']) entries.set(key, UNREADABLE);
  app = startApp();
  expect((await app.requestHeaders()).Cookie).toBeUndefined();
  const session = await signIn();
  expect(session?.user.username).toBe('linxi');
  app = startApp();
  expect(app.getViewerId()).toBe(session?.user.id);
});

test('only the word of the server ends a session', async () => {
  const session = await signIn();
  await backend.failNext('GET /auth/get-session', 503);
  await app.refreshSession();
  expect(app.getViewerId()).toBe(session?.user.id);

  await backend.reset();
  await app.refreshSession();
  expect(app.getViewerId()).toBeNull();
});

test('offline, the copy on the device counts; online, an unreachable server is a failure', async () => {
  const session = await signIn();
  app = startApp(UNREACHABLE);
  await expect(app.getSessionCached()).rejects.toThrow();
  app.onlineManager.setOnline(false);
  expect((await app.getSessionCached())?.user).toEqual(session?.user);

  await app.refreshSession();
  expect(app.getViewerId()).toBe(session?.user.id);
});

test('a guest whose first read failed is unknown, and not signed out', async () => {
  await backend.failNext('GET /auth/get-session', 503);
  await app.refreshSession();
  expect(app.getViewerId()).toBeUndefined();
  await app.refreshSession();
  expect(app.getViewerId()).toBeNull();
});

test('a guest stays a guest while the server is asked again', async () => {
  await app.refreshSession();
  expect(app.getViewerId()).toBeNull();
  const answer = await backend.holdNext('GET /auth/get-session');
  const refresh = app.refreshSession();
  await new Promise((resolve) => setTimeout(resolve));
  expect(app.getViewerId()).toBeNull();
  await answer();
  await refresh;
});

test('a new session is read again until it is there', async () => {
  await backend.failNext('GET /auth/get-session', { status: 503, times: 2 });
  expect((await signIn())?.user.username).toBe('linxi');
});

test('what one account began ends with the next sign-in, also before that is read', async () => {
  await signIn();
  const isSameViewer = app.trackViewer();
  const answer = await backend.holdNext('GET /auth/get-session');
  const next = app.onSignedIn();
  expect(isSameViewer()).toBe(false);
  await app.signOut();
  await answer();
  await next;
  expect(app.getViewerId()).toBeNull();
});

test('a new session that cannot be read back does not leave the former user there', async () => {
  await signIn();
  await backend.failNext('GET /auth/get-session', { status: 503, times: 9 });
  await app.authClient.signIn.wechatApp({ code: 'wechat:akin' });
  expect(await app.onSignedIn()).toBeNull();
  expect(app.getViewerId()).toBeUndefined();
});

async function startAppWith(answerCall: (answer: ServerResponse) => void) {
  const server = createServer((_request, answer) => answerCall(answer)).listen(0, '127.0.0.1');
  await once(server, 'listening');
  app = startApp(`http://127.0.0.1:${(server.address() as AddressInfo).port}`);
  return () => {
    server.closeAllConnections();
    server.close();
  };
}

// While an answer is on its way, Node can clear away what would break it off, and then waits for ever.
jest.retryTimes(3);
afterEach(() => void jest.restoreAllMocks());

test.each([
  ['does not answer', () => {}],
  ['stops in the middle of its answer', (answer: ServerResponse) => void answer.write('{')],
])(
  'a server that %s counts as unreachable after 20 seconds',
  async (_case, answerCall) => {
    const stop = await startAppWith(answerCall);
    // Time limits run 200 times faster.
    const { timeout } = AbortSignal;
    const clock = jest.spyOn(AbortSignal, 'timeout');
    clock.mockImplementation((time) => timeout.call(AbortSignal, time / 200));
    await expect(app.authClient.getSession()).rejects.toThrow();
    expect(clock).toHaveBeenCalledWith(20_000);
    stop();
  },
  10_000,
);

test("an answer without a user is nobody's session", async () => {
  const stop = await startAppWith((answer) => {
    answer.setHeader('Content-Type', 'application/json').end('{}');
  });
  await app.refreshSession();
  expect(app.getViewerId()).toBeNull();
  expect(await app.getSessionCached()).toBeNull();
  stop();
});

test.each([
  ['whose text got lost', ''],
  ['that is a page', '<html>Welcome aboard</html>'],
  ['about something else', '{"success":true,"data":{}}'],
])('an answer %s signs nobody out', async (_case, text) => {
  const session = await signIn();
  const stop = await startAppWith((answer) => {
    answer.setHeader('Content-Type', 'application/json').end(text);
  });
  await app.refreshSession();
  expect(app.getViewerId()).toBe(session?.user.id);
  stop();
});

/** As the server sees it: what the app shows can come from the device. */
const whoIsAtServer = async () => (await app.authClient.getSession()).data?.user.id;

test('after a sign-out that the server refuses, the session is as good as before', async () => {
  const session = await signIn();
  await backend.failNext('POST /auth/sign-out', 500);
  await expect(app.signOut()).rejects.toMatchObject({ status: 500 });
  expect(app.getViewerId()).toBe(session?.user.id);
  app = startApp();
  expect(app.getViewerId()).toBe(session?.user.id);
  expect(await whoIsAtServer()).toBe(session?.user.id);
});

test('a sign-out without a network changes nothing', async () => {
  const session = await signIn();
  app = startApp(UNREACHABLE);
  await expect(app.signOut()).rejects.toThrow();
  expect(app.getViewerId()).toBe(session?.user.id);
  app = startApp();
  expect(await whoIsAtServer()).toBe(session?.user.id);
});

test('a sign-out whose answer is lost has succeeded', async () => {
  await signIn();
  await backend.loseNextAnswer('POST /auth/sign-out');
  await app.signOut();
  expect(app.getViewerId()).toBeNull();
  expect((await app.requestHeaders()).Cookie).toBeUndefined();
});

test('a sign-out that a restart interrupts ends as the server decides', async () => {
  const session = await signIn();
  const answer = await backend.holdNext('POST /auth/sign-out');
  const signOut = app.signOut();
  await waitFor(async () => expect(await backend.calls('POST /auth/sign-out')).toHaveLength(1));
  app = startApp();
  expect(await whoIsAtServer()).toBe(session?.user.id);
  await answer();
  await signOut;
  await app.refreshSession();
  expect(app.getViewerId()).toBeNull();
});

test('what the server refuses during a sign-out does not open sign-in', async () => {
  const open = jest.fn();
  app.setSignInOpener(open);
  await signIn();
  const answer = await backend.holdNext('POST /auth/sign-out');
  const signOut = app.signOut();
  app.recoverSession();
  await answer();
  await signOut;
  expect(open).not.toHaveBeenCalled();
  app.recoverSession();
  expect(open).toHaveBeenCalledTimes(1);
});

test('a late answer to a sign-out leaves the next person signed in', async () => {
  await signIn();
  const answer = await backend.holdNext('POST /auth/sign-out');
  const signOut = Promise.all([app.signOut(), app.signOut()]);
  await app.authClient.signIn.wechatApp({ code: 'wechat:akin' });
  const next = await app.onSignedIn();
  expect(next?.user.username).toBe('akin');
  await answer();
  await signOut;
  expect(app.getViewerId()).toBe(next?.user.id);
  expect(await whoIsAtServer()).toBe(next?.user.id);
  expect(await backend.calls('POST /auth/sign-out')).toHaveLength(1);

  await app.signOut();
  expect(app.getViewerId()).toBeNull();
});

test('a change of the user is kept for the next start', async () => {
  const session = await signIn();
  await app.updateCachedSessionUser({ image: 'https://pictures.test/new.webp' });
  app = startApp(UNREACHABLE);
  app.onlineManager.setOnline(false);
  const { user } = (await app.getSessionCached()) ?? {};
  expect(user).toEqual({ ...session?.user, image: 'https://pictures.test/new.webp' });
});

const entry = (changes: object) =>
  JSON.stringify({
    session: { id: 's', expiresAt: new Date(Date.now() + 3_600_000).toISOString() },
    user: { id: 'moss' },
    ...changes,
  });

test.each([
  ['valid', 'moss', entry({})],
  ['of a guest', undefined, 'null'],
  ['emptied by a sign-out', undefined, '{}'],
  ['without a user', undefined, entry({ user: null })],
  ['expired', undefined, entry({ session: { id: 's', expiresAt: '2020-01-01T00:00:00Z' } })],
  ['without a readable end', undefined, entry({ session: { id: 's', expiresAt: 'soon' } })],
  ['damaged', undefined, '{"session":'],
])('a stored session that is %s shows %s at the start', (_case, userId, text) => {
  entries.set(CACHE_KEY, text);
  app = startApp();
  expect(app.getViewerId()).toBe(userId);
});
