import type { CheckoutPreview } from '@/features/checkout/schema';

import type { ProductSku } from './schema';

/** With the phone's clock at the moment that the answer came. */
export type ObservedPreview = CheckoutPreview & { serverTimeObservedAtMs: number };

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
