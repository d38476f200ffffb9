import type { CheckoutItem } from './schema';

type Line = Pick<CheckoutItem, 'color' | 'material' | 'size'>;

/** As people look for them: by colour, then material, then from small to large. */
export function sortLines<Item extends Line>(items: Item[], sizeOrder: string[]): Item[] {
  const colors = items.map(({ color }) => color);
  const sizeRank = ({ size }: Line) => {
    const rank = sizeOrder.indexOf(size);
    return rank < 0 ? sizeOrder.length : rank;
  };
  return [...items].sort(
    (a, b) =>
      colors.indexOf(a.color) - colors.indexOf(b.color) ||
      a.material.localeCompare(b.material) ||
      sizeRank(a) - sizeRank(b) ||
      a.size.localeCompare(b.size),
  );
}
