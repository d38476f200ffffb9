import type { PictureSize, ProductArtwork } from './artwork';
import type { PatternTransform, Placement } from './design-instance';

/** What a picture takes up of its artwork's box, whole and in the middle, in pixels of the box. */
export type PictureInBox = { box: PictureSize; size: PictureSize };

/** Null while the box is unknown. */
export function pictureInBox({
  box,
  drawnSize,
}: Pick<ProductArtwork, 'box' | 'drawnSize'> = {}): PictureInBox | null {
  if (!box) return null;
  const { width, height } = drawnSize ?? box;
  const scale = Math.min(box.width / width, box.height / height);
  return { box, size: { width: width * scale, height: height * scale } };
}

/**
 * A design keeps the place of the box, so that a picture comes back as it was after others of another
 * shape. This gives the place of the picture itself, which is what people see and move.
 */
export function toPicture<Place extends PatternTransform>(
  place: Place,
  { box, size }: PictureInBox,
): Place {
  'worklet';
  return {
    ...place,
    translateX: place.translateX + ((box.width - size.width) / 2) * place.scale,
    translateY: place.translateY + ((box.height - size.height) / 2) * place.scale,
  };
}

/** The other way round. */
export function toBox<Place extends PatternTransform>(
  place: Place,
  { box, size }: PictureInBox,
): Place {
  'worklet';
  return toPicture(place, { box: size, size: box });
}

/** The box in which a placed picture is drawn, by its middle. It runs on both threads. */
export function placeOf(
  { translateX, translateY, scale, rotation, flipX, flipY }: Placement,
  box: PictureSize,
) {
  'worklet';
  const [width, height] = [box.width * scale, box.height * scale];
  return {
    cx: translateX + width / 2,
    cy: translateY + height / 2,
    width,
    height,
    rotation,
    flipX,
    flipY,
  };
}
