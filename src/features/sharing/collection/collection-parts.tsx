import { useLingui } from '@lingui/react';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { formatAmount } from '@/lib/money';

import type { PosterCell } from './collection-cells';
import { PosterImage, PosterText } from '../poster/poster';
import { getShareImageUrl, type ShareImagePurpose } from '../share-images';

/** What the pictures of a shared selection are made of. */
export type CollectionPicture = {
  title: string;
  /** In the order of the cart. */
  covers: (string | null)[];
  itemCount: number;
  /** In yuan; null when nothing has a price. */
  minPrice: number | null;
};

type CoverProps = {
  cell?: PosterCell;
  width: number;
  height: number;
  radius: number;
  overflowSize: number;
  purpose: ShareImagePurpose;
  /** Below the number of further items. */
  overflowText?: ReactNode;
  children?: ReactNode;
};

/** One picture; a missing one stays grey. */
export const CollectionCover = ({
  cell,
  width,
  height,
  radius,
  overflowSize,
  purpose,
  overflowText,
  children,
}: CoverProps) => (
  <View style={[styles.cover, { width, height, borderRadius: radius }]}>
    <PosterImage source={cell?.uri && getShareImageUrl(cell.uri, purpose)} style={styles.fill} />
    {children}
    {cell !== undefined && cell.overflowCount > 0 && (
      <View style={[styles.fill, styles.overflow]}>
        <PosterText style={[styles.overflowCount, { fontSize: overflowSize }]}>
          +{cell.overflowCount}
        </PosterText>
        {overflowText}
      </View>
    )}
  </View>
);

type CountBadgeProps = {
  itemCount: number;
  /** Of the whole picture. */
  width: number;
  inset: number;
};

export function CountBadge({ itemCount, width, inset }: CountBadgeProps) {
  const { _ } = useLingui();
  return (
    <View
      style={[
        styles.badge,
        {
          top: inset,
          left: inset,
          paddingHorizontal: 0.025 * width,
          paddingVertical: 0.008 * width,
        },
      ]}
    >
      <PosterText style={{ fontSize: 0.026 * width, color: '#FFFFFF' }}>
        {_('uzriSO' /* {itemCount} items */, { itemCount })}
      </PosterText>
    </View>
  );
}

type PriceRowProps = Pick<CollectionPicture, 'itemCount' | 'minPrice'> & {
  currencySize: number;
  amountSize: number;
  textSize: number;
  gap: number;
  priceColor: string;
  textColor: string;
};

/** From how much on, and how many there are to choose from. */
export function CollectionPriceRow({
  itemCount,
  minPrice,
  currencySize,
  amountSize,
  textSize,
  gap,
  priceColor,
  textColor,
}: PriceRowProps) {
  const { _ } = useLingui();
  const text = { fontSize: textSize, color: textColor };
  const price = { color: priceColor, fontWeight: '800' } as const;
  return (
    <View style={[styles.priceRow, { gap }]}>
      {minPrice !== null && (
        <>
          <PosterText style={[price, { fontSize: amountSize }]}>
            <PosterText style={{ fontSize: currencySize }}>¥</PosterText>
            {formatAmount(minPrice)}
          </PosterText>
          <PosterText style={text}>{_('Qp_rvq' /* + */)}</PosterText>
          <PosterText style={text}>·</PosterText>
        </>
      )}
      <PosterText style={text}>{_('4TE-7E' /* {itemCount} styles */, { itemCount })}</PosterText>
    </View>
  );
}

const styles = StyleSheet.create({
  cover: { overflow: 'hidden', backgroundColor: '#F1F1F1' },
  fill: StyleSheet.absoluteFill,
  overflow: { alignItems: 'center', justifyContent: 'center', backgroundColor: 'rgba(0,0,0,0.5)' },
  overflowCount: { fontWeight: '700', color: '#FFFFFF' },
  badge: { position: 'absolute', borderRadius: 999, backgroundColor: 'rgba(0,0,0,0.55)' },
  priceRow: { flexDirection: 'row', alignItems: 'baseline' },
});
