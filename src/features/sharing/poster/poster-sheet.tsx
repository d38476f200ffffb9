import { useEffect, useMemo } from 'react';
import { useSharedValue } from 'react-native-reanimated';

import { getSortedImages } from '@/features/product/data/images';
import type { ProductImage } from '@/features/product/data/schema';

import { AboveSheet } from '../above-sheet';
import { createPoster } from './poster';
import { PosterActionsSheet } from './poster-actions-sheet';
import { PosterCarousel } from './poster-carousel';
import { prefetchShareImages } from '../share-images';
import { getProductUrl } from '../use-share';

type PosterSheetProps = {
  visible: boolean;
  onClose: () => void;
  productId: string;
  title: string;
  displayPrice: string;
  images: ProductImage[];
};

export const getPosterImages = (images: ProductImage[]): ProductImage[] =>
  getSortedImages(images.filter(({ imageType }) => imageType === 'FLAT'));

/** One poster for each flat picture of a product, to choose from and to send. */
export function PosterSheet({
  visible,
  onClose,
  productId,
  title,
  displayPrice,
  images,
}: PosterSheetProps) {
  const posters = useMemo(
    () => getPosterImages(images).map((image) => ({ image, poster: createPoster() })),
    [images],
  );
  /** The position in cards, written on the UI thread. */
  const position = useSharedValue(0);
  useEffect(() => {
    if (!visible) return;
    position.set(0);
    void prefetchShareImages(
      posters.map(({ image }) => image.url),
      'poster',
    );
  }, [visible, posters, position]);

  if (posters.length === 0) return null;
  return (
    <PosterActionsSheet
      floatingAccessory={(sheetTop) => (
        <AboveSheet sheetTop={sheetTop}>
          <PosterCarousel
            displayPrice={displayPrice}
            position={position}
            posters={posters}
            productUrl={getProductUrl(productId)}
            title={title}
          />
        </AboveSheet>
      )}
      getPoster={() => posters[Math.round(position.get())]?.poster}
      onClose={onClose}
      title={title}
      visible={visible}
      what="poster"
    />
  );
}
