/*
 * Splits whole seconds into days, hours, minutes and seconds, and leaves out days and hours while
 * they are zero.
 */
import { twoDigits } from '@/lib/dates';
import { i18n } from '@/lib/i18n/i18n';

/** 01:05, 1:02:05, or 1d 01:01:01. */
export function formatCountdown(totalSeconds: number): string {
  const days = Math.floor(totalSeconds / 86_400);
  const hours = Math.floor((totalSeconds % 86_400) / 3600);
  const rest = [Math.floor((totalSeconds % 3600) / 60), totalSeconds % 60].map(twoDigits);
  if (days > 0) {
    // Beside days the hours are padded and stay even at zero: 86400 gives 1d 00:00:00.
    const clock = [twoDigits(hours), ...rest].join(':');
    return i18n._('8vDrDy' /* {0}d {1} */, { 0: days, 1: clock });
  }
  // Without days the hours are not padded: 3600 gives 1:00:00, and 65 has none and gives 01:05.
  return (hours > 0 ? [hours, ...rest] : rest).join(':');
}
