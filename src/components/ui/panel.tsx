import { View, type ViewProps } from 'react-native';

import { cn } from './class-names';

type PanelProps = ViewProps & {
  /** With the smaller corners of tiles, rows and fields. */
  compact?: boolean;
};

/** The box around one part of a page, with the same room on all sides of what it holds. */
export const Panel = ({ compact = false, className, ...props }: PanelProps) => (
  <View
    className={cn(
      'border border-border bg-card p-panel-inset',
      compact ? 'rounded-card-compact' : 'rounded-card',
      className,
    )}
    {...props}
  />
);
