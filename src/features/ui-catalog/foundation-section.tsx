/*
 * Draws two wrapping grids of samples, one for background colours and one for corner radii, with a
 * separator between them. Each grid walks a constant map from a shown name to a class, so a new
 * map entry gives a new tile without any change to the markup.
 */
import { useLingui } from '@lingui/react';
import { View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { Separator } from '@/components/ui/separator';
import { Typography } from '@/components/ui/typography';

/**
 * The key is both the caption and the end of the test id: `success` gives `catalog-color-success`.
 * Classes are spelled out whole because Tailwind finds them as literal text in the source.
 */
const COLORS = {
  'surface-canvas': 'bg-background',
  'surface-panel': 'bg-card',
  'surface-secondary': 'bg-secondary',
  'surface-subtle': 'bg-muted-surface',
  'action-brand': 'bg-control-brand',
  'action-neutral': 'bg-action-neutral',
  success: 'bg-success',
  warning: 'bg-warning',
  info: 'bg-info',
  danger: 'bg-destructive',
};

/**
 * Tiles follow the order of these keys. With a 45% basis two tiles share a row, so six radii fill
 * three rows.
 */
const RADII = {
  badge: 'rounded-badge',
  media: 'rounded-media',
  control: 'rounded-control',
  cardCompact: 'rounded-card-compact',
  card: 'rounded-card',
  sheet: 'rounded-sheet',
};

export function FoundationSection() {
  const { _ } = useLingui();
  return (
    <>
      <View className="flex-row flex-wrap gap-3">
        {Object.entries(COLORS).map(([name, className]) => (
          <View key={name} className="grow basis-[45%] gap-1" testID={`catalog-color-${name}`}>
            <View className={cn('h-14 rounded-control border border-border', className)} />
            <Typography className="max-w-full text-xs wrap-anywhere" type="code">
              {name}
            </Typography>
          </View>
        ))}
      </View>
      <Separator />
      <Typography color="muted" type="body-xs" weight="semibold">
        {_('JJxjMU' /* Corner radii */)}
      </Typography>
      <View className="flex-row flex-wrap gap-3">
        {Object.entries(RADII).map(([name, className]) => (
          <View key={name} className="grow basis-[45%] gap-1" testID={`catalog-radius-${name}`}>
            <View className={cn('h-20 bg-control-brand', className)} />
            <Typography className="max-w-full text-xs wrap-anywhere" type="code">
              {name}
            </Typography>
          </View>
        ))}
      </View>
    </>
  );
}
