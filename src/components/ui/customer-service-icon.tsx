/*
 * Draws a headset icon in the box that the caller asks for, or 17.5 square.
 */
import { HeadsetIcon } from 'phosphor-react-native/src/icons/Headset';

import type { BoxedGlyphProps } from './icon';

export function CustomerServiceIcon({
  width,
  height,
  size = height ?? width ?? 17.5,
  color = 'currentColor',
  ...props
}: BoxedGlyphProps) {
  // A side that is not given falls back to `size`: `width` 20 alone gives 20 by 20.
  const box = { width: width ?? size, height: height ?? size };
  return <HeadsetIcon color={color} size={size} weight="regular" {...box} {...props} />;
}
