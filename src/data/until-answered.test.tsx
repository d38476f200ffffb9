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
  ['a failing server is asked until it answers', new ApiError(502, '<html>'), 3],
  ['a refusal is not asked for again', new ApiError(404, '<html>'), 1],
  ['a busy server is left alone for as long as it says', new ApiError(429, '', 17), 2],
])('%s', async (_case, failure, calls) => {
  const queryFn = jest.fn().mockResolvedValue('answer');
  queryFn.mockRejectedValueOnce(failure).mockRejectedValueOnce(new Error());
  const useRead = () =>
    useUntilAnswered(useQuery({ queryKey: ['skeleton'], queryFn, retry: false }));
  const { result } = await renderHook(useRead, { wrapper: DataProviders });
  await pass(20);
  expect(queryFn).toHaveBeenCalledTimes(calls);
  expect(result.current.data).toBe(calls === 3 ? 'answer' : undefined);
});
