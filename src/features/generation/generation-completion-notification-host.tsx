import { useState } from 'react';

import { GenerationNoticeBanner } from './generation-notice-banner';
import { useGenerationSessionStore } from './generation-session-store';

/**
 * Tells the user on any screen that a generation runs, and that its work is there. Most starts have
 * none to follow, and load nothing for it.
 */
export function GenerationCompletionNotificationHost() {
  const isFollowing = useGenerationSessionStore(({ taskIds }) => taskIds.length > 0);
  // Stays afterwards, because the last notice outlives what it speaks of.
  const [hasFollowed, setHasFollowed] = useState(isFollowing);
  if (isFollowing && !hasFollowed) setHasFollowed(true);
  return hasFollowed && <GenerationNoticeBanner />;
}
