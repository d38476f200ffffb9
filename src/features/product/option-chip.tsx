import { Pressable, View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { useSnappedTypographyAccessibilityProps } from '@/components/ui/font-scale';
import { Skeleton } from '@/components/ui/skeleton';
import { Typography } from '@/components/ui/typography';

type OptionChipProps = {
  /** Empty while it is on its way. */
  label: string;
  selected: boolean;
  onPress: () => void;
  /** The colour that the option stands for, as "#RRGGBB". */
  swatch?: string;
  className?: string;
  testID?: string;
};

/** One of several things to choose from, inside a view of the role "radiogroup". */
export function OptionChip({
  label,
  selected,
  onPress,
  swatch,
  className,
  testID,
}: OptionChipProps) {
  return (
    <Pressable
      aria-checked={selected}
      className={cn(
        'min-h-10 max-w-full min-w-14 flex-row items-center justify-center gap-2 rounded-full border px-4 py-2 active:opacity-pressed',
        selected
          ? 'border-stroke-selected-brand bg-surface-selected-brand'
          : 'border-border bg-card',
        className,
      )}
      hitSlop={4}
      onPress={onPress}
      role="radio"
      testID={testID}
    >
      {swatch && <Swatch color={swatch} />}
      {label === '' && <Skeleton className="h-3.5 w-10" />}
      <Typography
        className={cn('shrink text-sm', selected && 'text-content-brand')}
        weight={selected ? 'semibold' : 'normal'}
        {...useSnappedTypographyAccessibilityProps('chrome')}
      >
        {label}
      </Typography>
    </Pressable>
  );
}

type SwatchProps = { color: string; className?: string };

/** The line around it keeps white apart from the page. */
export const Swatch = ({ color, className }: SwatchProps) => (
  <View
    className={cn('size-4 rounded-full border border-border', className)}
    style={{ backgroundColor: color }}
  />
);
