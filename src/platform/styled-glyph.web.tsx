import { withUniwind } from 'uniwind';

import type { StyledGlyphProps } from './styled-glyph';

const Drawing = ({
  as: Glyph,
  className: _className,
  color = 'currentColor',
  ...props
}: StyledGlyphProps) => <Glyph color={color} {...props} />;

/**
 * The stylesheet sizes and colours the drawing by itself. Asked for the values, the browser would
 * have to work out the page's styles again for every icon.
 */
export const StyledGlyph = withUniwind(Drawing, {
  style: { fromClassName: 'className' },
}) as typeof import('./styled-glyph').StyledGlyph;
