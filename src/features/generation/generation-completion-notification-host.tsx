import { useState } from 'react';

import { GenerationNoticeBanner } from './generation-notice-banner';
import { useGenerationSessionStore } from './generation-session-store';

/**
 * Tells the user on any screen that a generation runs or is done. The banner is loaded only when
 * there is a generation to follow, which most starts of the app do without.
 */
export function GenerationCompletionNotificationHost() {
  const isFollowing = useGenerationSessionStore(({ taskIds }) => taskIds.length > 0);
  // Stays true: the last notice still shows after its generation has ended.
  const [hasFollowed, setHasFollowed] = useState(isFollowing);
  if (isFollowing && !hasFollowed) setHasFollowed(true);
  return hasFollowed && <GenerationNoticeBanner />;
}
