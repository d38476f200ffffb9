/*
 * Provides a bordered card and a bold heading for sections. The caller's className is merged with
 * the card's own, and other View props pass through.
 */
import { View, type ViewProps } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { Typography } from '@/components/ui/typography';

export const SectionCard = ({ className, ...props }: ViewProps) => (
  <View
    className={cn('mx-page-gutter rounded-card border border-border bg-card p-4', className)}
    {...props}
  />
);

export const SectionTitle = ({ children }: { children: string }) => (
  <Typography role="heading" weight="bold">
    {children}
  </Typography>
);
