import { ok, type Call } from '../../backend/core/answers';
import type { Feature } from '../../backend/core/feature';
import { startStandIn } from '../../tests/support/unit-stand-in';
import { cacheFolder, deleteFile, writeFile } from '../platform/files';
import { apiClient } from './api-client';
import { NoAnswerError } from './api-errors';
import { setClientDeviceMetadataEnabled } from './client-metadata';
import { executeIdempotentRequest } from './idempotent-request';
import { setCookieReader } from './request-policy';

const palettes: Feature = ({ api, once }) => {
  // One list for the whole run. POST stores the raw request text, so the JSON body 'sea' lands
  // here as "sea" with its quotation marks.
  const names: string[] = [];
  const text = (body: string) => () => new Response(body);
  api.get('/palettes', () => ok(names));
  api.post('/palettes', (call) => once(call, async () => ok(names.push(await call.req.text()))));
  api.post('/palettes/photo', () => ok({ assetId: 'a1' }));
  api.delete('/palettes/:id', () => ok());
  api.on(['GET', 'POST'], '/empty', text(''));
  api.get('/page', text('<html>'));
  api.get('/elsewhere', (call: Call) => call.redirect('/api/palettes'));
};

let standIn: Awaited<ReturnType<typeof startStandIn>>;
let log: jest.SpyInstance;

beforeAll(async () => {
  standIn = await startStandIn({ palettes });
});
beforeEach(() => {
  // Keeps expected failures out of the test output and lets the tests count and read what the
  // client logs as errors.
  log = jest.spyOn(console, 'error').mockReturnValue();
});
afterEach(() => log.mockRestore());
afterAll(() => standIn.stop());

const lastCall = () => standIn.log.calls.at(-1);

test('a call carries the session, what it was given, and nothing about the device yet', async () => {
  setCookieReader(async () => 'session=ada');
  const options = { params: { q: 'a & b' }, headers: { Accept: 'text/plain' }, body: { id: 1 } };
  await expect(apiClient.delete('/palettes/7', options)).resolves.toEqual({
    success: true,
    data: null,
  });
  // `URLSearchParams` writes a space as + and & as %26, so the ampersand in the value does not
  // begin a second parameter.
  expect(lastCall()).toMatchObject({
    path: '/api/palettes/7?q=a+%26+b',
    body: { id: 1 },
    headers: {
      accept: 'text/plain',
      'cache-control': 'no-store',
      'content-type': 'application/json',
      cookie: 'session=ada',
      'user-agent': expect.stringMatching(/^Parvelo\/\S+$/),
    },
  });
  setClientDeviceMetadataEnabled(true);
  setCookieReader(async () => '');
  // A body of 0 is falsy, so the client sends none; `fetch` would refuse a GET that has one. The
  // empty cookie must leave the header out altogether.
  await apiClient.get('/palettes', { body: 0 });
  expect(lastCall()).toMatchObject({ path: '/api/palettes', body: null });
  expect(lastCall()?.headers).not.toHaveProperty('cookie');
  expect(lastCall()?.headers['user-agent']).toMatch(/^Parvelo\/\S+ \(.+; .+\)$/);
});

test('a refusal is told once in the log, without what was sent', async () => {
  // 1.2 seconds are rounded up to 2, so that a caller who waits that long does not return too
  // early.
  standIn.switches.arm('POST /palettes', { status: 429, headers: { 'Retry-After': '1.2' } });
  const call = apiClient.post('/palettes', { body: { secret: 'moss' } });
  await expect(call).rejects.toMatchObject({
    name: 'ApiError',
    status: 429,
    body: expect.stringContaining('RATE_LIMITED'),
    retryAfterSeconds: 2,
  });
  expect(log).toHaveBeenCalledTimes(1);
  expect(log.mock.calls[0][0]).toMatch(/NETWORK +POST \/palettes failed .*RATE_LIMITED/);
  expect(log.mock.calls[0][0]).not.toContain('moss');
});

// The first two answer with status 200 and a text that `JSON.parse` rejects. The third redirects
// to a route with valid JSON, so the call would succeed if the redirect were followed. None has a
// status that the client logs as a refusal.
test.each(['/empty', '/page', '/elsewhere'])(
  'an answer that cannot be used fails: %s',
  async (path) => {
    const call = apiClient.get(path);
    await expect(call).rejects.toMatchObject({
      name: expect.stringMatching(/SyntaxError|TypeError/),
    });
    expect(log).not.toHaveBeenCalled();
  },
);

test('a call ends when its time is up or its caller gives up', async () => {
  // Two calls are held: the first must end by its own limit of 20 ms, the second, which has no
  // limit, by the abort alone.
  const held = standIn.switches.arm('GET /palettes', { hold: true, times: 2 });
  await expect(apiClient.get('/palettes', { timeoutMs: 20 })).rejects.toThrow(NoAnswerError);
  const controller = new AbortController();
  const call = apiClient.get('/palettes', { signal: controller.signal, timeoutMs: null });
  setTimeout(() => controller.abort(), 20);
  await expect(call).rejects.toThrow();
  standIn.switches.release(held);
  // The route answers again, so this call can fail only because its signal was aborted before it
  // began.
  await expect(apiClient.get('/palettes', { signal: controller.signal })).rejects.toThrow();
});

