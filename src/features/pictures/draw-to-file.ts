import {
  ImageFormat,
  type SkCanvas,
  Skia,
  type SkImage,
  type SkSurface,
} from '@shopify/react-native-skia';

import { newFileName, writeFile } from '@/platform/files';

const FORMATS = { jpg: ImageFormat.JPEG, png: ImageFormat.PNG, webp: ImageFormat.WEBP };
export type PictureFormat = keyof typeof FORMATS;

type DrawnFile = {
  width: number;
  height: number;
  format: PictureFormat;
  /** From 1 to 100, the best. */
  quality?: number;
  /** Ends with a slash. */
  folder: string;
  /** The beginning of the file's name; no two files get the same name. */
  name: string;
};

/**
 * Draws a picture in memory and gives its file. Nothing is painted below the drawing. It never
 * waits, so there is one large surface at a time. Null means that there is no memory for it.
 */
export function drawToFile(file: DrawnFile, draw: (canvas: SkCanvas) => void): string | null {
  const surface = makeSurface(file.width, file.height);
  if (!surface) return null;
  try {
    draw(surface.getCanvas());
    return saveSurface(surface, file);
  } finally {
    surface.dispose();
  }
}

/** Gives the file of what has been drawn. */
export function saveSurface(
  surface: SkSurface,
  { format, quality = 100, folder, name }: Omit<DrawnFile, 'width' | 'height'>,
): string {
  const image = surface.makeImageSnapshot();
  try {
    const uri = folder + newFileName(name, format);
    writeFile(uri, encodePicture(image, format, quality));
    return uri;
  } finally {
    image.dispose();
  }
}

/** A surface in memory. Those of the other kind take the canvas on the screen away in browsers. */
export function makeSurface(width: number, height: number): SkSurface | null {
  const surface = Skia.Surface.Make(width, height);
  // In a browser a surface that could not be made is an empty shell.
  const isEmpty = surface && 'ref' in surface && surface.ref === null;
  return isEmpty ? null : surface;
}

export function encodePicture(image: SkImage, format: PictureFormat, quality: number): Uint8Array {
  const bytes = image.encodeToBytes(FORMATS[format], quality) as Uint8Array | null;
  // An empty file would be taken for a picture.
  if (!bytes?.length) throw new Error(`Could not encode a picture as ${format}`);
  return bytes;
}
