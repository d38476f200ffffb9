/*
 * Checks that a step given to `closeThen` runs at most once, and not at all if `visible` turns
 * true again before the dismissal.
 */
import { renderHook } from '@testing-library/react-native';

import { useAfterDismissAction } from './after-dismiss-action';

test.each([
  ['runs once the sheet is gone', [false], 1],
  ['is dropped when the sheet opens again on its way down', [false, true, false], 0],
])('the next step %s', async (_case, changes, runs) => {
  const step = jest.fn();
  const { result, rerender } = await renderHook(
    ({ visible }: { visible: boolean }) => useAfterDismissAction(() => {}, visible),
    { initialProps: { visible: true } },
  );
  // This only stores the step; the second `onDismissed` below shows that the first used it up.
  result.current.closeThen(step);
  for (const visible of changes) await rerender({ visible });
  result.current.onDismissed();
  result.current.onDismissed();
  expect(step).toHaveBeenCalledTimes(runs);
});
