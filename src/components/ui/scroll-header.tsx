import { createContext, type ReactNode, use, useState } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';
import Animated, {
  Easing,
  type SharedValue,
  useAnimatedReaction,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { scheduleOnRN } from 'react-native-worklets';

import { AppBar, AppBarAction, type AppBarActionProps } from './app-bar';
import { cn } from './class-names';
import { Icon, type IconGlyph } from './icon';
import { APP_BAR_LAYOUT } from './tokens';

/** 0 at and above `from`, 1 at and below `to`, evenly in between. */
export function scrollProgress(offset: number, from: number, to: number): number {
  'worklet';
  return Math.min(Math.max((offset - from) / (to - from), 0), 1);
}

const ProgressContext = createContext<SharedValue<number> | null>(null);

function useHeaderProgress(): SharedValue<number> {
  const progress = use(ProgressContext);
  if (!progress) throw new Error('This stands inside a ScrollHeader');
  return progress;
}

type ScrollHeaderProps = Omit<ViewProps, 'style'> & {
  /**
   * From 0, where its actions float on the picture below, to 1, where it is a solid bar:
   * `useDerivedValue(() => scrollProgress(offset.get(), 200, 240))`.
   */
  progress: SharedValue<number>;
  /** Under the bar, such as tabs that come with it. */
  below?: ReactNode;
};

/** A bar over the top of a page, which turns solid as the page scrolls, without a render. */
export function ScrollHeader({
  progress,
  below,
  className,
  children,
  ...props
}: ScrollHeaderProps) {
  const { top } = useSafeAreaInsets();
  const solid = useAnimatedStyle(() => ({ opacity: progress.get() }));
  return (
    <ProgressContext value={progress}>
      <View
        className="absolute inset-x-0 top-0 z-10"
        pointerEvents="box-none"
        style={{ paddingTop: top }}
        {...props}
      >
        <Animated.View
          className="border-b border-border bg-background"
          pointerEvents="none"
          style={[StyleSheet.absoluteFill, solid]}
        />
        <AppBar className={cn('gap-0.5', className)} pointerEvents="box-none">
          {children}
        </AppBar>
        {below}
      </View>
    </ProgressContext>
  );
}

/** Appears with the solid bar, and can be pressed once it is more than half there. */
export function ScrollHeaderPart({ style, ...props }: ViewProps) {
  const progress = useHeaderProgress();
  const appearing = useAnimatedStyle(() => ({
    opacity: progress.get(),
    pointerEvents: progress.get() > 0.5 ? 'auto' : 'none',
  }));
  return <Animated.View style={[style, appearing]} {...props} />;
}

type ScrollHeaderActionProps = Omit<AppBarActionProps, 'children'> & {
  icon: IconGlyph;
};

/** White on a dark disc while it floats, and a plain icon on the solid bar. */
export function ScrollHeaderAction({ icon, ...props }: ScrollHeaderActionProps) {
  const progress = useHeaderProgress();
  const floating = useAnimatedStyle(() => ({ opacity: 1 - progress.get() }));
  const solid = useAnimatedStyle(() => ({ opacity: progress.get() }));
  return (
    <AppBarAction {...props}>
      <Animated.View className={LAYER} style={floating}>
        <View className="size-9 items-center justify-center rounded-full bg-black/30">
          <Icon as={icon} className="text-media-foreground" size={20} />
        </View>
      </Animated.View>
      <Animated.View className={LAYER} style={solid}>
        <Icon as={icon} size={APP_BAR_LAYOUT.actionIconSize} />
      </Animated.View>
    </AppBarAction>
  );
}

const LAYER = 'absolute inset-0 items-center justify-center';

const REVEAL = {
  in: { duration: 150, easing: Easing.out(Easing.cubic) },
  out: { duration: 100, easing: Easing.out(Easing.cubic) },
};

/**
 * For a small portrait or name that comes into a bar once its large one has left the page. Between
 * the two offsets nothing changes, so that it does not flicker at the border.
 */
export function useScrollReveal(
  offset: SharedValue<number>,
  { showAt, hideAt }: { showAt: number; hideAt: number },
) {
  const transition = useSharedValue(0);
  const isVisible = useSharedValue(false);
  const [isShown, setIsShown] = useState(false);
  useAnimatedReaction(
    () => {
      if (offset.get() >= showAt) return true;
      return offset.get() <= hideAt ? false : null;
    },
    (shows) => {
      if (shows === null || shows === isVisible.get()) return;
      isVisible.set(shows);
      transition.set(withTiming(shows ? 1 : 0, shows ? REVEAL.in : REVEAL.out));
      scheduleOnRN(setIsShown, shows);
    },
    [showAt, hideAt],
  );
  /** From 0, hidden, to 1; and whether it can be pressed and read. */
  return { transition, isShown };
}
