/*
 * Runs hooks against the one shared `queryClient` to check retries, logging, offline behaviour and
 * the change of user. Most tests give a query or mutation a mocked function and count its calls,
 * or switch `onlineManager` to see what fails, waits or runs again. The cache and the online state
 * outlive a test, so both are put back after each one.
 */
import { onlineManager, useMutation, useQuery, type UseQueryResult } from '@tanstack/react-query';
import { act, renderHook, waitFor } from '@testing-library/react-native';

import { DataProviders } from '../../tests/support/data-providers';
import { ApiError, NoAnswerError } from './api-errors';
import { emptyQueryCache, queryClient, useNetwork } from './query-client';
import { queryView } from './query-view';

let log: jest.SpyInstance;
// Keeps the expected failures out of the output and lets a test count them.
beforeEach(() => {
  log = jest.spyOn(console, 'error').mockReturnValue();
});
afterEach(() => {
  log.mockRestore();
  onlineManager.setOnline(true);
  queryClient.clear();
});

test('a query that fails for good is told once, with what the server said', async () => {
  const queryFn = jest.fn().mockRejectedValue(new ApiError(500, 'down'));
  const { result } = await renderHook(() => useQuery({ queryKey: ['a'], queryFn, retryDelay: 0 }), {
    wrapper: DataProviders,
  });
  await waitFor(() => expect(result.current.isError).toBe(true));
  // `mayTryAgain` agrees at 0 and 1 failures and refuses at 2, which makes three calls. Only the
  // last failure ends the query, so the log has one entry.
  expect(queryFn).toHaveBeenCalledTimes(3);
  expect(log).toHaveBeenCalledTimes(1);
  expect(log.mock.calls[0][0]).toMatch(/QUERY +Query failed .*"status":500,"body":"down"/);
});

test('who has waited in vain for an answer is told so before the next try', async () => {
  // No `retryDelay` is needed, since this error is refused a second try at the first failure.
  const queryFn = jest.fn().mockRejectedValue(new NoAnswerError());
  const { result } = await renderHook(() => useQuery({ queryKey: ['slow'], queryFn }), {
    wrapper: DataProviders,
  });
  await waitFor(() => expect(result.current.isError).toBe(true));
  expect(queryFn).toHaveBeenCalledTimes(1);
});

test('a new user sees nothing of the last one', async () => {
  let user = 'Ada';
  let answerLate = (_name: string) => {};
  // Stays open across the change of user, so that Ada's answer can arrive after the cache was
  // emptied.
  const late = new Promise<string>((resolve) => {
    answerLate = resolve;
  });
  const { result } = await renderHook(
    () => [
      useQuery({ queryKey: ['me'], queryFn: async () => user }),
      useQuery({ queryKey: ['slow'], queryFn: () => (user === 'Ada' ? late : 'Ben') }),
    ],
    { wrapper: DataProviders },
  );
  // No hook observes this key, so `emptyQueryCache` removes it; the two observed queries are reset
  // and fetch again.
  queryClient.setQueryData(['closed screen'], 'Ada');
  await waitFor(() => expect(result.current[0]?.data).toBe('Ada'));
  user = 'Ben';
  await act(async () => {
    emptyQueryCache();
    // The reset has dropped the fetch that waited for this, so the late answer must not replace
    // Ben's.
    answerLate('Ada');
  });
  await waitFor(() => expect(result.current.map(({ data }) => data)).toEqual(['Ben', 'Ben']));
  expect(queryClient.getQueryData(['closed screen'])).toBeUndefined();
});

test('a screen that asks for nothing any more forgets what it has shown', async () => {
  queryClient.setQueryData(['own'], 'Ada');
  // A disabled query still has its observer, so it is reset rather than removed. The reset clears
  // the data and starts no fetch, which leaves undefined.
  const useOwn = () => useQuery({ queryKey: ['own'], queryFn: () => '', enabled: false });
  const { result } = await renderHook(useOwn, { wrapper: DataProviders });
  expect(result.current.data).toBe('Ada');
  await act(async () => emptyQueryCache());
  await waitFor(() => expect(result.current.data).toBeUndefined());
});

test('offline, an order fails at once and a like waits, though not for the next user', async () => {
  onlineManager.setOnline(false);
  const send = jest.fn().mockRejectedValue(new Error('no network'));
  const { result } = await renderHook(
    () => ({
      order: useMutation({ mutationFn: send }),
      like: useMutation({ mutationFn: send, networkMode: 'online' }),
      network: useNetwork(),
    }),
    { wrapper: DataProviders },
  );
  expect(result.current.network.isOnline).toBe(false);
  await act(async () => {
    result.current.order.mutate();
    result.current.like.mutate();
  });
  await waitFor(() => expect(result.current.order.isError).toBe(true));
  expect(result.current.like.isPaused).toBe(true);
  await act(async () => {
    // Removes the paused like before the network returns. Resuming then finds nothing to send, and
    // the one call of `send` is the order's.
    emptyQueryCache();
    onlineManager.setOnline(true);
    await queryClient.resumePausedMutations();
  });
  await waitFor(() => expect(result.current.network.isOnline).toBe(true));
  expect(send).toHaveBeenCalledTimes(1);
});

test('offline, a first read fails at once, what was read stays, and both are read with the network', async () => {
  onlineManager.setOnline(false);
  // So old a time makes the data stale, and the hook wants to fetch at once. Because the key has
  // data, its mode is 'online' and that fetch waits without an error.
  queryClient.setQueryData(['old'], 'old', { updatedAt: 1 });
  const queryFn = jest.fn().mockRejectedValue(new Error('no network'));
  const { result } = await renderHook(
    () => [useQuery({ queryKey: ['new'], queryFn }), useQuery({ queryKey: ['old'], queryFn })],
    { wrapper: DataProviders },
  );
  await waitFor(() => expect(result.current[0]?.isError).toBe(true));
  // The call is that of the new key, which is not tried again while offline.
  expect(queryFn).toHaveBeenCalledTimes(1);
  expect(result.current[1]).toMatchObject({ data: 'old', isError: false });
  expect(result.current.map((query) => queryView(query as UseQueryResult))).toEqual([
    'offline',
    'ready',
  ]);
  queryFn.mockResolvedValue('fresh');
  await act(async () => onlineManager.setOnline(true));
  await waitFor(() => expect(result.current.map(({ data }) => data)).toEqual(['fresh', 'fresh']));
});

// Data is looked at first: null is an answer that was loaded, so it stays ready despite the error.
// Without data, the error decides between failed and loading.
test.each([
  [{ data: null, isError: true }, 'ready'],
  [{ data: undefined, isError: true }, 'failed'],
  [{ data: undefined, isError: false }, 'loading'],
])('a query of %j is %s', (query, view) => {
  expect(queryView(query as UseQueryResult)).toBe(view);
});
