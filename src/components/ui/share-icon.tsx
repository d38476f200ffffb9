/*
 * Draws the share glyph in a colour that follows the theme around it, unless the caller names a
 * theme, a tone or the colour itself.
 */
import { ShareFatIcon } from 'phosphor-react-native/src/icons/ShareFat';
import { useUniwind } from 'uniwind';

import type { BoxedGlyphProps } from './icon';
import type { ThemeName } from './screen-theme';
import { DARK_CREATE_COLORS, NATIVE_THEME_COLORS } from './tokens';

export type ShareIconProps = BoxedGlyphProps & {
  /** "inverse" is for pictures and dark headers, whatever the theme. */
  tone?: 'foreground' | 'inverse' | 'primary' | 'muted';
  theme?: ThemeName;
};

/**
 * A theme name other than `light` takes the dark colours. `inverse` ignores the theme, and no tone
 * at all means the primary text colour.
 */
function toneColor(tone: ShareIconProps['tone'], theme: string): string {
  const colors = NATIVE_THEME_COLORS[theme === 'light' ? 'light' : 'dark'];
  if (tone === 'inverse') return DARK_CREATE_COLORS.textPrimary;
  if (tone === 'primary') return colors.brand;
  return tone === 'muted' ? colors.textSecondary : colors.textPrimary;
}

/**
 * `size` sets both sides unless `width` or `height` is given: 20 makes 20 by 20, and nothing makes
 * 17.5 by 14.3753.
 */
export function ShareIcon({
  tone,
  theme,
  color,
  size,
  width = size ?? 17.5,
  height = size ?? 14.3753,
  ...props
}: ShareIconProps) {
  const { theme: surrounding } = useUniwind();
  return (
    <ShareFatIcon
      color={color ?? toneColor(tone, theme ?? surrounding)}
      size={size ?? width}
      weight="regular"
      {...{ width, height }}
      {...props}
    />
  );
}
