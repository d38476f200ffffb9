import { act, renderHook } from '@testing-library/react-native';

import { useSubmissionLatch } from './submission-latch';

const open = () =>
  renderHook(({ identity }: { identity: string }) => useSubmissionLatch(identity), {
    initialProps: { identity: 'retry:a' },
  });

test('two taps send once, and after a success it stays closed', async () => {
  const { result } = await open();
  const { begin, retain } = result.current;
  await act(() => expect([begin(), begin()]).toEqual([true, false]));
  expect(result.current.phase).toBe('submitting');
  await act(() => retain());
  expect(result.current).toMatchObject({ phase: 'retained', busy: true });
  expect(result.current.begin()).toBe(false);
  await act(() => result.current.release());
  expect(result.current).toMatchObject({ phase: 'idle', busy: false });
  expect(result.current.isLocked()).toBe(false);
});

test('another subject begins open, and the end of the earlier one changes nothing', async () => {
  const { result, rerender } = await open();
  const earlier = result.current;
  await act(() => void earlier.begin());
  await rerender({ identity: 'retry:b' });
  expect(result.current.busy).toBe(false);
  await act(() => expect(result.current.begin()).toBe(true));
  await act(() => earlier.release());
  expect(earlier.begin()).toBe(false);
  expect(result.current.phase).toBe('submitting');
  await rerender({ identity: 'retry:a' });
  expect(result.current.busy).toBe(false);
});
