import { AlphaType, ColorType, Skia } from '@shopify/react-native-skia';

import { displayUri } from './files.web';

type Native = typeof import('./decoded-picture');

const infoOf = (width: number, height: number) => ({
  width,
  height,
  colorType: ColorType.RGBA_8888,
  alphaType: AlphaType.Premul,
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
export const decodeForScreen: Native['decodeForScreen'] = async (_file, uri, longestSide) => {
  const file = await (await fetch(displayUri(uri))).blob();
  const picture = await shrinkBeside({ file, longestSide });
  if (!picture) return null;
  const info = infoOf(picture.shownWidth, picture.shownHeight);
  const pixels = Skia.Data.fromBytes(picture.pixels);
  const image = Skia.Image.MakeImage(info, pixels, info.width * 4);
  // What renders with the picture gets a frame of its own.
  await new Promise((done) => requestAnimationFrame(() => setTimeout(done)));
  return image && { image, width: picture.width, height: picture.height };
};

type Large = { file: Blob; longestSide: number };
type Small = Record<'width' | 'height' | 'shownWidth' | 'shownHeight', number> & {
  pixels: Uint8Array;
};

function shrinkBeside(large: Large): Promise<Small | null> {
  const script = URL.createObjectURL(new Blob([`(${shrinkInWorker})()`]));
  const worker = new Worker(script);
  return new Promise<Small | null>((done) => {
    worker.onmessage = ({ data }) => done(data);
    worker.onerror = () => done(null);
    worker.postMessage(large);
  }).finally(() => {
    worker.terminate();
    URL.revokeObjectURL(script);
  });
}

/** The worker gets it as a text, so it uses nothing from around it, not even what async needs. */
function shrinkInWorker(): void {
  onmessage = ({ data: { file, longestSide } }: MessageEvent<Large>) => {
    const answer = (picture: ImageBitmap) => {
      const { width, height } = picture;
      const scale = Math.min(1, longestSide / Math.max(width, height));
      const shownWidth = Math.ceil(width * scale);
      const shownHeight = Math.ceil(height * scale);
      const canvas = new OffscreenCanvas(shownWidth, shownHeight);
      const context = canvas.getContext('2d', { willReadFrequently: true })!;
      context.imageSmoothingQuality = 'medium';
      context.drawImage(picture, 0, 0, shownWidth, shownHeight);
      const { data } = context.getImageData(0, 0, shownWidth, shownHeight);
      for (let at = 0; at < data.length; at += 4) {
        const alpha = data[at + 3]! / 255;
        if (alpha === 1) continue;
        for (let channel = at; channel < at + 3; channel += 1) data[channel]! *= alpha;
      }
      const pixels = new Uint8Array(data.buffer);
      const small: Small = { width, height, shownWidth, shownHeight, pixels };
      postMessage(small, { transfer: [data.buffer] });
    };
    // A failure in here reaches the page only as an answer.
    createImageBitmap(file)
      .then(answer)
      .catch(() => postMessage(null));
  };
}
