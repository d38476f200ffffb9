import { act, renderHook } from '@testing-library/react-native';

import { useCountdown, useSecondsUntil } from './countdown';

const HOUR = 3_600_000;

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const wait = (milliseconds: number) => act(() => jest.advanceTimersByTime(milliseconds));
const setClock = (difference: number) => jest.setSystemTime(Date.now() + difference);

test.each([
  ['goes on', () => {}, 50],
  ['does not grow when the clock is set back', () => setClock(-HOUR), 50],
  ['counts the time for which the app was hidden', () => setClock(30_000), 20],
  ['ends when the app was hidden for longer', () => setClock(HOUR), 0],
])('a countdown %s', async (_case, happen, left) => {
  const { result } = await renderHook(() => useCountdown(() => 60));
  await wait(5000);
  happen();
  await wait(5000);
  expect(result.current.seconds).toBe(left);
});

test('the seconds until a time follow a new time, and keep to it when the clock is set back', async () => {
  const { result, rerender } = await renderHook(useSecondsUntil, {
    initialProps: (Date.now() + 9500) as number | null,
  });
  expect(result.current).toBe(10);
  setClock(-HOUR);
  await wait(3000);
  expect(result.current).toBe(7);
  await rerender(Date.now() + 60_000);
  expect(result.current).toBe(60);
  await rerender(null);
  expect(result.current).toBe(0);
});
