import type { ReactNode } from 'react';
import { View, type ViewProps } from 'react-native';

import { cn } from './class-names';
import { Typography } from './typography';

export type LabelValueRowProps = Omit<ViewProps, 'children'> & {
  label: string;
  /** A text, or something drawn, such as a price or a link. */
  children: ReactNode;
  /** Whether the user can mark the text to copy it. */
  selectable?: boolean;
};

/** A name at the start of the line and what it stands for at its end. */
export function LabelValueRow({
  label,
  children,
  selectable = false,
  className,
  ...props
}: LabelValueRowProps) {
  const isText = typeof children === 'string' || typeof children === 'number';
  return (
    <View className={cn('flex-row items-baseline gap-4', className)} {...props}>
      <Typography className="max-w-1/2" color="muted" type="body-sm">
        {label}
      </Typography>
      <View className="flex-1 items-end">
        {isText ? (
          <Typography align="end" selectable={selectable} type="body-sm">
            {children}
          </Typography>
        ) : (
          children
        )}
      </View>
    </View>
  );
}
