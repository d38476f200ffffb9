import {
  FilterMode,
  type Matrix3,
  MipmapMode,
  type SkCanvas,
  Skia,
  type SkImage,
} from '@shopify/react-native-skia';

/** Where a picture lies, in units of whatever it is drawn on. */
export type PicturePlace = {
  /** Its middle. */
  cx: number;
  cy: number;
  /** Its box before turning. A picture of another shape is drawn whole in the middle of the box. */
  width: number;
  height: number;
  /** Degrees clockwise about the middle. */
  rotation: number;
  flipX?: boolean;
  flipY?: boolean;
};

/** Brings a picture of this pixel size to its place: mirrored, then turned, both about its middle. */
export function placedMatrix(
  { cx, cy, width, height, rotation, flipX, flipY }: PicturePlace,
  picture: { width: number; height: number },
): Matrix3 {
  'worklet';
  const scale = Math.min(width / picture.width, height / picture.height);
  const angle = (rotation * Math.PI) / 180;
  const cos = scale * Math.cos(angle);
  const sin = scale * Math.sin(angle);
  const [xToX, xToY] = flipX ? [-cos, -sin] : [cos, sin];
  const [yToX, yToY] = flipY ? [sin, -cos] : [-sin, cos];
  const [x, y] = [picture.width / 2, picture.height / 2];
  return [
    ...[xToX, yToX, cx - xToX * x - yToX * y],
    ...[xToY, yToY, cy - xToY * x - yToY * y],
    ...[0, 0, 1],
  ] as unknown as Matrix3;
}

/** Keeps a large picture smooth when it is drawn small, on a canvas as in a file. */
export const SMOOTH = { filter: FilterMode.Linear, mipmap: MipmapMode.Linear };

export type PlacedPicture = PicturePlace & { image: SkImage; opacity?: number };

/** Draws the first picture at the bottom. */
export function drawPlaced(canvas: SkCanvas, pictures: PlacedPicture[]): void {
  const paint = Skia.Paint();
  for (const { image, opacity = 1, ...placement } of pictures) {
    const size = { width: image.width(), height: image.height() };
    paint.setAlphaf(opacity);
    canvas.save();
    canvas.concat(placedMatrix(placement, size));
    canvas.drawImageOptions(image, 0, 0, SMOOTH.filter, SMOOTH.mipmap, paint);
    canvas.restore();
  }
  paint.dispose();
}
