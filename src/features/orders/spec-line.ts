import { useSkuWords } from '@/features/product/sku-words';

import type { OrderItem } from './schema';

/** The colour, size and material that were bought; empty for a product without a choice. */
export const useSpecLine = ({ productId, skuSpecsJson }: OrderItem): string =>
  useSkuWords(productId, skuSpecsJson);
