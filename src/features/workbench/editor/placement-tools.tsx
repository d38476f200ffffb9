import { useLingui } from '@lingui/react';
import { ArrowClockwiseIcon } from 'phosphor-react-native/src/icons/ArrowClockwise';
import { CornersOutIcon } from 'phosphor-react-native/src/icons/CornersOut';
import type { ReactNode } from 'react';
import { Pressable, ScrollView, View } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { Typography } from '@/components/ui/typography';
import type { PlacementPreset, PrintAreaConfig } from '@/features/quick-design/templates/schema';

import { isUsablePreset } from '../canvas/placement-presets';

export type PlacementToolsProps = {
  presets: PlacementPreset[];
  presetPaConfig: PrintAreaConfig | null;
  placementDisabled: boolean;
  onApplyPreset: (preset: PlacementPreset) => void;
  onFit: () => void;
  onReset: () => void;
};

/** Ready places for the selected picture. */
export function PlacementTools({
  presets,
  presetPaConfig: area,
  placementDisabled,
  onApplyPreset,
  onFit,
  onReset,
}: PlacementToolsProps) {
  const { _ } = useLingui();
  return (
    <ScrollView
      contentContainerClassName="min-w-full items-center justify-center gap-2 px-page-gutter"
      horizontal
      showsHorizontalScrollIndicator={false}
    >
      {presets.map((preset) => {
        const isDisabled = placementDisabled || !isUsablePreset(preset, area);
        return (
          <PlaceButton
            key={preset.key}
            className={cn('active:opacity-60!', isDisabled && 'opacity-30!')}
            disabled={isDisabled}
            label={preset.label}
            onPress={() => onApplyPreset(preset)}
          >
            <PresetIcon area={area} preset={preset} />
          </PlaceButton>
        );
      })}
      <PlaceButton
        disabled={placementDisabled}
        label={_('X_bw6r' /* Fit to area */)}
        onPress={onFit}
      >
        <Icon as={CornersOutIcon} className="text-muted-foreground" />
      </PlaceButton>
      <PlaceButton
        disabled={placementDisabled}
        label={_('uN5rYc' /* Reset position */)}
        onPress={onReset}
      >
        <Icon as={ArrowClockwiseIcon} className="text-muted-foreground" />
      </PlaceButton>
    </ScrollView>
  );
}

type PlaceButtonProps = {
  className?: string;
  label: string;
  disabled: boolean;
  onPress: () => void;
  children: ReactNode;
};

const PlaceButton = ({ className, label, disabled, onPress, children }: PlaceButtonProps) => (
  <Pressable
    {...ariaState({ disabled })}
    accessibilityLabel={label}
    className={cn(
      'min-h-14 min-w-16 items-center justify-center gap-1.5 px-1 active:opacity-pressed',
      disabled && 'opacity-disabled',
      className,
    )}
    disabled={disabled}
    onPress={onPress}
    role="button"
  >
    <View className="h-5.5 justify-center">{children}</View>
    <Typography className="text-xs text-muted-foreground" numberOfLines={1} weight="medium">
      {label}
    </Typography>
  </Pressable>
);

const ICON_SIZE = 22;

type PresetIconProps = { preset: PlacementPreset; area: PrintAreaConfig | null };

/** The print area, with the place where the picture will lie. */
function PresetIcon({ preset: { iconUrl, frame }, area }: PresetIconProps) {
  if (iconUrl) {
    return (
      <Image
        accessible={false}
        className="size-5.5 rounded-[4px]"
        contentFit="contain"
        imageDelivery="icon"
        source={iconUrl}
      />
    );
  }
  const { printAreaOriginalWidth: across = 1, printAreaOriginalHeight: down = 0 } = area ?? {};
  const aspect = down > 0 ? across / down : 1;
  const width = aspect >= 1 ? ICON_SIZE : ICON_SIZE * aspect;
  const height = aspect >= 1 ? ICON_SIZE / aspect : ICON_SIZE;
  const share = (part: number) => `${part * 100}%` as const;
  return (
    <View className="border border-muted-foreground/40" style={{ width, height }}>
      {frame && (
        <View
          className="absolute rounded-[1px] bg-primary"
          style={{
            left: share(frame.left),
            top: share(frame.top),
            width: share(frame.w),
            height: share(frame.h),
          }}
        />
      )}
    </View>
  );
}
