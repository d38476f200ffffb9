import { sortSizes } from '@/features/product/data/skus';

import type { CheckoutItem } from './schema';

type Line = Pick<CheckoutItem, 'color' | 'material' | 'size'>;

/** As people look for them: by colour, then material, then from small to large. */
export function sortLines<Item extends Line>(items: Item[], sizeOrder: string[]): Item[] {
  const colors = items.map(({ color }) => color);
  const sizes = sortSizes(
    items.map(({ size }) => size),
    sizeOrder,
  );
  return [...items].sort(
    (a, b) =>
      colors.indexOf(a.color) - colors.indexOf(b.color) ||
      a.material.localeCompare(b.material) ||
      sizes.indexOf(a.size) - sizes.indexOf(b.size),
  );
}
