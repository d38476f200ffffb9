import { PixelRatio, useWindowDimensions } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import {
  isLargeTextLayout,
  resolveLayoutFontScale,
  useSystemFontScale,
} from '@/components/ui/font-scale';
import { APP_BAR_LAYOUT } from '@/components/ui/tokens';

export const PROFILE_TAB_BAR_HEIGHT = 48;
const TAB_WIDTH = 68;

/** From the status bar to the portrait. */
export const SUMMARY_CONTENT_TOP = 53;
const SUMMARY_CONTENT_BOTTOM = 10;
export const AVATAR_FRAME = 73;

/** The small portrait in the bar shows once the large one has left, and goes a little later. */
const REVEAL_OFFSET = 123 - APP_BAR_LAYOUT.height;
const REVEAL_HYSTERESIS = 12;

type LayoutInput = {
  viewportWidth: number;
  fontScale: number;
  topInset: number;
  pixelRatio: number;
  /** Whether the row that invites to become a creator is there. */
  hasIncentive: boolean;
  /** Of the content of the summary; until it has been measured, it is estimated. */
  measuredContentHeight?: number;
};

export type ProfileHeaderLayout = ReturnType<typeof resolveProfileHeaderLayout>;

/** The lengths on which the header and the pages below it have to agree. */
export function resolveProfileHeaderLayout({
  viewportWidth,
  fontScale,
  topInset,
  pixelRatio,
  hasIncentive,
  measuredContentHeight,
}: LayoutInput) {
  const scale = resolveLayoutFontScale(fontScale);
  const isStacked = isLargeTextLayout(fontScale);
  const snap = (length: number) => Math.round(length * pixelRatio) / pixelRatio;

  const contentHeight =
    measuredContentHeight === undefined
      ? estimateContentHeight(scale, isStacked, hasIncentive)
      : Math.max(0, measuredContentHeight);
  const summaryHeight = snap(
    topInset + SUMMARY_CONTENT_TOP + contentHeight + SUMMARY_CONTENT_BOTTOM,
  );
  const compactHeight = snap(topInset + APP_BAR_LAYOUT.height);
  const tabBarHeight = Math.max(PROFILE_TAB_BAR_HEIGHT, 20 * scale + 16);
  return {
    topInset,
    viewportWidth,
    summaryHeight,
    /** The bar that stays. */
    compactHeight,
    tabBarHeight,
    tabWidth: TAB_WIDTH * scale,
    headerHeight: summaryHeight + tabBarHeight,
    collapseDistance: Math.max(0, summaryHeight - compactHeight),
    revealOffset: REVEAL_OFFSET,
    hideOffset: REVEAL_OFFSET - REVEAL_HYSTERESIS,
    /** With large text, icons stand above their labels. */
    isStacked,
  };
}

function estimateContentHeight(scale: number, isStacked: boolean, hasIncentive: boolean): number {
  const twoSmallLines = 2 * 18 * scale;
  const twoLines = 2 * 20 * scale;
  const identity = Math.max(AVATAR_FRAME, 2 * 28 * scale);
  const counts = 12 + 28 * scale;
  const bio = 4 + 4 * 18 * scale;
  const entries =
    12 + Math.max(APP_BAR_LAYOUT.minimumTouchTarget, (isStacked ? 13 + 4 : 0) + twoSmallLines + 16);
  const incentive = isStacked
    ? 10 + twoLines + 4 + twoSmallLines + 16
    : 10 + Math.max(APP_BAR_LAYOUT.minimumTouchTarget, twoLines + 16);
  return identity + counts + bio + entries + (hasIncentive ? incentive : 0);
}

export function useProfileHeaderLayout(
  hasIncentive: boolean,
  measuredContentHeight?: number,
): ProfileHeaderLayout {
  return resolveProfileHeaderLayout({
    viewportWidth: useWindowDimensions().width,
    fontScale: useSystemFontScale(),
    topInset: useSafeAreaInsets().top,
    pixelRatio: PixelRatio.get(),
    hasIncentive,
    measuredContentHeight,
  });
}
