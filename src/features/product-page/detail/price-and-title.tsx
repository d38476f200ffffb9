/*
 * Puts the price, a flash sale banner, the sales count and the title at the head of the product
 * details. The state of the flash sale decides the arrangement: while it is active the ordinary
 * price gives way to the banner, and the sales count moves below it. Creators looking at their own
 * product also get a status badge before the title, provided the availability is known.
 */
import { useLingui } from '@lingui/react';
import { View } from 'react-native';

import { Badge } from '@/components/ui/badge';
import { Typography } from '@/components/ui/typography';
import type { ProductAvailability } from '@/features/product/data/availability';
import type { Product } from '@/features/product/data/schema';
import { formatCount } from '@/lib/format-count';
import { getLocale, i18n } from '@/lib/i18n/i18n';
import { useInLanguage } from '@/lib/i18n/use-in-language';
import { toActivityWebviewHref } from '@/navigation/app-links';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { FlashSaleBanner } from '../purchase/flash-sale-banner';
import { PromoPrice } from '../purchase/promo-price';
import type { ProductDetailState } from './use-product-detail-state';

type PriceAndTitleProps = { product: Product } & Pick<
  ProductDetailState,
  'promo' | 'flashPresentation' | 'refetchPromoPreview' | 'isOwnProduct' | 'availability'
>;

export function PriceAndTitle({
  product,
  promo,
  flashPresentation,
  refetchPromoPreview,
  isOwnProduct,
  availability,
}: PriceAndTitleProps) {
  const navigation = useGuardedNavigation();
  const isOnSale = flashPresentation.kind === 'active';
  // Made once and placed at one of two spots that exclude each other, so the count never shows
  // twice.
  const sales = <Sales count={product.totalSales} />;
  return (
    <View className="px-4 pt-4 pb-3" testID="product-price">
      {!isOnSale && (
        <View className="flex-row items-end justify-between gap-3">
          <PromoPrice promo={promo} />
          {sales}
        </View>
      )}
      {/* The same one before and after the end of a sale, or it would report that end twice. */}
      <FlashSaleBanner
        onExpired={refetchPromoPreview}
        onOpenActivity={() => navigation.push(toActivityWebviewHref('firstCreation'))}
        state={flashPresentation}
      />
      {isOnSale && <View className="mt-2 items-end">{sales}</View>}
      <View className="mt-3 flex-row flex-wrap items-center gap-1.5">
        {isOwnProduct && availability && <StatusBadge availability={availability} />}
        <Typography className="shrink text-lg" role="heading" weight="bold">
          {product.title}
        </Typography>
      </View>
    </View>
  );
}

const TEN_THOUSAND = 10_000;

function Sales({ count }: { count: number | null | undefined }) {
  // salesText reads the language from the global i18n object and not from a hook, so it has to run
  // inside useInLanguage to follow a change of language.
  const text = useInLanguage(() => salesText(count));
  if (!text) return null;
  return <Typography className="pb-1 text-xs text-muted-foreground">{text}</Typography>;
}

function salesText(count: number | null | undefined): string | null {
  // Only an absent count hides the line; 0 is a count and is shown as such.
  if (count === null || count === undefined) return null;
  // Up to 9,999 the number is given in full.
  if (count < TEN_THOUSAND) return i18n._('gesWzH' /* {0} sold */, { 0: count });
  // English has no word for ten thousand, and gets thousands.
  const amount = getLocale() === 'en' ? formatCount(count) : (count / TEN_THOUSAND).toFixed(1);
  // Outside English, 25,000 arrives here as "2.5" and 10,000 as "1.0", counted in ten thousands.
  // This message therefore can't be swapped for the one above, which takes plain pieces.
  return i18n._('OfeJtT' /* {0} sold */, { 0: amount });
}

/** Tells creators how their product stands, unless it was never listed. */
function StatusBadge({ availability }: { availability: ProductAvailability }) {
  const { _ } = useLingui();
  if (availability === 'purchasable-unlisted') return null;
  if (availability === 'purchasable-listed') {
    return <Badge variant="success">{_('lFfZOI' /* For sale */)}</Badge>;
  }
  // Whatever is neither listed nor unlisted ends here: blocked-delisted has its own text, and any
  // other value, including one added later, reads as currently unavailable.
  return (
    <Badge variant="secondary">
      {availability === 'blocked-delisted'
        ? _('nJa2Wu' /* Taken down */)
        : _('-AOKA5' /* Status currently unavailable */)}
    </Badge>
  );
}
