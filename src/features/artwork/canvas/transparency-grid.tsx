import { Defs, Pattern, Rect, Svg } from 'react-native-svg';
import { useCSSVariable } from 'uniwind';

import { SPACING_TOKENS } from '@/components/ui/tokens';

const CELL = SPACING_TOKENS.rowGap;

/** What shines through where the artwork lets light through. */
export function ArtworkTransparencyGrid({ width, height }: { width: number; height: number }) {
  const [ground, other] = useCSSVariable(['--color-background', '--color-muted-surface']);
  const square = (x: number, y: number) => (
    <Rect fill={String(other)} height={CELL} width={CELL} x={x} y={y} />
  );
  return (
    <Svg aria-hidden height={height} pointerEvents="none" width={width}>
      <Defs>
        <Pattern height={2 * CELL} id="grid" patternUnits="userSpaceOnUse" width={2 * CELL}>
          <Rect fill={String(ground)} height={2 * CELL} width={2 * CELL} />
          {square(CELL, 0)}
          {square(0, CELL)}
        </Pattern>
      </Defs>
      <Rect fill="url(#grid)" height={height} width={width} />
    </Svg>
  );
}
