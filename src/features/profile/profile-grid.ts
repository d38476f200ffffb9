import { PixelRatio } from 'react-native';

import { LAYOUT_BREAKPOINTS, SCREEN_CONTENT_HORIZONTAL_INSET } from '@/components/ui/tokens';

export const GRID_GAP = 7;
export const GRID_PADDING = SCREEN_CONTENT_HORIZONTAL_INSET;
export const GRID_TOP_PADDING = SCREEN_CONTENT_HORIZONTAL_INSET;

export type GridDensity = 'standard' | 'dense';

const COLUMNS: Record<GridDensity, Record<'compact' | 'medium' | 'expanded', number>> = {
  standard: { compact: 2, medium: 3, expanded: 4 },
  dense: { compact: 3, medium: 4, expanded: 6 },
};

/** All pages of the profile change their columns at the same widths. */
export function resolveProfileGridColumnCount(
  width: number,
  density: GridDensity = 'standard',
): number {
  const columns = COLUMNS[density];
  if (width >= LAYOUT_BREAKPOINTS.expanded) return columns.expanded;
  return width >= LAYOUT_BREAKPOINTS.medium ? columns.medium : columns.compact;
}

/** The width of one cell, which need not be a whole number. */
export function resolveProfileGridItemSize(width: number, columns: number): number {
  if (columns <= 0) return 0;
  const room = Math.max(0, width - 2 * GRID_PADDING);
  return Math.max(0, room - GRID_GAP * (columns - 1)) / columns;
}

/** For cells in a wrapping row: fractions of pixels can add up until the last one has no room. */
export const inWholePixels = (length: number, pixelRatio = PixelRatio.get()): number =>
  Math.floor(length * pixelRatio) / pixelRatio;
