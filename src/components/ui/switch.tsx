import { Switch as KitSwitch } from 'heroui-native/switch';
import type { ComponentProps } from 'react';
import Animated, { useAnimatedStyle, withTiming } from 'react-native-reanimated';
import { useCSSVariable } from 'uniwind';

import { ariaState, ariaValue } from './accessibility-state';
import { cn } from './class-names';
import { MOTION_TOKENS } from './tokens';

type KitSwitchProps = ComponentProps<typeof KitSwitch>;

export type SwitchProps = Omit<
  KitSwitchProps,
  'children' | 'isSelected' | 'onSelectedChange' | 'isDisabled' | 'disabled'
> & {
  checked?: boolean;
  onCheckedChange?: (checked: boolean) => void;
  disabled?: boolean;
};

const TIMING = { duration: MOTION_TOKENS.transition };
/** A thumb of 16 in a track of 32, with 1 around it. */
const TRAVEL = 14;

export function Switch({
  checked = false,
  onCheckedChange,
  disabled = false,
  className,
  accessibilityState,
  ...props
}: SwitchProps) {
  const [on, off] = useCSSVariable(['--color-control-brand', '--color-surface-selected']);
  const colors = on && off ? ([String(off), String(on)] as [string, string]) : undefined;
  return (
    <KitSwitch
      {...ariaState({ ...accessibilityState, checked, disabled })}
      // The phone says in its own language whether it is on; the kit would add that in English.
      {...ariaValue('')}
      animation={colors && { backgroundColor: { value: colors, timingConfig: TIMING } }}
      background={null}
      className={cn(
        'h-[18px]! w-8! shrink-0 rounded-full! outline-none',
        checked ? 'bg-control-brand!' : 'bg-surface-selected!',
        disabled && 'opacity-disabled',
        className,
      )}
      hitSlop={15}
      isAnimatedStyleActive={colors !== undefined}
      isDisabled={disabled}
      isSelected={checked}
      onSelectedChange={onCheckedChange}
      {...props}
    >
      <Thumb checked={checked} />
    </KitSwitch>
  );
}

/** The kit's own thumb stands still in the browser and falls short by 2 elsewhere. */
function Thumb({ checked }: { checked: boolean }) {
  const position = useAnimatedStyle(
    () => ({ transform: [{ translateX: withTiming(checked ? TRAVEL : 0, TIMING) }] }),
    [checked],
  );
  return (
    <Animated.View
      className="absolute left-px size-4 rounded-full bg-action-inverse"
      style={position}
    />
  );
}
