import type { TextRootProps } from 'heroui-native/text';
import { createContext, type ReactNode, type Ref, useContext } from 'react';
import { Text } from 'react-native';

import { cn } from './class-names';
import { resolveLayoutFontScale, SystemFontScaleContext, useSystemFontScale } from './font-scale';

export type TypographyProps = TextRootProps & { ref?: Ref<Text> };

const FixedSizeContext = createContext(false);

/**
 * The one text component: the provider around the app limits how far its texts grow. It takes the
 * kit's classes without the kit's components, because a screen mounts more texts than anything else.
 */
export function Typography({
  type = 'body',
  align = 'start',
  color = 'default',
  weight,
  truncate = false,
  className,
  'aria-live': live,
  ...props
}: TypographyProps) {
  const hasFixedSize = useContext(FixedSizeContext);
  const fontScale = useSystemFontScale();
  return (
    <Text
      // On Android, React Native's text knows no `aria-live`.
      accessibilityLiveRegion={live === 'off' ? 'none' : live}
      allowFontScaling={!hasFixedSize}
      className={cn(
        `hero-text text__root text__root--type-${type}`,
        `text__root--align-${align} text__root--color-${color}`,
        weight && `text__root--weight-${weight}`,
        type === 'code' && 'font-mono',
        className,
      )}
      maxFontSizeMultiplier={resolveLayoutFontScale(fontScale)}
      numberOfLines={truncate ? 1 : undefined}
      {...props}
    />
  );
}

/** Where a drawing has no room to grow, such as in a picture to share, texts keep their size. */
export function FixedTextSize({ children }: { children: ReactNode }) {
  return (
    <FixedSizeContext value={true}>
      <SystemFontScaleContext value={1}>{children}</SystemFontScaleContext>
    </FixedSizeContext>
  );
}
