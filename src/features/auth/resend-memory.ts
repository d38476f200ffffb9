import { steadyNow } from '@/lib/steady-clock';

const RESEND_WINDOW_MS = 60_000;

/** Where the last code went, on whatever screen. Numbers are compared by their exact text. */
let lastSend: { phone: string; at: number } | null = null;

/** Failed requests count too, so that nobody hammers on a server in trouble. */
export function markOtpSent(phone: string): void {
  lastSend = { phone, at: steadyNow() };
}

/** A code that was accepted is used up, so whoever comes back needs a new one at once. */
export function forgetOtp(): void {
  lastSend = null;
}

export function getOtpRemainingSeconds(phone: string): number {
  if (lastSend?.phone !== phone) return 0;
  return Math.max(0, Math.ceil((lastSend.at + RESEND_WINDOW_MS - steadyNow()) / 1000));
}

export const isOtpRecentForPhone = (phone: string) => getOtpRemainingSeconds(phone) > 0;
