import { newFileName } from './file-name';
import { cacheFolder, takeInFile } from './files.web';

type Native = typeof import('./capture-view');

/** For each picture that is still missing by then. */
const PICTURE_LIMIT_MS = 3000;

export const captureView: Native['captureView'] = async (view, format) => {
  const node = view as unknown as HTMLElement;
  // Without its size, a parent that scales the view crops the picture.
  const options = {
    scale: devicePixelRatio,
    width: node.offsetWidth,
    height: node.offsetHeight,
    // Posters are set in the system's own font, and looking for others takes seconds.
    font: false as const,
    timeout: PICTURE_LIMIT_MS,
  };
  const { domToJpeg, domToPng } = await import('modern-screenshot');
  const picture =
    format === 'png'
      ? await domToPng(node, options)
      : await domToJpeg(node, { ...options, quality: 0.8 });
  const file = cacheFolder + newFileName('capture', format);
  await takeInFile(picture, file);
  return file;
};
