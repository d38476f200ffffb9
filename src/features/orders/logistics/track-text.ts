import { i18n } from '@/lib/i18n/i18n';
import { readDate, twoDigits } from '@/lib/dates';

const startOfDay = (date: Date) =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate()).getTime();

const MINUTE_MS = 60_000;
const HOUR_MS = 60 * MINUTE_MS;
const DAY_MS = 24 * HOUR_MS;

/** When something happened to a parcel; a time that nobody can read stays as it came. */
export function formatLogisticsTime(time: string, now = new Date()): string {
  const date = readDate(time);
  if (!date) return time;
  const elapsed = now.getTime() - date.getTime();
  if (elapsed >= 0 && elapsed < MINUTE_MS) return i18n._('Bm4NQa' /* Just now */);
  if (elapsed >= 0 && elapsed < HOUR_MS) {
    const mins = Math.floor(elapsed / MINUTE_MS);
    return i18n._('r6AlQy' /* {mins} min ago */, { mins });
  }
  const [hh, mm] = [twoDigits(date.getHours()), twoDigits(date.getMinutes())];
  // Rounded, because a day can have 23 or 25 hours.
  const days = Math.round((startOfDay(now) - startOfDay(date)) / DAY_MS);
  if (days === 0) return i18n._('iRiXpH' /* Today {hh}:{mm} */, { hh, mm });
  if (days === 1) return i18n._('Iap_27' /* Yesterday {hh}:{mm} */, { hh, mm });
  const day = `${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())} ${hh}:${mm}`;
  return date.getFullYear() === now.getFullYear() ? day : `${date.getFullYear()}-${day}`;
}

const MOBILE = String.raw`1[3-9]\d{1,2}[\s-]?\d{4}[\s-]?\d{4}`;
const FIXED_LINE = String.raw`\d{3,4}-\d{7,8}(?:-\d+)?`;
const PHONE_NUMBER = new RegExp(`(${MOBILE}|${FIXED_LINE})`);

/** Cuts a text at its phone numbers, and gives for each of them what to dial. */
export const splitAtPhoneNumbers = (text: string): { text: string; dials?: string }[] =>
  text
    .split(PHONE_NUMBER)
    .map((part, index) =>
      index % 2 === 1 ? { text: part, dials: part.replace(/[\s-]/g, '') } : { text: part },
    )
    .filter((part) => part.text !== '');
