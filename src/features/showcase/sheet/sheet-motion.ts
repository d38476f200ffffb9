/*
 * Drags or springs a sheet between closed and open, and derives the animated styles of its blocks
 * from one shared progress value. A drag and a call of snapTo end in the same spring, which
 * reports back to React only when it has arrived open. The measured heights of text blocks go into
 * shared values, so the open sheet can grow with them without a React render. Widths are worked
 * out from the screen width at render, while progress and heights are read on the animation
 * thread.
 */
import { useMemo, useRef, useState } from 'react';
import { Gesture } from 'react-native-gesture-handler';
import {
  cancelAnimation,
  Extrapolation,
  interpolate,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withSpring,
} from 'react-native-reanimated';
import { scheduleOnRN, scheduleOnUI } from 'react-native-worklets';

import {
  COLLAPSED_SHEET_BOTTOM,
  COLLAPSED_SHEET_HEIGHT,
  EXPANDED_SHEET_HEIGHT,
  PRODUCT_OPTIONS_BASE_HEIGHT,
  PRODUCT_PRICE_BASE_HEIGHT,
  PURCHASE_CONTROL_HEIGHT,
  PURCHASE_CONTROL_MIN_TARGET,
  QUANTITY_CONTROL_COLLAPSED_WIDTH,
  QUANTITY_CONTROL_EXPANDED_WIDTH,
  SHEET_CORNER_RADIUS,
  SHEET_SPRING,
  SHEET_TITLE_LINE_HEIGHT,
  SHIPPING_ADDRESS_BASE_HEIGHT,
} from '../constants';
import {
  collapsedTitleHeight,
  draggedProgress,
  extraHeight,
  resolveProductSheetContentGeometry,
  restingProgress,
} from './sheet-geometry';

/**
 * Stands outside the hook, so that each render hands out the same object.
 */
const SHEET_GEOMETRY = {
  collapsedHeight: COLLAPSED_SHEET_HEIGHT,
  expandedHeight: EXPANDED_SHEET_HEIGHT,
  collapsedBottom: COLLAPSED_SHEET_BOTTOM,
};

/** How far blocks lie from their own place in the closed sheet, or in the open one. */
const PRODUCT_SHEET_MOTION = {
  handleY: { collapsed: 7, expanded: 12 },
  titleCollapsedY: -10,
  sharedActionCollapsedY: -207,
  buyCollapsedX: QUANTITY_CONTROL_COLLAPSED_WIDTH - QUANTITY_CONTROL_EXPANDED_WIDTH,
  collapsedContentExpandedY: -8,
  expandedContentCollapsedY: 14,
};

/**
 * The quantity control and the buy button have their open size at scale 1; these ratios shrink
 * them for the closed sheet.
 */
const QUANTITY_SCALE_X = QUANTITY_CONTROL_COLLAPSED_WIDTH / QUANTITY_CONTROL_EXPANDED_WIDTH;
const ACTION_SCALE_Y = PURCHASE_CONTROL_MIN_TARGET / PURCHASE_CONTROL_HEIGHT;

/**
 * Moves the sheet between closed (0) and open (1). Only the animation thread knows where it is on
 * the way; `expanded` turns true once it rests open, and false as soon as it begins to close.
 */
export function useProductSheetMotion(screenWidth: number, bottomInset: number) {
  const progress = useSharedValue(0);
  const heights = useBlockHeights();
  const { expanded, gesture, snapTo } = useSheetMovement(progress);
  const styles = useSheetStyles(screenWidth, bottomInset, progress, heights);
  return {
    expanded,
    progress,
    sheetGeometry: SHEET_GEOMETRY,
    gesture,
    snapTo,
    ...heights,
    ...styles,
  };
}
export type ProductSheetMotion = ReturnType<typeof useProductSheetMotion>;

/**
 * A pan and snapTo both go through settleAt, each with a tap number that tells later whether its
 * report of arrival still counts.
 */
