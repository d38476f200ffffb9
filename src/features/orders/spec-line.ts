import { useCatalog } from '@/features/product/catalog-metadata';
import { useColorDisplayName } from '@/features/product/data/queries';

import type { OrderItem } from './schema';

/** The colour, size and material that were bought; empty for a product without a choice. */
export function useSpecLine({ productId, skuSpecsJson }: OrderItem): string {
  const { color = '', size = '', material = '' } = skuSpecsJson ?? {};
  const colorName = useColorDisplayName(color && productId, color);
  const { resolveMaterial } = useCatalog();
  const materialName = material === 'DEFAULT' ? '' : resolveMaterial(material);
  return [colorName, size, materialName].filter(Boolean).join(' / ');
}
