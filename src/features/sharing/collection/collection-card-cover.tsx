import { useLingui } from '@lingui/react';
import { View } from 'react-native';

import { Gradient } from '@/components/ui/gradient';

import { BrandMark, POSTER_GREYS } from '../poster/brand-mark';
import { buildPosterCells } from './collection-cells';
import {
  CollectionCover,
  type CollectionPicture,
  CollectionPriceRow,
  CountBadge,
} from './collection-parts';
import { PosterText } from '../poster/poster';

const PLACES = 3;

/** What WeChat shows on the card of a shared selection, 5 by 4. */
export function CollectionCardCover({
  title,
  covers,
  itemCount,
  minPrice,
  width,
}: CollectionPicture & { width: number }) {
  const { _ } = useLingui();
  const height = 0.8 * width;
  const barHeight = 0.15 * height;
  const bodyHeight = height - barHeight;
  const gap = Math.max(2, 0.012 * width);
  const [hero, ...others] = buildPosterCells(covers, itemCount, PLACES);
  const look = { radius: 0.025 * width, purpose: 'share-card' } as const;
  return (
    <View style={{ width, height, backgroundColor: '#FFFFFF' }}>
      <View
        style={{
          height: barHeight,
          flexDirection: 'row',
          alignItems: 'center',
          gap: 0.018 * width,
          paddingHorizontal: 0.04 * width,
        }}
      >
        <BrandMark textSize={0.024 * width} wordSize={0.026 * width} wordSpacing={1.5} />
        <PosterText
          style={{
            flex: 1,
            textAlign: 'right',
            fontSize: 0.024 * width,
            letterSpacing: 1,
            color: POSTER_GREYS.mid,
          }}
        >
          {_('Zjw6PU' /* Designed by people */)}
        </PosterText>
      </View>
      <View style={{ flexDirection: 'row', justifyContent: 'space-between', height: bodyHeight }}>
        <CollectionCover
          {...look}
          cell={hero}
          height={bodyHeight}
          overflowSize={0.07 * width}
          width={0.6 * width - gap}
        >
          <CountBadge inset={0.025 * width} itemCount={itemCount} width={width} />
          <Gradient
            colors={['rgba(0,0,0,0)', 'rgba(0,0,0,0.78)']}
            style={{
              position: 'absolute',
              right: 0,
              bottom: 0,
              left: 0,
              height: bodyHeight / 2,
              justifyContent: 'flex-end',
              gap: 0.01 * height,
              padding: 0.03 * width,
            }}
          >
            <PosterText
              numberOfLines={1}
              style={{ fontSize: 0.042 * width, fontWeight: '600', color: '#FFFFFF' }}
            >
              {title}
            </PosterText>
            <CollectionPriceRow
              amountSize={0.05 * width}
              currencySize={0.026 * width}
              gap={0.012 * width}
              itemCount={itemCount}
              minPrice={minPrice}
              priceColor="#FFFFFF"
              textColor="rgba(255,255,255,0.85)"
              textSize={0.024 * width}
            />
          </Gradient>
        </CollectionCover>
        <View style={{ justifyContent: 'space-between' }}>
          {[0, 1].map((index) => (
            <CollectionCover
              {...look}
              cell={others[index]}
              height={(bodyHeight - gap) / 2}
              key={index}
              overflowSize={0.055 * width}
              width={0.4 * width - gap}
            />
          ))}
        </View>
      </View>
    </View>
  );
}
