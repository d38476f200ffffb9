/*
 * Renders an image at the full screen width and leaves its height to follow from an aspect ratio,
 * which starts from the recorded size and passes through a hook that also listens to the image's
 * load.
 */
import { Image } from '@/components/ui/image';
import { useResolvedAspectRatio } from '@/features/gallery/masonry/resolved-aspect-ratio';
import { resolveImageAspectRatio } from '@/features/product/data/images';
import { selectImageDeliveryPreset } from '@/lib/image-delivery';

type AutoHeightImageProps = {
  uri: string;
  screenWidth: number;
  imageWidth: number | null;
  imageHeight: number | null;
};

/** A picture across the whole screen, in its own proportions. */
export function AutoHeightImage({
  uri,
  screenWidth,
  imageWidth,
  imageHeight,
}: AutoHeightImageProps) {
  const recorded = resolveImageAspectRatio(imageWidth, imageHeight);
  // The onLoad returned here has to reach the Image below, since the hook learns of the load
  // through nothing else.
  const { aspectRatio, onLoad } = useResolvedAspectRatio(uri, recorded);
  return (
    <Image
      accessible={false}
      containerStyle={{ width: screenWidth, aspectRatio }}
      imageDelivery={selectImageDeliveryPreset(screenWidth)}
      onLoad={onLoad}
      source={uri}
      transition={300}
    />
  );
}
