import { useLayoutEffect } from 'react';
import type { GestureType } from 'react-native-gesture-handler';

type Relation = 'blocksHandlers' | 'simultaneousWith';

/**
 * Relates a gesture to those of other views. A screen that was frozen gets its gestures under new
 * numbers, and each keeps the old ones of the others: so it is told again when the screen is shown.
 */
export function useGestureRelation(
  gesture: GestureType,
  relation: Relation,
  others: GestureType[],
): void {
  useLayoutEffect(() => {
    // The gesture's own methods would add them to those of each render before.
    Object.assign(gesture.config, { [relation]: others });
  });
}
