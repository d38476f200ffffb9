/*
 * Draws one found product as a card: picture, title, price or a note that it is not for sale,
 * sales figure and creator. The panel holds two presses as siblings, the upper one leading to the
 * product and the chip below it to the creator's page. Neither lies inside the other, so each acts
 * by itself, and both navigate through `useGuardedNavigation`. The product's status can disable
 * the upper press but has no effect on the chip.
 */
import { useLingui } from '@lingui/react';
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import { ShieldCheckIcon } from 'phosphor-react-native/src/icons/ShieldCheck';
import { Pressable, StyleSheet, View } from 'react-native';

import { Icon } from '@/components/ui/icon';
import { Panel } from '@/components/ui/panel';
import { PriceText } from '@/components/ui/price-text';
import { Typography } from '@/components/ui/typography';
import {
  GALLERY_MASONRY_CELL_INSET,
  GALLERY_MASONRY_GAP,
} from '@/features/gallery/masonry/card-masonry-list';
import { MasonryMedia } from '@/features/gallery/masonry/masonry-media';
import { isPublicProductPurchasable } from '@/features/product/public-products';
import { formatProductCardPrice } from '@/lib/money';
import { useInLanguage } from '@/lib/i18n/use-in-language';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import type { SearchProduct } from '../schema';
import { salesFigure } from './sales-figure';

/** Two presses side by side, so that a screen reader finds the way to the creator, too. */
export function SearchProductCard({ product }: { product: SearchProduct }) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const { id, title, price, status, salesCount, creator } = product;
  // One flag rules both the press and the price, so a product that is not for sale shows a note in
  // place of its price and cannot be opened from here.
  const isPurchasable = isPublicProductPurchasable(status);
  // The figure is null when nothing was sold, and the text below is then left out. It must not
  // become a plain 0: `sales && …` would pass the number on, and React Native cannot draw a bare
  // number outside a text.
  const sales = useInLanguage(() => salesFigure(salesCount));
  // The search list passes on only products that `hasProductImageGeometry` accepts. The fallbacks
  // give `MasonryMedia` a complete record for a card that is drawn without that filter.
  const media = {
    id: `search-product:${id}`,
    uri: product.mainImageUrl ?? '',
    width: product.mainImageWidth ?? 0,
    height: product.mainImageHeight ?? 0,
  };
  return (
    <Panel
      compact
      className="overflow-hidden p-0 pb-1"
      style={styles.card}
      testID={`search-product-${id}`}
    >
      <Pressable
        className="active:opacity-pressed"
        disabled={!isPurchasable}
        onPress={() => navigation.push({ pathname: '/product/[id]', params: { id } })}
        role="button"
      >
        <MasonryMedia imageDelivery="card" media={media} transition={150} />
        <Typography className="px-2.5 pt-2 text-sm" numberOfLines={2} weight="medium">
          {title}
        </Typography>
        <View className="flex-row items-baseline gap-2 px-2.5 py-1">
          {isPurchasable ? (
            <PriceText
              amount={formatProductCardPrice(price)}
              className="shrink-0 text-base"
              smallDecimals
            />
          ) : (
            <Typography className="text-sm text-muted-foreground">
              {_('XXUHJZ' /* Not for sale */)}
            </Typography>
          )}
          {sales && (
            <Typography className="shrink text-xs text-tertiary-foreground" numberOfLines={1}>
              {_('Vocbe1' /* {0} sold */, { 0: sales })}
            </Typography>
          )}
        </View>
      </Pressable>
      {creator && <CreatorChip creator={creator} />}
    </Panel>
  );
}

function CreatorChip({ creator }: { creator: NonNullable<SearchProduct['creator']> }) {
  const navigation = useGuardedNavigation();
  // The chip shows `name`, or `displayUsername` when the name is null or empty, but the route is
  // built from `username`. The text on show is therefore no key to the author's page.
  const { username, name, displayUsername, verified } = creator;
  // The press area grows by 12 at the bottom and only 4 at the top, where the product's own press
  // lies close by.
  return (
    <Pressable
      className="mx-1.5 min-h-8 flex-row items-center gap-1 self-start rounded-full px-1 active:opacity-pressed"
      hitSlop={{ top: 4, bottom: 12 }}
      onPress={() =>
        navigation.push({ pathname: '/gallery/author/[username]', params: { username } })
      }
      role="button"
    >
      <Typography
        className="shrink text-xs text-muted-foreground"
        numberOfLines={1}
        style={{ maxWidth: 120 }}
      >
        {name || displayUsername}
      </Typography>
      {verified && (
        <Icon as={ShieldCheckIcon} className="text-content-brand" size={10} weight="fill" />
      )}
      <Icon as={CaretRightIcon} className="text-muted-foreground" size={10} />
    </Pressable>
  );
}

/**
 * The gap and inset come from the gallery's masonry module, as does the padding around the list in
 * the search results. Changing one side alone would put the cards out of line.
 */
const styles = StyleSheet.create({
  card: { marginHorizontal: GALLERY_MASONRY_CELL_INSET, marginBottom: GALLERY_MASONRY_GAP },
});
