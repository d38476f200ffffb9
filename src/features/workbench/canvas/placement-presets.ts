import type { PictureSize } from '@/features/quick-design/artwork';
import type { PatternTransform } from '@/features/quick-design/design-instance';
import type { Rect } from '@/features/quick-design/geometry';
import type { PlacementPreset, PrintAreaConfig } from '@/features/quick-design/templates/schema';

/** False for a preset or an area that gives no place. */
export function isUsablePreset(
  { frame }: PlacementPreset,
  physical: Pick<PrintAreaConfig, 'physicalPrintWidthCm' | 'physicalPrintHeightCm'> | null,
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
 * The box of a picture that lies whole in the preset's frame. It is fitted in real proportions, which
 * differ from those of the photo where the cloth falls away from the camera.
 */
export function computePresetPlacement(
  { frame, align }: Pick<PlacementPreset, 'frame' | 'align'>,
  print: Rect,
  printWidth: number,
  printHeight: number,
  imageAspect: number,
) {
  const { left = 0, top = 0, w = 1, h = 1 } = frame ?? {};
  const [frameWidth, frameHeight] = [w * printWidth, h * printHeight];
  const isHeightBound = frameWidth / frameHeight > imageAspect;
  const width = isHeightBound ? frameHeight * imageAspect : frameWidth;
  const height = isHeightBound ? frameHeight : frameWidth / imageAspect;
  const spareAcross = ((frameWidth - width) / printWidth) * print.width;
  const spareDown = ((frameHeight - height) / printHeight) * print.height;
  return {
    x: print.x + left * print.width + spareAcross / 2,
    y: print.y + top * print.height + (align?.v === 'center' ? spareDown / 2 : 0),
    w: (width / printWidth) * print.width,
    h: (height / printHeight) * print.height,
  };
}

export function presetToTransform(
  preset: Pick<PlacementPreset, 'frame' | 'align'>,
  print: Rect,
  printWidth: number,
  printHeight: number,
  imageWidth: number,
  imageHeight: number,
): PatternTransform {
  const aspect = imageWidth / imageHeight;
  const { x, y, w } = computePresetPlacement(preset, print, printWidth, printHeight, aspect);
  return { translateX: x, translateY: y, scale: w / imageWidth, rotation: 0 };
}

/** The same for a picture of known size on a side of the product. */
export const placeByPreset = (
  preset: PlacementPreset,
  { physicalPrintWidthCm, physicalPrintHeightCm }: PrintAreaConfig,
  print: Rect,
  { width, height }: PictureSize,
): PatternTransform =>
  presetToTransform(preset, print, physicalPrintWidthCm, physicalPrintHeightCm, width, height);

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
