import { useCatalog } from './catalog-metadata';
import { useColorDisplayName } from './data/queries';

/** What tells a variant from others of its product. Without a SKU there is nothing to word. */
type Variant = { color?: string | null; size?: string | null; material?: string | null };

/**
 * A variant in words, such as "Off-white / M / Cotton". What it lacks is left out. Without the
 * product, which may be gone, the colour goes by its identifier.
 */
export function useSkuWords(productId: string | null, variant: Variant | null | undefined): string {
  const { color, size, material } = variant ?? {};
  const { resolveMaterial } = useCatalog();
  const colorName = useColorDisplayName(color ? productId : null, color ?? '');
  // A product of this material offers no choice of it.
  const materialName = material === 'DEFAULT' ? '' : resolveMaterial(material);
  return [colorName, size, materialName].filter(Boolean).join(' / ');
}
