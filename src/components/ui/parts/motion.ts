import { Easing, LinearTransition, useReducedMotion } from 'react-native-reanimated';

/**
 * On Android, a way ends with its last step but one (software-mansion/react-native-reanimated#10171):
 * so that one has to be as good as there.
 */
const SLIDE = LinearTransition.easing(Easing.bezier(0.2, 0, 0, 1));

/** How something slides to its new place when one of its neighbours comes or goes. */
export const useSlide = () =>
  // A way of a single step would not be gone at all.
  useReducedMotion() ? undefined : SLIDE;

const leave = Easing.out(Easing.exp);

/** How a sheet comes up and goes down. */
export const SHEET_MOTION = {
  duration: 250,
  easing: (time: number) => {
    'worklet';
    // The first step can lie before the beginning (software-mansion/react-native-reanimated#1610).
    return Math.max(0, leave(time));
  },
};
