/*
 * Shows a number between a minus and a plus button. It keeps no count of its own: a press reports
 * the wanted number, and the text changes only when the caller passes that number back as value.
 */
import { useLingui } from '@lingui/react';
import { MinusIcon } from 'phosphor-react-native/src/icons/Minus';
import { PlusIcon } from 'phosphor-react-native/src/icons/Plus';
import { Pressable, View } from 'react-native';

import { Icon, type IconGlyph } from './icon';
import { Typography } from './typography';

type QtyStepperProps = {
  value: number;
  /**
   * Gets the new quantity, not the difference: from 3, plus reports 4 and minus reports 2.
   */
  onChange: (value: number) => void;
  /** There is no greatest value: whoever keeps the number may refuse the next. */
  min?: number;
};

/** A quantity with a button on each side. */
export function QtyStepper({ value, onChange, min = 0 }: QtyStepperProps) {
  const { _ } = useLingui();
  // With a min of 1, minus is off at 1 and still works at 2. A value already below min is shown as
  // it is. The live region lets screen readers announce the new number after a press.
  return (
    <View className="flex-row items-center">
      <Step
        disabled={value <= min}
        icon={MinusIcon}
        label={_('uVgWI2' /* Decrease quantity */)}
        onPress={() => onChange(value - 1)}
      />
      <Typography
        align="center"
        aria-live="polite"
        className="min-w-7 px-1 tabular-nums"
        type="body-sm"
        weight="semibold"
      >
        {value}
      </Typography>
      <Step
        icon={PlusIcon}
        label={_('nIY6Yq' /* Increase quantity */)}
        onPress={() => onChange(value + 1)}
      />
    </View>
  );
}

type StepProps = { icon: IconGlyph; label: string; disabled?: boolean; onPress: () => void };

const Step = ({ icon, label, disabled = false, onPress }: StepProps) => (
  <Pressable
    accessibilityLabel={label}
    aria-disabled={disabled}
    className="size-8 items-center justify-center rounded-full bg-surface-control active:bg-surface-pressed"
    disabled={disabled}
    hitSlop={8}
    onPress={onPress}
    role="button"
  >
    <Icon
      as={icon}
      className={disabled ? 'text-tertiary-foreground' : 'text-foreground'}
      size={14}
      weight="bold"
    />
  </Pressable>
);
