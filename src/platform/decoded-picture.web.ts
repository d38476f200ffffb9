import { AlphaType, ColorType, Skia } from '@shopify/react-native-skia';

/**
 * The browser's decoder leaves colours as they are beside their alpha. Soft edges would mix with the
 * black of clear pixels when such a picture is drawn smaller, and get a dark rim.
 */
export const decodePicture: typeof import('./decoded-picture').decodePicture = (lazy) => {
  const [width, height] = [lazy.width(), lazy.height()];
  const info = { width, height, colorType: ColorType.RGBA_8888, alphaType: AlphaType.Premul };
  const pixels = lazy.readPixels(0, 0, info);
  return pixels && Skia.Image.MakeImage(info, Skia.Data.fromBytes(pixels as Uint8Array), width * 4);
};
