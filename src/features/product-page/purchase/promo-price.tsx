/*
 * Shows the price of one piece as a single line of text, followed under a discount by the old
 * price struck through.
 */
import { Text } from 'react-native';

import { Typography } from '@/components/ui/typography';

import type { ProductPromo } from '../pricing';

/** What one piece costs now and, with a discount, what it cost before. */
export function PromoPrice({ promo }: { promo: ProductPromo }) {
  // Without a discount originalPrice is the price to pay, so it takes the large type and is not
  // struck through.
  const { hasDiscount, discountedPrice, originalPrice } = promo;
  return (
    <Typography className="text-3xl text-commerce-price" numberOfLines={1}>
      <Text className="text-lg font-extrabold">¥</Text>
      {hasDiscount ? discountedPrice : originalPrice}
      {hasDiscount && (
        <Text className="text-sm text-muted-foreground">
          {'\u2002'}
          <Text className="line-through">¥{originalPrice}</Text>
        </Text>
      )}
    </Typography>
  );
}