test('while moderation is unavailable, the same call waits on the device', async () => {
  const code = 'CONTENT_MODERATION_UNAVAILABLE';
  const pause = { status: 503, code, headers: { 'Retry-After': '30' } };
  standIn.switches.arm('GET /palettes', pause);
  await expect(apiClient.get('/palettes')).rejects.toMatchObject({ retryAfterSeconds: 30 });
  const sent = standIn.log.calls.length;
  // The gate's key is method and path without the query, so page 2 is held back by the refusal of
  // the plain call. The unchanged number of calls proves that nothing reached the server.
  const again = apiClient.get('/palettes', { params: { page: '2' } });
  await expect(again).rejects.toMatchObject({ name: 'ApiError', status: 503 });
  expect(standIn.log.calls).toHaveLength(sent);
  // Another method has another key and still gets through.
  await apiClient.post('/palettes');
  // The argument is worked out while the spy still passes calls on, so it is the real time plus 30
  // s. The refusal came earlier, so its wait of 30 s is over, and the gate drops the entry.
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 30_000);
  await expect(apiClient.get('/palettes')).resolves.toMatchObject({ success: true });
  clock.mockRestore();
});

test('a write whose answer is lost is sent again with the same key and exists once', async () => {
  const save = () =>
    executeIdempotentRequest('palette', { name: 'sea' }, (key) =>
      apiClient.post('/palettes', { body: 'sea', headers: { 'Idempotency-Key': key } }),
    );
  // The server stores the palette, but the caller sees a failure and cannot know that. The second
  // `save` must therefore repeat the key, not make a new one.
  standIn.switches.arm('POST /palettes', { loseAnswer: true });
  await expect(save()).rejects.toThrow();
  await save();
  const { data } = (await apiClient.get('/palettes')) as { data: string[] };
  // Other tests post to the same list, so only entries of this name are counted.
  expect(data.filter((name) => name === '"sea"')).toHaveLength(1);
  // Calls without a key are dropped first; the one value left in the set shows that both attempts
  // shared it.
  const keys = standIn.log.calls.map(({ idempotencyKey }) => idempotencyKey).filter(Boolean);
  expect(new Set(keys).size).toBe(1);
});

describe('an upload', () => {
  // The name is percent-encoded, as in a file URI; the server must receive it decoded, as "my
  // cat.png".
  const photo = `${cacheFolder}uploads/my%20cat.png`;
  beforeEach(() => writeFile(photo, 'meow'));

  test('sends its fields and then the file under its own name', async () => {
    const answer = apiClient.upload('/palettes/photo', photo, 'photo', { mode: 'cut' });
    await expect(answer).resolves.toMatchObject({ data: { assetId: 'a1' } });
    const bytes = Buffer.from('meow').toString('base64');
    expect(lastCall()).toMatchObject({
      body: { mode: 'cut' },
      files: [{ field: 'photo', name: 'my cat.png', type: 'image/png', bytes }],
    });
  });

  test('is there under its id afterwards', async () => {
    const [cookie] = await standIn.auth.signInAs(standIn.people.named('linxi'));
    // Cuts the attributes off the Set-Cookie text and keeps the name=value pair, which is what a
    // Cookie header holds.
    setCookieReader(async () => cookie?.split(';')[0]);
    // This answer has no envelope: `assetId` stands at the top level, not under `data` as in the
    // test above.
    const { assetId } = (await apiClient.upload('/upload', photo)) as { assetId: string };
    expect(assetId).toMatch(/\.png$/);
    expect(await (await fetch(`${standIn.origin}/uploads/${assetId}`)).text()).toBe('meow');
  });

  test.each([
    ['the file is gone', () => deleteFile(photo), {}],
    ['its time is up', () => standIn.switches.arm('POST /palettes/photo', { delay: 90 }), 20],
  ])('says so when %s', async (_case, spoil, timeoutMs) => {
    spoil();
    // The {} of the first case becomes NaN and then undefined, which means no limit. The second
    // case gives 20 ms against an answer delayed by 90 ms.
    const options = { timeoutMs: Number(timeoutMs) || undefined };
    const call = apiClient.upload('/palettes/photo', photo, undefined, undefined, options);
    await expect(call).rejects.toThrow(/^网络请求失败: /);
    expect(log.mock.calls[0][0]).toContain('POST /palettes/photo (upload) network error');
  });

  test('passes a refusal on, and an answer that is not JSON too', async () => {
    standIn.switches.arm('POST /palettes/photo', { status: 413 });
    const refused = apiClient.upload('/palettes/photo', photo);
    await expect(refused).rejects.toMatchObject({ name: 'ApiError', status: 413 });
    // The refusal above was logged, so the count starts again. The empty answer has status 200 and
    // fails in `JSON.parse`, outside the step that rewords network errors, so the SyntaxError
    // arrives as it is.
    log.mockClear();
    await expect(apiClient.upload('/empty', photo)).rejects.toMatchObject({ name: 'SyntaxError' });
    expect(log).not.toHaveBeenCalled();
  });
});
