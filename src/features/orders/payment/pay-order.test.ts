import { act, renderHook, waitFor } from '@testing-library/react-native';

import { ApiError } from '@/lib/api-client';

import { ok } from '../../../../backend/core/answers';
import { DataProviders } from '../../../../tests/support/data-providers';
import { startStandIn } from '../../../../tests/support/unit-stand-in';
import { isTransientPaymentStatusError, useCreatePayOrder } from './pay-order';

/**
 * Without a code the body is empty and the status alone decides, so a bare 503 is transient. A
 * code outweighs the status: 503 with `RATE_LIMITED` is not.
 */
const answered = (status: number, code?: string) =>
  new ApiError(status, code ? JSON.stringify({ success: false, error: { code } }) : '');

test('an answer without anything to pay with is told of, and not asked for again', async () => {
  // `payData` is optional in the schema, so this passes `checkData` and the mutation succeeds;
  // `usePayOrder` is what turns it down.
  const answer = { orderId: 'a7', paymentId: 'p1', wayCode: 'ALI_APP' };
  const { log, stop } = await startStandIn({
    payments: ({ api }) => void api.post('/orders/:id/pay', () => ok(answer)),
  });
  const { result } = await renderHook(useCreatePayOrder, { wrapper: DataProviders });
  await act(async () => result.current.mutate({ orderId: 'a7', method: 'alipay' }));
  await waitFor(() => expect(result.current.data).toEqual(answer));
  expect(log.calls).toHaveLength(1);
  stop();
});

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
