import { ClipOp, Skia, type SkImage, type SkSurface } from '@shopify/react-native-skia';

import { drawOneByOne } from '@/features/pictures/draw-one-by-one';
import { makeSurface, saveSurface } from '@/features/pictures/draw-to-file';
import { holdShownPicture } from '@/features/pictures/held-picture';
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
export async function capturePatternAreaToFile(side: SideToDraw): Promise<string | null> {
  const area = side.printAreaConfig;
  const width = Math.round(area.printAreaOriginalWidth);
  const height = Math.round(area.printAreaOriginalHeight);
  if (!(width > 0 && height > 0) || side.instances.length === 0) return null;
  const surface = makeSurface(width, height);
  if (!surface) return null;
  surface.getCanvas().translate(-area.printAreaOriginalX, -area.printAreaOriginalY);
  const print = await drawSide(surface, side, 'pattern_capture');
  if (!print) {
    logger.error('Failed to load any pattern image for pattern capture');
    return null;
  }
  logger.debug('Pattern area captured (headless)', { width, height, drawn: print.drawn });
  return print.uri;
}

/** The design where the factory's plate has it, cut to the print area. Null without a plate. */
export async function generateFactoryPlateImage(side: SideToDraw): Promise<string | null> {
  const area = side.printAreaConfig;
  const { factoryPlate: plate, calculateFactoryArea: covered } = area;
  if (!plate || !covered) {
    logger.warn('No factory plate config available, skipping factory plate generation');
    return null;
  }
  if (side.instances.length === 0) return null;
  const size = { plateW: Math.round(plate.widthPixels), plateH: Math.round(plate.heightPixels) };
  const surface = makeSurface(size.plateW, size.plateH);
  if (!surface) {
    logger.error('Failed to create factory plate surface', size);
    return null;
  }
  const canvas = surface.getCanvas();
  canvas.scale(plate.widthPixels / covered.width, plate.heightPixels / covered.height);
  canvas.translate(-covered.x, -covered.y);
  const printed = Skia.XYWHRect(
    area.printAreaOriginalX,
    area.printAreaOriginalY,
    area.printAreaOriginalWidth,
    area.printAreaOriginalHeight,
  );
  canvas.clipRect(printed, ClipOp.Intersect, true);
  const print = await drawSide(surface, side, 'factory_pattern');
  if (!print) {
    logger.error('Failed to load any pattern image for factory plate');
    return null;
  }
  logger.info('Factory plate generated', { ...size, instances: print.drawn });
  return print.uri;
}

/** Draws in pixels of the product's photo, and lets the surface go. Null when no picture can be read. */
async function drawSide(
  surface: SkSurface,
  { instances, canvasLayout }: SideToDraw,
  name: string,
): Promise<{ uri: string; drawn: number } | null> {
  try {
    const pictures = instances.map((instance) => ({
      uri: instance.imageUri,
      place: (image: SkImage) => placeOnPhoto(instance, image, canvasLayout),
    }));
    const drawn = await drawOneByOne(surface, pictures, isUnreadable);
    if (drawn === 0) return null;
    return { uri: saveSurface(surface, { format: 'png', folder: DESIGN_FOLDER, name }), drawn };
  } finally {
    surface.dispose();
  }
}

/**
 * A print does without a picture that no canvas can show either. For one that a canvas can show, there
 * was no memory, and without it the print would be a wrong one.
 */
async function isUnreadable(uri: string, error: unknown): Promise<boolean> {
  if (!(error instanceof UnreadablePictureError)) return false;
  const shown = await holdShownPicture(uri).catch(() => null);
  shown?.release();
  return !shown;
}

/** From units of the canvas to pixels of the product's photo, in which print areas are given. */
function placeOnPhoto(
  instance: DesignInstance,
  image: SkImage,
  { scaleRatio, offsetX, offsetY }: CanvasLayout,
) {
  const { box } = instance.productArtwork;
  const place = placeOf(instance, box ?? { width: image.width(), height: image.height() });
  return {
    ...place,
    cx: (place.cx - offsetX) / scaleRatio,
    cy: (place.cy - offsetY) / scaleRatio,
    width: place.width / scaleRatio,
    height: place.height / scaleRatio,
  };
}
