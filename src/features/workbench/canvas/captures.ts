import { ClipOp, PaintStyle, type SkCanvas, Skia, type SkImage } from '@shopify/react-native-skia';

import { drawToFile, encodePicture, makeSurface } from '@/features/pictures/draw-to-file';
import { drawPlaced, type PlacedPicture } from '@/features/pictures/placed-picture';
import type { CanvasLayout, DesignInstance } from '@/features/quick-design/design-instance';
import type { Rect } from '@/features/quick-design/geometry';
import { placeOf } from '@/features/quick-design/picture-place';
import { DESIGN_FOLDER, saveBytesToFile } from '@/features/quick-design/temporary-files';
import { getLogger } from '@/lib/logger';
import type { ScreenPicture } from '@/platform/decoded-picture';
import { newFileName } from '@/platform/files';

const logger = getLogger('CANVAS');

/** The pictures that the canvas holds, each by the layer that shows it. */
export type HeldImages = ReadonlyMap<string, ScreenPicture>;

/** Another picture in the same place makes another layer. */
export const layerKey = ({ id, imageUri }: DesignInstance): string => `${id}:${imageUri}`;

/** Without those that the canvas does not hold yet. */
const placedPictures = (instances: DesignInstance[], images: HeldImages): PlacedPicture[] =>
  instances.flatMap((instance) => {
    const picture = images.get(layerKey(instance));
    if (!picture) return [];
    const box = instance.productArtwork.box ?? picture;
    return [{ ...placeOf(instance, box), image: picture.image }];
  });

type PatternArea = {
  instances: DesignInstance[];
  images: HeldImages;
  /** In units of the canvas. */
  print: Rect;
  layout: CanvasLayout;
  /** None, or 0, for the size of the product's photo. */
  maxLongEdge?: number;
};

/**
 * The design alone, cut to the print area. Null while one of its pictures is not there: a print
 * without it would be a wrong one. The caller releases it.
 */
export function drawPatternArea(area: PatternArea): SkImage | null {
  const { instances, images, print, layout, maxLongEdge = 0 } = area;
  const full = [print.width, print.height].map((side) => Math.round(side / layout.scaleRatio));
  const longEdge = Math.max(...full);
  if (instances.length === 0 || !(Math.min(...full) > 0)) return null;
  const factor = maxLongEdge > 0 && longEdge > maxLongEdge ? maxLongEdge / longEdge : 1;
  const [width = 1, height = 1] = full.map((side) => Math.max(1, Math.round(side * factor)));
  const pictures = placedPictures(instances, images);
  if (pictures.length < instances.length) return null;
  const surface = makeSurface(width, height);
  if (!surface) return null;
  try {
    const canvas = surface.getCanvas();
    const scale = factor / layout.scaleRatio;
    canvas.scale(scale, scale);
    canvas.translate(-print.x, -print.y);
    drawPlaced(canvas, pictures);
    logger.debug('Pattern area captured', { width, height, maxLongEdge });
    return surface.makeImageSnapshot();
  } finally {
    surface.dispose();
  }
}

/** The same as a file, at the size of the product's photo. */
export function savePatternArea(area: PatternArea): string | null {
  const image = drawPatternArea(area);
  if (!image) return null;
  try {
    return saveBytesToFile(encodePicture(image, 'png', 100), newFileName('pattern_capture', 'png'));
  } finally {
    image.dispose();
  }
}

type Thumbnail = Omit<PatternArea, 'maxLongEdge'> & {
  canvasWidth: number;
  /** The product, and where it lies on the canvas. */
  photo: { image: SkImage; place: Rect };
};

/** The canvas as the user sees it, without zoom and controls, for the list of drafts. */
export function captureDraftThumbnail(thumbnail: Thumbnail): string | null {
  const side = Math.round(thumbnail.canvasWidth);
  if (!(side > 0)) return null;
  const file = { width: side, height: side, format: 'png', quality: 90 } as const;
  const uri = drawToFile({ ...file, folder: DESIGN_FOLDER, name: 'draft_thumb' }, (canvas) =>
    drawThumbnail(canvas, side, thumbnail),
  );
  if (uri) logger.debug('Draft thumbnail captured', { side });
  return uri;
}

function drawThumbnail(
  canvas: SkCanvas,
  side: number,
  { instances, images, print, photo }: Thumbnail,
): void {
  canvas.clear(Skia.Color('white'));
  canvas.translate(0, (side - photo.place.height) / 2);
  const { x, y, width, height } = photo.place;
  const middle = { cx: x + width / 2, cy: y + height / 2 };
  drawPlaced(canvas, [{ image: photo.image, ...middle, width, height, rotation: 0 }]);
  const area = Skia.XYWHRect(print.x, print.y, print.width, print.height);
  canvas.save();
  canvas.clipRect(area, ClipOp.Intersect, true);
  drawPlaced(canvas, placedPictures(instances, images));
  canvas.restore();
  const paint = Skia.Paint();
  paint.setStyle(PaintStyle.Stroke);
  paint.setStrokeWidth(1.5);
  paint.setColor(Skia.Color('rgba(0, 0, 0, 0.5)'));
  paint.setPathEffect(Skia.PathEffect.MakeDash([6, 4]));
  canvas.drawRect(area, paint);
  paint.dispose();
}
