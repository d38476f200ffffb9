import { useLingui } from '@lingui/react';
import { useState } from 'react';
import { useWindowDimensions, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, {
  interpolate,
  type SharedValue,
  useAnimatedReaction,
  useAnimatedStyle,
  useSharedValue,
  withSpring,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { Typography } from '@/components/ui/typography';
import type { ProductImage } from '@/features/product/data/schema';

import { draggedOffset, fromMiddle, restingCard } from './carousel-motion';
import { type Poster, PosterView, usePosterWidth } from './poster';
import { PosterCard } from './poster-card';

type PosterCarouselProps = {
  posters: { image: ProductImage; poster: Poster }[];
  /** In cards: 1.5 is halfway between the second and the third. */
  position: SharedValue<number>;
  title: string;
  displayPrice: string;
  productUrl: string;
};

const GAP = 12;
const SNAP_SPRING = { damping: 26, stiffness: 260, mass: 0.8 };
/** Each poster holds a large picture; only these many on both sides of the current one are drawn. */
const REACH = 2;

export function PosterCarousel({
  posters,
  position,
  title,
  displayPrice,
  productUrl,
}: PosterCarouselProps) {
  const { _ } = useLingui();
  const window = useWindowDimensions();
  const cardWidth = usePosterWidth(0.7);
  const step = cardWidth + GAP;
  const count = posters.length;
  const start = useSharedValue(0);
  const [current, setCurrent] = useState(0);
  useAnimatedReaction(
    () => Math.round(position.get()),
    (index, previous) => {
      if (index !== previous) scheduleOnRN(setCurrent, index);
    },
  );

  const pan = Gesture.Pan()
    .activeOffsetX([-10, 10])
    .onStart(() => {
      start.set(position.get() * step);
    })
    .onUpdate(({ translationX }) => {
      position.set(draggedOffset(start.get(), translationX, (count - 1) * step) / step);
    })
    .onEnd(({ velocityX }) => {
      position.set(
        withSpring(restingCard(position.get() * step, velocityX, step, count), SNAP_SPRING),
      );
    });
  const sliding = useAnimatedStyle(() => ({
    transform: [{ translateX: (window.width - cardWidth) / 2 - position.get() * step }],
  }));

  return (
    <>
      <Typography className="mb-7 text-white/70" pointerEvents="none" type="body-sm">
        {_('0v7Ho-' /* Swipe for other images */)}
      </Typography>
      <View className="self-stretch overflow-hidden">
        <GestureDetector gesture={pan}>
          <Animated.View className="flex-row self-start" style={[{ gap: GAP }, sliding]}>
            {posters.map(({ image, poster }, index) => (
              <Card index={index} key={image.id} position={position} width={cardWidth}>
                {Math.abs(index - current) <= REACH && (
                  <PosterView poster={poster}>
                    <PosterCard
                      displayPrice={displayPrice}
                      imageUrl={image.url}
                      productUrl={productUrl}
                      title={title}
                      width={cardWidth}
                    />
                  </PosterView>
                )}
              </Card>
            ))}
          </Animated.View>
        </GestureDetector>
      </View>
      {count > 1 && (
        <View className="mt-4 flex-row gap-1.5" pointerEvents="none">
          {posters.map(({ image }, index) => (
            <Dot index={index} key={image.id} position={position} />
          ))}
        </View>
      )}
    </>
  );
}

type PlaceProps = { index: number; position: SharedValue<number> };

function Card({
  index,
  position,
  width,
  children,
}: PlaceProps & { width: number; children: React.ReactNode }) {
  const style = useAnimatedStyle(() => {
    const distance = position.get() - index;
    return {
      opacity: fromMiddle(distance, 1, 0.5),
      transform: [{ scale: fromMiddle(distance, 1, 0.88) }],
    };
  });
  return (
    <Animated.View
      className="overflow-hidden rounded-card-compact bg-white"
      style={[{ width, height: (4 / 3) * width }, style]}
    >
      {children}
    </Animated.View>
  );
}

function Dot({ index, position }: PlaceProps) {
  const style = useAnimatedStyle(() => {
    const distance = Math.min(Math.abs(position.get() - index), 1);
    return {
      width: interpolate(distance, [0, 0.5, 1], [20, 8, 6]),
      opacity: fromMiddle(distance, 1, 0.3),
    };
  });
  return <Animated.View className="h-1.5 rounded-full bg-white" style={style} />;
}
