import type { OwnProduct } from '@/features/product/managed/schema';
import { formatCount } from '@/lib/format-count';

/** The product's own figure counts, also when it is 0. */
export const productSales = ({ salesCount, skus }: Pick<OwnProduct, 'salesCount' | 'skus'>) =>
  salesCount ?? skus.reduce((sum, sku) => sum + (sku.salesCount ?? 0), 0);

/** From a thousand on, the exact number no longer matters: 1.2K+. */
export const soldLabel = (count: number): string =>
  count < 1000 ? String(count) : `${formatCount(count).replace(',', '')}+`;
