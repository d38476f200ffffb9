import { useCatalog } from './catalog-metadata';
import { useColorDisplayName, useProductColors } from './data/queries';

/** What tells a variant from others of its product. Without a SKU there is nothing to word. */
type Variant = { color?: string | null; size?: string | null; material?: string | null };

/** A blank line of the same height, until the colour has a name better than its key "BLACK". */
const STILL_LOADING = '\u00A0';

/**
 * A variant in words, such as "Off-white / M / Cotton". What it lacks is left out. Without the
 * product, which may be gone, the colour goes by its identifier.
 */
export function useSkuWords(productId: string | null, variant: Variant | null | undefined): string {
  const { color, size, material } = variant ?? {};
  const { resolveMaterial } = useCatalog();
  const colorOwner = color ? productId : null;
  const { isLoading } = useProductColors(colorOwner);
  const colorName = useColorDisplayName(colorOwner, color ?? '');
  // A product of this material offers no choice of it.
  const materialName = material === 'DEFAULT' ? '' : resolveMaterial(material);
  if (isLoading) return STILL_LOADING;
  return [colorName, size, materialName].filter(Boolean).join(' / ');
}
