import { useLingui } from '@lingui/react';
import { Pressable, StyleSheet, View } from 'react-native';
import Animated, { FadeInDown, FadeInUp } from 'react-native-reanimated';
import { useSafeAreaFrame } from 'react-native-safe-area-context';

import { APP_BAR_LAYOUT } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';

/** From the anchor itself, not from the ring around it. */
const DISTANCE = 28;
const ENTRANCE_MS = 300;

type GuideHintProps = {
  title: string;
  body: string;
  /** Such as "1/3", for a guide of several steps. */
  stepLabel?: string;
  topInset: number;
  /** The upper and lower edge of the anchor. */
  holeTop: number;
  holeBottom: number;
  onDismiss: () => void;
};

/** Explains what the spotlight shows, on the side of it that has more room. */
export function GuideHint({
  title,
  body,
  stepLabel,
  topInset,
  holeTop,
  holeBottom,
  onDismiss,
}: GuideHintProps) {
  const { _ } = useLingui();
  const { height } = useSafeAreaFrame();
  const isBelow = (holeTop + holeBottom) / 2 < height / 2;
  return (
    <>
      <Pressable
        accessibilityLabel={_('Knfw8X' /* Skip this guide */)}
        className="absolute right-page-gutter min-w-12 items-end justify-center active:opacity-pressed"
        onPress={onDismiss}
        role="button"
        style={{ top: topInset, minHeight: APP_BAR_LAYOUT.height }}
      >
        {/* Its own ground, which hides a button of the screen's bar right below. */}
        <View className="min-h-11 min-w-18 items-center justify-center rounded-full bg-black px-3">
          <Typography
            className="text-white/60"
            style={styles.shadow}
            type="body-sm"
            weight="medium"
          >
            {_('PzAqVK' /* Skip */)}
          </Typography>
        </View>
      </Pressable>
      <View
        className="absolute inset-x-5"
        pointerEvents="none"
        style={isBelow ? { top: holeBottom + DISTANCE } : { bottom: DISTANCE + height - holeTop }}
      >
        <Animated.View
          // The background reaches beyond the words without moving them.
          className="-mx-3 -my-2 gap-1 self-start rounded-card-compact bg-black/60 px-3 py-2"
          entering={(isBelow ? FadeInDown : FadeInUp).duration(ENTRANCE_MS)}
        >
          <Typography className="text-white" style={styles.shadow} type="h4" weight="bold">
            {title}
            {stepLabel && (
              <Typography className="text-white/70" type="body-sm" weight="bold">
                {` ${stepLabel}`}
              </Typography>
            )}
          </Typography>
          <Typography
            className="text-white/90"
            style={styles.shadow}
            type="body-sm"
            weight="semibold"
          >
            {body}
          </Typography>
        </Animated.View>
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  shadow: {
    textShadowColor: 'rgba(0, 0, 0, 0.6)',
    textShadowOffset: { width: 0, height: 1 },
    textShadowRadius: 8,
  },
});
