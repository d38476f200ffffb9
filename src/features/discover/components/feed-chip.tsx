/*
 * Draws a pill that shows its selected state in brand colours and reports it to assistive
 * technology. It keeps no state, so a press changes nothing until the parent passes a new selected
 * value.
 */
import type { LayoutChangeEvent, Role } from 'react-native';

import { Chip, ChipLabel } from '@/components/ui/chip';
import { cn } from '@/components/ui/class-names';

type FeedChipProps = {
  label: string;
  selected: boolean;
  role?: Role;
  /**
   * Merged last, but the colours are marked important, so a plain background class given here does
   * not replace them.
   */
  className?: string;
  onPress: () => void;
  onLayout?: (event: LayoutChangeEvent) => void;
};

/** Chooses what a feed shows. */
export function FeedChip({
  label,
  selected,
  role = 'button',
  className,
  onPress,
  onLayout,
}: FeedChipProps) {
  return (
    <Chip
      accessibilityState={{ selected }}
      className={cn(
        'min-h-9 rounded-full px-3.5',
        selected ? 'bg-brand-soft!' : 'bg-transparent!',
        className,
      )}
      onLayout={onLayout}
      onPress={onPress}
      role={role}
      size="md"
      variant="tertiary"
    >
      <ChipLabel
        className={cn(
          'text-sm font-medium',
          selected ? 'text-content-brand!' : 'text-muted-foreground!',
        )}
        numberOfLines={1}
      >
        {label}
      </ChipLabel>
    </Chip>
  );
}
