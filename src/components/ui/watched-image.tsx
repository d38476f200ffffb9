import { Image, type ImageProps } from './image';
import { useImageLoadWatchdog } from './image-load-watchdog';

type WatchedImageProps = Pick<ImageProps, 'fallback' | 'blurRadius'> & {
  /** Names what the picture belongs to. */
  id: string;
  url: string;
};

/** The picture of a card, which fills its place and is loaded again when it fails or stalls. */
export function WatchedImage({ id, url, ...props }: WatchedImageProps) {
  const { attempt, onLoaded, onErrored } = useImageLoadWatchdog(url);
  return (
    <Image
      accessible={false}
      className="size-full"
      imageDelivery="card"
      onError={onErrored}
      onLoad={onLoaded}
      recyclingKey={`${id}#${attempt}`}
      source={url}
      {...props}
    />
  );
}
