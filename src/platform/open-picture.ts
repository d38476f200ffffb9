import { Skia, type SkImage } from '@shopify/react-native-skia';

/** What a file holds, not decoded yet on a phone. Null for what Skia cannot read. */
export function openPicture(file: Uint8Array): SkImage | null {
  const data = Skia.Data.fromBytes(file);
  const picture = Skia.Image.MakeImageFromEncoded(data);
  data.dispose();
  return picture;
}
