import { Spinner as KitSpinner } from 'heroui-native/spinner';
import type { ComponentProps } from 'react';
import { FadeIn } from 'react-native-reanimated';
import { useCSSVariable } from 'uniwind';

import { useControlForeground } from './parts/control-foreground';

type KitSpinnerProps = ComponentProps<typeof KitSpinner>;

export type SpinnerProps = Omit<KitSpinnerProps, 'size' | 'color'> & {
  /** A number is the width in dp. */
  size?: 'sm' | 'md' | 'lg' | 'small' | 'large' | number;
  color?: string;
  /** The variable to read the colour from, for example "--color-primary-foreground". */
  colorToken?: string;
};

/** The kit's own has an easing that browsers lack, and they would complain of each spinner. */
const MOTION = { entering: { value: FadeIn.duration(200) } };

function kitSize(size: NonNullable<SpinnerProps['size']>): KitSpinnerProps['size'] {
  if (typeof size !== 'number') return size === 'small' ? 'sm' : size === 'large' ? 'lg' : size;
  return size <= 16 ? 'sm' : size <= 24 ? 'md' : 'lg';
}

export function Spinner({
  size = 'md',
  color,
  colorToken,
  style,
  children,
  ...props
}: SpinnerProps) {
  const foreground = useControlForeground();
  const token = useCSSVariable(colorToken ?? foreground?.colorToken ?? '--color-primary');
  const isNumeric = typeof size === 'number';
  const box = isNumeric && { width: size, height: size };
  return (
    <KitSpinner
      animation={MOTION}
      color={color ?? (String(token ?? '') || 'default')}
      size={kitSize(size)}
      style={box ? [style, box] : style}
      {...props}
    >
      {children ?? (box && <KitSpinner.Indicator iconProps={box} />)}
    </KitSpinner>
  );
}
