import { Pressable, type PressableProps } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { ChoiceMark } from '@/components/ui/choice-row';
import { cn } from '@/components/ui/class-names';

type SelectBoxProps = Omit<PressableProps, 'disabled'> & {
  /** What is ticked, for screen readers; not needed beside a visible label. */
  label?: string;
  checked: boolean;
  disabled?: boolean;
  onCheckedChange: (checked: boolean) => void;
};

/** A tick with room for a thumb. */
export function SelectBox({
  label,
  checked,
  disabled = false,
  onCheckedChange,
  className,
  children,
  ...props
}: SelectBoxProps) {
  return (
    <Pressable
      {...ariaState({ checked, disabled })}
      accessibilityLabel={label}
      className={cn('flex-row items-center gap-2 active:opacity-pressed', className)}
      disabled={disabled}
      hitSlop={14}
      onPress={() => onCheckedChange(!checked)}
      role="checkbox"
      {...props}
    >
      <ChoiceMark selected={checked} />
      {children as React.ReactNode}
    </Pressable>
  );
}
