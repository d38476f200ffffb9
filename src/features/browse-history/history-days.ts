import { readDate, twoDigits } from '@/lib/dates';

import type { BrowseHistoryEntry } from './schema';

export type HistoryRow =
  | { kind: 'day'; key: string; date: string; count: number }
  | { kind: 'entries'; key: string; items: BrowseHistoryEntry[] };

/** The calendar day of a moment where the phone is; empty when nobody can read it. */
export function toDateKey(moment: unknown): string {
  const date = readDate(moment);
  if (!date) return '';
  return [date.getFullYear(), twoDigits(date.getMonth() + 1), twoDigits(date.getDate())].join('-');
}

/** By the calendar: a day is not always 24 hours long. */
export function dayOf(moment: string, now = new Date()): 'today' | 'yesterday' | 'earlier' {
  const yesterday = new Date(now.getFullYear(), now.getMonth(), now.getDate() - 1);
  const key = toDateKey(moment);
  if (key === toDateKey(now)) return 'today';
  return key === toDateKey(yesterday) ? 'yesterday' : 'earlier';
}

/** Each day with its entries under it, in rows of as many as the grid has columns. */
export function toHistoryRows(
  entries: readonly BrowseHistoryEntry[],
  columns: number,
): HistoryRow[] {
  const days = new Map<string, BrowseHistoryEntry[]>();
  for (const entry of entries) {
    const key = toDateKey(entry.lastViewedAt);
    days.set(key, [...(days.get(key) ?? []), entry]);
  }
  return [...days].flatMap(([day, items]): HistoryRow[] => {
    const rows = Array.from({ length: Math.ceil(items.length / columns) }, (_row, index) =>
      items.slice(index * columns, (index + 1) * columns),
    );
    return [
      { kind: 'day', key: `day-${day}`, date: items[0]?.lastViewedAt ?? '', count: items.length },
      ...rows.map((row) => ({
        kind: 'entries' as const,
        key: row.map(({ id }) => id).join('-'),
        items: row,
      })),
    ];
  });
}
