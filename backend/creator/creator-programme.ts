/*
 * Answers the app's questions about how far a person has come as a creator: whether they are
 * verified, which popups wait for them and how their first sale stands. The progress lives in the
 * shared creators store, which moves on as products are added and orders change; the routes here
 * read it, verify a person who asks for it and mark popups as answered. Seeds write creator fields
 * into that store, while the community block and the replaced flash sale answers are kept in this
 * feature alone.
 */
import { z } from 'zod';

import { groupCodePicture } from '../art/pictures';
import { ok, readBody, signedIn } from '../core/answers';
import type { Feature } from '../core/feature';
import { Refusal } from '../core/refusal';
import { bilingual } from '../core/wording';
import { createShop, type ShopProduct } from '../product/shop';
import { type Creator, createCreators, FIRST_SALE } from './creators';

const DAY = 24 * 3_600_000;
const time = (milliseconds: number) => new Date(milliseconds).toISOString();

const COMMUNITY = {
  label: bilingual('创作者群', 'Creator community'),
  imageUrl: groupCodePicture('creators'),
  linkUrl: null,
  contactFallback: 'parvelo-creators',
};
/** It runs from when the first product is made, so until then it has all its time before it. */
function firstSaleAnswer(product: ShopProduct | undefined) {
  // Three days come to 259,200,000 milliseconds, which go out below as 259,200 seconds.
  const lasts = FIRST_SALE.days * DAY;
  // The start is not stored, so it is counted back from the end. Without a running sale the window
  // begins at the moment of the request and moves along with each new one.
  const endsAt = product?.flashSale?.endsAt ?? Date.now() + lasts;
  return {
    campaignId: FIRST_SALE.id,
    canParticipate: true,
    participationStatus: 'ACTIVE',
    quotaTotal: FIRST_SALE.pieces,
    quotaRemaining: product?.flashSale?.stockLeft ?? FIRST_SALE.pieces,
    windowDurationSeconds: lasts / 1000,
    personalStartsAt: time(endsAt - lasts),
    personalEndsAt: time(endsAt),
  };
}

type Seed = {
  /** By handles. */
  of?: Record<string, Partial<Creator>>;
  /** What is shown to verified creators, in any shape. */
  community?: unknown;
  /** By handles; null for somebody without one. */
  flashSales?: Record<string, unknown>;
};

/** From the first product to the status of a creator, with the invitations on the way. */
export const creatorProgramme: Feature<Seed> = (toolkit) => {
  const { api, people } = toolkit;
  const creators = toolkit.shared(createCreators);
  const shop = toolkit.shared(createShop);
  const flashSales = new Map<string, unknown>();
  let community: unknown = COMMUNITY;

  api.get('/creator-verifications', (call) => {
    const { id } = signedIn(call);
    const { verifiedAt } = creators.of(id);
    return ok({
      verified: verifiedAt !== null,
      verifiedAt: verifiedAt && time(verifiedAt),
      taskCompleted: creators.hasDoneTask(id),
      communityQrcode: verifiedAt === null ? null : community,
    });
  });
  api.post('/creator-verifications/upgrade', (call) => {
    const { id } = signedIn(call);
    // hasDoneTask also holds for verified people, so without this check a second request would
    // pass the next one, move the time of verification and send another message.
    if (creators.isVerified(id)) throw new Refusal('ALREADY_VERIFIED');
    if (!creators.hasDoneTask(id)) throw new Refusal('TASK_NOT_COMPLETED');
    creators.verify(id);
    return ok({});
  });

  api.get('/creator-growth', (call) => {
    const { id, newcomer } = signedIn(call);
    const { firstProductId } = creators.of(id);
    const firstProduct = shop.all().find((product) => product.id === firstProductId);
    // Somebody who is not a newcomer gets null here, unless a seeded answer takes its place. That
    // one is looked up with `has`, so a seeded null also hides the sale of a newcomer.
    const flashSale = newcomer ? firstSaleAnswer(firstProduct) : null;
    const verified = creators.isVerified(id);
    const taskCompleted = creators.hasDoneTask(id);
    return ok({
      pendingPopupEvents: creators
        .of(id)
        .popups.filter(({ isPending }) => isPending)
        .map(({ isPending: _isPending, createdAt: since, ...event }) => ({
          ...event,
          createdAt: time(since),
          expiresAt: time(since + 30 * DAY),
          campaignId: FIRST_SALE.id,
        })),
      flashSale: flashSales.has(id) ? flashSales.get(id) : flashSale,
      hasEverCreatedPod: creators.hasCreated(id),
      taskCompleted,
      verified,
      creatorUpgradeEligible: taskCompleted && !verified,
      serverTime: time(Date.now()),
    });
  });
  const answerSchema = z.object({
    action: z.enum(['PRIMARY_CTA', 'SECONDARY_CTA', 'DISMISSED']),
  });
  // Kept apart from isPending, which also turns false when an event ends by itself and so cannot
  // tell whether somebody has answered.
  const answered = new Set<object>();
  api.post('/creator-growth/popup-events/:id/acknowledge', async (call) => {
    const { popups } = creators.of(signedIn(call).id);
    // The search covers the caller's own popups, so the id of somebody else's event ends in
    // NOT_FOUND.
    const event = popups.find(({ eventId }) => eventId === call.req.param('id'));
    await readBody(call, answerSchema);
    if (!event) throw new Refusal('NOT_FOUND');
    // An event may have ended by itself while its popup was open: the answer is still welcome.
    if (answered.has(event)) throw new Refusal('POPUP_EVENT_ALREADY_HANDLED');
    answered.add(event);
    event.isPending = false;
    return ok({});
  });

  return {
    // The default stands in for undefined but not for null: a seed without a community keeps the
    // present one, and a seeded null clears it.
    seed({ of = {}, community: shown = community, flashSales: sales = {} }) {
      community = shown;
      for (const [username, creator] of Object.entries(of)) {
        // This writes into the stored record, so fields that the seed leaves out keep their
        // values, while a seeded list of popups replaces the whole list.
        Object.assign(creators.of(people.named(username).id), creator);
      }
      for (const [username, sale] of Object.entries(sales)) {
        flashSales.set(people.named(username).id, sale);
      }
    },
  };
};
