/*
 * Keeps one record in memory of how far each person has come as a creator, and moves it on by
 * listening to the shop and the order store. A product that is added may start the first sale and
 * set the first product; an order that counts as sold completes the creator task of the products'
 * owners. Both steps leave popups behind, and the task and the verification also send an inbox
 * message. `of` gives out the live record, so what a caller changes in it is kept.
 */
import type { Toolkit } from '../core/feature';
import { createInbox } from '../notifications/inbox';
import { createOrderStore, isSold } from '../orders/store';
import { createShop, type ShopProduct } from '../product/shop';

export type PopupType =
  'FIRST_CREATION_INVITE' | 'FIRST_CREATION_REWARD' | 'CREATOR_UPGRADE_INVITE';
export type PopupEvent = {
  eventId: string;
  /** Also one that the app does not know. */
  type: PopupType | (string & {});
  createdAt: number;
  sourceProductId?: string | null;
  /**
   * Turns false when the event is answered or has served its purpose. The event itself stays in
   * the list.
   */
  isPending: boolean;
};

/** How far somebody has come as a creator. Times are in milliseconds. */
export type Creator = {
  /**
   * Adding a product fills this in when it is null, and later products leave it as it is.
   */
  firstProductId: string | null;
  /** Either of the two completes the creator task. */
  boughtOwnDesign: boolean;
  soldToSomebody: boolean;
  /** Since then, they may put products on sale. */
  verifiedAt: number | null;
  popups: PopupEvent[];
};

const DAY = 24 * 3_600_000;
/** Of the first product that a newcomer makes, the first pieces cost less for some days. */
export const FIRST_SALE = { id: 'first-creation', pieces: 3, percentOff: 30, days: 3 };

/** The one record of each creator, as `toolkit.shared(createCreators)`. */
export function createCreators({ people, shared }: Toolkit) {
  const shop = shared(createShop);
  const inbox = shared(createInbox);
  const creators = new Map<string, Creator>();
  // Counted over all people together, so no two events share an id.
  let popupCount = 0;

  const popup = (type: PopupType, sourceProductId?: string): PopupEvent => ({
    eventId: `popup-${(popupCount += 1)}`,
    type,
    createdAt: Date.now(),
    sourceProductId,
    isPending: true,
  });
  // Makes the record at the first question. A newcomer starts with the creation invitation
  // waiting; for anybody else, and for an unknown id, the list of popups is empty.
  function of(personId: string): Creator {
    let creator = creators.get(personId);
    if (!creator) {
      creator = {
        firstProductId: null,
        boughtOwnDesign: false,
        soldToSomebody: false,
        verifiedAt: null,
        popups: people.byId(personId)?.newcomer ? [popup('FIRST_CREATION_INVITE')] : [],
      };
      creators.set(personId, creator);
    }
    return creator;
  }
  function endPopup({ popups }: Creator, type: PopupType): void {
    for (const event of popups) if (event.type === type) event.isPending = false;
  }
  const isVerified = (personId: string) => of(personId).verifiedAt !== null;
  // Verified people count as done even when neither flag is set, as when a listed product has
  // verified them.
  const hasDoneTask = (personId: string) => {
    const { boughtOwnDesign, soldToSomebody } = of(personId);
    return boughtOwnDesign || soldToSomebody || isVerified(personId);
  };
  /** Settled people made their first product before anybody took notes. */
  const hasCreated = (personId: string) =>
    of(personId).firstProductId !== null || !people.byId(personId)?.newcomer;

  // The end is counted from the product's own creation and not from now, so a product dated two
  // days back has one day of its sale left.
  function startFirstSale(product: ShopProduct): void {
    const { id, pieces, percentOff, days } = FIRST_SALE;
    product.isFlashEligible = true;
    product.flashSale = {
      id,
      percentOff,
      stockLeft: pieces,
      endsAt: product.createdAt + days * DAY,
    };
  }

  // A listed product also verifies its owner, dated to the earliest listing seen: with listings at
  // 500 and then 300, verifiedAt ends up as 300.
  shop.onAdd((product: ShopProduct) => {
    const { id, ownerId, listedAt } = product;
    const creator = of(ownerId);
    // This has to be asked before firstProductId is set below. Afterwards the product itself would
    // count as created, and a newcomer would get neither the sale nor the reward popup.
    if (!hasCreated(ownerId)) {
      startFirstSale(product);
      endPopup(creator, 'FIRST_CREATION_INVITE');
      creator.popups.push(popup('FIRST_CREATION_REWARD', id));
    }
    creator.firstProductId ??= id;
    // Only creators could list it.
    if (listedAt !== null) creator.verifiedAt = Math.min(creator.verifiedAt ?? Infinity, listedAt);
  });

  shared(createOrderStore).onMove((order) => {
    if (!isSold(order)) return;
    for (const { productId } of order.items) {
      const ownerId = shop.all().find(({ id }) => id === productId)?.ownerId;
      if (!ownerId) continue;
      // Read before the flag is set, because afterwards the task would look done and no invitation
      // would go out. If an order holds two products of one owner, the first line invites and the
      // second finds the task done.
      const wasDone = hasDoneTask(ownerId);
      of(ownerId)[ownerId === order.buyerId ? 'boughtOwnDesign' : 'soldToSomebody'] = true;
      if (wasDone) continue;
      of(ownerId).popups.push(popup('CREATOR_UPGRADE_INVITE'));
      inbox.tell(ownerId, 'creator.task-completed', { link: '/creator-apply' });
    }
  });

  return {
    of,
    isVerified,
    hasDoneTask,
    hasCreated,
    // Checks neither the task nor an earlier verification, so the caller has to do both first.
    verify(personId: string): void {
      const creator = of(personId);
      creator.verifiedAt = Date.now();
      endPopup(creator, 'CREATOR_UPGRADE_INVITE');
      inbox.tell(personId, 'creator.verified', { link: '/creator-apply' });
    },
  };
}
