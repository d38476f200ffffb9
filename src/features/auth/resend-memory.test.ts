import { getOtpRemainingSeconds, isOtpRecentForPhone, markOtpSent } from './resend-memory';

test('only the last number waits, for one minute', () => {
  jest.useFakeTimers({ now: 0 });
  markOtpSent('13900000000');
  markOtpSent('13800138000');
  expect(isOtpRecentForPhone('13800138000')).toBe(true);
  expect(isOtpRecentForPhone('13900000000')).toBe(false);
  const secondsAt = (time: number) => {
    jest.setSystemTime(time);
    return getOtpRemainingSeconds('13800138000');
  };
  expect([0, 1, 1000, 59_999, 60_000].map(secondsAt)).toEqual([60, 60, 59, 1, 0]);
  // A clock that is set back keeps nobody waiting again.
  expect(secondsAt(1)).toBe(0);
});
