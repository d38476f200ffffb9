/*
 * Paints rectangles onto an off-screen surface in list order, so later ones cover earlier ones.
 * The snapshot can then be encoded as PNG or sampled one pixel at a time.
 */
import { AlphaType, ColorType, ImageFormat, Skia, type SkImage } from '@shopify/react-native-skia';

type Rectangle = [colour: string, x: number, y: number, width: number, height: number];

/** A picture of plain rectangles, in tests that run in the drawing environment. */
export function drawnPicture(width: number, height: number, rectangles: Rectangle[]): SkImage {
  const surface = Skia.Surface.Make(width, height)!;
  for (const [colour, ...place] of rectangles) {
    const paint = Skia.Paint();
    paint.setColor(Skia.Color(colour));
    surface.getCanvas().drawRect(Skia.XYWHRect(...place), paint);
  }
  return surface.makeImageSnapshot();
}

export const pngOf = (picture: SkImage) => picture.encodeToBytes(ImageFormat.PNG, 100);

/** One pixel as "#rrggbbaa". */
export function colourAt(picture: SkImage, x: number, y: number): string {
  const info = {
    width: 1,
    height: 1,
    alphaType: AlphaType.Unpremul,
    colorType: ColorType.RGBA_8888,
  };
  // Unpremultiplied, so half-transparent red still begins with "#ff0000". If no pixels can be
  // read, only "#" is left.
  return `#${Buffer.from(picture.readPixels(x, y, info) ?? []).toString('hex')}`;
}
