import type { ReactNode } from 'react';

import { Button, ButtonLabel, type ButtonProps } from '@/components/ui/button';

type OrderActionButtonProps = Pick<ButtonProps, 'variant' | 'onPress' | 'testID'> & {
  children: ReactNode;
};

/**
 * What can be done with an order, on its card and at the foot of its page. Buttons that need more
 * than one line fill each of them.
 */
export function OrderActionButton({
  children,
  variant = 'outline',
  ...props
}: OrderActionButtonProps) {
  return (
    <Button className="grow rounded-full px-4" size="sm" variant={variant} {...props}>
      <ButtonLabel className="tabular-nums">{children}</ButtonLabel>
    </Button>
  );
}