function useSheetMovement(progress: SharedValue<number>) {
  const [expanded, setExpanded] = useState(false);
  // The animation thread reports an open sheet a moment late. If a tap has closed it by then, the
  // report is ignored: otherwise the button of the closed sheet would pay.
  const [taps] = useState(countTaps);
  // The number of the last tap whose spring has begun on the animation thread. A drag settles
  // under this number, as the counter itself lives on the React side; a tap made in the meantime
  // therefore outdates the drag's report too.
  const knownTap = useSharedValue(0);
  // Where on the screen the finger came down. Travel is measured from here, so the movement spent
  // on recognising the drag is not lost.
  const atTouchDown = useSharedValue(0);
  const dragStart = useSharedValue(0);

  // Memoised by hand, because a new gesture object would break off the drag under the finger.
  const { gesture, settle } = useMemo(() => {
    // Runs on the React side. If tap 1 opens the sheet and tap 2 closes it before this report gets
    // here, 1 is no longer the last tap and `expanded` stays false.
    const reportOpened = (tap: number) => {
      if (taps.isLast(tap)) setExpanded(true);
    };
    // Runs on the animation thread and springs from wherever the sheet is now, so it serves a tap
    // in mid-movement as well as the end of a drag.
    const settleAt = (target: 0 | 1, tap: number) => {
      'worklet';
      knownTap.set(tap);
      // A spring that turns round would take over the speed of the last one, and jump.
      cancelAnimation(progress);
      // A spring that is cancelled or replaced calls back with hasArrived false, so it reports
      // nothing. Closing needs no report, because both ways of closing set `expanded` to false
      // beforehand.
      progress.set(
        withSpring(target, SHEET_SPRING, (hasArrived) => {
          if (hasArrived && target === 1) scheduleOnRN(reportOpened, tap);
        }),
      );
    };
    // The drag is recognised after 6 of vertical travel and given up if 18 sideways come first.
    const pan = Gesture.Pan()
      .activeOffsetY([-6, 6])
      .failOffsetX([-18, 18])
      // The package counts only from the moment at which the drag is recognised.
      .onBegin(({ absoluteY }) => atTouchDown.set(absoluteY))
      .onStart(() => {
        // Caught in mid-spring, the sheet stops where it is, and the drag goes on from that
        // progress.
        cancelAnimation(progress);
        dragStart.set(progress.get());
      })
      .onUpdate(({ absoluteY }) =>
        progress.set(draggedProgress(dragStart.get(), absoluteY - atTouchDown.get())),
      )
      .onEnd(({ velocityY }, isDone) => {
        // A drag that was broken off has isDone false. Its speed is then left out and the position
        // alone decides: 0.49 closes, 0.5 opens.
        const target = restingProgress(progress.get(), isDone ? velocityY : 0);
        // The drag itself leaves `expanded` alone, however far it pulls the sheet down; only
        // letting go towards 0 changes it.
        if (target === 0) scheduleOnRN(setExpanded, false);
        settleAt(target, knownTap.get());
      });
    return { gesture: pan, settle: settleAt };
  }, [atTouchDown, dragStart, knownTap, progress, taps]);

  // Each call takes a new number here, before the hop to the animation thread, and closing does so
  // too: that is what outdates a report still on its way from an earlier opening.
  const snapTo = (nextExpanded: boolean) => {
    if (!nextExpanded) setExpanded(false);
    scheduleOnUI(settle, nextExpanded ? 1 : 0, taps.next());
  };
  return { expanded, gesture, snapTo };
}

/**
 * Starts at 0 like knownTap, so a drag made before the first tap can still report an open sheet.
 * Counting causes no render.
 */
function countTaps() {
  let last = 0;
  return { next: () => (last += 1), isLast: (tap: number) => tap === last };
}

