import { ok, signedIn } from '../core/answers';
import type { Feature } from '../core/feature';

/** Ends a block, also one that only the phone knew of. */
export const moderationBlocks: Feature = ({ api }) => {
  api.delete('/moderation/blocks/:userId', (call) => {
    signedIn(call);
    return ok();
  });
};
