import type { PatternTransform } from '../design-instance';
import type { Rect } from '../geometry';
import type { PlacementPreset } from '../templates/template-schema';

/** False for a preset or an area that gives no place. */
export function isUsablePreset(
  { frame }: PlacementPreset,
  physical: { physicalPrintWidthCm: number; physicalPrintHeightCm: number } | null | undefined,
): boolean {
  return Boolean(
    frame &&
    frame.w > 0 &&
    frame.h > 0 &&
    physical &&
    physical.physicalPrintWidthCm > 0 &&
    physical.physicalPrintHeightCm > 0,
  );
}

/**
 * Puts a picture whole into the preset's frame. It is fitted in real proportions, which differ from
 * those of the photo where the cloth falls away from the camera.
 */
export function presetToTransform(
  { frame, align }: Pick<PlacementPreset, 'frame' | 'align'>,
  print: Rect,
  printWidth: number,
  printHeight: number,
  imageWidth: number,
  imageHeight: number,
): PatternTransform {
  const { left = 0, top = 0, w = 1, h = 1 } = frame ?? {};
  const [frameWidth, frameHeight] = [w * printWidth, h * printHeight];
  const aspect = imageWidth / imageHeight;
  const isHeightBound = frameWidth / frameHeight > aspect;
  const width = isHeightBound ? frameHeight * aspect : frameWidth;
  const height = isHeightBound ? frameHeight : frameWidth / aspect;
  const spareAcross = ((frameWidth - width) / printWidth) * print.width;
  const spareDown = ((frameHeight - height) / printHeight) * print.height;
  return {
    translateX: print.x + left * print.width + spareAcross / 2,
    translateY: print.y + top * print.height + (align?.v === 'center' ? spareDown / 2 : 0),
    scale: ((width / printWidth) * print.width) / imageWidth,
    rotation: 0,
  };
}

/** From units of the canvas to points of the screen, as the view is zoomed now. */
export function mapCanvasRectToViewport(
  { x, y, width, height }: Rect,
  { scale, x: viewX, y: viewY }: { scale: number } & { x: number; y: number },
): Rect {
  'worklet';
  return {
    x: x * scale + viewX,
    y: y * scale + viewY,
    width: width * scale,
    height: height * scale,
  };
}
