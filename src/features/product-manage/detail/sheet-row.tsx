import { Pressable } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { cn } from '@/components/ui/class-names';
import { Icon, type IconGlyph } from '@/components/ui/icon';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';

type SheetRowProps = {
  icon: IconGlyph;
  label: string;
  tone?: 'danger';
  /** What it began has not ended yet. */
  busy?: boolean;
  disabled?: boolean;
  onPress: () => void;
};

export function SheetRow({ icon, label, tone, busy = false, disabled, onPress }: SheetRowProps) {
  const color = tone === 'danger' ? 'text-on-danger-soft' : 'text-foreground';
  const isOff = disabled || busy;
  return (
    <Pressable
      {...ariaState({ busy, disabled: isOff })}
      className={cn(
        'min-h-14 flex-row items-center gap-3 rounded-control px-4 py-2 active:bg-surface-pressed',
        busy && 'bg-muted-surface',
        isOff && !busy && 'opacity-disabled',
      )}
      disabled={isOff}
      onPress={onPress}
      role="button"
    >
      <Icon as={icon} className={color} size={22} />
      <Typography className={cn('flex-1', color)}>{label}</Typography>
      {busy && <Spinner size="sm" />}
    </Pressable>
  );
}
