import { Pressable, type PressableProps } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { cn } from '@/components/ui/class-names';
import { Typography } from '@/components/ui/typography';

type ChoiceChipProps = Omit<PressableProps, 'children' | 'role'> & {
  label: string;
  /** A second, quieter line. */
  note?: string | null;
  isSelected: boolean;
};

/** One of several things to choose from, side by side. */
export function ChoiceChip({ label, note, isSelected, className, ...props }: ChoiceChipProps) {
  return (
    <Pressable
      {...ariaState({ checked: isSelected })}
      accessibilityLabel={note ? `${label}, ${note}` : label}
      className={cn(
        'min-h-12 max-w-full justify-center rounded-control border px-4 py-1.5 active:opacity-pressed',
        isSelected
          ? 'border-stroke-selected-brand bg-surface-selected-brand'
          : 'border-border bg-card dark:border-input',
        className,
      )}
      role="radio"
      {...props}
    >
      <Typography
        className={cn('text-sm', isSelected && 'text-content-brand')}
        numberOfLines={2}
        weight="bold"
      >
        {label}
      </Typography>
      {note ? (
        <Typography color="muted" numberOfLines={1} type="body-xs">
          {note}
        </Typography>
      ) : null}
    </Pressable>
  );
}
