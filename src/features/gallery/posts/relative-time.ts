import { formatDate, readDate } from '@/lib/dates';
import { i18n } from '@/lib/i18n/i18n';

/** The age of a post or comment; from a month on its day, and nothing for an unreadable time. */
export function formatGalleryRelativeTime(time: unknown, now = Date.now()): string {
  const date = readDate(time);
  if (!date) return '';
  const minutes = Math.max(0, Math.floor((now - date.getTime()) / 60_000));
  if (minutes < 1) return i18n._('Bm4NQa' /* Just now */);
  if (minutes < 60) return i18n._('sPci0S' /* {minutes} minutes ago */, { minutes });
  const hours = Math.floor(minutes / 60);
  if (hours < 24) return i18n._('CK5gZE' /* {hours} hours ago */, { hours });
  const days = Math.floor(hours / 24);
  if (days < 30) return i18n._('aRsUtv' /* {days} days ago */, { days });
  return formatDate(date, { month: 'numeric', day: 'numeric' }) ?? '';
}
