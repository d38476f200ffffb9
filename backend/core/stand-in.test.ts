import { runBackend } from '../../tests/support/unit-backend';
import { createControls } from './controls';
import { matchesRoute } from './route-pattern';

const backend = runBackend();

const checkUpdate = (body: string) =>
  fetch(`${backend.origin}/api/app/check-update`, { method: 'POST', body });

test.each([
  ['PATCH /palettes/moss', 'PATCH', '/api/palettes/moss?x=1', true],
  ['PATCH /palettes/moss', 'GET', '/api/palettes/moss', false],
  ['GET /palettes/:id', 'GET', '/api/palettes/a%2Fb', true],
  ['GET /palettes/:id', 'GET', '/api/palettes/a/b', false],
  ['GET /pictures/*', 'GET', '/pictures/a/b.webp', true],
  ['GET /feed?page=2', 'GET', '/api/feed?seed=1&page=2', true],
  ['GET /feed?page=2', 'GET', '/api/feed?page=1', false],
])('%s and %s %s: %s', (route, method, url, expected) => {
  expect(matchesRoute(route, method, url)).toBe(expected);
});

test.each(['', '{', 'null', '{"versionCode":"one"}'])('refuses the body %p', async (body) => {
  const response = await checkUpdate(body);
  expect(response.status).toBe(400);
  expect((await response.json()).error.code).toBe('INVALID_INPUT');
});

test('the next call fails as told, and the one after it does not', async () => {
  const headers = { 'Retry-After': '45' };
  await backend.failNext('POST /app/check-update', { status: 429, headers });
  const failed = await checkUpdate('{"versionCode":1}');
  expect([failed.status, failed.headers.get('Retry-After')]).toEqual([429, '45']);
  expect((await failed.json()).error.code).toBe('RATE_LIMITED');
  expect((await checkUpdate('{"versionCode":1}')).status).toBe(200);
});

test('a call can be refused inside an answer that looks successful', async () => {
  await backend.failNext('POST /app/check-update', { status: 200, code: 'CLOSED' });
  const response = await checkUpdate('{"versionCode":1}');
  expect(response.status).toBe(200);
  expect(await response.json()).toMatchObject({ success: false, error: { code: 'CLOSED' } });
});

test('a lost answer breaks off in the middle, after the call was carried out', async () => {
  await backend.loseNextAnswer('POST /auth/phone-number/send-otp');
  const response = await fetch(`${backend.origin}/api/auth/phone-number/send-otp`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: '{"phoneNumber":"+8613900000000"}',
  });
  await expect(response.text()).rejects.toThrow();
  expect(await backend.codeFor('13900000000')).toMatch(/^\d{6}$/);
});

test('a held call waits, and the log knows who gave up on it', async () => {
  const release = await backend.holdNext('POST /app/check-update');
  const closing = new AbortController();
  const body = new FormData();
  body.append('file', new Blob(['ink']), 'ink.txt');
  const address = `${backend.origin}/api/app/check-update`;
  const call = fetch(address, { method: 'POST', body, signal: closing.signal });
  const end = expect(call).rejects.toThrow();

  let entry;
  do [entry] = await backend.calls('POST /app/check-update');
  while (!entry);
  expect(entry.abandoned).toBe(false);
  closing.abort();
  await end;
  // The server learns of it a moment later.
  do [entry] = await backend.calls('POST /app/check-update');
  while (!entry?.abandoned);
  expect(entry.files).toMatchObject([{ field: 'file', name: 'ink.txt' }]);
  expect(Buffer.from(entry.files[0]?.bytes ?? '', 'base64').toString()).toBe('ink');
  await release();
});

test('other machines cannot reach the controls', async () => {
  const controls = createControls(jest.fn(), jest.fn());
  const incoming = { socket: { remoteAddress: '192.168.1.7' } };
  const response = await controls.request('/reset', { method: 'POST', body: '[]' }, { incoming });
  expect(response.status).toBe(404);
});
