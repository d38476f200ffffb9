export const TAB_INDICATOR_WIDTH = 22;
export const TAB_INDICATOR_HEIGHT = 3;
export const TAB_INDICATOR_BOTTOM_INSET = 8;
export const TAB_TRIGGER_GAP = 12;
const INDICATOR_STRETCH = 1.4;

/**
 * The middle of each tab, or nothing until all are measured. Widths alone decide: where a tab was
 * last seen is out of date as soon as an earlier label changes.
 */
export function tabCentres(widths: readonly (number | undefined)[]): number[] {
  const centres: number[] = [];
  let start = 0;
  for (const width of widths) {
    if (width === undefined) return [];
    centres.push(start + width / 2);
    start += width + TAB_TRIGGER_GAP;
  }
  return centres;
}

/** `progress` is the position in tabs. On the way from one to the next, the mark grows longer. */
export function placeTabIndicator(centres: readonly number[], progress: number, stretches = true) {
  'worklet';
  const place = Math.min(Math.max(progress, 0), centres.length - 1);
  const lower = centres[Math.floor(place)];
  const upper = centres[Math.ceil(place)];
  if (lower === undefined || upper === undefined) return { opacity: 0, x: 0, stretch: 1 };
  const centre = lower + (upper - lower) * (place % 1);
  const distance = Math.abs(place - Math.round(place));
  return {
    opacity: 1,
    x: centre - TAB_INDICATOR_WIDTH / 2,
    stretch: stretches ? 1 + (INDICATOR_STRETCH - 1) * 2 * distance : 1,
  };
}
