/*
 * Draws one button of equal width for each ratio and reports the pressed one. It keeps no choice
 * of its own: the marked button follows `value`, so the parent has to pass the new ratio back.
 */
import { Pressable, View, type ViewProps } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { cn } from '@/components/ui/class-names';
import { Typography } from '@/components/ui/typography';

type CompactAspectRatioSelectorProps = ViewProps & {
  ratios: readonly string[];
  value: string;
  onChange: (ratio: string) => void;
};

/** Shapes of a picture in one row, by their names only. */
export function CompactAspectRatioSelector({
  ratios,
  value,
  onChange,
  className,
  ...props
}: CompactAspectRatioSelectorProps) {
  // Buttons at least 40 high reach 48 with a `hitSlop` of 4 on each side. In the gap of 8 the
  // areas of two neighbours meet without overlapping.
  return (
    <View className={cn('flex-row gap-2', className)} {...props}>
      {ratios.map((ratio) => {
        // Compared as plain text, so a `value` that is not among `ratios` marks no button.
        const isSelected = ratio === value;
        return (
          <Pressable
            key={ratio}
            {...ariaState({ selected: isSelected })}
            accessibilityLabel={ratio}
            className={cn(
              'min-h-10 flex-1 items-center justify-center rounded-md border',
              isSelected
                ? 'border-action-neutral bg-action-neutral'
                : 'border-border bg-card active:bg-surface-pressed',
            )}
            hitSlop={4}
            onPress={() => onChange(ratio)}
            role="button"
          >
            <Typography
              className={cn('text-sm tabular-nums', isSelected && 'text-on-action-neutral')}
              weight={isSelected ? 'semibold' : 'normal'}
            >
              {ratio}
            </Typography>
          </Pressable>
        );
      })}
    </View>
  );
}
