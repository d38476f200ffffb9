import { homeFeaturesQuery } from '@/features/topics/queries';
import { queryClient } from '@/lib/query-client';

import { bannerItemsQuery } from '@/features/app-items/queries';

/**
 * Asks for what Home shows before its screen is there to do so: the answers come while the app is
 * still being rendered, and often in time for the first picture.
 */
export function prefetchHome(): void {
  void queryClient.prefetchQuery(bannerItemsQuery());
  void queryClient.prefetchInfiniteQuery(homeFeaturesQuery());
}
