import type { DesignDocument } from '@/features/quick-design/design-document';
import { isPendingDefaultTransform, type Rect } from '@/features/quick-design/geometry';
import { pictureInBox, toPicture } from '@/features/quick-design/picture-place';
import { areaOfSide } from '@/features/quick-design/side-placement';
import type { Side } from '@/features/quick-design/sides';
import type { ProductTemplate } from '@/features/quick-design/templates/schema';

import { cornersOf, type Point } from './canvas/pattern-motion';

/** False when all pictures of a side lie beside its print area, so that nothing would be printed. */
export function reachesPrint(
  design: DesignDocument,
  template: ProductTemplate | undefined,
  side: Side,
): boolean {
  const rect = areaOfSide(design, template, side)?.rect;
  return design.instancesBySide[side].some((instance) => {
    const picture = pictureInBox(instance.productArtwork);
    if (!rect || !picture || isPendingDefaultTransform(instance)) return true;
    return overlap(cornersOf(toPicture(instance, picture), picture.size), rect, instance.rotation);
  });
}

/** Two rectangles lie apart if they do so along a side of one of them. */
function overlap(picture: Point[], { x, y, width, height }: Rect, rotation: number): boolean {
  const area = [x, x + width].flatMap((side) => [
    { x: side, y },
    { x: side, y: y + height },
  ]);
  return [0, 90, rotation, rotation + 90].every((direction) => {
    const angle = (direction * Math.PI) / 180;
    const along = (point: Point) => point.x * Math.cos(angle) + point.y * Math.sin(angle);
    const [one, other] = [picture.map(along), area.map(along)];
    return Math.max(...one) > Math.min(...other) && Math.max(...other) > Math.min(...one);
  });
}
