import { ApiError } from '@/lib/api-client';

import { isTransientPaymentStatusError } from './pay-order';

const answered = (status: number, code?: string) =>
  new ApiError(status, code ? JSON.stringify({ success: false, error: { code } }) : '');

// Whoever has paid waits for the answer, so a moment without network must not end the waiting.
test.each([
  ['a lost connection', new TypeError('Network request failed'), true],
  ['a busy server', answered(503), true],
  ['an error of the server itself', answered(500, 'INTERNAL_ERROR'), true],
  ['an order that does not exist', answered(404, 'NOT_FOUND'), false],
  ['another refusal, whatever its status', answered(503, 'RATE_LIMITED'), false],
  [
    'an answer that nobody can use',
    Object.assign(new Error(), { code: 'INVALID_RESPONSE' }),
    false,
  ],
])('%s', (_case, error, expected) => {
  expect(isTransientPaymentStatusError(error)).toBe(expected);
});
