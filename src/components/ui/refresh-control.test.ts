/*
 * Takes useAsyncRefresh through one refresh that is asked for twice and then fails.
 */
import { act, renderHook } from '@testing-library/react-native';

import { useAsyncRefresh } from './refresh-control';

test('pulls during a refresh join it, and a failure ends it like a success', async () => {
  let fail = (_error: Error) => {};
  const onRefresh = jest.fn(() => new Promise((_resolve, reject) => (fail = reject)));
  const { result } = await renderHook(() => useAsyncRefresh(onRefresh));

  let first: Promise<void> | undefined;
  await act(async () => {
    first = result.current.refresh();
    expect(result.current.refresh()).toBe(first);
  });
  expect(result.current.refreshing).toBe(true);
  expect(onRefresh).toHaveBeenCalledTimes(1);

  // The hook calls onRefresh a microtask after refresh, so fail holds the real reject only once
  // the first act is over.
  await act(async () => fail(new Error('offline')));
  await expect(first).rejects.toThrow('offline');
  expect(result.current.refreshing).toBe(false);
});
