import { SPACING_TOKENS } from '@/components/ui/tokens';

const GAP = SPACING_TOKENS.gridGap;
export const PICKER_COLUMNS = 3;

/** The height that so many rows take: whole ones, and the upper part of the next one's pictures. */
export function getImageLibraryViewportHeight(width: number, rows: number): number {
  const gapsBelow = rows % 1 || 1;
  return ((width + GAP) / PICKER_COLUMNS) * rows - gapsBelow * GAP;
}

/** In milliseconds; what is no date counts as the oldest. */
export function timeOf(date: string | number): number {
  const time = typeof date === 'number' ? date : Date.parse(date);
  return Number.isFinite(time) ? time : -Infinity;
}

/** Two lists, newest first, as one. Where times are the same, the first list goes ahead. */
export function mergeByTime<One, Other>(
  ones: One[],
  timeOfOne: (one: One) => number,
  others: Other[],
  timeOfOther: (other: Other) => number,
): (One | Other)[] {
  const dated = [
    ...ones.map((item) => ({ item, time: timeOfOne(item) })),
    ...others.map((item) => ({ item, time: timeOfOther(item) })),
  ];
  // Compared, not subtracted: two photos without a date have the time -Infinity.
  return dated
    .sort((a, b) => (a.time === b.time ? 0 : b.time > a.time ? 1 : -1))
    .map(({ item }) => item);
}
