import { z } from 'zod';

import { ok, readBody, signedIn } from '../core/answers';
import type { Feature } from '../core/feature';
import { Refusal } from '../core/refusal';
import { createGallery } from '../gallery/store';
import { createShop } from '../product/shop';

const report = z.object({
  targetType: z.string(),
  targetId: z.string().min(1),
  ownerId: z.string().optional(),
  reasonCode: z.string().min(1),
  note: z.string().max(200).optional(),
  clientId: z.string().min(1),
});

const MOST_IN_A_DAY = 20;
const ONE_DAY_MS = 86_400_000;

/** Takes reports. Nobody here reads them, so nothing comes of them. */
export const moderationReports: Feature = ({ api, people, shared }) => {
  const shop = shared(createShop);
  const gallery = shared(createGallery);
  const times = new Map<string, Map<string, number>>();

  const owners: Record<string, ((id: string) => string | undefined) | undefined> = {
    product: (id) => shop.all().find((product) => product.id === id)?.ownerId,
    shop: (id) => people.byId(id)?.id,
    user: (id) => people.byId(id)?.id,
    gallery_post: (id) => gallery.posts.get(id)?.authorId,
    gallery_work: (id) => gallery.works.get(id)?.authorId,
  };

  api.post('/moderation/reports', async (call) => {
    const { id } = signedIn(call);
    const { targetType, targetId, clientId } = await readBody(call, report);
    const mine = times.get(id) ?? times.set(id, new Map()).get(id)!;
    // One that was sent again after a lost answer counts once.
    if (mine.has(clientId)) return ok({});
    const findOwner = owners[targetType];
    // The call also names an owner, which could be anybody.
    const ownerId = findOwner?.(targetId);
    if (!findOwner || ownerId === id) throw new Refusal('INVALID_TARGET', { status: 400 });
    if (!ownerId) throw new Refusal('NOT_FOUND');
    const today = [...mine.values()].filter((time) => time > Date.now() - ONE_DAY_MS);
    if (today.length >= MOST_IN_A_DAY) throw new Refusal('RATE_LIMITED');
    mine.set(clientId, Date.now());
    return ok({});
  });
};
