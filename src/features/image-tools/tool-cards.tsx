import { useLingui } from '@lingui/react';
import { ArrowClockwiseIcon } from 'phosphor-react-native/src/icons/ArrowClockwise';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';

import type { ImageTemplateChoice } from './template-choices';

type TemplateCardProps = {
  choice: ImageTemplateChoice;
  compact?: boolean;
  disabled: boolean;
  /** The picture for it is on its way to the server. */
  busy?: boolean;
  onPress: () => void;
  testID?: string;
};

export function TemplateCard({
  choice: { name, thumbnail },
  compact = false,
  disabled,
  busy = false,
  onPress,
  testID,
}: TemplateCardProps) {
  return (
    <Pressable
      {...ariaState({ disabled, busy })}
      accessibilityLabel={name}
      className={cn(
        'gap-1 active:opacity-pressed',
        compact ? 'h-20 w-20' : 'w-24',
        disabled && 'opacity-disabled',
      )}
      disabled={disabled || busy}
      onPress={onPress}
      role="button"
      testID={testID}
    >
      <View className={cn('overflow-hidden rounded-media', compact ? 'flex-1' : 'h-20')}>
        <Image
          accessible={false}
          className="size-full bg-muted-surface"
          contentFit="cover"
          imageDelivery="thumbnail"
          recyclingKey={thumbnail.uri}
          source={thumbnail}
        />
        {busy && (
          <View
            aria-hidden
            className="items-center justify-center bg-media-scrim"
            style={StyleSheet.absoluteFill}
          >
            <Spinner colorToken="--color-media-foreground" size="sm" />
          </View>
        )}
      </View>
      <Typography align="center" className="text-xs leading-4" numberOfLines={1}>
        {name}
      </Typography>
    </Pressable>
  );
}

type FamilyChipProps = {
  label: string;
  selected: boolean;
  compact: boolean;
  onPress: () => void;
};

const FamilyChip = ({ label, selected, compact, onPress }: FamilyChipProps) => (
  <Pressable
    {...ariaState({ selected })}
    className={cn(
      'justify-center rounded-full px-3 active:opacity-pressed',
      compact ? 'h-6 bg-muted-surface' : 'min-h-8',
      selected && 'bg-surface-selected-brand',
    )}
    hitSlop={compact ? { top: 12, bottom: 4 } : { top: 8, bottom: 8 }}
    onPress={onPress}
    role="button"
  >
    <Typography
      className={cn('text-sm', selected ? 'text-content-brand' : 'text-muted-foreground')}
      weight="medium"
    >
      {label}
    </Typography>
  </Pressable>
);

type StyleFamiliesProps = {
  families: { key: string; name: string }[];
  /** Undefined for the styles of all families. */
  selected: string | undefined;
  /** Where the cards follow closely. */
  compact?: boolean;
  onChange: (key: string | undefined) => void;
};

export function StyleFamilies({
  families,
  selected,
  compact = false,
  onChange,
}: StyleFamiliesProps) {
  const { _ } = useLingui();
  return (
    // In the browser, a scroller grows whatever its own height says.
    <View className="h-8">
      <ScrollView
        contentContainerClassName={cn(
          'h-8 items-center px-page-gutter',
          compact ? 'gap-2' : 'gap-1',
        )}
        horizontal
        showsHorizontalScrollIndicator={false}
      >
        <FamilyChip
          compact={compact}
          label={_('8w35T_' /* All */)}
          onPress={() => onChange(undefined)}
          selected={selected === undefined}
        />
        {families.map(({ key, name }) => (
          <FamilyChip
            key={key}
            compact={compact}
            label={name}
            onPress={() => onChange(key)}
            selected={key === selected}
          />
        ))}
      </ScrollView>
    </View>
  );
}

type RetryProps = {
  /** Says what could not be read. */
  label: string;
  onPress: () => void;
};

/** In a row of template cards, as high as they are. */
export function RetryTile({ label, className, onPress }: RetryProps & { className?: string }) {
  const { _ } = useLingui();
  return (
    <Pressable
      accessibilityLabel={label}
      className={cn('w-16 items-center gap-1 active:opacity-pressed', className)}
      hitSlop={8}
      onPress={onPress}
      role="button"
    >
      <View className="h-20 w-16 items-center justify-center rounded-media border border-dashed border-input">
        <Icon as={ArrowClockwiseIcon} className="text-muted-foreground" />
      </View>
      <Typography className="text-xs leading-4" color="muted" numberOfLines={1}>
        {_('YvXpzm' /* Try again */)}
      </Typography>
    </Pressable>
  );
}

/** Where a list could not be read. A rail is only as high as the highest thing in it. */
export function RetryCard({ label, onPress }: RetryProps) {
  const { _ } = useLingui();
  return (
    <Pressable
      accessibilityLabel={label}
      className="h-20 w-20 items-center justify-center gap-1 active:opacity-pressed"
      onPress={onPress}
      role="button"
    >
      <Icon as={ArrowClockwiseIcon} className="text-muted-foreground" />
      <Typography className="text-xs" color="muted" numberOfLines={1}>
        {_('YvXpzm' /* Try again */)}
      </Typography>
    </Pressable>
  );
}
