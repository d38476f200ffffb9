import { XIcon } from 'phosphor-react-native/src/icons/X';
import type { ReactNode } from 'react';
import { Pressable, type StyleProp, View, type ViewStyle } from 'react-native';

import { ariaState } from '@/components/ui/accessibility-state';
import { cn } from '@/components/ui/class-names';
import { useSnappedTypographyAccessibilityProps } from '@/components/ui/font-scale';
import { Icon } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';

type CampaignButtonProps = {
  label: string;
  disabled: boolean;
  onPress: () => void;
  className?: string;
  style?: StyleProp<ViewStyle>;
};

type BareButtonProps = CampaignButtonProps & {
  hitSlop?: { top: number };
  children: ReactNode;
};

function BareButton({ label, disabled, className, children, ...props }: BareButtonProps) {
  return (
    <Pressable
      {...ariaState({ disabled })}
      accessibilityLabel={label}
      className={cn(
        'items-center justify-center active:opacity-pressed',
        disabled && 'opacity-50',
        className,
      )}
      disabled={disabled}
      role="button"
      {...props}
    >
      {children}
    </Pressable>
  );
}

/** A white cross in a ring, below the picture. */
export function CampaignCloseButton({ className, ...props }: CampaignButtonProps) {
  return (
    <BareButton className={cn('size-12', className)} {...props}>
      <View className="size-8 items-center justify-center rounded-full border-2 border-white">
        <Icon as={XIcon} className="text-white" size={16} weight="bold" />
      </View>
    </BareButton>
  );
}

/** The tinted pill over a picture. */
export function CampaignPill({ className, ...props }: CampaignButtonProps) {
  const scaling = useSnappedTypographyAccessibilityProps('chrome');
  return (
    <BareButton
      className={cn(
        'min-h-14 rounded-full border-3 border-art-brand bg-art-tint px-4 py-2',
        className,
      )}
      {...props}
    >
      <Typography align="center" className="text-lg text-art-ink" weight="bold" {...scaling}>
        {props.label}
      </Typography>
    </BareButton>
  );
}

/** An underlined line, whose room for the finger lies above it: a button follows below. */
export function CampaignLink({ className, ...props }: CampaignButtonProps) {
  return (
    <BareButton className={cn('min-h-8', className)} hitSlop={{ top: 16 }} {...props}>
      <Typography align="center" className="text-sm text-art-ink-soft underline" weight="medium">
        {props.label}
      </Typography>
    </BareButton>
  );
}
