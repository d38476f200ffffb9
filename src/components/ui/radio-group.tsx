/*
 * Offers one choice out of several, in three forms: a bare ring, a ring with a label, and an
 * option drawn by its children. RadioGroup hands the chosen value and its handler to two places,
 * the kit's own group and GroupContext. The ring and the row read GroupContext, while the
 * free-form option relies on the kit's group. The choice itself lives with the caller, who must
 * pass the new value back.
 */
import { Radio as KitRadio } from 'heroui-native/radio';
import { RadioGroup as KitRadioGroup } from 'heroui-native/radio-group';
import { type ComponentProps, createContext, useContext } from 'react';

import { ariaState } from './accessibility-state';
import { ChoiceRow } from './choice-row';
import { cn } from './class-names';

const HIT_SLOP = { top: 8, bottom: 8, left: 16, right: 16 };

type Group = { value?: string; onValueChange: (value: string) => void; disabled: boolean };

/**
 * Null stands for "no group around", which lets useGroup tell a misplaced item from a group where
 * nothing is chosen yet.
 */
const GroupContext = createContext<Group | null>(null);

/**
 * The name is that of the calling component, so the error says which one was misplaced.
 */
function useGroup(name: string): Group {
  const group = useContext(GroupContext);
  if (!group) throw new Error(`${name} must be rendered inside RadioGroup`);
  return group;
}

export type RadioGroupProps = Omit<ComponentProps<typeof KitRadioGroup>, 'isDisabled'> & {
  disabled?: boolean;
};

export function RadioGroup({
  value,
  onValueChange,
  disabled = false,
  className,
  ...props
}: RadioGroupProps) {
  // Both need the same value, handler and disabled flag, or options and rings in one group would
  // disagree.
  return (
    <GroupContext value={{ value, onValueChange, disabled }}>
      <KitRadioGroup
        className={cn('gap-3', className)}
        isDisabled={disabled}
        onValueChange={onValueChange}
        value={value}
        variant="primary"
        {...props}
      />
    </GroupContext>
  );
}

export type RadioGroupItemProps = Omit<
  ComponentProps<typeof KitRadio>,
  'children' | 'isSelected' | 'onSelectedChange' | 'isDisabled' | 'disabled'
> & { value: string; disabled?: boolean };

/**
 * An item is disabled when either it or its group is; an item cannot opt out of a disabled group.
 * Its checked and disabled states are laid over the caller's accessibilityState, so they match
 * what is drawn. The handler ignores the flag it is given and reports the item's own value.
 */
export function RadioGroupItem({
  value,
  disabled: isItemDisabled = false,
  className,
  accessibilityState,
  ...props
}: RadioGroupItemProps) {
  const group = useGroup('RadioGroupItem');
  const checked = group.value === value;
  const disabled = group.disabled || isItemDisabled;
  return (
    <KitRadio
      {...ariaState({ ...accessibilityState, checked, disabled })}
      className={cn(
        'aspect-square size-4 shrink-0 items-center justify-center overflow-hidden rounded-full border border-input bg-background',
        disabled && 'opacity-disabled',
        className,
      )}
      // Up and down only as far as the next item's own.
      hitSlop={HIT_SLOP}
      isDisabled={disabled}
      isSelected={checked}
      onSelectedChange={() => group.onValueChange(value)}
      variant="primary"
      {...props}
    >
      <KitRadio.Indicator background={null} className="size-full! border-0! bg-transparent!">
        <KitRadio.IndicatorThumb className="size-2! bg-control-brand!" />
      </KitRadio.Indicator>
    </KitRadio>
  );
}

type RadioGroupRowProps = { value: string; label: string; disabled?: boolean };

/** A ring with its label, pressed as a whole. In a group of these, leave out the gap. */
export function RadioGroupRow({ value, label, disabled = false }: RadioGroupRowProps) {
  // ChoiceRow is not given the group by the kit, so selection, disabling and presses are all wired
  // up from the context here.
  const group = useGroup('RadioGroupRow');
  return (
    <ChoiceRow
      className="px-0"
      disabled={group.disabled || disabled}
      label={label}
      markAt="start"
      onPress={() => group.onValueChange(value)}
      selected={group.value === value}
    />
  );
}

export type RadioGroupOptionProps = Omit<
  ComponentProps<typeof KitRadioGroup.Item>,
  'isDisabled' | 'disabled'
> & { disabled?: boolean };

/** A choice whose whole look comes from its children. */
export function RadioGroupOption({ disabled = false, ...props }: RadioGroupOptionProps) {
  return <KitRadioGroup.Item isDisabled={disabled} {...props} />;
}
