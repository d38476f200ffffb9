import { useLingui } from '@lingui/react';

import { cardPriceLabels } from '@/features/product/data/card-price';
import { getCoverImage } from '@/features/product/data/images';
import type { OwnProduct } from '@/features/product/managed/schema';
import { ProductGridCard } from '@/features/product/product-grid-card';
import { useInLanguage } from '@/lib/i18n/use-in-language';

import { productSales, soldLabel } from './sales';

const STATUSES = ['UNLISTED', 'LISTED', 'DELISTED'];

type ProductItemProps = { product: OwnProduct; onPress: (product: OwnProduct) => void };

/** One of the user's own products, with how it does. */
export function ProductItem({ product, onPress }: ProductItemProps) {
  const { _ } = useLingui();
  const { id, title, status, price, priceSummary, images } = product;
  const prices = useInLanguage(() => cardPriceLabels(priceSummary, price));
  const sold = useInLanguage(() => soldLabel(productSales(product)));
  const isKnown = !status || STATUSES.includes(status);
  const badges: Record<string, string> = {
    LISTED: _('lFfZOI' /* For sale */),
    DELISTED: _('nJa2Wu' /* Taken down */),
  };
  return (
    <ProductGridCard
      badgeLabel={badges[status ?? '']}
      disabled={!isKnown}
      id={id}
      imageUrl={getCoverImage(images)?.url}
      onPress={() => onPress(product)}
      soldLabel={sold}
      title={title}
      {...(isKnown ? prices : { priceLabel: _('XXUHJZ' /* Not for sale */) })}
    />
  );
}
