import { renderHook } from '@testing-library/react-native';

import { settleWithin, useOneRun } from './one-run';

test('two presses in one go run the action once, and a failed run frees it again', async () => {
  const action = jest.fn().mockRejectedValueOnce(new Error('refused')).mockResolvedValue(null);
  const { result } = await renderHook(() => useOneRun(action));
  const [first, second] = [result.current('first'), result.current('second')];
  await expect(first).rejects.toThrow('refused');
  await second;
  await result.current('third');
  expect(action.mock.calls).toEqual([['first'], ['third']]);
});

test.each([
  ['ends', () => Promise.resolve()],
  ['fails', () => Promise.reject(new Error())],
  ['never ends', () => new Promise(() => {})],
])('the wait is over when the promise %s', async (_case, start) => {
  await expect(settleWithin(20, start())).resolves.toBeUndefined();
});
