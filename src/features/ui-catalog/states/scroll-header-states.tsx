/*
 * Shows a header that turns solid as the page with it is scrolled. The scroll handler writes the
 * offset to a shared value, a derived value turns that into progress, and the header takes the
 * progress. No React state is set on the way, so scrolling does not render this component again.
 * The picture and the repeated text give the page its length.
 */
import { CaretLeftIcon } from 'phosphor-react-native/src/icons/CaretLeft';
import { DotsThreeIcon } from 'phosphor-react-native/src/icons/DotsThree';
import { View } from 'react-native';
import Animated, {
  useAnimatedScrollHandler,
  useDerivedValue,
  useSharedValue,
} from 'react-native-reanimated';

import { Image } from '@/components/ui/image';
import {
  ScrollHeader,
  ScrollHeaderAction,
  ScrollHeaderPart,
  scrollProgress,
} from '@/components/ui/scroll-header';
import { Typography } from '@/components/ui/typography';
import { LONG_CHINESE } from './long-texts';
import { sampleWork } from './sample-pictures';
import { State } from './state-section';

export function ScrollHeaderStates() {
  const offset = useSharedValue(0);
  // The offset is read inside the function, which is what makes Reanimated run it again on each
  // change. Read outside, it would stay at the value of that render.
  const progress = useDerivedValue(() => scrollProgress(offset.get(), 120, 160));
  // Needs the Animated.ScrollView below, since a plain ScrollView cannot take a handler made by
  // this hook.
  const onScroll = useAnimatedScrollHandler((event) => offset.set(event.contentOffset.y));
  return (
    <State name="Scroll to make it solid">
      <View className="h-80 overflow-hidden rounded-card-compact border border-border">
        <Animated.ScrollView
          nestedScrollEnabled
          onScroll={onScroll}
          scrollEventThrottle={16}
          showsVerticalScrollIndicator={false}
          testID="scroll-header-page"
        >
          <Image className="aspect-square" imageDelivery="preview" source={sampleWork(6, 1)} />
          <Typography className="p-4">{LONG_CHINESE.repeat(8)}</Typography>
        </Animated.ScrollView>
        <ScrollHeader progress={progress}>
          <ScrollHeaderAction accessibilityLabel="Back" edge="leading" icon={CaretLeftIcon} />
          <ScrollHeaderPart className="flex-1">
            <Typography align="center" className="text-base" weight="bold">
              A shirt
            </Typography>
          </ScrollHeaderPart>
          <ScrollHeaderAction accessibilityLabel="More" edge="trailing" icon={DotsThreeIcon} />
        </ScrollHeader>
      </View>
    </State>
  );
}
