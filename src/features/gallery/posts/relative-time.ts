import { formatDate, formatTimeAgo, readDate } from '@/lib/dates';

const MONTH_MS = 30 * 24 * 60 * 60_000;

/** The age of a post or comment; from a month on its day, and nothing for an unreadable time. */
export function formatGalleryRelativeTime(time: unknown, now = Date.now()): string {
  const date = readDate(time);
  if (!date) return '';
  if (now - date.getTime() < MONTH_MS) return formatTimeAgo(date.getTime(), now);
  return formatDate(date, { month: 'numeric', day: 'numeric' }) ?? '';
}
