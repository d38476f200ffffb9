import { QueryClientProvider } from '@tanstack/react-query';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import type { ReactNode } from 'react';

import { ApiError } from '@/lib/api-errors';
import { getLogger } from '@/lib/logger';
import { queryClient } from '@/lib/query-client';

import { useWrite } from './write';

const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
);

test('a failed write is logged once, in its own words and with what it was for', async () => {
  const log = jest.spyOn(console, 'error').mockReturnValue();
  const useCancel = () =>
    useWrite({
      failureLog: 'Cancel order failed',
      logDetails: (orderId: string) => ({ orderId }),
      logTo: getLogger('ORDERS').error,
      send: () => Promise.reject(new ApiError(409, 'too late')),
    });
  const { result } = await renderHook(useCancel, { wrapper });
  await act(async () => result.current.mutate('a7'));
  await waitFor(() => expect(result.current.isError).toBe(true));
  expect(log.mock.calls).toEqual([
    [expect.stringMatching(/ORDERS +Cancel order failed .*"orderId":"a7".*"status":409/)],
  ]);
  log.mockRestore();
  queryClient.clear();
});
