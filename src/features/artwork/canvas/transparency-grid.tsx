import { useId } from 'react';
import { Defs, Pattern, Rect, Svg } from 'react-native-svg';
import { useCSSVariable } from 'uniwind';

import { SPACING_TOKENS } from '@/components/ui/tokens';

type TransparencyGridProps = {
  width: number;
  height: number;
  cell?: number;
  /** Those of the theme, unless a picture is always shown on the same ones. */
  colors?: readonly [first: string, other: string];
};

/** The chequered ground that shows where the artwork is transparent. */
export function ArtworkTransparencyGrid({
  width,
  height,
  cell = SPACING_TOKENS.rowGap,
  colors,
}: TransparencyGridProps) {
  const ofTheme = useCSSVariable(['--color-background', '--color-muted-surface']);
  const [ground, other] = colors ?? ofTheme;
  // In a browser, all SVGs of the page share their ids.
  const id = `grid-${useId()}`;
  const square = (x: number, y: number) => (
    <Rect fill={String(other)} height={cell} width={cell} x={x} y={y} />
  );
  return (
    <Svg aria-hidden height={height} pointerEvents="none" width={width}>
      <Defs>
        <Pattern height={2 * cell} id={id} patternUnits="userSpaceOnUse" width={2 * cell}>
          <Rect fill={String(ground)} height={2 * cell} width={2 * cell} />
          {square(cell, 0)}
          {square(0, cell)}
        </Pattern>
      </Defs>
      <Rect fill={`url(#${id})`} height={height} width={width} />
    </Svg>
  );
}
