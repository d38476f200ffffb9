import type { ReactNode } from 'react';
import { View, type ViewProps } from 'react-native';

import { cn } from './class-names';
import { Icon, type IconGlyph } from './icon';
import { Typography } from './typography';

export type EmptyStateProps = ViewProps & {
  icon: IconGlyph;
  title: string;
  /** One line that says what belongs here, or what to do. */
  description?: string;
  /** On a card, the disc takes a tone of its own. */
  isOnCard?: boolean;
  /** One pill, if there is a useful next step. */
  children?: ReactNode;
};

/** On a page it stands a little above the middle of the room that is left. */
export function EmptyState({
  icon,
  title,
  description,
  isOnCard = false,
  className,
  children,
  ...props
}: EmptyStateProps) {
  return (
    <View
      // Android announces no view that only lays out.
      collapsable={false}
      className={cn(
        'items-center px-8',
        isOnCard ? 'py-16' : 'grow justify-center pt-16 pb-24',
        className,
      )}
      {...props}
    >
      <View
        className={cn(
          'size-16 items-center justify-center rounded-full',
          isOnCard ? 'bg-muted-surface' : 'bg-card',
        )}
      >
        <Icon as={icon} size={32} className="text-muted-foreground" />
      </View>
      <Typography align="center" className="mt-4" role="heading" weight="bold">
        {title}
      </Typography>
      {description ? (
        <Typography align="center" className="mt-1 max-w-dialog" color="muted" type="body-sm">
          {description}
        </Typography>
      ) : null}
      {children ? <View className="mt-5">{children}</View> : null}
    </View>
  );
}
