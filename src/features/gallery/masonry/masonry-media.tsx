import type { ImageErrorEventData, ImageLoadEventData } from 'expo-image';

import { cn } from '@/components/ui/class-names';
import { Image, type ImageProps } from '@/components/ui/image';
import { useImageLoadWatchdog } from '@/components/ui/image-load-watchdog';
import { buildImageDeliveryUrl } from '@/lib/image-delivery';
import { getLogger } from '@/lib/logger';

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

/** Android ends an app that draws more than 100 MB at once. */
const MOST_PIXELS = 25_000_000;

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
  const source = {
    uri,
    cacheKey: cacheKey ?? identity,
    ...(isSizeKnown && { width, height }),
  };
  // A reused cell gets another picture and another height at once. Android loads a picture that it scales
  // for each of them, and can lose it between two cross-fades. One of a known size is never scaled, and
  // one that the server has made small need not be.
  const mayBeLarge = isSizeKnown
    ? width! * height! > MOST_PIXELS
    : imageDelivery === 'source' || buildImageDeliveryUrl(uri, imageDelivery) === uri;
  const display = mayBeLarge ? { transition: 0 } : { allowDownscaling: false };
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
