/*
 * Draws a pill without state of its own: `selected` from the caller decides its look and what
 * screen readers hear.
 */
import { Chip, ChipLabel } from './chip';
import { cn } from './class-names';

export type FilterChipProps = { label: string; selected: boolean; onPress: () => void };

/** One of several choices in a row that wraps. */
export function FilterChip({ label, selected, onPress }: FilterChipProps) {
  // The transparent border keeps its width when unselected, so selecting shifts nothing. With
  // `hitSlop`, 36 of height plus 6 above and below gives 48 to press.
  return (
    <Chip
      accessibilityState={{ selected }}
      className={cn(
        'min-h-9 rounded-full border border-transparent bg-card px-3.5',
        selected && 'border-stroke-selected-brand bg-surface-selected-brand',
      )}
      color={selected ? 'accent' : 'default'}
      hitSlop={{ top: 6, bottom: 6 }}
      onPress={onPress}
      size="md"
      variant={selected ? 'soft' : 'tertiary'}
    >
      <ChipLabel
        className={selected ? 'font-semibold text-content-brand' : 'font-medium text-foreground'}
      >
        {label}
      </ChipLabel>
    </Chip>
  );
}
