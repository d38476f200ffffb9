import type { PictureSize } from './artwork';
import type { Placement } from './design-instance';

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
