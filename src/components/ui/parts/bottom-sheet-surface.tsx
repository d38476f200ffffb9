import KitSheet, {
  type BottomSheetBackgroundProps,
  BottomSheetScrollView,
  useBottomSheetInternal,
} from '@gorhom/bottom-sheet';
import { useLingui } from '@lingui/react';
import {
  type ComponentRef,
  type ComponentType,
  type ReactNode,
  type RefObject,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
} from 'react';
import { Keyboard, Pressable, type ScrollViewProps, StyleSheet, View } from 'react-native';
import { State } from 'react-native-gesture-handler';
import Animated, {
  type SharedValue,
  type WithTimingConfig,
  useAnimatedReaction,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { useSafeAreaFrame, useSafeAreaInsets } from 'react-native-safe-area-context';
import { scheduleOnRN } from 'react-native-worklets';
import { useResolveClassNames } from 'uniwind';

import { useKeyboardMetrics } from '@/platform/keyboard';

import { BackdropBlur } from '../backdrop-blur';
import { DoubleTapShield } from '../double-tap-shield';
import { MOTION_TOKENS, RADIUS_TOKENS } from '../tokens';
import { useOpenOverlay, useScreenReaderFocus } from '../open-overlays';
import { usePastDoubleTap } from '../past-double-tap';
import { useScreenFocus } from '../screen-focus';
import { SHEET_MOTION } from './motion';
import { SheetScrollContext } from './sheet-scroll';

export type SheetLook = {
  /** The sheet's height in dp or as a share of the window's. Without it the content decides. */
  snapPoint?: number | `${number}%`;
  /**
   * The greatest height of the content, when the content decides. What may grow beyond it, or
   * beyond the screen with a large font, belongs into a `BottomSheetScrollView`.
   */
  maxContentHeight?: number;
  /** Free space under the content; normally the system's bar at the bottom of the screen. */
  bottomSpacing?: number;
  /** Whether the finger can pull the sheet down. */
  draggable?: boolean;
  handle?: boolean;
  backdrop?: 'dim' | 'blur';
  /** How dark the screen behind gets, from 0 to 1; normally as dark as the theme says. */
  dimOpacity?: number;
  blurIntensity?: number;
  /** The motion up and down. */
  animationConfigs?: WithTimingConfig;
  /**
   * Floats above the sheet, its lower edge on the sheet's upper one. It is given the distance of
   * that edge from the top of the window, on the UI thread.
   */
  floatingAccessory?: (sheetTop: SharedValue<number>) => ReactNode;
  /** What the sheet is about, which a screen reader says when it opens. */
  accessibilityLabel: string;
  testID?: string;
};

type BottomSheetSurfaceProps = SheetLook & {
  open: boolean;
  blurTarget: RefObject<View | null> | null;
  onCloseRequest: () => void;
  /** The sheet has left the screen, either because `open` ended or because a finger took it down. */
  onDown: (byUser: boolean) => void;
  children: ReactNode;
};

const SheetScrollView = BottomSheetScrollView as ComponentType<ScrollViewProps>;
const HANDLE_HEIGHT = 24;
const DRAG_START = 8;
/** Leaves something of the screen to press, however long the content is. */
const GAP_ABOVE = 24;
/** The blur is dark by itself. */
const SCRIM = { dim: 'bg-overlay-scrim', blur: '' };

/** One sheet from its way up to its way down; the next opening makes a new one. */
export function BottomSheetSurface({
  open,
  blurTarget,
  onCloseRequest,
  onDown,
  snapPoint,
  maxContentHeight = Infinity,
  bottomSpacing,
  draggable = true,
  handle = true,
  backdrop = 'dim',
  dimOpacity,
  blurIntensity = 60,
  animationConfigs = SHEET_MOTION,
  floatingAccessory,
  accessibilityLabel,
  testID,
  children,
}: BottomSheetSurfaceProps) {
  const { _ } = useLingui();
  const frame = useSafeAreaFrame();
  const insets = useSafeAreaInsets();
  const keyboard = useKeyboardMetrics();
  const sheet = useRef<ComponentRef<typeof KitSheet>>(null);
  const [contentHeight, setContentHeight] = useState<number>();

  // -1 is closed, 0 open.
  const index = useSharedValue(-1);
  const top = useSharedValue(frame.height);

  const isFocused = useScreenFocus();
  const isShown = open && isFocused;
  const isTopmost = useOpenOverlay('bottom-sheets', isShown, onCloseRequest);
  const content = useScreenReaderFocus(isTopmost);
  const isPastDoubleTap = usePastDoubleTap();

  const isLowered = useRef(false);
  const lower = useEffectEvent(() => {
    isLowered.current = true;
    // A field that is written in hears of its end only as long as it is there.
    Keyboard.dismiss();
    // Before its first frame on the screen, the sheet ignores the call and would come up later.
    if (index.get() <= -1) onDown(false);
    else sheet.current?.forceClose(animationConfigs);
  });
  useEffect(() => {
    if (!open) lower();
  }, [open]);

  // While the sheet takes the size of its content, it can count as closed for a moment.
  const wasDragged = useSharedValue(false);
  const reportDown = (mayBeByUser: boolean) => {
    if (isLowered.current || mayBeByUser) onDown(!isLowered.current);
  };
  // The sheet's own report fails to come when something resizes it on its way down.
  useAnimatedReaction(
    () => index.get() > -1,
    (isUp, wasUp) => {
      if (wasUp && !isUp) scheduleOnRN(reportDown, wasDragged.get());
    },
  );

  // The sheet grows by what the keyboard covers, so that its content stands above.
  const covered = isTopmost ? keyboard.height : 0;
  const handleHeight = handle ? HANDLE_HEIGHT : 0;
  const height =
    snapPoint === undefined
      ? contentHeight && contentHeight + handleHeight
      : typeof snapPoint === 'number'
        ? snapPoint
        : (parseFloat(snapPoint) / 100) * frame.height;
  const roomForContent = frame.height - insets.top - GAP_ABOVE - handleHeight - covered;

  // A browser would otherwise scroll up to a field that takes the focus while the sheet comes up.
  const container = useResolveClassNames('web:overflow-clip');
  const fade = useHiding(!isFocused);
  const backdropStyle = useAnimatedStyle(() => ({ opacity: 1 + index.get() }));
  // Behind a sheet at rest, whatever moves in it would have the screen blurred anew at each frame.
  const blurStyle = useAnimatedStyle(() => ({
    bottom: index.get() < 0 ? 0 : Math.max(0, frame.height - top.get() - RADIUS_TOKENS.sheet),
  }));
  const accessoryStyle = useAnimatedStyle(() => ({
    opacity: 1 + index.get(),
    transform: [{ translateY: top.get() - frame.height }],
  }));

  return (
    <Animated.View
      style={[StyleSheet.absoluteFill, fade]}
      pointerEvents={isFocused ? 'box-none' : 'none'}
      aria-hidden={!isFocused}
      importantForAccessibility={isTopmost ? 'auto' : 'no-hide-descendants'}
    >
      <Animated.View style={[StyleSheet.absoluteFill, backdropStyle]}>
        {backdrop === 'blur' && (
          <Animated.View style={[StyleSheet.absoluteFill, blurStyle]}>
            <BackdropBlur target={blurTarget} intensity={blurIntensity} />
          </Animated.View>
        )}
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={_('GS2Ofk' /* Close */)}
          onPress={() => isPastDoubleTap() && onCloseRequest()}
          className={dimOpacity === undefined ? SCRIM[backdrop] : 'bg-black'}
          style={[StyleSheet.absoluteFill, { opacity: dimOpacity }]}
        />
      </Animated.View>
      <KitSheet
        ref={sheet}
        snapPoints={height === undefined ? undefined : [height + covered]}
        // Makes the sheet wait below the screen until its content has been measured.
        enableDynamicSizing={height === undefined}
        enablePanDownToClose={draggable}
        enableContentPanningGesture={draggable}
        enableHandlePanningGesture={draggable}
        // A finger that moves sideways belongs to what scrolls sideways inside.
        activeOffsetY={[-DRAG_START, DRAG_START]}
        failOffsetX={[-DRAG_START, DRAG_START]}
        topInset={insets.top}
        animatedIndex={index}
        animatedPosition={top}
        animationConfigs={animationConfigs}
        handleComponent={handle ? SheetHandle : null}
        backgroundComponent={SheetBackground}
        containerStyle={container}
        accessible={false}
        accessibilityRole={null}
        accessibilityLabel={null}
      >
        <DragWatch wasDragged={wasDragged} />
        {/* On its way up, all of it passes below the finger that opened it. */}
        <DoubleTapShield
          ref={content}
          role="dialog"
          accessibilityLabel={accessibilityLabel}
          testID={testID}
          onLayout={(event) => setContentHeight(event.nativeEvent.layout.height)}
          style={[
            { paddingBottom: bottomSpacing ?? insets.bottom, marginBottom: covered },
            snapPoint === undefined
              ? { maxHeight: Math.min(maxContentHeight, roomForContent) }
              : // On its way up, the sheet gives a list all the room it wants, and draws every row.
                { flex: 1, maxHeight: height && height - handleHeight },
          ]}
        >
          <SheetScrollContext value={SheetScrollView}>{children}</SheetScrollContext>
        </DoubleTapShield>
      </KitSheet>
      {floatingAccessory && (
        <Animated.View
          style={[styles.accessory, { height: frame.height }, accessoryStyle]}
          pointerEvents="box-none"
        >
          {floatingAccessory(top)}
        </Animated.View>
      )}
    </Animated.View>
  );
}

function SheetHandle() {
  return (
    <View className="items-center justify-center" style={{ height: HANDLE_HEIGHT }}>
      <View className="h-1 w-9 rounded-full bg-input" />
    </View>
  );
}

function SheetBackground({ style, pointerEvents }: BottomSheetBackgroundProps) {
  return <View style={style} pointerEvents={pointerEvents} className="rounded-t-sheet bg-card" />;
}

/** Dragging the sheet ends the writing; while the finger moves, the sheet keeps its height. */
function DragWatch({ wasDragged }: { wasDragged: SharedValue<boolean> }) {
  const { animatedContentGestureState: content, animatedHandleGestureState: handle } =
    useBottomSheetInternal();
  useAnimatedReaction(
    () => content.get() === State.ACTIVE || handle.get() === State.ACTIVE,
    (isDragged, wasJustDragged) => {
      if (wasJustDragged && !isDragged) scheduleOnRN(dismissKeyboard);
    },
  );
  // A flick can be over before the next frame, but it leaves its last state behind.
  useAnimatedReaction(
    () => content.get() !== State.UNDETERMINED || handle.get() !== State.UNDETERMINED,
    (isTouched) => {
      if (isTouched) wasDragged.set(true);
    },
  );
  return null;
}

const dismissKeyboard = () => Keyboard.dismiss();

// To the left: on the right, it would widen the page in the browser of a phone.
const OUT_OF_THE_WAY = -10_000;

/** Fades out, and takes the keyboard along. */
function useHiding(hidden: boolean) {
  const opacity = useSharedValue(hidden ? 0 : 1);
  useEffect(() => {
    if (hidden && opacity.get() > 0) Keyboard.dismiss();
    opacity.set(withTiming(hidden ? 0 : 1, { duration: MOTION_TOKENS.pressOut }));
  }, [hidden, opacity]);
  // In the browser, views deep inside still take presses: hidden, they are out of the way.
  return useAnimatedStyle(() => ({
    opacity: opacity.get(),
    transform: [{ translateX: opacity.get() > 0 ? 0 : OUT_OF_THE_WAY }],
  }));
}

const styles = StyleSheet.create({
  accessory: { position: 'absolute', top: 0, left: 0, right: 0, justifyContent: 'flex-end' },
});
