import { useQuery } from '@tanstack/react-query';
import { act, renderHook } from '@testing-library/react-native';

import { ApiError } from '@/lib/api-errors';
import { queryClient } from '@/lib/query-client';

import { DataProviders } from '../../tests/support/data-providers';
import { useUntilAnswered } from './until-answered';

/** In steps, because what is drawn in one begins to wait in the next. */
async function pass(seconds: number) {
  for (let step = 0; step < seconds; step += 1) {
    await act(() => jest.advanceTimersByTimeAsync(1000));
  }
}

beforeEach(() => {
  jest.useFakeTimers();
  jest.spyOn(console, 'error').mockReturnValue();
});
afterEach(() => {
  queryClient.clear();
  jest.useRealTimers();
  jest.restoreAllMocks();
});

test.each([
  ['a failing server is asked until it answers', 502, 'answer'],
  ['a refusal is not asked for again', 404, undefined],
])('%s', async (_case, status, data) => {
  const queryFn = jest.fn().mockResolvedValue('answer');
  queryFn.mockRejectedValueOnce(new ApiError(status, '<html>')).mockRejectedValueOnce(new Error());
  const useRead = () =>
    useUntilAnswered(useQuery({ queryKey: ['skeleton'], queryFn, retry: false }));
  const { result } = await renderHook(useRead, { wrapper: DataProviders });
  await pass(20);
  expect(result.current.data).toBe(data);
  expect(queryFn).toHaveBeenCalledTimes(data ? 3 : 1);
});
