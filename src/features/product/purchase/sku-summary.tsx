import { useLingui } from '@lingui/react';
import { Pressable, View } from 'react-native';

import { Image } from '@/components/ui/image';
import { PriceText } from '@/components/ui/price-text';
import { Typography } from '@/components/ui/typography';

import { useCatalog } from '../catalog-metadata';
import type { ProductSku } from '../data/schema';

type SkuSummaryProps = {
  title: string;
  imageUrl: string | undefined;
  price: number;
  originalPrice?: number | null;
  /** Without one there is nothing to buy, and its line is left out. */
  sku: ProductSku | null;
  /** The name that people read, not the colour's identifier. */
  colorName: string | undefined;
  onImagePress?: () => void;
};

/** The first thing of a sheet in which a variant is chosen: what it is, and what it costs. */
export function SkuSummary({
  title,
  imageUrl,
  price,
  originalPrice,
  sku,
  colorName = '',
  onImagePress,
}: SkuSummaryProps) {
  const { _ } = useLingui();
  const { resolveMaterial } = useCatalog();
  const material = sku && sku.skuMaterial !== 'DEFAULT' ? resolveMaterial(sku.skuMaterial) : '';
  return (
    <View className="flex-row gap-3">
      <Pressable
        accessibilityLabel={title}
        className="active:opacity-pressed"
        disabled={!onImagePress || !imageUrl}
        onPress={onImagePress}
        role={onImagePress ? 'button' : undefined}
      >
        <Image
          containerClassName="size-24 rounded-card-tight"
          imageDelivery="thumbnail"
          source={imageUrl}
          // After quick taps, Android can end a cross-fade with the picture of another colour.
          transition={0}
        />
      </Pressable>
      <View className="flex-1 justify-center gap-1">
        <Typography className="text-sm" numberOfLines={2} weight="medium">
          {title}
        </Typography>
        <PriceText amount={price} originalAmount={originalPrice} size="lg" smallDecimals />
        {sku && (
          <Typography className="text-xs" color="muted" numberOfLines={2}>
            {_('UpLwyB' /* Selected */)}：{colorName} {sku.size}
            {material && ` · ${material}`}
          </Typography>
        )}
      </View>
    </View>
  );
}
