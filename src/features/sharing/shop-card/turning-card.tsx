import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, {
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withSpring,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

import { draggedRotation, restingRotation, showsBack } from './shop-card-motion';

const FLIP = { duration: 650, easing: Easing.inOut(Easing.quad) };
const FLIP_SPRING_CONFIG = { damping: 18, stiffness: 120, mass: 1 };
const PERSPECTIVE = { perspective: 1200 };

type TurningCardProps = {
  width: number;
  height: number;
  front: ReactNode;
  back: ReactNode;
  isBack: boolean;
  /** Hears of the other side as soon as the card is on its way there. */
  onTurn: (isBack: boolean) => void;
};

/** Turns over at a tap, or with the finger. */
export function TurningCard({ width, height, front, back, isBack, onTurn }: TurningCardProps) {
  const rotation = useSharedValue(0);
  const start = useSharedValue(0);

  const flip = () => {
    onTurn(!isBack);
    rotation.set(withTiming(isBack ? 0 : 180, FLIP));
  };
  const tap = Gesture.Tap()
    .maxDuration(250)
    .maxDistance(10)
    .onEnd((_event, isDone) => {
      if (isDone) scheduleOnRN(flip);
    });
  const pan = Gesture.Pan()
    .activeOffsetX([-8, 8])
    .failOffsetY([-20, 20])
    .onStart(() => {
      start.set(rotation.get());
    })
    .onUpdate(({ translationX }) => {
      rotation.set(draggedRotation(start.get(), translationX));
    })
    .onEnd(({ velocityX }) => {
      const rest = restingRotation(rotation.get(), velocityX);
      rotation.set(withSpring(rest, FLIP_SPRING_CONFIG));
      scheduleOnRN(onTurn, showsBack(rest));
    });

  const frontStyle = useAnimatedStyle(() => ({
    transform: [PERSPECTIVE, { rotateY: `${rotation.get()}deg` }],
  }));
  const backStyle = useAnimatedStyle(() => ({
    transform: [PERSPECTIVE, { rotateY: `${rotation.get() + 180}deg` }],
  }));
  return (
    <GestureDetector gesture={Gesture.Exclusive(pan, tap)}>
      <View style={{ width, height }} testID="shop-qr-card-canvas">
        <Animated.View aria-hidden={isBack} style={[styles.face, frontStyle]}>
          {front}
        </Animated.View>
        <Animated.View aria-hidden={!isBack} style={[styles.face, backStyle]}>
          {back}
        </Animated.View>
      </View>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({
  face: { position: 'absolute', backfaceVisibility: 'hidden' },
});
