import type { ViewStyle } from 'react-native';

/** How the browser's build of the style library hands over its classes. */
const asStyle = (className?: string) => ({ $$css: true, tailwind: className }) as ViewStyle;

/**
 * The stylesheet sizes and colours the drawing by itself. Asked for the values, the browser would
 * have to work out the page's styles again for every icon.
 */
export const StyledGlyph: typeof import('./styled-glyph').StyledGlyph = ({
  as: Glyph,
  className,
  color = 'currentColor',
  style,
  ...props
}) => <Glyph color={color} style={[asStyle(className), style]} {...props} />;
