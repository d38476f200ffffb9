import { useLingui } from '@lingui/react';
import { useEventListener } from 'expo';
import { useVideoPlayer, type VideoPlayer } from 'expo-video';
import { createContext, type ReactNode, use, useEffect, useEffectEvent, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { Image } from '@/components/ui/image';
import { useImageLoadWatchdog } from '@/components/ui/image-load-watchdog';
import { playSilently, SilentFilm } from '@/components/ui/silent-film';
import { MOTION_TOKENS } from '@/components/ui/tokens';
import { toAppUrlHref } from '@/navigation/app-links';
import { tryLockNavigation } from '@/navigation/navigation-lock';
import { openChosenLink } from '@/navigation/open-link';

import type { AppItem } from '@/features/app-items/schema';
import { getBannerImageDeliveryPreset } from './banner-images';

type Size = { width: number; height: number };

/** The index of the slide whose film plays; null while another screen is in front. */
export const PlayingSlide = createContext<number | null>(null);

type BannerSlideProps = Size & {
  item: AppItem;
  index: number;
  /** Stands only for the endless look; a screen reader would meet the item twice. */
  isCopy: boolean;
  order: { position: number; count: number };
  loop: boolean;
  onPlayToEnd: () => void;
  onVideoError: (id: string) => void;
};

export function BannerSlide({ item, isCopy, order, width, height, ...video }: BannerSlideProps) {
  const size = { width, height };
  return (
    <BannerSlidePressable item={item} isCopy={isCopy} order={order} size={size}>
      {item.mediaType === 'video' && item.videoUrl ? (
        <BannerSlideVideo item={item} videoUrl={item.videoUrl} width={width} {...video} />
      ) : (
        <BannerSlideImage item={item} width={width} />
      )}
    </BannerSlidePressable>
  );
}

type BannerSlidePressableProps = Pick<BannerSlideProps, 'item' | 'isCopy' | 'order'> & {
  size: Size;
  children: ReactNode;
};

function BannerSlidePressable({ item, isCopy, order, size, children }: BannerSlidePressableProps) {
  const { _ } = useLingui();
  const href = item.linkUrl ? toAppUrlHref(item.linkUrl) : null;
  const open = () => {
    if (href && tryLockNavigation()) openChosenLink(href);
  };
  // A drag of the banner must never count as a tap.
  const tap = Gesture.Tap()
    .maxDistance(8)
    .maxDuration(500)
    .onEnd(() => scheduleOnRN(open));
  return (
    <GestureDetector gesture={tap} touchAction="auto">
      <View
        accessibilityActions={href ? [{ name: 'activate' }] : []}
        accessibilityLabel={
          isCopy ? undefined : _('bnrPos' /* Banner {position} of {count} */, order)
        }
        accessibilityRole={href ? 'button' : 'image'}
        accessible={!isCopy}
        aria-hidden={isCopy}
        importantForAccessibility={isCopy ? 'no-hide-descendants' : 'yes'}
        className="bg-muted-surface"
        onAccessibilityAction={open}
        style={size}
      >
        {children}
      </View>
    </GestureDetector>
  );
}

type SlideImageProps = { item: AppItem; width: number; transition?: number };

function BannerSlideImage({ item, width, transition = 0 }: SlideImageProps) {
  const baseKey = item.imageUrl ? `banner:${item.id}` : null;
  const { attempt, onLoaded, onErrored } = useImageLoadWatchdog(baseKey);
  if (!item.imageUrl) return null;
  return (
    <Image
      className="size-full"
      imageDelivery={getBannerImageDeliveryPreset(width)}
      onError={onErrored}
      onLoad={onLoaded}
      priority="high"
      recyclingKey={`${baseKey}#${attempt}`}
      source={item.imageUrl}
      transition={transition}
    />
  );
}

type BannerSlideVideoProps = Pick<
  BannerSlideProps,
  'item' | 'index' | 'loop' | 'onPlayToEnd' | 'onVideoError' | 'width'
> & { videoUrl: string };

/**
 * The still lies over the film until its first picture is there, so that nothing flashes. A film may
 * come without one: while Android makes a still from a film, no request of the app goes out.
 */
function BannerSlideVideo({
  item,
  videoUrl,
  index,
  loop,
  onPlayToEnd,
  onVideoError,
  width,
}: BannerSlideVideoProps) {
  const isActive = use(PlayingSlide) === index;
  const player = useVideoPlayer({ uri: videoUrl, useCaching: true }, (created) => {
    playSilently(created);
    created.loop = loop;
  });
  const posterOpacity = useSharedValue(1);
  const posterStyle = useAnimatedStyle(() => ({ opacity: posterOpacity.get() }));
  const isWaiting = useRef(false);

  const reportError = useEffectEvent(() => onVideoError(item.id));
  useEffect(() => {
    posterOpacity.set(1);
    isWaiting.current = isActive;
    if (!isActive) return;
    if (player.status === 'error') {
      // It may have failed before anybody listened.
      reportError();
      return;
    }
    startFilm(player);
    // Also runs when another screen freezes this one, which then hears no more of its own state.
    return () => stopFilm(player);
  }, [player, isActive, posterOpacity]);

  const uncover = () => {
    if (!isWaiting.current) return;
    isWaiting.current = false;
    posterOpacity.set(withTiming(0, { duration: MOTION_TOKENS.transition }));
  };
  useEventListener(player, 'timeUpdate', ({ currentTime }) => {
    // Until the film is back at its beginning, it still reports the time where it was left.
    if (currentTime > 0 && currentTime < 1) uncover();
  });
  useEventListener(player, 'playToEnd', () => {
    if (!isActive) return;
    if (loop) {
      posterOpacity.set(1);
      isWaiting.current = true;
    }
    onPlayToEnd();
  });
  useEventListener(player, 'statusChange', ({ status }) => {
    if (status === 'error') onVideoError(item.id);
  });

  return (
    <View className="size-full bg-muted-surface">
      <SilentFilm onFirstFrame={uncover} player={player} />
      {item.imageUrl && (
        <Animated.View
          className="pointer-events-none bg-muted-surface"
          style={[StyleSheet.absoluteFill, posterStyle]}
        >
          <BannerSlideImage item={item} transition={200} width={width} />
        </Animated.View>
      )}
    </View>
  );
}

function startFilm(player: VideoPlayer): void {
  player.timeUpdateEventInterval = 0.05;
  player.replay();
  player.play();
}

function stopFilm(player: VideoPlayer): void {
  try {
    player.pause();
    // The timer behind the updates would outlive the slide.
    player.timeUpdateEventInterval = 0;
  } catch {
    // The player has been released already.
  }
}
