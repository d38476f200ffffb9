import type { RouterDestination } from '@/navigation/app-links';
import { dropCovered } from '@/navigation/drop-covered';
import { openLink } from '@/navigation/open-link';

/**
 * Opens a screen that is open at most once for each set of parameters. A covered one leaves the
 * stack, because the router's own way of moving it up can leave the tabs dead to touch on Android.
 */
export function openSingle(destination: RouterDestination): void {
  dropCovered(destination);
  openLink(destination);
}
