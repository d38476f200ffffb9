/*
 * Draws a bordered card; `className` adds to its classes, other props reach the `View`.
 */
import { View, type ViewProps } from 'react-native';

import { cn } from '@/components/ui/class-names';

export const SectionCard = ({ className, ...props }: ViewProps) => (
  <View
    className={cn('rounded-card border border-border bg-card p-panel-inset', className)}
    {...props}
  />
);
