/*
 * Shows one of a creator's own products as a pressable card, and gives a placeholder of the same
 * outline for use while products load. The card takes everything from the product it is given: the
 * main picture, the title, the status badge, the price labels and a row of counts. A press hands
 * that whole product back through onPress, so the card itself knows nothing of navigation.
 */
import { useLingui } from '@lingui/react';
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import { memo } from 'react';
import { Pressable, View } from 'react-native';

import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { PriceText } from '@/components/ui/price-text';
import { Skeleton } from '@/components/ui/skeleton';
import { Typography } from '@/components/ui/typography';
import { cardPriceLabels } from '@/features/product/data/card-price';
import type { OwnProduct } from '@/features/product/managed/schema';
import { useInLanguage } from '@/lib/i18n/use-in-language';

import { resolveMainImage } from '../main-image';
import { ProductStatusBadge } from '../status-badge';

/**
 * Shared by the card and its skeleton, so that border, padding and gap stay the same when the one
 * takes the place of the other.
 */
const CARD = 'flex-row gap-3 rounded-card-compact border border-border bg-card p-3';

type ProductManageCardProps = { product: OwnProduct; onPress: (product: OwnProduct) => void };

/**
 * The memo only saves work while both props keep their identity, so a list should pass one stable
 * onPress for all rows. That is why onPress gets the product as an argument.
 */
export const ProductManageCard = memo(function ProductManageCard({
  product,
  onPress,
}: ProductManageCardProps) {
  const { id, title, status, images, priceSummary, price } = product;
  const { priceLabel, originalPriceLabel } = useInLanguage(() =>
    cardPriceLabels(priceSummary, price),
  );
  return (
    <Pressable
      className={`${CARD} active:opacity-pressed`}
      onPress={() => onPress(product)}
      role="button"
    >
      <Image
        accessible={false}
        containerClassName="size-24 rounded-card-tight"
        imageDelivery="thumbnail"
        recyclingKey={id}
        source={resolveMainImage(images)?.url}
      />
      <View className="flex-1 gap-1">
        <View className="flex-row items-start gap-2">
          <Typography className="flex-1 text-sm" numberOfLines={2} weight="bold">
            {title}
          </Typography>
          <ProductStatusBadge status={status ?? ''} />
        </View>
        <Counts product={product} />
        <View className="mt-auto flex-row items-center gap-2">
          <PriceText amount={priceLabel} className="flex-1" originalAmount={originalPriceLabel} />
          <Icon as={CaretRightIcon} className="text-icon-secondary" size={16} />
        </View>
      </View>
    </Pressable>
  );
});

/** How many colours, sizes and sales there are; none of something is not worth a word. */
function Counts({ product: { color, _count, skus, salesCount } }: { product: OwnProduct }) {
  const { _ } = useLingui();
  // Blank parts are not counted: "red, ,blue," splits into four parts and gives 2, and a null
  // colour gives 0.
  const colorCount = (color ?? '').split(',').filter((name) => name.trim()).length;
  // A count of 0 from the server stands; the length of skus is used only where the count is
  // absent.
  const skuTotal = _count?.skus ?? skus.length;
  const sold = salesCount ?? 0;
  // Each comparison with 0 gives false for an absent count, and the filter then takes it out.
  const texts = [
    colorCount > 0 && _('B8tZxG' /* {0} colors */, { 0: colorCount }),
    skuTotal > 0 && _('8a2bNe' /* {skuTotal} SKUs */, { skuTotal }),
    sold > 0 && _('Vocbe1' /* {0} sold */, { 0: sold }),
  ].filter((text) => text !== false);
  return (
    <View className="flex-row flex-wrap gap-x-3">
      {texts.map((text) => (
        <Typography className="text-xs" color="muted" key={text} numberOfLines={1}>
          {text}
        </Typography>
      ))}
    </View>
  );
}

export const ProductManageCardSkeleton = () => (
  <View className={CARD}>
    <Skeleton className="size-24 rounded-card-tight" />
    <View className="flex-1 gap-2">
      <Skeleton className="h-4 w-3/4" />
      <Skeleton className="h-4 w-1/2" />
      <Skeleton className="mt-auto h-5 w-16" />
    </View>
  </View>
);
