import Animated from 'react-native-reanimated';

import { Typography } from './typography';

/** A text whose colour, size or place can change in every frame. */
export const AnimatedTypography = Animated.createAnimatedComponent(Typography);
