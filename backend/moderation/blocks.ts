import { z } from 'zod';

import { ok, readBody, signedIn } from '../core/answers';
import type { Feature } from '../core/feature';
import { Refusal } from '../core/refusal';
import { createFollows } from '../gallery/follows';

/** Whom people have blocked, as `toolkit.shared(createBlocks)`: for each, by id, since when. */
export function createBlocks() {
  const blocks = new Map<string, Map<string, number>>();
  return (personId: string): Map<string, number> => {
    if (!blocks.has(personId)) blocks.set(personId, new Map());
    return blocks.get(personId)!;
  };
}

/** By handles: whom they have blocked. */
type Seed = Record<string, string[]>;

export const moderationBlocks: Feature<Seed> = ({ api, people, shared }) => {
  const blocksOf = shared(createBlocks);
  const follows = shared(createFollows);

  api.get('/moderation/blocks', (call) => {
    const blocks = [...blocksOf(signedIn(call).id)].reverse();
    return ok(
      blocks.map(([userId, since]) => {
        const { name, image } = people.card(userId);
        return { userId, name, avatar: image, blockedAt: new Date(since).toISOString() };
      }),
    );
  });
  api.post('/moderation/blocks', async (call) => {
    const { id } = signedIn(call);
    const { userId } = await readBody(call, z.object({ userId: z.string() }));
    if (userId === id) throw new Refusal('INVALID_TARGET', { status: 400 });
    if (!people.byId(userId)) throw new Refusal('NOT_FOUND');
    const blocks = blocksOf(id);
    if (!blocks.has(userId)) blocks.set(userId, Date.now());
    follows.of(id).delete(userId);
    follows.of(userId).delete(id);
    return ok({});
  });
  /** Also ends a block that only the phone knew of. */
  api.delete('/moderation/blocks/:userId', (call) => {
    blocksOf(signedIn(call).id).delete(call.req.param('userId'));
    return ok();
  });

  return {
    seed(state) {
      for (const [username, blocked] of Object.entries(state)) {
        for (const name of blocked) {
          blocksOf(people.named(username).id).set(people.named(name).id, Date.now());
        }
      }
    },
  };
};
