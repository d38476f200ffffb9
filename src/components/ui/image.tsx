import type {
  ImageErrorEventData,
  ImageLoadEventData,
  ImageProps as PlatformImageProps,
  ImageSource,
} from 'expo-image';
import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';

import { buildDeliveredImageSource, type ImageDeliveryPreset } from '@/lib/image-delivery';
import { onNextConnection } from '@/lib/next-connection';
import { displayUri } from '@/platform/files';
import { ImageView } from '@/platform/image-view';

import { cn } from './class-names';
import { resolveImageSourceIdentity } from './parts/image-source-identity';

export type ImageProps = Omit<PlatformImageProps, 'source' | 'className'> & {
  source: PlatformImageProps['source'];
  /** How large the picture is fetched; "source" takes it as it is stored. */
  imageDelivery: ImageDeliveryPreset | 'source';
  /** Shown in place of a picture that cannot be loaded. */
  fallback?: ReactNode;
  className?: string;
  /** With either of these, the picture fills a box on the colour of an empty picture. */
  containerClassName?: string;
  containerStyle?: StyleProp<ViewStyle>;
};

export function Image({
  source,
  imageDelivery,
  recyclingKey,
  fallback,
  className,
  containerClassName,
  containerStyle,
  contentFit = 'cover',
  transition = 200,
  cachePolicy = 'memory-disk',
  onLoad,
  onError,
  ...props
}: ImageProps) {
  const delivered = displaySource(
    imageDelivery === 'source' ? source : buildDeliveredImageSource(source, imageDelivery),
  );
  const [failed, setFailed] = useState<string | null>(null);
  const keyOf = () => JSON.stringify([recyclingKey ?? null, resolveImageSourceIdentity(delivered)]);
  const hasFailed = failed !== null && failed === keyOf();
  const [connection, setConnection] = useState(0);
  useEffect(() => {
    if (!hasFailed) return;
    return onNextConnection(() => {
      setFailed(null);
      setConnection((count) => count + 1);
    });
  }, [hasFailed]);
  const hasContainer = containerClassName !== undefined || containerStyle !== undefined;

  const loaded = useRef<ImageLoadEventData>(null);
  const before = useRef(delivered);
  const reportLoad = (event: ImageLoadEventData) => {
    // A recycled cell can still hear of the picture that it showed before.
    const isLate = isPictureOf(event, before.current) && !isPictureOf(event, delivered);
    if (isLate) return;
    loaded.current = event;
    onLoad?.(event);
  };
  const reportError = (event: ImageErrorEventData) => {
    loaded.current = null;
    setFailed(keyOf());
    onError?.(event);
  };
  useEffect(
    () => () => {
      before.current = delivered;
    },
    [delivered],
  );

  // When the cell's next item has the same picture, Android keeps it and reports no load.
  const reportKept = useEffectEvent(() => {
    if (loaded.current && isPictureOf(loaded.current, delivered)) onLoad?.(loaded.current);
  });
  useEffect(() => reportKept(), [recyclingKey]);

  const content =
    fallback !== undefined && hasFailed ? (
      fallback
    ) : (
      <ImageView
        key={`${attemptOf(recyclingKey)}/${connection}`}
        source={delivered}
        recyclingKey={recyclingKey}
        className={hasContainer ? cn('size-full', className) : className}
        contentFit={contentFit}
        transition={transition}
        cachePolicy={cachePolicy}
        onLoad={reportLoad}
        onError={reportError}
        {...props}
      />
    );
  if (!hasContainer) return content;
  return (
    <View
      className={cn('overflow-hidden bg-muted-surface', containerClassName)}
      style={containerStyle}
    >
      {content}
    </View>
  );
}

/** The app's own files have names of their own, which a browser cannot open. */
function displaySource(source: PlatformImageProps['source']): PlatformImageProps['source'] {
  if (typeof source === 'string') return source.startsWith('file:') ? displayUri(source) : source;
  if (typeof source !== 'object' || !source || !('uri' in source)) return source;
  if (!source.uri?.startsWith('file:')) return source;
  const uri = displayUri(source.uri);
  return uri === source.uri ? source : { ...source, uri };
}

/**
 * A picture that is tried again has a recycling key that ends in "#" and the number of the attempt.
 * Android loads the same address again only in a new view, while a recycled cell keeps its view.
 */
const attemptOf = (recyclingKey: string | null | undefined) =>
  recyclingKey?.match(/#(\d+)$/)?.[1] ?? '0';

const isPictureOf = ({ source: { url } }: ImageLoadEventData, source: unknown): boolean => {
  if (typeof source !== 'object' || source === null) return source === url;
  const { uri, cacheKey } = source as ImageSource;
  return url === uri || url === cacheKey;
};
