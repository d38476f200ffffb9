import {
  AlphaType,
  ColorType,
  FilterMode,
  MipmapMode,
  Skia,
  type SkImage,
} from '@shopify/react-native-skia';
import { CameraView, scanFromURLAsync } from 'expo-camera';
import jsQR from 'jsqr';
import { StyleSheet } from 'react-native';

import { readFile } from './files';
import { openPicture } from './open-picture';

/** The sizes in which a picture is searched. Small ones hold most codes and take a phone little. */
const LONGEST_SIDES = [600, 1200];

type Code = { data: string; raw?: string };

/** What the code holds. Its `data` is made for the eye, and can leave something out. */
const textOf = ({ raw, data }: Code) => raw || data;

/** Fills its parent with the back camera's picture and reports each QR code that it sees. */
export function QrCamera({ onCode }: { onCode: (text: string) => void }) {
  return (
    <CameraView
      style={StyleSheet.absoluteFill}
      facing="back"
      barcodeScannerSettings={{ barcodeTypes: ['qr'] }}
      onBarcodeScanned={(code) => onCode(textOf(code))}
    />
  );
}

/** The texts of the QR codes in a picture. */
export async function readQrCodes(imageUri: string): Promise<string[]> {
  try {
    return (await scanFromURLAsync(imageUri, ['qr'])).map(textOf);
  } catch {
    // Without Google's store, the package refuses every picture.
    return findQrCode(await readFile(imageUri));
  }
}

function findQrCode(file: Uint8Array): string[] {
  const image = openPicture(file);
  if (!image) throw new Error('This file holds no picture');
  const longest = Math.max(image.width(), image.height());
  for (const side of LONGEST_SIDES) {
    const scale = Math.min(1, side / longest);
    const width = Math.max(1, Math.round(image.width() * scale));
    const height = Math.max(1, Math.round(image.height() * scale));
    const pixels = drawOnWhite(image, width, height);
    // A second look, for light codes on dark, would take as long again.
    const options = { inversionAttempts: 'dontInvert' } as const;
    const code = jsQR(new Uint8ClampedArray(pixels.buffer), width, height, options);
    if (code) return [code.data];
    if (scale === 1) break;
  }
  return [];
}

function drawOnWhite(image: SkImage, width: number, height: number): Uint8Array {
  const surface = Skia.Surface.Make(width, height);
  const canvas = surface?.getCanvas();
  canvas?.clear(Skia.Color('white'));
  canvas?.drawImageRectOptions(
    image,
    Skia.XYWHRect(0, 0, image.width(), image.height()),
    Skia.XYWHRect(0, 0, width, height),
    FilterMode.Linear,
    MipmapMode.Linear,
  );
  const info = { width, height, colorType: ColorType.RGBA_8888, alphaType: AlphaType.Unpremul };
  const pixels = surface?.makeImageSnapshot().readPixels(0, 0, info);
  if (!(pixels instanceof Uint8Array)) throw new Error('There is no memory for this picture');
  return pixels;
}
