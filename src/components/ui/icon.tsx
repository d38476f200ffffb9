import type { Heart } from 'phosphor-react-native/src/icons/Heart';
import { type ComponentProps, type ComponentType, memo } from 'react';
import { withUniwind } from 'uniwind';

import { cn } from './class-names';
import { useControlForeground } from './control-foreground';

type GlyphProps = ComponentProps<typeof Heart>;

export type IconGlyph = ComponentType<GlyphProps>;

/** Drawings whose box need not be square. */
export type BoxedGlyphProps = GlyphProps & { width?: number | string; height?: number | string };

export type IconProps = Omit<GlyphProps, 'size'> & {
  /** A glyph of the icon set, imported by its file, or a drawing that takes the same properties. */
  as: IconGlyph;
  className?: string;
  size?: number;
};

type DrawingProps = GlyphProps & { as: IconGlyph; className?: string };

function Drawing({ as: Glyph, size, className: _className, ...props }: DrawingProps) {
  // A size that comes from classes arrives in the browser as "20px".
  return <Glyph size={typeof size === 'string' ? parseFloat(size) : size} {...props} />;
}

const StyledDrawing = withUniwind(Drawing, {
  size: { fromClassName: 'className', styleProperty: 'width' },
  color: { fromClassName: 'className', styleProperty: 'color' },
  style: { fromClassName: 'className' },
});

/** 20 dp in the colour of the control around it, unless its classes or properties say otherwise. */
export const Icon = memo(function Icon({ className, size, color, ...props }: IconProps) {
  const foreground = useControlForeground();
  return (
    <StyledDrawing
      size={size}
      color={color}
      className={cn(
        color === undefined && (foreground?.className ?? 'text-foreground'),
        size === undefined && 'size-5',
        'shrink-0',
        className,
      )}
      {...props}
    />
  );
});
