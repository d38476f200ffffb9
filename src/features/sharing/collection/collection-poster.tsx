import { useLingui } from '@lingui/react';
import { View } from 'react-native';

import { LIGHT_COMMERCE_COLORS } from '@/components/ui/tokens';

import appIcon from '../../../../assets/images/icon.png';
import { BrandMark, POSTER_GREYS } from '../poster/brand-mark';
import { buildPosterCells, type PosterCell } from './collection-cells';
import {
  CollectionCover,
  type CollectionPicture,
  CollectionPriceRow,
  CountBadge,
} from './collection-parts';
import { PosterImage, PosterText } from '../poster/poster';
import { PosterCode } from '../poster/poster-code';
import { getShareImageUrl } from '../share-images';

export type CollectionPosterFields = CollectionPicture & {
  ownerNickname: string;
  ownerAvatarUrl: string | null;
  /** What the code leads to. */
  shareUrl: string;
};

/** A shared selection as a picture to send; its height follows from its content. */
export function CollectionPoster({
  title,
  covers,
  itemCount,
  minPrice,
  ownerNickname,
  ownerAvatarUrl,
  shareUrl,
  width,
}: CollectionPosterFields & { width: number }) {
  const { _ } = useLingui();
  const cells = buildPosterCells(covers, itemCount);
  const gap = 0.025 * width;
  const side = cells.length === 1 ? 0.9 * width : (0.9 * width - gap) / 2;
  const avatarSize = 0.095 * width;
  const row = { flexDirection: 'row', alignItems: 'center' } as const;
  return (
    <View style={{ width, overflow: 'hidden', borderRadius: 16, backgroundColor: '#FFFFFF' }}>
      <View style={[row, { height: 0.14 * width, justifyContent: 'center', gap: 0.02 * width }]}>
        <BrandMark textSize={0.025 * width} wordSize={0.028 * width} wordSpacing={2} />
      </View>
      <View style={{ gap, paddingHorizontal: 0.05 * width }}>
        {inPairs(cells).map((pair, line) => (
          <View key={line} style={{ flexDirection: 'row', gap }}>
            {pair.map((cell, column) => (
              <CollectionCover
                cell={cell}
                height={side}
                key={column}
                overflowSize={0.06 * width}
                overflowText={
                  <PosterText style={{ fontSize: 0.024 * width, color: 'rgba(255,255,255,0.8)' }}>
                    {_('Om2w-F' /* View all */)}
                  </PosterText>
                }
                purpose="poster"
                radius={0.03 * width}
                width={side}
              >
                {line + column === 0 && (
                  <CountBadge inset={0.02 * width} itemCount={itemCount} width={width} />
                )}
              </CollectionCover>
            ))}
          </View>
        ))}
      </View>
      <View style={{ gap: 4, paddingTop: 0.04 * width, paddingHorizontal: 0.05 * width }}>
        <PosterText
          numberOfLines={1}
          style={{ fontSize: 0.045 * width, fontWeight: '600', color: POSTER_GREYS.ink }}
        >
          {title}
        </PosterText>
        <CollectionPriceRow
          amountSize={0.06 * width}
          currencySize={0.03 * width}
          gap={0.012 * width}
          itemCount={itemCount}
          minPrice={minPrice}
          priceColor={LIGHT_COMMERCE_COLORS.brandText}
          textColor={POSTER_GREYS.mid}
          textSize={0.026 * width}
        />
      </View>
      <View
        style={[
          row,
          { gap: 0.025 * width, paddingHorizontal: 0.05 * width, paddingVertical: 0.04 * width },
        ]}
      >
        <PosterImage
          source={ownerAvatarUrl ? getShareImageUrl(ownerAvatarUrl, 'poster') : appIcon}
          style={{ width: avatarSize, height: avatarSize, borderRadius: avatarSize / 2 }}
        />
        <View style={{ flex: 1, gap: 0.006 * width }}>
          <PosterText
            numberOfLines={1}
            style={{ fontSize: 0.03 * width, fontWeight: '500', color: POSTER_GREYS.dark }}
          >
            {_('ztCZsl' /* Picked by {ownerNickname} */, { ownerNickname })}
          </PosterText>
          <PosterText style={{ fontSize: 0.024 * width, color: POSTER_GREYS.mid }}>
            {_('8YaiBD' /* Scan to view · one-tap add to cart */)}
          </PosterText>
        </View>
        <PosterCode value={shareUrl} width={width} />
      </View>
      <View style={{ height: 3, backgroundColor: LIGHT_COMMERCE_COLORS.brand }} />
    </View>
  );
}

/** Not a row that wraps: on some phones, rounding pushes the second picture to the next line. */
const inPairs = (cells: PosterCell[]): PosterCell[][] =>
  [cells.slice(0, 2), cells.slice(2)].filter(({ length }) => length > 0);
