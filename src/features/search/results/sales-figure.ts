import { formatCount } from '@/lib/format-count';

/** 57, 900+ for 999, 1.2K+ for 1,234; null where nothing was sold. */
export function salesFigure(count: number): string | null {
  if (!(count > 0)) return null;
  if (count < 100) return formatCount(count);
  return `${formatCount(count < 1000 ? count - (count % 100) : count)}+`;
}
