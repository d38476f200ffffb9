import type { Product } from './schema';

export type ProductAvailability =
  'purchasable-unlisted' | 'purchasable-listed' | 'blocked-delisted' | 'blocked-unknown';

/** Creators buy what they sell at a price of their own, and not single pieces. */
export type PurchaseMode = 'retail' | 'creator-wholesale' | 'blocked';

export function classifyProductAvailability(
  status: string,
  listedAt: string | null | undefined,
): ProductAvailability {
  if (status === 'UNLISTED' && !listedAt) return 'purchasable-unlisted';
  if (status === 'LISTED') return 'purchasable-listed';
  return status === 'DELISTED' ? 'blocked-delisted' : 'blocked-unknown';
}

const TRANSITIONS = new Map([
  ['UNLISTED', ['LISTED']],
  ['LISTED', ['DELISTED']],
  ['DELISTED', ['LISTED']],
]);
export const getAllowedProductTransitions = (status: string): string[] =>
  TRANSITIONS.get(status) ?? [];

/** While nobody knows who is looking, nothing can be bought: the owner pays another price. */
export function derivePurchaseMode(
  product: Pick<Product, 'status' | 'listedAt' | 'userId'>,
  viewerId: string | null | undefined,
  isIdentityPending = false,
): PurchaseMode {
  if (isIdentityPending) return 'blocked';
  const availability = classifyProductAvailability(product.status, product.listedAt);
  if (availability === 'purchasable-unlisted') return 'retail';
  if (availability !== 'purchasable-listed') return 'blocked';
  return isOwner(product, viewerId) ? 'creator-wholesale' : 'retail';
}

/** Both ids can be missing, and two missing ones would be equal. */
export const isOwner = ({ userId }: Pick<Product, 'userId'>, viewerId?: string | null): boolean =>
  Boolean(viewerId) && viewerId === userId;

export const canSubmitPurchase = (mode: PurchaseMode): boolean => mode !== 'blocked';

export function getWholesaleMinimumState(
  quantity: number,
  minimum: number,
): { isMet: boolean; remaining: number } {
  const bought = Math.max(0, Math.floor(quantity));
  const remaining = Math.max(0, Math.max(1, Math.floor(minimum)) - bought);
  return { isMet: remaining === 0, remaining };
}