/** The blocks whose texts decide how tall they are, and what that adds to the open sheet. */
function useBlockHeights() {
  // Until a layout has been measured, the title counts as one line and no block adds anything.
  const titleHeight = useSharedValue<number>(SHEET_TITLE_LINE_HEIGHT);
  const titleExtraHeight = useSharedValue(0);
  const priceExtraHeight = useSharedValue(0);
  const optionsExtraHeight = useSharedValue(0);
  const addressExtraHeight = useSharedValue(0);
  const sheetExtraHeight = useSharedValue(0);
  // The same four extras on the React side. A shared value set from this thread cannot be relied
  // on to give the new value right away, so the sum is formed from these.
  const extras = useRef({ title: 0, price: 0, options: 0, address: 0 });

  const report = (
    block: keyof typeof extras.current,
    value: SharedValue<number>,
    height: number,
    usual: number,
  ) => {
    // Each block replaces its own share, so measuring it twice does not add up. A block 20 taller
    // than usual adds 20 to the sheet; a lower one, or a height that is not finite, adds 0.
    const extra = extraHeight(height, usual);
    extras.current[block] = extra;
    value.set(extra);
    const { title, price, options, address } = extras.current;
    sheetExtraHeight.set(title + price + options + address);
  };
  return {
    collapsedTitleHeight: titleHeight,
    titleExtraHeight,
    priceExtraHeight,
    optionsExtraHeight,
    addressExtraHeight,
    sheetExtraHeight,
    // One measurement serves both states: the closed box is scaled down and limited to the most
    // lines, while the open sheet takes the full extra height. The function called here is the
    // imported one, not the shared value of the same name in this object.
    setTitleLayoutHeight(height: number) {
      titleHeight.set(collapsedTitleHeight(height));
      report('title', titleExtraHeight, height, SHEET_TITLE_LINE_HEIGHT);
    },
    setPriceLayoutHeight: (height: number) =>
      report('price', priceExtraHeight, height, PRODUCT_PRICE_BASE_HEIGHT),
    setOptionsLayoutHeight: (height: number) =>
      report('options', optionsExtraHeight, height, PRODUCT_OPTIONS_BASE_HEIGHT),
    setAddressLayoutHeight: (height: number) =>
      report('address', addressExtraHeight, height, SHIPPING_ADDRESS_BASE_HEIGHT),
  };
}

/** From the value in the closed sheet to that in the open one. */
function between(progress: number, collapsed: number, expanded: number): number {
  'worklet';
  // Linear and not clamped: from -10 to 0, a progress of 0.5 gives -5, and a progress beyond 1
  // gives a value beyond 0.
  return collapsed + (expanded - collapsed) * progress;
}

