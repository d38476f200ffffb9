import { Pressable } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { Typography } from '@/components/ui/typography';

type ProfileStatProps = {
  label: string;
  value: number;
  accessibilityLabel?: string;
  onPress?: () => void;
  className?: string;
};

/** One count under a name. Without a press, a finger on it scrolls the page below. */
export const ProfileStat = ({
  label,
  value,
  accessibilityLabel = `${label} ${value}`,
  onPress,
  className,
}: ProfileStatProps) => (
  <Pressable
    accessibilityLabel={accessibilityLabel}
    accessible
    className={cn('flex-row items-baseline gap-1.5 active:opacity-pressed', className)}
    disabled={!onPress}
    hitSlop={8}
    onPress={onPress}
    pointerEvents={onPress ? 'auto' : 'none'}
    role={onPress && 'button'}
  >
    <Typography type="h4" weight="medium">
      {value}
    </Typography>
    <Typography color="muted" type="body-xs">
      {label}
    </Typography>
  </Pressable>
);
