import { AppState } from 'react-native';

import { i18n } from './i18n/i18n';

/** A time from outside, or null when there is none or nobody can read it. */
export function readDate(value: unknown): Date | null {
  if (typeof value !== 'string' && typeof value !== 'number' && !(value instanceof Date)) {
    return null;
  }
  const date = new Date(value);
  return value === '' || Number.isNaN(date.getTime()) ? null : date;
}

/** A day with its year. A phone takes `dateStyle` for a list of fields, and writes it in figures. */
export const DAY = { year: 'numeric', month: 'short', day: 'numeric' } as const;
/** The same with the time of day. Simplified Chinese counts 24 hours, and writes 09:05. */
export const MOMENT = {
  ...DAY,
  get hour() {
    return i18n.locale === 'zh-Hans' ? '2-digit' : 'numeric';
  },
  minute: '2-digit',
} as const;

type Zone = Pick<Intl.DateTimeFormatOptions, 'timeZone'>;

let zone: Zone | undefined;
// The user may have travelled meanwhile.
AppState.addEventListener('change', () => {
  zone = undefined;
});

/** Some phones have a zone without a name, such as GMT+08:00, which they refuse when it is named. */
function readZone(): Zone {
  const { timeZone } = new Intl.DateTimeFormat().resolvedOptions();
  try {
    new Intl.DateTimeFormat(undefined, { timeZone });
    return { timeZone };
  } catch {
    return {};
  }
}

/** The date as text in the current language; null when it cannot be read, where formatting throws. */
export function formatDate(value: unknown, options: Intl.DateTimeFormatOptions): string | null {
  const date = readDate(value);
  // Formatters are kept, and would stay in the zone in which they were made.
  zone ??= readZone();
  return date && i18n.date(date, { ...zone, ...options });
}

/** For clocks and dates that are put together here: 9 becomes 09. */
export const twoDigits = (count: number) => String(count).padStart(2, '0');

const MINUTE_MS = 60_000;

/** How long ago a moment in milliseconds was, in whole minutes, hours, days or months. */
export function formatTimeAgo(moment: number, now = Date.now()): string {
  const minutes = Math.floor((now - moment) / MINUTE_MS);
  if (minutes < 1) return i18n._('Bm4NQa' /* Just now */);
  if (minutes < 60) return i18n._('sPci0S' /* {minutes} minutes ago */, { minutes });
  const hours = Math.floor(minutes / 60);
  if (hours < 24) return i18n._('CK5gZE' /* {hours} hours ago */, { hours });
  const days = Math.floor(hours / 24);
  if (days < 30) return i18n._('aRsUtv' /* {days} days ago */, { days });
  return i18n._('mOnAgo' /* {months} months ago */, { months: Math.floor(days / 30) });
}
