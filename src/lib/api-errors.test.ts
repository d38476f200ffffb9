/*
 * Feeds the error readers with hand-made failures, from well-formed refusals to thrown texts and
 * undefined, and checks what they make of them. Three small builders make the errors: `answer` for
 * any body, `refusal` for the envelope with status 503, and `coded` for errors that never came
 * from the server. Times are passed in as numbers, so no test waits or depends on the clock.
 */
import {
  ApiError,
  apiErrorMessage,
  contentModerationErrorMessage,
  ContentModerationRetryGate,
  extractApiErrorCode,
  isApiErrorCode,
  isMissingError,
  isUnauthorizedError,
  parseRetryAfterSeconds,
  readApiFailure,
} from './api-errors';

/**
 * A text is taken as the raw body, which allows bodies that are not JSON; anything else is
 * serialised first.
 */
const answer = (body: unknown, status = 400, retryAfter: number | null = null) =>
  new ApiError(status, typeof body === 'string' ? body : JSON.stringify(body), retryAfter);
const refusal = (code: string, message?: string, retryAfter: number | null = null) =>
  answer({ success: false, error: { code, message } }, 503, retryAfter);
const coded = (fields: object) => Object.assign(new Error('Gone'), fields);

// Columns are the failure, then the expected code and message. Blank texts count as missing, so a
// message of two spaces gives null, and the caller's fallback is shown.
test.each([
  ['the envelope, trimmed', refusal(' RATE_LIMITED ', '  '), 'RATE_LIMITED', null],
  [
    'the older form',
    answer({ error: 'Too fast', code: 'RATE_LIMITED' }),
    'RATE_LIMITED',
    'Too fast',
  ],
  ['an error object without success', answer({ error: { code: 'X', message: 'y' } }), null, null],
  ['an error that is null', answer({ success: false, error: null }), null, null],
  ['a page of HTML', answer('<html>502</html>', 502), null, null],
  ['an empty body', answer(''), null, null],
  ['a body of null', answer('null'), null, null],
  ['a body of a text', answer('"error"'), null, null],
  ['a feature’s own error', coded({ code: 'NOT_FOUND' }), 'NOT_FOUND', 'Gone'],
  ['a native module’s error', coded({ code: 'ERR_NO_FILE' }), 'ERR_NO_FILE', null],
  ['an error without a code', new Error('socket hang up'), null, null],
  ['a thrown text', 'boom', null, null],
  ['nothing', undefined, null, null],
])('reads %s', (_case, error, code, message) => {
  expect(readApiFailure(error)).toMatchObject({ code, message });
  expect(apiErrorMessage(error, 'Try again')).toBe(message ?? 'Try again');
});

test('only plausible numbers count', () => {
  // 600 and 99 lie just outside the accepted range of 100 to 599, 401.5 is inside but not whole,
  // and '401' is not a number.
  for (const status of [600, 99, 401.5, '401']) {
    expect(readApiFailure({ status }).status).toBeNull();
  }
  for (const retryAfterSeconds of [-1, Infinity, NaN]) {
    expect(readApiFailure({ retryAfterSeconds }).retryAfterSeconds).toBeNull();
  }
  // 0 is a valid wait and must not turn into null.
  expect(readApiFailure(answer('', 401, 0))).toMatchObject({ status: 401, retryAfterSeconds: 0 });
});

test('a missing sign-in is told by status or code', () => {
  expect(isUnauthorizedError(answer('', 401))).toBe(true);
  // `refusal` has status 503, so here the code alone decides.
  expect(isUnauthorizedError(refusal('UNAUTHORIZED'))).toBe(true);
  expect(isUnauthorizedError(refusal('FORBIDDEN'))).toBe(false);
});

test('what does not exist is told by status or code', () => {
  expect(isMissingError(answer('', 404))).toBe(true);
  // The code matches by its ending, so a prefix such as PRODUCT_ does no harm.
  expect(isMissingError(refusal('PRODUCT_NOT_FOUND'))).toBe(true);
  expect(isMissingError(refusal('PRODUCT_DELISTED'))).toBe(false);
  expect(isMissingError(new Error())).toBe(false);
});

// `isApiErrorCode` also looks at the error's own `code` field, while `extractApiErrorCode` reads
// nothing but the body of an `ApiError`.
test('the code of a feature’s error counts everywhere but in the body reader', () => {
  const error = coded({ code: 'NOT_FOUND' });
  expect(isApiErrorCode(error, 'NOT_FOUND')).toBe(true);
  expect(extractApiErrorCode(error)).toBeNull();
});

test.each([
  ['30', 30],
  [' 0.2 ', 1],
  ['0', 0],
  ['', null],
  ['  ', null],
  [null, null],
  ['whenever', null],
  [new Date(91_000).toUTCString(), 91],
  [new Date(0).toUTCString(), 0],
])('Retry-After "%s" gives %s', (value, seconds) => {
  // With now at 500 ms, the date at 91,000 ms is 90.5 s away and gives 91, while the date at 0 has
  // passed and gives 0, not a negative wait. Blank values need their own check, because
  // `Number('')` is 0.
  expect(parseRetryAfterSeconds(value, 500)).toBe(seconds);
});

// The server's own message wins over the app's texts. A failure with another code gives null even
// if it has a message.
test.each([
  [refusal('CONTENT_MODERATION_UNAVAILABLE'), 'later'],
  [refusal('CONTENT_REJECTED'), 'no'],
  [refusal('CONTENT_REJECTED', ' A logo '), 'A logo'],
  [refusal('RATE_LIMITED', 'Too fast'), null],
])('words a refusal by moderation: %s', (error, text) => {
  const texts = { unavailable: 'later', rejected: 'no' };
  expect(contentModerationErrorMessage(error, texts)).toBe(text);
});

test('the gate holds a call until its time has come', () => {
  const gate = new ContentModerationRetryGate();
  const error = refusal('CONTENT_MODERATION_UNAVAILABLE', '', 10);
  gate.remember('POST:/a', error, 0);
  expect(gate.getActiveError('POST:/b', 0)).toBeNull();
  // The wait of 10 s ends at 10,000 ms. At 9001 ms, 999 ms are left, which round up to 1 s.
  const held = gate.getActiveError('POST:/a', 9001);
  expect(held).toMatchObject({ status: 503, body: error.body, retryAfterSeconds: 1 });
  expect(gate.getActiveError('POST:/a', 10_000)).toBeNull();
  // Time 0 lies before the end of the wait, yet nothing is held: the call at 10,000 ms has already
  // deleted the entry.
  expect(gate.getActiveError('POST:/a', 0)).toBeNull();
  gate.remember('POST:/a', error, 50_000);
  // Remembered at 50,000 ms and asked at 0, the clock has gone backwards, so the entry is dropped
  // instead of holding the call for an unknown time.
  expect(gate.getActiveError('POST:/a', 0)).toBeNull();
});

// In turn: another code, a wait of zero, and no wait named at all.
test.each([
  refusal('CONTENT_REJECTED', '', 10),
  refusal('CONTENT_MODERATION_UNAVAILABLE', '', 0),
  refusal('CONTENT_MODERATION_UNAVAILABLE'),
])('the gate holds back nothing after %s', (error) => {
  const gate = new ContentModerationRetryGate();
  gate.remember('key', error, 0);
  expect(gate.getActiveError('key', 0)).toBeNull();
});
