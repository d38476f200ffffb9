/*
 * Gives the kit's card and its parts the app's own surface, border and spacing. The card has no
 * padding at its sides; header, content and footer bring `px-6!` themselves, so what is put
 * straight into the card reaches from edge to edge. A caller's classes come last in each part.
 */
import { Card as KitCard } from 'heroui-native/card';
import type { ComponentProps } from 'react';

import { cn } from './class-names';

/**
 * `background` and `variant` stand after the spread props, so a caller cannot change them. A class
 * displaces a default marked `!` only if it has the mark too.
 */
export function Card({ className, ...props }: ComponentProps<typeof KitCard>) {
  return (
    <KitCard
      {...props}
      background={null}
      className={cn(
        'flex-col gap-6 overflow-visible! rounded-card! border! border-border! bg-card! px-0! py-6!',
        className,
      )}
      variant="transparent"
    />
  );
}

export function CardHeader({ className, ...props }: ComponentProps<typeof KitCard.Header>) {
  return (
    <KitCard.Header className={cn('flex-col items-stretch! gap-1.5 px-6!', className)} {...props} />
  );
}

/**
 * Role and level stand before the spread props, so a caller can give the heading another level.
 */
export function CardTitle({ className, ...props }: ComponentProps<typeof KitCard.Title>) {
  return (
    <KitCard.Title
      aria-level={3}
      className={cn('text-base! leading-tight! font-semibold! text-card-foreground!', className)}
      role="heading"
      {...props}
    />
  );
}

export function CardDescription({
  className,
  ...props
}: ComponentProps<typeof KitCard.Description>) {
  return (
    <KitCard.Description className={cn('text-sm! text-muted-foreground!', className)} {...props} />
  );
}

export function CardContent({ className, ...props }: ComponentProps<typeof KitCard.Body>) {
  return <KitCard.Body className={cn('px-6!', className)} {...props} />;
}

export function CardFooter({ className, ...props }: ComponentProps<typeof KitCard.Footer>) {
  return <KitCard.Footer className={cn('flex-row items-center! px-6!', className)} {...props} />;
}
