import { keepPreviousData, useQuery } from '@tanstack/react-query';

import { readData } from '@/data/read-data';
import { type CheckoutPreview, checkoutPreviewSchema } from '@/features/checkout/schema';
import { productKeys } from '@/features/product/data/queries';
import type { ProductSku } from '@/features/product/data/schema';
import { apiClient } from '@/lib/api-client';

/** With the phone's clock at the moment that the answer came. */
export type ObservedPreview = CheckoutPreview & { serverTimeObservedAtMs: number };

export const selectProductPromoPreview = (
  { data }: { data: CheckoutPreview },
  serverTimeObservedAtMs = Date.now(),
): ObservedPreview => ({ ...data, serverTimeObservedAtMs });

/** What the server would charge for one piece. Until it has said so, the last SKU's answer stays. */
export const useProductPromoPreview = (skuId: string | null | undefined) =>
  useQuery({
    queryKey: productKeys.promoPreview(skuId),
    queryFn: async () => {
      const body = { items: [{ skuId, quantity: 1 }] };
      const answer = apiClient.post('/checkout/preview', { body });
      // The time is taken here, because a `select` runs again long after the answer came.
      return selectProductPromoPreview({ data: await readData(checkoutPreviewSchema, answer) });
    },
    staleTime: 60_000,
    placeholderData: keepPreviousData,
    enabled: Boolean(skuId),
  });

type PreviewQuery = {
  data: ObservedPreview | undefined;
  isError: boolean;
  isFetching: boolean;
  /** The answer is still that of the SKU before. */
  isPlaceholderData: boolean;
};

/**
 * What a page may show of the price preview for a SKU. The one before lends its discount only to a
 * SKU of the same price: ¥30 off ¥99 say nothing of one at ¥59.
 */
export function readPromoPreview(
  { data, isError, isFetching, isPlaceholderData }: PreviewQuery,
  skuId: string | undefined,
  skus: ProductSku[],
): { preview: ObservedPreview | undefined; isLoading: boolean } {
  if (!skuId || isError) return { preview: undefined, isLoading: false };
  const priceOf = (id: string | undefined) => skus.find((sku) => sku.id === id)?.price;
  const isUsable =
    !isPlaceholderData || priceOf(data?.lineItems[0]?.skuId) === (priceOf(skuId) ?? NaN);
  if (data && isUsable) return { preview: data, isLoading: false };
  return { preview: undefined, isLoading: isFetching };
}
