import { useEffect, useState } from 'react';
import { useWindowDimensions } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';

import { Image } from '@/components/ui/image';
import { MOTION_TOKENS } from '@/components/ui/tokens';
import { resolveImageAspectRatio } from '@/features/product/data/images';
import type { ManagedProductImage } from '@/features/product/managed/schema';

/** As wide as the page, in the picture's own proportions. Give it a key for each picture. */
export function ProductHeroImage({ image }: { image: ManagedProductImage | undefined }) {
  const { width: windowWidth } = useWindowDimensions();
  const [width, setWidth] = useState(windowWidth);
  const [measured, setMeasured] = useState(0);
  const ratio = measured || 1;
  const height = useSharedValue(windowWidth);
  useEffect(() => {
    if (width <= 0) return;
    height.set(withTiming(width / ratio, { duration: MOTION_TOKENS.transition }));
  }, [height, width, ratio]);
  const box = useAnimatedStyle(() => ({ height: height.get() }));
  return (
    <Animated.View
      className="mx-page-gutter overflow-hidden rounded-media bg-muted-surface"
      onLayout={({ nativeEvent: { layout } }) => layout.width > 0 && setWidth(layout.width)}
      style={box}
      testID="product-manage-hero"
    >
      {image && (
        <Image
          accessible={false}
          className="size-full"
          imageDelivery="detail"
          onLoad={({ source }) => {
            const loaded = resolveImageAspectRatio(source.width, source.height, 0);
            // The first one stays: Android measures a copy, which is made for the size of the view.
            setMeasured((known) => known || loaded);
          }}
          source={image.url}
          testID="product-manage-hero-image"
        />
      )}
    </Animated.View>
  );
}
