import type { ComponentType } from 'react';

import { type GlyphProps, StyledGlyph } from '@/platform/styled-glyph';

import { cn } from './class-names';
import { useControlForeground } from './parts/control-foreground';

export type IconGlyph = ComponentType<GlyphProps>;

/** Drawings whose box need not be square. */
export type BoxedGlyphProps = GlyphProps & { width?: number | string; height?: number | string };

export type IconProps = Omit<GlyphProps, 'size'> & {
  /** A glyph of the icon set, imported by its file, or a drawing that takes the same properties. */
  as: IconGlyph;
  className?: string;
  size?: number;
};

/** 20 dp in the colour of the control around it, unless its classes or properties say otherwise. */
export function Icon({ className, size, color, ...props }: IconProps) {
  const foreground = useControlForeground();
  return (
    <StyledGlyph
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
}
