import { act, renderHook, waitFor } from '@testing-library/react-native';

import { ApiError } from '@/lib/api-errors';
import { getLogger } from '@/lib/logger';
import { queryClient } from '@/lib/query-client';

import { DataProviders } from '../../tests/support/data-providers';
import { useWrite } from './write';

test('a failed write is logged once, in its own words and with what it was for', async () => {
  const log = jest.spyOn(console, 'error').mockReturnValue();
  const useCancel = () =>
    useWrite({
      repeatable: false,
      failureLog: 'Cancel order failed',
      logDetails: (orderId: string) => ({ orderId }),
      logTo: getLogger('ORDERS').error,
      send: () => Promise.reject(new ApiError(409, 'too late')),
    });
  const { result } = await renderHook(useCancel, { wrapper: DataProviders });
  await act(async () => result.current.mutate('a7'));
  await waitFor(() => expect(result.current.isError).toBe(true));
  expect(log.mock.calls).toEqual([
    [expect.stringMatching(/ORDERS +Cancel order failed .*"orderId":"a7".*"status":409/)],
  ]);
  log.mockRestore();
  queryClient.clear();
});
