import Animated, { type FlatListPropsWithLayout } from 'react-native-reanimated';

import { useSlide } from './parts/motion';

/** A list whose rows slide to their new places when one of them comes or goes. */
export const SlidingList = <Item,>(props: FlatListPropsWithLayout<Item>) => (
  <Animated.FlatList
    itemLayoutAnimation={useSlide()}
    // Android's lists take rows off the screen that are out of sight, and crash over one that goes
    // away while it still slides.
    removeClippedSubviews={false}
    {...props}
  />
);
