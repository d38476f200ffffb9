/*
 * Draws the kit's checkbox as a small circle that fills with the brand colour and shows a tick.
 * The owner holds the state: `checked` goes in, and the kit's change comes back through
 * `onCheckedChange`. Nothing is remembered here, so the circle follows the next `checked` that is
 * passed.
 */
import { Checkbox as KitCheckbox } from 'heroui-native/checkbox';
import { CheckIcon } from 'phosphor-react-native/src/icons/Check';
import type { ComponentProps } from 'react';

import { ariaState } from './accessibility-state';
import { cn } from './class-names';
import { Icon } from './icon';

type KitCheckboxProps = ComponentProps<typeof KitCheckbox>;

/**
 * The kit's names for state are taken out, so that `checked` and `disabled` are the one way to set
 * it. `children` goes too, because the indicator is drawn here.
 */
export type CheckboxProps = Omit<
  KitCheckboxProps,
  'children' | 'isSelected' | 'onSelectedChange' | 'isDisabled' | 'disabled'
> & {
  checked?: boolean;
  onCheckedChange?: (checked: boolean) => void;
  disabled?: boolean;
  /**
   * Counts only while checked. It comes after the brand colours and before `className`, which
   * therefore wins where both set the same thing.
   */
  checkedClassName?: string;
  indicatorClassName?: string;
  iconClassName?: string;
};

// The fill stays a circle and does not slide in.
const FILL_ANIMATION = {
  borderRadius: { value: [9999, 9999] as [number, number] },
  translateX: { value: [0, 0] as [number, number] },
};

export function Checkbox({
  checked = false,
  onCheckedChange,
  disabled = false,
  className,
  checkedClassName,
  indicatorClassName,
  iconClassName,
  accessibilityState,
  ...props
}: CheckboxProps) {
  // `checked` and `disabled` follow the caller's `accessibilityState`, so what is announced cannot
  // differ from what is drawn. The hit slop makes up for the small circle: 16 wide in Tailwind's
  // usual scale, with 24 on either side, gives 64.
  return (
    <KitCheckbox
      {...ariaState({ ...accessibilityState, checked, disabled })}
      background={null}
      className={cn(
        'size-4! shrink-0 overflow-hidden rounded-full! border! border-input! bg-background!',
        checked && ['border-control-brand! bg-control-brand!', checkedClassName],
        disabled && 'opacity-disabled',
        className,
      )}
      hitSlop={24}
      isDisabled={disabled}
      isSelected={checked}
      onSelectedChange={onCheckedChange}
      variant="primary"
      {...props}
    >
      <KitCheckbox.Indicator
        animation={FILL_ANIMATION}
        className={cn(
          'size-full! items-center! justify-center! rounded-full! bg-control-brand!',
          indicatorClassName,
        )}
      >
        <Icon as={CheckIcon} size={12} className={cn('text-control-on-brand', iconClassName)} />
      </KitCheckbox.Indicator>
    </KitCheckbox>
  );
}
