import { formatDate, readDate } from '@/lib/dates';
import { i18n } from '@/lib/i18n/i18n';

const DAY_MS = 86_400_000;

/** The age of a publication in whole days, and from a month on its date. */
export function formatPublicationDay(publishedAt: unknown, now = Date.now()): string {
  const date = readDate(publishedAt);
  if (!date) return i18n._('Bm4NQa' /* Just now */);
  const days = Math.max(0, Math.floor((now - date.getTime()) / DAY_MS));
  if (days === 0) return i18n._('U5qDCu' /* Today */);
  if (days === 1) return i18n._('FEnUkN' /* Yesterday */);
  if (days < 30) return i18n._('aRsUtv' /* {days} days ago */, { days });
  return formatDate(date, {}) ?? '';
}
