import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useWindowDimensions, View } from 'react-native';
import Animated, {
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
} from 'react-native-reanimated';

import { Skeleton } from '@/components/ui/skeleton';
import { SnappingScroller, type SnappingScrollerHandle } from '@/components/ui/snapping-scroller';
import { useIsIdle } from '@/lib/use-is-idle';
import { useNewest } from '@/lib/use-newest';

import type { AppItem } from '@/features/app-items/schema';
import { getBannerImageDeliveryPreset, prefetchImages } from './banner-images';
import { BannerSlide, PlayingSlide } from './banner-slide';

const BANNER_ASPECT = 1.5;
const IMAGE_INTERVAL_MS = 4000;
const TRACK_WIDTH = 30;
const THUMB_WIDTH = 3;

type BannerCarouselProps = {
  items: AppItem[];
  isReady: boolean;
  /** While another screen is in front, nothing moves or plays. */
  isActive: boolean;
};

export function BannerCarousel({ items, isReady, isActive }: BannerCarouselProps) {
  const { width } = useWindowDimensions();
  const height = width / BANNER_ASPECT;
  return (
    <View className="overflow-hidden" style={{ width, height }}>
      {isReady ? (
        <Carousel
          // Other items, or the same in another order, begin again at the first one.
          key={items.map(({ id }) => id).join(':')}
          height={height}
          isActive={isActive}
          items={items}
          width={width}
        />
      ) : (
        <Skeleton className="size-full rounded-none" testID="home-banner-skeleton" />
      )}
    </View>
  );
}

type CarouselProps = Omit<BannerCarouselProps, 'isReady'> & { width: number; height: number };

/**
 * An endless row: a copy of the last item stands before the first, and one of the first behind the
 * last. When the row rests on a copy, it jumps unseen to the item itself.
 */
function Carousel({ items, isActive, width, height }: CarouselProps) {
  const count = items.length;
  const loops = count > 1;
  const slides = loops ? [items.at(-1)!, ...items, items[0]!] : items;
  const start = loops ? 1 : 0;

  // At first only one slide is seen.
  const isIdle = useIsIdle();
  const scroller = useRef<SnappingScrollerHandle>(null);
  const isDragging = useRef(false);
  const [position, drawPosition] = useState(start);
  const newestPosition = useRef(start);
  const [brokenVideos, setBrokenVideos] = useState<ReadonlySet<string>>(new Set());
  const progress = useSharedValue(start);

  useEffect(() => {
    if (!isIdle) return;
    const urls = items.flatMap(({ imageUrl }) => imageUrl ?? []);
    void prefetchImages(urls, getBannerImageDeliveryPreset(width));
  }, [isIdle, items, width]);

  const setPosition = (index: number) => {
    newestPosition.current = index;
    drawPosition(index);
  };
  const jumpTo = (index: number) => {
    scroller.current?.scrollToIndex(index, { animated: false });
    setPosition(index);
  };
  const itemPosition = (index: number) => (index === 0 ? count : index === count + 1 ? 1 : index);
  const rest = (index: number) => {
    isDragging.current = false;
    if (loops && itemPosition(index) !== index) jumpTo(itemPosition(index));
    else setPosition(index);
  };
  // When the system's back gesture takes the finger away, Android leaves the row where it is and does
  // not tell the end of the drag.
  const endLostDrag = useEffectEvent(() => {
    if (!isDragging.current) return;
    isDragging.current = false;
    jumpTo(itemPosition(newestPosition.current));
  });
  useEffect(() => {
    if (isActive) endLostDrag();
  }, [isActive]);

  const advance = () => {
    if (!loops || isDragging.current) return;
    // The time of the last slide can run out while the next one is not drawn yet.
    if (newestPosition.current !== position) return;
    // The row may still rest on a copy: while the screen was covered, nothing reported that.
    const from = itemPosition(position);
    if (from !== position) scroller.current?.scrollToIndex(from, { animated: false });
    scroller.current?.scrollToIndex(from + 1);
    setPosition(from + 1);
  };

  // The slides stay as they are while the banner moves on or is covered: only a film must know of it.
  const newestAdvance = useNewest(advance);
  const playOn = () => newestAdvance()();
  const skipBroken = (id: string) => setBrokenVideos((broken) => new Set(broken).add(id));

  const current = slides[position];
  const playsVideo =
    current?.mediaType === 'video' && !!current.videoUrl && !brokenVideos.has(current.id);
  const waitsForTime = isActive && loops && !playsVideo;
  const endTime = useEffectEvent(advance);
  useEffect(() => {
    if (!waitsForTime) return;
    const timer = setTimeout(endTime, IMAGE_INTERVAL_MS);
    return () => clearTimeout(timer);
  }, [waitsForTime, position, width, current?.id]);

  return (
    <PlayingSlide value={isActive ? position : null}>
      <SnappingScroller
        ref={scroller}
        initialIndex={start}
        itemSize={width}
        onDragStart={() => {
          isDragging.current = true;
        }}
        onRest={rest}
        progress={progress}
        testID="home-banner-carousel"
      >
        {slides.map((item, index) =>
          isIdle || index === start ? (
            <BannerSlide
              key={`${item.id}:${index}`}
              height={height}
              index={index}
              isCopy={loops && itemPosition(index) !== index}
              item={item}
              loop={!loops}
              onPlayToEnd={playOn}
              onVideoError={skipBroken}
              order={{ position: loops ? itemPosition(index) : 1, count }}
              width={width}
            />
          ) : (
            <View key={`${item.id}:${index}`} />
          ),
        )}
      </SnappingScroller>
      {loops && <ProgressBar itemCount={count} progress={progress} />}
    </PlayingSlide>
  );
}

type ProgressBarProps = { itemCount: number; progress: SharedValue<number> };

function ProgressBar({ itemCount, progress }: ProgressBarProps) {
  const thumbStyle = useAnimatedStyle(() => {
    const share = Math.min(1, Math.max(0, (progress.get() - 1) / (itemCount - 1)));
    return { transform: [{ translateX: (TRACK_WIDTH - THUMB_WIDTH) * share }] };
  });
  return (
    <View
      className="pointer-events-none absolute bottom-3 left-4 overflow-hidden rounded-full bg-foreground/5"
      style={{ width: TRACK_WIDTH, height: THUMB_WIDTH }}
    >
      <Animated.View
        className="rounded-full bg-foreground/50"
        style={[{ width: THUMB_WIDTH, height: THUMB_WIDTH }, thumbStyle]}
      />
    </View>
  );
}
