/*
 * Checks with a mocked action that a call made during a run does nothing, and that a rejection
 * ends the run.
 */
import { renderHook } from '@testing-library/react-native';

import { useOneRun } from './one-run';

test('two presses in one go run the action once, and a failed run frees it again', async () => {
  const action = jest.fn().mockRejectedValueOnce(new Error('refused')).mockResolvedValue(null);
  const { result } = await renderHook(() => useOneRun(action));
  // Neither is awaited yet, so the second finds the first still running.
  const [first, second] = [result.current('first'), result.current('second')];
  await expect(first).rejects.toThrow('refused');
  await second;
  await result.current('third');
  expect(action.mock.calls).toEqual([['first'], ['third']]);
});
