import { useLingui } from '@lingui/react';
import { View } from 'react-native';

import { LIGHT_COMMERCE_COLORS } from '@/components/ui/tokens';

import { BrandMark, POSTER_GREYS } from './brand-mark';
import { PosterImage, PosterText } from './poster';
import { PosterCode } from './poster-code';
import { getShareImageUrl } from '../share-images';

type PosterCardProps = {
  imageUrl: string;
  title: string;
  /** Without the currency. */
  displayPrice: string;
  /** What the code leads to. */
  productUrl: string;
  /** All else follows from it. */
  width: number;
};

const STRIP_HEIGHT = 52;
const INFORMATION_HEIGHT = 96;
const BAR_HEIGHT = 3;

/** A product as a picture to send, 3 by 4. */
export function PosterCard({ imageUrl, title, displayPrice, productUrl, width }: PosterCardProps) {
  const { _ } = useLingui();
  const height = (4 / 3) * width;
  const row = { flexDirection: 'row', alignItems: 'center' } as const;
  const price = { fontWeight: '800', color: LIGHT_COMMERCE_COLORS.brandText } as const;
  return (
    <View style={{ width, height, overflow: 'hidden', backgroundColor: '#FFFFFF' }}>
      <View style={[row, { height: STRIP_HEIGHT, justifyContent: 'center', gap: 0.02 * width }]}>
        <BrandMark textSize={0.025 * width} wordSize={0.028 * width} wordSpacing={2} />
      </View>
      <View style={{ flex: 1, paddingHorizontal: 0.04 * width }}>
        <PosterImage
          isNeeded
          source={getShareImageUrl(imageUrl, 'poster')}
          style={{ flex: 1, borderRadius: 0.03 * width }}
        />
      </View>
      <View
        style={{
          alignSelf: 'center',
          width: 0.6 * width,
          height: 1,
          marginVertical: 2,
          backgroundColor: POSTER_GREYS.frame,
        }}
      />
      <View
        style={[
          row,
          { height: INFORMATION_HEIGHT, paddingHorizontal: 0.04 * width, gap: 0.03 * width },
        ]}
      >
        <View style={{ flex: 1, gap: 6 }}>
          <PosterText
            numberOfLines={2}
            style={{
              fontSize: 0.038 * width,
              lineHeight: 0.054 * width,
              fontWeight: '600',
              color: POSTER_GREYS.ink,
            }}
          >
            {title}
          </PosterText>
          {displayPrice !== '' && (
            <PosterText style={[price, { fontSize: 0.06 * width }]}>
              <PosterText style={{ fontSize: 0.03 * width, fontWeight: '700' }}>¥</PosterText>
              {displayPrice}
            </PosterText>
          )}
        </View>
        <View style={{ alignItems: 'center', gap: 0.008 * width }}>
          <PosterCode value={productUrl} width={width} />
          <PosterText style={{ fontSize: 0.02 * width, color: POSTER_GREYS.mid }}>
            {_('9CBNBd' /* Scan to buy */)}
          </PosterText>
        </View>
      </View>
      <View style={{ height: BAR_HEIGHT, backgroundColor: LIGHT_COMMERCE_COLORS.brand }} />
    </View>
  );
}
