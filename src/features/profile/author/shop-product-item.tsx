import { useLingui } from '@lingui/react';
import { Pressable, View } from 'react-native';

import { ariaValue } from '@/components/ui/accessibility-state';
import { PriceText } from '@/components/ui/price-text';
import { Typography } from '@/components/ui/typography';
import { MasonryMedia } from '@/features/gallery/masonry/masonry-media';
import {
  hasNonEmptyMediaUri,
  hasPositiveImageDimensions,
} from '@/features/gallery/masonry/media-guards';
import type { ShopProduct } from '@/features/people/shops';
import { isPublicProductPurchasable } from '@/features/product/public-products';

export type PicturedShopProduct = ShopProduct &
  Record<'mainImageWidth' | 'mainImageHeight', number> & { mainImageUrl: string };

/** Without the proportions of its picture, a product has no height in the grid. */
export const hasShopProductImageGeometry = (product: ShopProduct): product is PicturedShopProduct =>
  hasNonEmptyMediaUri(product.mainImageUrl) &&
  hasPositiveImageDimensions(product.mainImageWidth, product.mainImageHeight);

type ShopProductItemProps = {
  product: PicturedShopProduct;
  onPress: (product: PicturedShopProduct) => void;
};

export function ShopProductItem({ product, onPress }: ShopProductItemProps) {
  const { _ } = useLingui();
  const { id, title, price, status, mainImageUrl, mainImageWidth, mainImageHeight } = product;
  const isPurchasable = isPublicProductPurchasable(status);
  const notForSale = _('XXUHJZ' /* Not for sale */);
  return (
    <Pressable
      {...ariaValue(isPurchasable ? `¥${price}` : notForSale)}
      accessibilityLabel={title}
      className="overflow-hidden rounded-card-compact border border-border bg-card active:opacity-pressed"
      disabled={!isPurchasable}
      onPress={() => onPress(product)}
      role="button"
      testID={`shop-product-${id}`}
    >
      <MasonryMedia
        accessible={false}
        imageDelivery="card"
        media={{
          id: `shop-product:${id}`,
          uri: mainImageUrl,
          width: mainImageWidth,
          height: mainImageHeight,
        }}
      />
      <View className="gap-1 px-2.5 pt-2 pb-2.5">
        <Typography numberOfLines={1} type="body-sm" weight="medium">
          {title}
        </Typography>
        {isPurchasable ? (
          <PriceText amount={String(price)} className="text-base text-primary" />
        ) : (
          <Typography color="muted" type="body-sm">
            {notForSale}
          </Typography>
        )}
      </View>
    </Pressable>
  );
}
