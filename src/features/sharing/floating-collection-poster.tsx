import { useWindowDimensions, View } from 'react-native';
import Animated, {
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
} from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { SPACING_TOKENS } from '@/components/ui/tokens';

import { CollectionPoster, type CollectionPosterFields } from './collection-poster';
import { isReadable, resolveFloatingPosterScale } from './collection-poster-scale';

type FloatingCollectionPosterProps = {
  poster: CollectionPosterFields;
  /** From the top of the window. */
  sheetTop: SharedValue<number>;
};

/** Shows what is being shared, in what the sheet leaves free. Without enough room it is not there. */
export function FloatingCollectionPoster({ poster, sheetTop }: FloatingCollectionPosterProps) {
  const { width } = useWindowDimensions();
  const { top: topInset } = useSafeAreaInsets();
  const posterHeight = useSharedValue(0);

  const region = useAnimatedStyle(() => ({ height: Math.max(0, sheetTop.get() - topInset) }));
  const fitted = useAnimatedStyle(() => {
    const scale = resolveFloatingPosterScale({
      sheetTop: sheetTop.get(),
      topInset,
      posterHeight: posterHeight.get(),
      contentInset: SPACING_TOKENS.panelInset,
    });
    return { transform: [{ scale }], opacity: isReadable(scale) ? 1 : 0 };
  });
  return (
    <Animated.View
      aria-hidden
      className="items-center justify-center overflow-hidden py-panel-inset"
      importantForAccessibility="no-hide-descendants"
      pointerEvents="none"
      style={region}
    >
      <Animated.View style={fitted}>
        <View onLayout={({ nativeEvent }) => posterHeight.set(nativeEvent.layout.height)}>
          <CollectionPoster {...poster} width={0.6 * width} />
        </View>
      </Animated.View>
    </Animated.View>
  );
}
