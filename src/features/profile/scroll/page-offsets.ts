/**
 * Where a page has to stand when it appears. Below a header that is only partly gone it begins right
 * under it; once the header is gone, a page that was scrolled further keeps its place.
 */
export function resolveCollapsiblePageOffset(
  headerOffset: number,
  ownOffset: number,
  collapseDistance: number,
): number {
  const target = Math.max(0, headerOffset);
  const collapsed = Math.max(0, collapseDistance);
  return target < collapsed ? target : Math.max(0, ownOffset, collapsed);
}

/** With this height even a short page can scroll the header away. */
export const getCollapsibleScrollableContentMinHeight = (
  viewportHeight: number,
  collapseDistance: number,
): number => Math.ceil(Math.max(0, viewportHeight) + Math.max(0, collapseDistance));

/** The page that comes into sight while a finger moves from the active one, or -1. */
export function revealedPage(progress: number, activePage: number, pageCount: number): number {
  'worklet';
  const position = Math.floor(progress);
  if (progress === position) return -1;
  const page = position < activePage ? position : position + 1;
  return page >= 0 && page < pageCount && page !== activePage ? page : -1;
}
