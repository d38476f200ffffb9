import Animated from 'react-native-reanimated';

import { FlashList } from '@/components/ui/list';

/** The recycling list, which as an animated component hands its scrolling to the UI thread. */
export const CollapsingList = Animated.createAnimatedComponent(FlashList) as typeof FlashList;
