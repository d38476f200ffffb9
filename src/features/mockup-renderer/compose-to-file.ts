import { encodePicture } from '@/features/pictures/draw-to-file';
import { MissingPictureError } from '@/features/pictures/held-picture';
import type { MockupSource } from '@/features/quick-design/mockup-sources/schema';
import { saveBytesToFile } from '@/features/quick-design/temporary-files';
import { getLogger } from '@/lib/logger';
import { newFileName } from '@/platform/files';

import { loadPrebuiltMaps, loadSkImage } from './asset-cache';
import type { CapturedSide } from './captured-side';
import { composeMockupGl } from './compositor';

type Photograph = {
  source: MockupSource;
  captured: Pick<CapturedSide, 'pattern' | 'patternKey' | 'printAspect'>;
  /** That of the photo when absent. */
  maxLongEdge?: number;
  format?: 'jpg' | 'webp';
  quality?: number;
  /** What the log says when it cannot be made. */
  failureLog?: string;
  /** The server no longer has the photo, so another try would fail as well. */
  onGone?: () => void;
};

const logger = getLogger('CANVAS');

/** A photograph of the product with its print, as a file; null when it cannot be made. Never fails. */
export async function composeToFile({
  source,
  captured,
  maxLongEdge,
  format = 'jpg',
  quality = 80,
  failureLog = 'Headless mockup compose failed',
  onGone,
}: Photograph): Promise<string | null> {
  const startedAt = Date.now();
  const releases: (() => void)[] = [];
  try {
    const photo = await loadSkImage(source.imageUrl);
    releases.push(photo.release);
    const prebuilt = await loadPrebuiltMaps(source);
    releases.push(prebuilt.release);
    const { pattern, patternKey, printAspect } = captured;
    const image = await composeMockupGl({
      source,
      sourceKey: `${source.imageUrl}|${source.prebuilt?.assetsVersion ?? 0}`,
      photo: photo.image,
      maps: prebuilt.maps,
      pattern,
      patternKey,
      printAspect,
      maxOutputLongEdge: maxLongEdge,
    });
    if (!image) return null;
    releases.push(() => image.dispose());
    const bytes = encodePicture(image, format, quality);
    const uri = saveBytesToFile(bytes, newFileName(`mockup_${source.id}`, format));
    const size = `${image.width()}x${image.height()}`;
    logger.debug('compose', { id: source.id, size, total: Date.now() - startedAt });
    return uri;
  } catch (error) {
    logger.warn(failureLog, { id: source.id, error });
    if (error instanceof MissingPictureError) onGone?.();
    return null;
  } finally {
    releases.forEach((release) => release());
  }
}

/** Fetches photographs ahead of their turn. Never fails. */
export async function prewarmSources(sources: MockupSource[]): Promise<void> {
  const startedAt = Date.now();
  for (const source of sources) {
    const photo = loadSkImage(source.imageUrl).then(
      ({ release }) => release(),
      () => {},
    );
    const maps = loadPrebuiltMaps(source).then(({ release }) => release());
    await Promise.all([photo, maps]);
  }
  logger.debug('prewarm done', { count: sources.length, ms: Date.now() - startedAt });
}
