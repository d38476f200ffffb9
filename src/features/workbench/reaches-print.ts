import type { DesignDocument } from '@/features/quick-design/design-document';
import { isPendingDefaultTransform } from '@/features/quick-design/geometry';
import { areaOfSide } from '@/features/quick-design/side-placement';
import type { Side } from '@/features/quick-design/sides';
import type { ProductTemplate } from '@/features/quick-design/templates/template-schema';

import { cornersOf } from './canvas/pattern-motion';

/** False when all pictures of a side lie beside its print area, so that nothing would be printed. */
export function reachesPrint(
  design: DesignDocument,
  template: ProductTemplate | undefined,
  side: Side,
): boolean {
  // One print serves all colours of the product.
  const rect = areaOfSide({ ...design, activeColor: null }, template, side)?.rect;
  return design.instancesBySide[side].some((instance) => {
    const { box } = instance.productArtwork;
    if (!rect || !box || isPendingDefaultTransform(instance)) return true;
    const corners = cornersOf(instance, box);
    const [xs, ys] = [corners.map(({ x }) => x), corners.map(({ y }) => y)];
    const isAcross = Math.max(...xs) > rect.x && Math.min(...xs) < rect.x + rect.width;
    return isAcross && Math.max(...ys) > rect.y && Math.min(...ys) < rect.y + rect.height;
  });
}
