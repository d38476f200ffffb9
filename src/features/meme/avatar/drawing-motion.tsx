import { View } from 'react-native';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';

import { useSwing } from '@/components/ui/swing';
import { Typography } from '@/components/ui/typography';

const BAR_SHARE = 0.4;

/** Says that something goes on, and not how far it is. */
export function IndeterminateBar({ width }: { width: number }) {
  const progress = useSwing(1100);
  const free = width * (1 - BAR_SHARE);
  const motion = useAnimatedStyle(() => ({ transform: [{ translateX: progress.get() * free }] }));
  return (
    <View aria-hidden className="h-1.5 overflow-hidden rounded-full bg-secondary" style={{ width }}>
      <Animated.View
        className="h-full rounded-full bg-primary"
        style={[{ width: width * BAR_SHARE }, motion]}
      />
    </View>
  );
}

export function BreathingCode({ code }: { code: string }) {
  const progress = useSwing(900);
  const motion = useAnimatedStyle(() => ({ transform: [{ scale: 1 + 0.04 * progress.get() }] }));
  return (
    <Animated.View style={motion}>
      <Typography className="text-4xl font-black" weight="bold">
        {code}
      </Typography>
    </Animated.View>
  );
}
