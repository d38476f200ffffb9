import type { ImageErrorEventData, ImageLoadEventData } from 'expo-image';

import { cn } from '@/components/ui/class-names';
import { Image, type ImageProps } from '@/components/ui/image';
import { useImageLoadWatchdog } from '@/components/ui/image-load-watchdog';
import { buildImageDeliveryUrl } from '@/lib/image-delivery';
import { getLogger } from '@/lib/logger';

import { displayInCell } from './display-in-cell';
import {
  hasNonEmptyMediaUri,
  hasPositiveAspectRatio,
  hasPositiveImageDimensions,
} from './media-guards';

type MasonryMediaRecord = {
  /** Names the picture within the app's lists. */
  id: string;
  uri: string;
  width?: number;
  height?: number;
  /** Width divided by height, for pictures whose size is unknown. */
  aspectRatio?: number;
  /** A new one loads the picture anew. */
  revision?: string;
  cacheKey?: string;
};

type MasonryMediaProps = Omit<
  ImageProps,
  'source' | 'recyclingKey' | 'style' | 'containerClassName' | 'containerStyle'
> & {
  media: MasonryMediaRecord;
};

const GRID_PICTURES = {
  logger: getLogger('MASONRY_IMG'),
  keyName: 'lifecycleIdentity',
  errorUndoesLoad: true,
};

/** A picture in a grid. It has its height before anything is loaded, so that no column jumps. */
export function MasonryMedia({
  media,
  className,
  fallback,
  imageDelivery,
  contentFit = 'cover',
  placeholderContentFit = contentFit,
  onLoad,
  onError,
  ...props
}: MasonryMediaProps) {
  const { id, uri, width, height, revision, cacheKey } = media;
  const aspectRatio = masonryAspectRatio(media);
  const identity = `${id}:${revision || uri}`;
  const { attempt, onLoaded, onErrored } = useImageLoadWatchdog(identity, GRID_PICTURES);

  const isSizeKnown = hasPositiveImageDimensions(width, height);
  const isShrunk = imageDelivery !== 'source' && buildImageDeliveryUrl(uri, imageDelivery) !== uri;
  const display = displayInCell({ width, height, isShrunk });
  const source = {
    uri,
    cacheKey: cacheKey ?? identity,
    // Android would scale the picture to this size, and not to that of the cell.
    ...(isSizeKnown && !display.allowDownscaling && { width, height }),
  };
  // Only what takes the place of a picture needs a box around both.
  const frame = cn('w-full overflow-hidden bg-muted-surface', className);
  const box =
    fallback === undefined
      ? { className: frame, style: { aspectRatio } }
      : { containerClassName: frame, containerStyle: { aspectRatio }, fallback };
  const reportLoad = (event: ImageLoadEventData) => {
    onLoaded();
    onLoad?.(event);
  };
  const reportError = (event: ImageErrorEventData) => {
    onErrored();
    onError?.(event);
  };
  return (
    <Image
      {...box}
      contentFit={contentFit}
      imageDelivery={imageDelivery}
      onError={reportError}
      onLoad={reportLoad}
      placeholderContentFit={placeholderContentFit}
      recyclingKey={`${identity}#${attempt}`}
      source={source}
      {...props}
      {...display}
    />
  );
}

/** Callers leave out what has no address or no proportions, so an error here is theirs. */
export function masonryAspectRatio({ id, uri, width, height, aspectRatio }: MasonryMediaRecord) {
  if (!hasNonEmptyMediaUri(uri)) throw new Error(`Missing masonry media URL: ${id}`);
  if (hasPositiveImageDimensions(width, height)) return width! / height!;
  if (!hasPositiveAspectRatio(aspectRatio)) {
    throw new Error(`Invalid masonry media geometry: ${id}`);
  }
  return aspectRatio;
}