function useSheetStyles(
  screenWidth: number,
  bottomInset: number,
  progress: SharedValue<number>,
  heights: ReturnType<typeof useBlockHeights>,
) {
  const { titleExtraHeight, priceExtraHeight, optionsExtraHeight, sheetExtraHeight } = heights;
  const { collapsedTitleHeight: titleHeight } = heights;
  const geometry = resolveProductSheetContentGeometry(screenWidth);
  const { expandedSheetWidth, expandedSheetLeft } = geometry;
  const { collapsedSheetWidth, collapsedSheetLeft } = geometry;
  const { collapsedBuyButtonWidth, expandedBuyButtonWidth } = geometry;
  // On a screen 375 wide this is 152 / 207, about 0.73. Without the test, a sheet with no room for
  // the button would divide by 0.
  const buyScaleX =
    expandedBuyButtonWidth > 0 ? collapsedBuyButtonWidth / expandedBuyButtonWidth : 1;
  const motion = PRODUCT_SHEET_MOTION;

  // Closed, the bottom inset is part of the lift; open, it is part of the height instead. Extra
  // height counts in step with progress, so 40 of it adds 20 when the sheet is half open.
  const sheetStyle = useAnimatedStyle(() => {
    const open = progress.get();
    const radius = between(open, SHEET_CORNER_RADIUS, 0);
    return {
      width: between(open, collapsedSheetWidth, expandedSheetWidth),
      height:
        between(open, COLLAPSED_SHEET_HEIGHT, EXPANDED_SHEET_HEIGHT + bottomInset) +
        open * sheetExtraHeight.get(),
      borderBottomLeftRadius: radius,
      borderBottomRightRadius: radius,
      transform: [
        { translateX: between(open, collapsedSheetLeft, expandedSheetLeft) },
        { translateY: between(open, -(bottomInset + COLLAPSED_SHEET_BOTTOM), 0) },
      ],
    };
  });
  const handleStyle = useAnimatedStyle(() => ({
    transform: [
      { translateY: between(progress.get(), motion.handleY.collapsed, motion.handleY.expanded) },
    ],
  }));
  const sharedTitleContainerStyle = useAnimatedStyle(() => ({
    height: between(
      progress.get(),
      titleHeight.get(),
      SHEET_TITLE_LINE_HEIGHT + titleExtraHeight.get(),
    ),
    transform: [{ translateY: between(progress.get(), motion.titleCollapsedY, 0) }],
  }));
  // The move stands before the scales, because a scale in front of it would shrink the distance as
  // well.
  const sharedQuantityStyle = useAnimatedStyle(() => {
    const open = progress.get();
    return {
      transform: [
        {
          translateY:
            between(open, motion.sharedActionCollapsedY, 0) + open * sheetExtraHeight.get(),
        },
        { scaleX: between(open, QUANTITY_SCALE_X, 1) },
        { scaleY: between(open, ACTION_SCALE_Y, 1) },
      ],
    };
  });
  // Follows the same vertical path as the quantity control, so the two stay level. Sideways it
  // shifts by the difference between that control's two widths.
  const sharedBuyStyle = useAnimatedStyle(() => {
    const open = progress.get();
    return {
      transform: [
        { translateX: between(open, motion.buyCollapsedX, 0) },
        {
          translateY:
            between(open, motion.sharedActionCollapsedY, 0) + open * sheetExtraHeight.get(),
        },
        { scaleX: between(open, buyScaleX, 1) },
        { scaleY: between(open, ACTION_SCALE_Y, 1) },
      ],
    };
  });
  // The button is squeezed, and its words are not.
  const sharedBuyLabelStyle = useAnimatedStyle(() => {
    // The inverse of the button's scale at the same progress, so the two cancel out: half open at
    // 375, about 0.87 against 1.15. The scale can be 0, as on a screen 200 wide, where the open
    // button has 32 and the closed one nothing; 1 / 0 is avoided there.
    const scaleX = between(progress.get(), buyScaleX, 1);
    return {
      transform: [
        { scaleX: scaleX > 0 ? 1 / scaleX : 1 },
        { scaleY: 1 / between(progress.get(), ACTION_SCALE_Y, 1) },
      ],
    };
  });
  // The two contents overlap while they fade: at 0.45 this one has an opacity of 0.36 and the open
  // one about 0.32. Clamping holds the end values outside the given range.
  const collapsedContentStyle = useAnimatedStyle(() => ({
    opacity: interpolate(progress.get(), [0, 0.32, 0.58], [1, 0.72, 0], Extrapolation.CLAMP),
    transform: [{ translateY: between(progress.get(), 0, motion.collapsedContentExpandedY) }],
  }));
  const expandedContentStyle = useAnimatedStyle(() => ({
    opacity: interpolate(progress.get(), [0.28, 0.68, 1], [0, 0.76, 1], Extrapolation.CLAMP),
    transform: [{ translateY: between(progress.get(), motion.expandedContentCollapsedY, 0) }],
  }));
  // What follows a block moves down by what that block has grown: the body by the title, the
  // options by the price, the address by price and options together.
  const expandedBodyStyle = useAnimatedStyle(() => ({
    transform: [{ translateY: progress.get() * titleExtraHeight.get() }],
  }));
  const expandedOptionsStyle = useAnimatedStyle(() => ({
    transform: [{ translateY: progress.get() * priceExtraHeight.get() }],
  }));
  // The title's share is left to expandedBodyStyle and not repeated here.
  const expandedAddressStyle = useAnimatedStyle(() => ({
    transform: [
      { translateY: progress.get() * (priceExtraHeight.get() + optionsExtraHeight.get()) },
    ],
  }));
  return {
    sheetStyle,
    handleStyle,
    sharedTitleContainerStyle,
    sharedQuantityStyle,
    sharedBuyStyle,
    sharedBuyLabelStyle,
    collapsedContentStyle,
    expandedContentStyle,
    expandedBodyStyle,
    expandedOptionsStyle,
    expandedAddressStyle,
  };
}
