/*
 * A thin line between contents, hidden from screen readers unless it is marked as meaningful.
 */
import { Separator as KitSeparator } from 'heroui-native/separator';
import type { ComponentProps } from 'react';

import { cn } from './class-names';

export type SeparatorProps = ComponentProps<typeof KitSeparator> & {
  /** False when the line tells something that the content around it does not. */
  decorative?: boolean;
};

export function Separator({
  orientation = 'horizontal',
  decorative = true,
  className,
  ...props
}: SeparatorProps) {
  // The order of the spreads matters: `props` may replace the accessibility defaults above it,
  // such as `role`, but `aria-orientation` comes last and so stays in step with `orientation`.
  return (
    <KitSeparator
      aria-hidden={decorative}
      className={cn(
        'shrink-0 bg-border!',
        orientation === 'horizontal' ? 'w-full' : 'h-full',
        className,
      )}
      importantForAccessibility={decorative ? 'no-hide-descendants' : 'auto'}
      orientation={orientation}
      role={decorative ? 'presentation' : 'separator'}
      variant="thin"
      {...props}
      {...{ 'aria-orientation': orientation }}
    />
  );
}
