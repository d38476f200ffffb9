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

/** A name at the start of the line, and what it stands for at its end, or below if both are long. */
export function LabelValueRow({
  label,
  children,
  selectable = false,
  className,
  ...props
}: LabelValueRowProps) {
  const isText = typeof children === 'string' || typeof children === 'number';
  return (
    <View
      className={cn('flex-row flex-wrap items-baseline gap-x-4 gap-y-0.5', className)}
      {...props}
    >
      <Typography color="muted" type="body-sm">
        {label}
      </Typography>
      <View className="ml-auto shrink items-end">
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
