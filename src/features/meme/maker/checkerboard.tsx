import { View } from 'react-native';

import { ArtworkTransparencyGrid } from '@/features/artwork/canvas/transparency-grid';

/** Light in any theme, because memes are mostly printed on something light. */
const COLORS = ['#f4f4f5', '#e4e4e7'] as const;
const CELL = 14;

/** Lies under a picture that may be transparent, and fills the view around it. */
export function Checkerboard({ width, height }: { width: number; height: number }) {
  return (
    <View className="absolute inset-0 overflow-hidden" pointerEvents="none">
      <ArtworkTransparencyGrid cell={CELL} colors={COLORS} height={height} width={width} />
    </View>
  );
}
