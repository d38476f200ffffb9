/*
 * Draws the two date fields of a range and the dash between them. Neither component holds state:
 * the caller supplies the date, the highlight and the press handler.
 */
import { useLingui } from '@lingui/react';
import { Children, type ReactNode } from 'react';
import { Pressable, View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { Typography } from '@/components/ui/typography';

type DateFieldProps = {
  which: 'start' | 'end';
  /** Looks chosen: it has a date in the panel, or is the one that the wheels change. */
  active: boolean;
  onPress: () => void;
  /**
   * The date as text, or null to show the name of the field in its place.
   */
  children: string | null;
};

export function DateField({ which, active, onPress, children: date }: DateFieldProps) {
  const { _ } = useLingui();
  const name = which === 'start' ? _('tfnr3H' /* Start date */) : _('IKppdu' /* End date */);
  // Screen readers hear the name along with the date, since a date alone doesn't tell start from
  // end. An active field without a date gets the highlighted frame but keeps its muted text.
  return (
    <Pressable
      accessibilityLabel={date ? `${name}, ${date}` : name}
      aria-selected={active}
      className={cn(
        'min-h-12 flex-1 items-center justify-center rounded-control border border-transparent bg-surface-control px-2 active:opacity-pressed',
        active && 'border-stroke-selected-brand bg-surface-selected-brand',
      )}
      onPress={onPress}
      role="button"
    >
      <Typography
        className={cn(
          'text-sm tabular-nums',
          date ? 'text-foreground' : 'text-muted-foreground',
          active && date && 'text-content-brand',
        )}
        weight={active && date ? 'semibold' : 'normal'}
      >
        {date ?? name}
      </Typography>
    </Pressable>
  );
}

/** Two fields, with a dash between them. */
export function DateRange({ children }: { children: ReactNode }) {
  // Takes the first two children by position: the start has to come first, and a third would not
  // be drawn.
  const [start, end] = Children.toArray(children);
  return (
    <View className="flex-row items-center gap-2">
      {start}
      <Typography className="text-muted-foreground">—</Typography>
      {end}
    </View>
  );
}
