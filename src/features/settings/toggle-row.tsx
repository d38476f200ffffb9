import type { ReactNode } from 'react';
import { View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { DoubleTapShield } from '@/components/ui/double-tap-shield';
import { Icon, type IconGlyph } from '@/components/ui/icon';
import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import { Switch } from '@/components/ui/switch';
import { Typography } from '@/components/ui/typography';

import { SETTINGS_CARD } from './settings-page';

const ROW = 'min-h-14 flex-row items-center gap-3 px-4 py-2.5';

/** Switches, which load later than their page, and below them what they do. */
export const ToggleCard = ({ note, children }: { note: string; children: ReactNode }) => (
  <DoubleTapShield>
    <View className={SETTINGS_CARD}>{children}</View>
    <Typography className="mt-2 px-4" color="muted" type="body-xs">
      {note}
    </Typography>
  </DoubleTapShield>
);

type ToggleRowProps = {
  icon: IconGlyph;
  label: string;
  value: boolean;
  onValueChange: (value: boolean) => void;
  disabled?: boolean;
  testID?: string;
};

export const ToggleRow = ({
  icon,
  label,
  value,
  onValueChange,
  disabled,
  testID,
}: ToggleRowProps) => (
  <View className={ROW}>
    <Icon as={icon} size={20} weight="regular" />
    <Typography className="flex-1">{label}</Typography>
    <Switch
      accessibilityLabel={label}
      checked={value}
      disabled={disabled}
      onCheckedChange={onValueChange}
      testID={testID}
    />
  </View>
);

export const ToggleDivider = ({ testID }: { testID?: string }) => (
  <View className="ml-12 h-px bg-border" testID={testID} />
);

export const TogglesSkeleton = ({ count }: { count: number }) => (
  <SkeletonPulseGroup className={SETTINGS_CARD}>
    {Array.from({ length: count }, (_, row) => (
      <View className={cn(ROW, 'h-14', row > 0 && 'border-t border-border')} key={row}>
        <Skeleton className="size-5" />
        <Skeleton className="h-4 w-32" />
        <Skeleton className="ml-auto h-[18px] w-8 rounded-full" />
      </View>
    ))}
  </SkeletonPulseGroup>
);
