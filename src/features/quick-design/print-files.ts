import { ClipOp, type SkCanvas, Skia } from '@shopify/react-native-skia';

import { drawToFile } from '@/features/pictures/draw-to-file';
import { type HeldPicture, holdPicture } from '@/features/pictures/held-picture';
import { drawPlaced, type PlacedPicture } from '@/features/pictures/placed-picture';
import { UnreadablePictureError } from '@/features/pictures/unreadable-picture';
import { getLogger } from '@/lib/logger';

import type { CanvasLayout, DesignInstance } from './design-instance';
import { placeOf } from './picture-place';
import type { PrintAreaConfig } from './templates/schema';
import { DESIGN_FOLDER } from './temporary-files';

type SideToDraw = {
  /** The last one lies on top. */
  instances: DesignInstance[];
  printAreaConfig: PrintAreaConfig;
  canvasLayout: CanvasLayout;
};

const logger = getLogger('FACTORY');

/** The side's print area at its full size, with nothing but the design on it. Null without a design. */
export async function capturePatternAreaToFile({
  instances,
  printAreaConfig: area,
  canvasLayout,
}: SideToDraw): Promise<string | null> {
  const width = Math.round(area.printAreaOriginalWidth);
  const height = Math.round(area.printAreaOriginalHeight);
  if (!(width > 0 && height > 0) || instances.length === 0) return null;
  return withPictures(instances, canvasLayout, (pictures) => {
    if (pictures.length === 0) {
      logger.error('Failed to load any pattern image for pattern capture');
      return null;
    }
    const file = { width, height, name: 'pattern_capture' };
    const uri = saveDrawing(file, (canvas) => {
      canvas.translate(-area.printAreaOriginalX, -area.printAreaOriginalY);
      drawPlaced(canvas, pictures);
    });
    const drawn = pictures.length;
    if (uri) logger.debug('Pattern area captured (headless)', { width, height, drawn });
    return uri;
  });
}

/** The design where the factory's plate has it, cut to the print area. Null without a plate. */
export async function generateFactoryPlateImage({
  instances,
  printAreaConfig: area,
  canvasLayout,
}: SideToDraw): Promise<string | null> {
  const { factoryPlate: plate, calculateFactoryArea: covered } = area;
  if (!plate || !covered) {
    logger.warn('No factory plate config available, skipping factory plate generation');
    return null;
  }
  if (instances.length === 0) return null;
  return withPictures(instances, canvasLayout, (pictures) => {
    if (pictures.length === 0) {
      logger.error('Failed to load any pattern image for factory plate');
      return null;
    }
    const [width, height] = [Math.round(plate.widthPixels), Math.round(plate.heightPixels)];
    const file = { width, height, name: 'factory_pattern' };
    const uri = saveDrawing(file, (canvas) => {
      canvas.scale(plate.widthPixels / covered.width, plate.heightPixels / covered.height);
      canvas.translate(-covered.x, -covered.y);
      const printed = Skia.XYWHRect(
        area.printAreaOriginalX,
        area.printAreaOriginalY,
        area.printAreaOriginalWidth,
        area.printAreaOriginalHeight,
      );
      canvas.clipRect(printed, ClipOp.Intersect, true);
      drawPlaced(canvas, pictures);
    });
    const size = { plateW: width, plateH: height };
    if (!uri) logger.error('Failed to create factory plate surface', size);
    else logger.info('Factory plate generated', { ...size, instances: pictures.length });
    return uri;
  });
}

const saveDrawing = (
  file: { width: number; height: number; name: string },
  draw: (canvas: SkCanvas) => void,
) => drawToFile({ ...file, format: 'png', folder: DESIGN_FOLDER }, draw);

/**
 * Reads each picture once, whatever uses it, and lets them all go in the end. One that cannot be
 * decoded is left out; one that cannot be had fails the whole, since it may come the next time.
 */
async function withPictures<Result>(
  instances: DesignInstance[],
  layout: CanvasLayout,
  draw: (pictures: PlacedPicture[]) => Result,
): Promise<Result> {
  const held = new Map<string, HeldPicture>();
  try {
    for (const { imageUri } of instances) {
      if (held.has(imageUri)) continue;
      try {
        held.set(imageUri, await holdPicture(imageUri));
      } catch (error) {
        if (!(error instanceof UnreadablePictureError)) throw error;
      }
    }
    const pictures = instances.flatMap((instance) => {
      const image = held.get(instance.imageUri)?.image;
      return image ? [placeOnPhoto(instance, image, layout)] : [];
    });
    return draw(pictures);
  } finally {
    held.forEach(({ release }) => release());
  }
}

/** From units of the canvas to pixels of the product's photo, in which print areas are given. */
function placeOnPhoto(
  instance: DesignInstance,
  image: HeldPicture['image'],
  { scaleRatio, offsetX, offsetY }: CanvasLayout,
): PlacedPicture {
  const { box } = instance.productArtwork;
  const place = placeOf(instance, box ?? { width: image.width(), height: image.height() });
  return {
    ...place,
    image,
    cx: (place.cx - offsetX) / scaleRatio,
    cy: (place.cy - offsetY) / scaleRatio,
    width: place.width / scaleRatio,
    height: place.height / scaleRatio,
  };
}
