import { Trans, useLingui } from '@lingui/react';
import { Pressable, Text, View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { PriceText } from '@/components/ui/price-text';
import { Typography } from '@/components/ui/typography';
import { formatAmount, formatProductCardPrice, formatYuan } from '@/lib/money';

import { discountFigure } from './bulk-selection';
import type { BulkPurchase } from './use-bulk-purchase';

type PriceDisplayProps = { amount: number; numberOfLines: number };

/** A total, which shrinks rather than being cut. */
export const PriceDisplay = ({ amount, numberOfLines }: PriceDisplayProps) => (
  <PriceText
    adjustsFontSizeToFit
    amount={amount}
    minimumFontScale={0.7}
    numberOfLines={numberOfLines}
    size="lg"
    smallDecimals
  />
);

type UnitPriceProps = { price: number; isWholesale: boolean; wholesalePrice: number | null };

export function useUnitPrice({ price, isWholesale, wholesalePrice }: UnitPriceProps): string {
  const { _ } = useLingui();
  if (!isWholesale) return `¥${formatProductCardPrice(price)}`;
  return wholesalePrice === null ? _('ie-yxr' /* Price pending */) : formatYuan(wholesalePrice);
}

export function RetailPrice({ retail }: Pick<BulkPurchase, 'retail'>) {
  const { _ } = useLingui();
  const { amount, subtotal, saved, multiplier } = retail;
  return (
    <View className="flex-1">
      <PriceDisplay amount={amount} numberOfLines={1} />
      {(saved > 0 || multiplier < 1) && (
        <View className="flex-row flex-wrap items-center gap-x-1.5">
          {saved > 0 && (
            <Typography className="text-xs-meta line-through" color="muted">
              ¥{formatProductCardPrice(subtotal)}
            </Typography>
          )}
          {multiplier < 1 && (
            <Typography className="text-xs-meta text-content-brand">
              {_('7v189k' /* Saved ¥{saved} */, { saved: formatProductCardPrice(saved) })}
            </Typography>
          )}
        </View>
      )}
    </View>
  );
}

/** How far it is to the next discount. */
export function NextTier({ retail, pieces }: Pick<BulkPurchase, 'retail' | 'pieces'>) {
  const { locale } = useLingui().i18n;
  const { nextTier } = retail;
  if (!nextTier) return null;
  const emphasis = <Text className="font-semibold text-content-brand" />;
  return (
    <Typography className="text-xs" color="muted">
      <Trans
        id="qCgHW2" /* <0>{remaining}</0> more for <1>{tierDiscount}% off</1> */
        components={{ 0: emphasis, 1: emphasis }}
        values={{
          remaining: nextTier.minQuantity - pieces,
          tierDiscount: discountFigure(nextTier, locale),
        }}
      />
    </Typography>
  );
}

type Wholesale = Pick<BulkPurchase, 'wholesale'>;

/** What is still missing for a wholesale order, or that nothing is. */
export function WholesaleStatus({ wholesale }: Wholesale) {
  const { _ } = useLingui();
  const text = !wholesale.isMet
    ? _('nMhvvJ' /* {0} more for the wholesale price */, { 0: wholesale.remaining })
    : wholesale.state === 'blocked'
      ? wholesale.reason
      : _('UgYD8h' /* Wholesale minimum reached */);
  const isWarning = wholesale.isMet && wholesale.state === 'blocked';
  return (
    <Typography
      className={cn('shrink text-xs', isWarning ? 'text-on-danger-soft' : 'text-muted-foreground')}
    >
      {text}
    </Typography>
  );
}

/** The total as the server has confirmed it, or how to get one. */
export function WholesaleTotal({ wholesale }: Wholesale) {
  const { _ } = useLingui();
  switch (wholesale.state) {
    case 'confirmed':
      return (
        <Typography className="text-sm text-commerce-price" weight="semibold">
          {_('uMeLTK' /* Total ¥{0} */, { 0: formatAmount(wholesale.total) })}
        </Typography>
      );
    case 'pending':
      return (
        <Typography className="text-xs" color="muted">
          {_('ie-yxr' /* Price pending */)}
        </Typography>
      );
    case 'failed':
    case 'not-offered':
      return (
        <Pressable
          accessibilityLabel={_('A45q7S' /* Retry wholesale price */)}
          className="active:opacity-pressed"
          hitSlop={14}
          onPress={() => wholesale.retry()}
          role="button"
        >
          <Typography className="text-xs text-content-brand" weight="medium">
            {wholesale.state === 'failed'
              ? _('VVWmqy' /* No price yet. Tap to retry. */)
              : _('cg8XcK' /* No wholesale price. Tap to retry. */)}
          </Typography>
        </Pressable>
      );
    default:
      return null;
  }
}
