/** Will clear what one user's after-sales requests left behind for the next; there are none yet. */
export function AfterSalesSessionBoundary() {
  return null;
}
