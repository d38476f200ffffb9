/*
 * Turns the chosen lines of a bulk purchase into a verdict on their wholesale price. The pieces
 * are counted against the minimum first, and only a wholesale selection that meets it is handed to
 * the checkout preview. judgePreview then sorts the answer into blocked, pending, failed,
 * confirmed or not offered. The caller also gets how far the minimum is met and a way to ask
 * again.
 */
import { useCheckoutPreview } from '@/features/checkout/queries';
import { blockingWarning, type CheckoutPreview } from '@/features/checkout/schema';
import { getWholesaleMinimumState } from '@/features/product/data/availability';

import { type BulkPurchaseLine, countPieces } from './bulk-selection';

type Selection = {
  isWholesale: boolean;
  minimum: number;
  /** The lines with something in them. */
  selected: BulkPurchaseLine[];
};

/** The wholesale price of a selection, which the server confirms once there is enough in it. */
export function useWholesalePrice({ isWholesale, minimum, selected }: Selection) {
  const { isMet, remaining } = getWholesaleMinimumState(countPieces(selected), minimum);
  const isDue = isWholesale && isMet && selected.length > 0;
  const items = selected.map(({ skuId, quantity }) => ({ skuId, quantity }));
  const { data, isFetching, isError, refetch } = useCheckoutPreview(isDue ? { items } : null);
  // A selection that is not due gets NOT_DUE whatever an earlier preview still holds.
  const verdict = isDue ? judgePreview({ preview: data?.preview, isFetching, isError }) : NOT_DUE;
  return { ...verdict, isMet, remaining, retry: refetch };
}

type Verdict =
  | { state: 'not-due' | 'pending' | 'failed' | 'not-offered' }
  | { state: 'confirmed'; total: number }
  /** In the words of the server. */
  | { state: 'blocked'; reason: string };

const NOT_DUE: Verdict = { state: 'not-due' };

type Preview = { preview: CheckoutPreview | undefined; isFetching: boolean; isError: boolean };

export function judgePreview({ preview, isFetching, isError }: Preview): Verdict {
  // The order decides. A blocking warning in the preview at hand wins even during a refetch or
  // after an error, and an older total is held back as pending until the fetch is done.
  const blocking = blockingWarning(preview);
  if (blocking) return { state: 'blocked', reason: blocking.message };
  if (isFetching) return { state: 'pending' };
  if (isError) return { state: 'failed' };
  if (!preview) return { state: 'pending' };
  const isOffered = preview.discounts.some(({ type }) => type === 'creator_wholesale');
  return isOffered ? { state: 'confirmed', total: preview.total } : { state: 'not-offered' };
}
