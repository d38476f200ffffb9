import { useLingui } from '@lingui/react';

import { useSecondsUntil } from '@/lib/countdown';
import { readDate, twoDigits } from '@/lib/dates';

const PAY_WINDOW_MS = 1_800_000;

/**
 * How long an order can still be paid, such as "04:09", or null once that is over. It is only shown:
 * the server decides, because phones have the wrong time now and then.
 */
export function usePayCountdown(orderCreateTime: string, enabled: boolean): string | null {
  const createdAt = enabled ? readDate(orderCreateTime)?.getTime() : undefined;
  const seconds = useSecondsUntil(createdAt === undefined ? null : createdAt + PAY_WINDOW_MS);
  if (seconds === 0) return null;
  return `${twoDigits(Math.floor(seconds / 60))}:${twoDigits(seconds % 60)}`;
}

/** The words of a pay button. A component of its own, so that each second renders nothing else. */
export function PayLabel({ orderCreateTime }: { orderCreateTime: string }) {
  const { _ } = useLingui();
  const countdown = usePayCountdown(orderCreateTime, true);
  return countdown ? _('ydScy3' /* Pay {countdown} */, { countdown }) : _('AH4lcy' /* Pay Now */);
}
