/*
 * Plays out calls that are lost, refused, overlapping or repeated, and compares the keys they
 * send. Most tests go through keyFor, which makes one failing call and returns its key; two equal
 * keys mean that the attempt stayed open in between. The calls share one scope and so one stored
 * record, which is removed before each test. The last cases check the serialised form that decides
 * whether two identities are equal.
 */
import { ApiError } from './api-errors';
import {
  executeIdempotentRequest,
  readAttempt,
  shouldRetainAfterError,
  stableSerialize,
} from './idempotent-request';
import { storage } from './storage';

/**
 * Has to match what storageKey builds for the scope "order", or the clean-up and the damaged
 * records would miss the real one.
 */
const STORED = 'commerce.idempotency.order';
/**
 * An error with neither code nor status leaves the outcome open, so the call stays counted in
 * openCalls.
 */
const lost = () => Promise.reject(new Error('connection lost'));

/** The key that a call for this identity sends, when the outcome stays open. */
async function keyFor(
  identity: unknown,
  options?: { maxAgeMs?: number | null },
  fail: () => Promise<unknown> = lost,
) {
  let sent = '';
  const request = (key: string) => {
    sent = key;
    return fail();
  };
  await expect(executeIdempotentRequest('order', identity, request, options)).rejects.toThrow();
  return sent;
}

beforeEach(() => storage.remove(STORED));
afterEach(() => jest.useRealTimers());

test('a repeat sends the same key until the write is settled', async () => {
  const key = await keyFor({ sku: 'a', count: 1, note: undefined });
  expect(key).toMatch(/^[\da-f]{8}-[\da-f]{4}-4/);
  expect(readAttempt('order')).toMatchObject({ key, identity: { sku: 'a', count: 1 } });
  const repeat = jest.fn(async () => 'order 7');
  // Other field order and no undefined field, yet both serialise to {"count":1,"sku":"a"}, so the
  // attempt is taken up again.
  const identity = { count: 1, sku: 'a' };
  await expect(executeIdempotentRequest('order', identity, repeat)).resolves.toBe('order 7');
  expect(repeat).toHaveBeenCalledWith(key);
  expect(readAttempt('order')).toBeNull();
  expect(await keyFor(identity)).not.toBe(key);
});

test('another request gets another key, and the old one leaves it in place', async () => {
  let finishFirst = (_result: string) => {};
  const first = executeIdempotentRequest(
    'order',
    1,
    () => new Promise((resolve) => (finishFirst = resolve)),
  );
  // Identity 2 differs from the stored 1, so this call overwrites the record. When the first call
  // ends, it finds a key that is not its own and changes nothing.
  const second = await keyFor(2);
  finishFirst('done');
  await first;
  expect(readAttempt('order')?.key).toBe(second);
});

// 408 and the 5xx leave open whether the server acted. 401, 425 and 429 say that it did not, but
// the same request may still pass later.
test.each([
  [401, true],
  [408, true],
  [425, true],
  [429, true],
  [500, true],
  [503, true],
  [400, false],
  [403, false],
  [409, false],
])('after a %s the key is kept: %s', (status, kept) => {
  expect(shouldRetainAfterError(new ApiError(status, ''))).toBe(kept);
});

const refused = (code: string) => JSON.stringify({ success: false, error: { code } });

// These codes are looked at before the status: a bare 409 gives the key up, while a 409 with
// IDEMPOTENCY_IN_PROGRESS keeps it.
test.each([
  [
    'the server still works on its first call',
    new ApiError(409, refused('IDEMPOTENCY_IN_PROGRESS')),
  ],
  ['nobody can read the answer', Object.assign(new Error(), { code: 'INVALID_RESPONSE' })],
  ['the phone could not read the session', Object.assign(new Error(), { code: 'ERR_SECURESTORE' })],
])('the key stays when %s', (_case, error) => {
  expect(shouldRetainAfterError(error)).toBe(true);
});

test.each([403, 404, 422])(
  'a repeat that gets a %s tells nothing about the call whose answer was lost',
  async (status) => {
    const refused = () => Promise.reject(new ApiError(status, ''));
    const key = await keyFor('x', {}, refused);
    // The refusal took openCalls from 1 to 0 and the record went. This lost call starts a new one
    // and leaves it at 1; each refused repeat below goes from 1 to 2 and back, so the key survives
    // any number of them.
    const next = await keyFor('x');
    expect(next).not.toBe(key);
    await keyFor('x', {}, refused);
    await keyFor('x', {}, refused);
    expect(await keyFor('x')).toBe(next);
  },
);

