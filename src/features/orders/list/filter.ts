import { twoDigits } from '@/lib/dates';

import type { OrderQueryFilters } from '../api';
import { MIN_YEAR } from '../statuses';

/** What the filter panel shows as chosen. A preset and dates of one's own exclude each other. */
export type OrderListFilter = {
  time: string | null;
  category: string | null;
  startDate: string | null;
  endDate: string | null;
};
export const NO_FILTER: OrderListFilter = {
  time: null,
  category: null,
  startDate: null,
  endDate: null,
};

export const isFiltered = (filter: OrderListFilter): boolean =>
  Object.values(filter).some((value) => value !== null);

const MONTHS = new Map([
  ['1month', 1],
  ['3months', 3],
  ['6months', 6],
]);

type TimePreset = { key: string; label: string; values?: Record<string, string> };

const THIS_YEAR = new Date().getFullYear();
const years = Array.from({ length: THIS_YEAR - MIN_YEAR + 1 }, (_year, index) => THIS_YEAR - index);

export const TIME_PRESETS: TimePreset[] = [
  { key: '1month', label: 'WWiJ26' /* Past month */ },
  { key: '3months', label: 'lSlqHU' /* Past 3 months */ },
  { key: '6months', label: 'IKv1Dp' /* Past 6 months */ },
  { key: 'this_year', label: 'sZsWWH' /* This year */ },
  ...years.map((year) => ({
    key: `year_${year}`,
    label: 'DKN0DJ' /* {y} */,
    values: { y: String(year) },
  })),
  { key: 'older', label: 'kuOMKt' /* Earlier */ },
];

/** Bounds of time in the phone's own time zone; the last millisecond still belongs to them. */
type Range = { from?: Date; to?: Date };

const startOfYear = (year: number) => new Date(year, 0, 1);
const justBefore = (date: Date) => new Date(date.getTime() - 1);

function rangeOfPreset(key: string, now: Date): Range {
  const months = MONTHS.get(key);
  if (months !== undefined) {
    const from = new Date(now);
    from.setMonth(now.getMonth() - months);
    return { from, to: now };
  }
  if (key === 'this_year') return { from: startOfYear(now.getFullYear()), to: now };
  if (key === 'older') return { from: new Date(0), to: startOfYear(MIN_YEAR) };
  const year = Number(/^year_(\d{4})$/.exec(key)?.[1]);
  return year ? { from: startOfYear(year), to: justBefore(startOfYear(year + 1)) } : {};
}

function rangeOfDates({ startDate, endDate }: OrderListFilter): Range {
  // Texts of dates sort like the dates.
  const isTurned = startDate !== null && endDate !== null && startDate > endDate;
  const [first, last] = isTurned ? [endDate, startDate] : [startDate, endDate];
  const day = (text: string, offset = 0) => {
    const date = parseDate(text);
    return new Date(date.year, date.month - 1, date.day + offset);
  };
  return {
    ...(first !== null && { from: day(first) }),
    ...(last !== null && { to: justBefore(day(last, 1)) }),
  };
}

/** What the server is asked for. Ranges "to now" end at the moment in which the filter is applied. */
export function toQueryFilters(
  filter: OrderListFilter,
  now = new Date(),
): OrderQueryFilters | undefined {
  const { from, to } = filter.time ? rangeOfPreset(filter.time, now) : rangeOfDates(filter);
  const filters: OrderQueryFilters = {
    ...(from && { startTime: String(from.getTime()) }),
    ...(to && { endTime: String(to.getTime()) }),
    ...(filter.category !== null && { category: filter.category }),
  };
  return Object.keys(filters).length > 0 ? filters : undefined;
}

export type CalendarDate = { year: number; month: number; day: number };

/** Today for a text that is no date. */
export function parseDate(text: string | null, today = new Date()): CalendarDate {
  const [year, month, day] = (text ?? '').split('-').map(Number);
  if (year && month && day) return { year, month, day };
  return { year: today.getFullYear(), month: today.getMonth() + 1, day: today.getDate() };
}

export const formatDateText = ({ year, month, day }: CalendarDate): string =>
  `${year}-${twoDigits(month)}-${twoDigits(day)}`;

export const daysInMonth = (year: number, month: number): number =>
  new Date(year, month, 0).getDate();
