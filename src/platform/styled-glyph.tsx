/*
 * Wraps a glyph component so that `withUniwind` can work out size, colour and style from
 * `className` and pass them on as props.
 */
import type { HeartIcon } from 'phosphor-react-native/src/icons/Heart';
import type { ComponentProps, ComponentType } from 'react';
import { withUniwind } from 'uniwind';

export type GlyphProps = ComponentProps<typeof HeartIcon>;
export type StyledGlyphProps = GlyphProps & { as: ComponentType<GlyphProps>; className?: string };

/**
 * `as` and `className` are taken out here, so neither is passed on to the glyph.
 */
const Drawing = ({ as: Glyph, className: _className, ...props }: StyledGlyphProps) => (
  <Glyph {...props} />
);

/** A drawing that takes its size and colour from classes. */
export const StyledGlyph = withUniwind(Drawing, {
  size: { fromClassName: 'className', styleProperty: 'width' },
  color: { fromClassName: 'className', styleProperty: 'color' },
  style: { fromClassName: 'className' },
});
