import { showComingSoon } from '@/components/ui/toast';

import type { CreationRequest } from './creation-session-store';

/** The one way into making something. There is nothing to make yet, and it says so. */
export function beginCreation(_request: CreationRequest): void {
  showComingSoon();
}
