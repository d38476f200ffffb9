import { CheckIcon } from 'phosphor-react-native/src/icons/Check';
import type { ReactNode } from 'react';
import { Pressable, type PressableProps, View } from 'react-native';

import { ariaState } from './accessibility-state';
import { cn } from './class-names';
import { Icon } from './icon';
import { Typography } from './typography';

export type ChoiceRowProps = Omit<PressableProps, 'children' | 'disabled' | 'role'> & {
  label: string;
  /** A second, quieter line. */
  description?: string;
  selected: boolean;
  disabled?: boolean;
  /** A logo or an icon before the label. */
  leading?: ReactNode;
  /** What stands beside the label, such as a badge. */
  children?: ReactNode;
  /** A circle in any state, or a tick on what is chosen. */
  mark?: 'circle' | 'tick';
  markAt?: 'start' | 'end';
  /** "card" draws a box of its own, which takes the colours of what is chosen. */
  look?: 'plain' | 'card';
};

/** One of several choices, pressed as a whole. Their parent has the role "radiogroup". */
export function ChoiceRow({
  label,
  description,
  selected,
  disabled = false,
  leading,
  children,
  mark = 'circle',
  markAt = 'end',
  look = 'plain',
  className,
  ...props
}: ChoiceRowProps) {
  const isHighlighted = selected && look === 'card';
  const drawnMark = mark === 'circle' ? <ChoiceMark selected={selected} /> : selected && <Tick />;
  return (
    <Pressable
      {...ariaState({ checked: selected, disabled })}
      accessibilityLabel={description ? `${label}, ${description}` : label}
      className={cn(
        'min-h-14 flex-row items-center gap-3 px-4 py-2.5',
        look === 'card'
          ? 'rounded-card-compact border border-border bg-card active:opacity-pressed'
          : 'active:bg-surface-pressed',
        isHighlighted && 'border-stroke-selected-brand bg-surface-selected-brand',
        disabled && 'opacity-disabled',
        className,
      )}
      disabled={disabled}
      role="radio"
      {...props}
    >
      {markAt === 'start' && drawnMark}
      {leading}
      <View className="flex-1">
        <View className="flex-row items-center gap-2">
          <Typography
            className={cn('shrink text-base', isHighlighted && 'text-content-brand')}
            weight={isHighlighted ? 'semibold' : selected && mark === 'tick' ? 'medium' : 'normal'}
          >
            {label}
          </Typography>
          {children}
        </View>
        {description ? (
          <Typography color="muted" numberOfLines={1} type="body-xs">
            {description}
          </Typography>
        ) : null}
      </View>
      {markAt === 'end' && drawnMark}
    </Pressable>
  );
}

/** The circle alone, for rows with a layout of their own. */
export function ChoiceMark({ selected }: { selected: boolean }) {
  return (
    <View
      className={cn(
        'size-5 shrink-0 items-center justify-center rounded-full border',
        selected ? 'border-primary bg-primary' : 'border-input bg-transparent',
      )}
    >
      {selected && (
        <Icon as={CheckIcon} className="text-primary-foreground" size={12} weight="bold" />
      )}
    </View>
  );
}

const Tick = () => <Icon as={CheckIcon} className="text-content-brand" size={20} weight="bold" />;
