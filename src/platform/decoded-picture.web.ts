import { AlphaType, ColorType, Skia } from '@shopify/react-native-skia';

import { displayUri } from './files.web';

type Native = typeof import('./decoded-picture');

const infoOf = (width: number, height: number) => ({
  ...{ width, height },
  ...{ colorType: ColorType.RGBA_8888, alphaType: AlphaType.Premul },
});

/**
 * The browser's decoder leaves colours as they are beside their alpha. Soft edges would mix with the
 * black of clear pixels when such a picture is drawn smaller, and get a dark rim.
 */
export const decodePicture: Native['decodePicture'] = (lazy) => {
  const info = infoOf(lazy.width(), lazy.height());
  const pixels = lazy.readPixels(0, 0, info);
  return (
    pixels && Skia.Image.MakeImage(info, Skia.Data.fromBytes(pixels as Uint8Array), info.width * 4)
  );
};

/** The browser decodes beside the page, while its build of Skia needs seconds for a photo. */
export const decodeForScreen: Native['decodeForScreen'] = async (_data, uri, longestSide) => {
  const file = await (await fetch(displayUri(uri))).blob();
  const picture = await createImageBitmap(file).catch(() => null);
  if (!picture) return null;
  const { width, height } = picture;
  const scale = Math.min(1, longestSide / Math.max(width, height));
  const [shownWidth, shownHeight] = [width, height].map((side) => Math.ceil(side * scale));
  const info = infoOf(shownWidth!, shownHeight!);
  const canvas = new OffscreenCanvas(info.width, info.height);
  const context = canvas.getContext('2d', { willReadFrequently: true })!;
  context.imageSmoothingQuality = 'medium';
  context.drawImage(picture, 0, 0, info.width, info.height);
  picture.close();
  const { data } = context.getImageData(0, 0, info.width, info.height);
  premultiply(data);
  const pixels = Skia.Data.fromBytes(new Uint8Array(data.buffer));
  const image = Skia.Image.MakeImage(info, pixels, info.width * 4);
  return image && { image, width, height };
};

function premultiply(pixels: Uint8ClampedArray): void {
  for (let at = 0; at < pixels.length; at += 4) {
    const alpha = pixels[at + 3]! / 255;
    if (alpha === 1) continue;
    for (let channel = at; channel < at + 3; channel += 1) pixels[channel]! *= alpha;
  }
}
