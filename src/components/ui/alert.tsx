/*
 * Draws an inline notice on top of the kit's alert. The root picks a look by variant and passes
 * the variant down through context, so the title and description inside it take matching colours
 * without being told.
 */
import { Alert as KitAlert } from 'heroui-native/alert';
import { InfoIcon } from 'phosphor-react-native/src/icons/Info';
import { WarningCircleIcon } from 'phosphor-react-native/src/icons/WarningCircle';
import { type ComponentProps, createContext, type ReactNode, useContext } from 'react';

import { cn } from './class-names';
import { Icon } from './icon';

/**
 * The trailing `!` marks a class as important, so that it wins over the kit's own styling.
 * `status` is the kit's word for the variant: `destructive` becomes `danger`.
 */
const LOOKS = {
  default: {
    status: 'default',
    border: 'border-border!',
    icon: <Icon as={InfoIcon} className="size-4 text-foreground" />,
    title: 'text-foreground!',
    description: 'text-muted-foreground!',
  },
  destructive: {
    status: 'danger',
    border: 'border-destructive!',
    icon: <Icon as={WarningCircleIcon} className="size-4 text-destructive" />,
    title: 'text-destructive!',
    description: 'text-destructive!',
  },
} as const;

/**
 * A title or description outside an `Alert` falls back to the default look.
 */
const VariantContext = createContext<keyof typeof LOOKS>('default');

/**
 * `status` is left out because the variant decides it; passed along in `props`, it would replace
 * the one from the look.
 */
export type AlertProps = Omit<ComponentProps<typeof KitAlert>, 'status'> & {
  variant?: keyof typeof LOOKS;
  /**
   * Null or undefined gives the look's own icon; `false` gets past the `??` and leaves the
   * indicator empty.
   */
  icon?: ReactNode;
};

/** A notice within the page. */
export function Alert({ variant = 'default', icon, className, children, ...props }: AlertProps) {
  const look = LOOKS[variant];
  return (
    <VariantContext value={variant}>
      <KitAlert
        background={null}
        className={cn(
          'w-full! flex-row! items-start! gap-3! rounded-card! border! bg-card! px-4! py-3!',
          look.border,
          className,
        )}
        status={look.status}
        {...props}
      >
        <KitAlert.Indicator className="mt-0.5 pt-0">{icon ?? look.icon}</KitAlert.Indicator>
        <KitAlert.Content>{children}</KitAlert.Content>
      </KitAlert>
    </VariantContext>
  );
}

export function AlertTitle({ className, ...props }: ComponentProps<typeof KitAlert.Title>) {
  const { title } = LOOKS[useContext(VariantContext)];
  return (
    <KitAlert.Title
      className={cn(
        'mb-1 min-h-4 text-lg! leading-tight! font-medium tracking-tight',
        title,
        className,
      )}
      {...props}
    />
  );
}

export function AlertDescription({
  className,
  ...props
}: ComponentProps<typeof KitAlert.Description>) {
  const { description } = LOOKS[useContext(VariantContext)];
  return (
    <KitAlert.Description
      className={cn('text-sm! leading-relaxed!', description, className)}
      {...props}
    />
  );
}