test('a key that the server knows from something else is given up, also after a lost answer', async () => {
  const key = await keyFor('x');
  const isReused = () => Promise.reject(new ApiError(409, refused('IDEMPOTENCY_KEY_REUSED')));
  // One lost call is still counted here, but this code drops the record without looking at
  // openCalls.
  expect(await keyFor('x', {}, isReused)).toBe(key);
  expect(await keyFor('x')).not.toBe(key);
});

test('a key that the server was too busy for ends with the next refusal', async () => {
  const fail = (status: number) => () => Promise.reject(new ApiError(status, ''));
  // The 429 closes the call, and the record stays with openCalls at 0. The 422 then counts up to 1
  // and down to 0 again, and with nothing else open the key goes.
  const key = await keyFor('x', {}, fail(429));
  expect(await keyFor('x', {}, fail(422))).toBe(key);
  expect(await keyFor('x')).not.toBe(key);
});

test('a call that is refused leaves the key to the one that still runs', async () => {
  let lose = () => {};
  // The key is stored before the first await, so the next call already finds this one open and
  // shares its key.
  const running = keyFor('x', {}, () => new Promise((_, fail) => (lose = () => fail(new Error()))));
  const key = await keyFor('x', {}, () => Promise.reject(new ApiError(422, '')));
  lose();
  await running;
  expect(await keyFor('x')).toBe(key);
});

test('a refusal inside a successful answer settles the attempt', () => {
  // A code outside the open outcomes and no status: the server has answered, and the answer was
  // no.
  const refusal = Object.assign(new Error('none left'), { code: 'INSUFFICIENT_CREDITS' });
  expect(shouldRetainAfterError(refusal)).toBe(false);
});

test('an open attempt lasts 24 hours, or as long as its caller says', async () => {
  jest.useFakeTimers({ now: 0 });
  const key = await keyFor('x');
  // Exactly the limit still counts as young enough; one millisecond more does not. The repeat did
  // not renew createdAt, which is still 0.
  jest.setSystemTime(86_400_000);
  expect(await keyFor('x')).toBe(key);
  jest.setSystemTime(86_400_001);
  // Has to come before the call with the default limit, because reading a record that is too old
  // also drops it.
  expect(await keyFor('x', { maxAgeMs: null })).toBe(key);
  const next = await keyFor('x');
  expect(next).not.toBe(key);
  // The clock is corrected by a moment, and then by days.
  jest.setSystemTime(86_390_000);
  // The record is now 10,001 ms in the future, and its distance from the clock is what counts.
  // Back at 0 the distance is 86,400,001 ms, just over a day.
  expect(await keyFor('x')).toBe(next);
  jest.setSystemTime(0);
  expect(await keyFor('x')).not.toBe(next);
});

test.each([
  '{half',
  'null',
  '{"identity":"\\"x\\"","key":"k","createdAt":"now","openCalls":1}',
  '{"identity":"{half","key":"k","createdAt":1e13,"openCalls":1}',
])('a damaged record is replaced: %s', async (text) => {
  storage.set(STORED, text);
  // Without an age limit, only the damage can be the reason for null. In the last record the outer
  // JSON is valid and the identity inside it is not.
  expect(readAttempt('order', { maxAgeMs: null })).toBeNull();
  expect(await keyFor('x')).toHaveLength(36);
});

test('a disk that fails afterwards does not fail a write that was done', async () => {
  const remove = jest.spyOn(storage, 'remove').mockImplementation(() => {
    throw new Error('disk full');
  });
  await expect(executeIdempotentRequest('order', 1, async () => 'done')).resolves.toBe('done');
  // beforeEach calls the same method and would throw in the next test.
  remove.mockRestore();
});

test('a full phone sends all the same, and a repeat has the same key', async () => {
  jest.spyOn(console, 'warn').mockReturnValue();
  const set = jest.spyOn(storage, 'set').mockImplementation(() => {
    throw new Error('No space left');
  });
  const key = await keyFor('x');
  // Nothing could be written, so the repeat depends on the record being kept outside the storage.
  // Success has to clear that one too.
  expect(await keyFor('x')).toBe(key);
  await executeIdempotentRequest('order', 'x', async (sent) => expect(sent).toBe(key));
  expect(readAttempt('order')).toBeNull();
  set.mockRestore();
});

// An undefined field is left out, while a hole, undefined or NaN in a list becomes null so that
// later items keep their places. Names are sorted by character code, not by the phone's language:
// Z, z, é.
test.each([
  [{ b: 1, a: { d: undefined, c: null } }, '{"a":{"c":null},"b":1}'],
  [[1, , undefined, NaN, 'ü'], '[1,null,null,null,"ü"]'],
  [{ é: 1, z: 2, Z: 3 }, '{"Z":3,"z":2,"é":1}'],
  [undefined, 'null'],
])('writes %j as %s', (value, text) => {
  expect(stableSerialize(value)).toBe(text);
});
