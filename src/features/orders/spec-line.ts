import { useCatalog } from '@/features/product/catalog-metadata';
import { useColorDisplayName, useProductColors } from '@/features/product/data/queries';

import type { OrderItem } from './schema';

/** Keeps the line's place, where its first colour would be a key such as "BLACK". */
const STILL_LOADING = '\u00A0';

/** The colour, size and material that were bought; empty for a product without a choice. */
export function useSpecLine({ productId, skuSpecsJson }: OrderItem): string {
  const { color = '', size = '', material = '' } = skuSpecsJson ?? {};
  const { isLoading } = useProductColors(color && productId);
  const colorName = useColorDisplayName(color && productId, color);
  const { resolveMaterial } = useCatalog();
  const materialName = material === 'DEFAULT' ? '' : resolveMaterial(material);
  if (isLoading) return STILL_LOADING;
  return [colorName, size, materialName].filter(Boolean).join(' / ');
}
