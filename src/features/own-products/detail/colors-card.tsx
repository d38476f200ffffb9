import { useLingui } from '@lingui/react';
import { Pressable, View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { Panel } from '@/components/ui/panel';
import { Typography } from '@/components/ui/typography';
import type { ManagedProductColor } from '@/features/product/managed/schema';

import { SectionTitle } from '../section-title';

type ColorsCardProps = {
  colors: ManagedProductColor[];
  canToggle: boolean;
  onToggle: (color: ManagedProductColor) => void;
};

/** The colours that buyers can choose, and those that are switched off. */
export function ColorsCard({ colors, canToggle, onToggle }: ColorsCardProps) {
  const { _ } = useLingui();
  return (
    <Panel className="mx-page-gutter gap-3">
      <View className="flex-row flex-wrap items-baseline justify-between gap-x-3">
        <SectionTitle>{_('L3omXQ' /* Color */)}</SectionTitle>
        <Typography className="text-xs" color="muted">
          {canToggle
            ? _('c0cWRM' /* Tap a color to enable or disable it */)
            : _('Zmz8o-' /* {0} colors in all */, { 0: colors.length })}
        </Typography>
      </View>
      <View className="flex-row flex-wrap gap-2">
        {colors.map((color) => (
          <ColorChip
            color={color}
            key={color.colorIdentifier}
            onPress={canToggle && !color.isDeleted ? () => onToggle(color) : undefined}
          />
        ))}
      </View>
    </Panel>
  );
}

type ColorChipProps = { color: ManagedProductColor; onPress?: () => void };

function ColorChip({ color: { displayName, hexValue, isActive }, onPress }: ColorChipProps) {
  return (
    <Pressable
      accessibilityLabel={displayName}
      aria-checked={isActive}
      aria-disabled={!onPress}
      className={cn(
        'min-h-10 max-w-full flex-row items-center gap-2 rounded-full border px-3 active:opacity-pressed',
        isActive ? 'border-input bg-secondary' : 'border-border bg-muted-surface',
      )}
      disabled={!onPress}
      hitSlop={4}
      onPress={onPress}
      role="switch"
    >
      <View
        className={cn('size-4 rounded-full border border-border', !isActive && 'opacity-disabled')}
        style={{ backgroundColor: hexValue }}
      />
      <Typography
        className={cn('shrink text-sm', !isActive && 'text-muted-foreground line-through')}
        numberOfLines={1}
      >
        {displayName}
      </Typography>
    </Pressable>
  );
}
