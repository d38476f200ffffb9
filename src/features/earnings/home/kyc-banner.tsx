import { useLingui } from '@lingui/react';
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import { ShieldIcon } from 'phosphor-react-native/src/icons/Shield';
import { ShieldCheckIcon } from 'phosphor-react-native/src/icons/ShieldCheck';
import { WarningCircleIcon } from 'phosphor-react-native/src/icons/WarningCircle';
import { Pressable, View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { Skeleton } from '@/components/ui/skeleton';
import { Typography } from '@/components/ui/typography';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { KYC_STATUS_LABEL } from '../labels';
import type { KycStatus } from '../schema';

const LOOKS = {
  verified: {
    glyph: ShieldCheckIcon,
    row: 'border-border bg-card',
    disc: 'bg-success-soft',
    icon: 'text-on-success-soft',
  },
  open: {
    glyph: ShieldIcon,
    row: 'border-transparent bg-warning-soft',
    disc: 'bg-card',
    icon: 'text-on-warning-soft',
  },
  failed: {
    glyph: WarningCircleIcon,
    row: 'border-transparent bg-danger-soft',
    disc: 'bg-card',
    icon: 'text-on-danger-soft',
  },
};
const LOOK_OF_STATUS: Partial<Record<string, keyof typeof LOOKS>> = {
  VERIFIED: 'verified',
  FAILED: 'failed',
};
const ROW = 'min-h-16 flex-row items-center gap-3 rounded-card-compact border px-panel-inset py-3';

/** Whether the creator has shown who they are, which comes before any money leaves. */
export function KycBanner({ kyc }: { kyc: KycStatus | undefined }) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  if (!kyc) {
    return (
      <View className={cn(ROW, LOOKS.verified.row)}>
        <Skeleton className="size-9 rounded-full" />
        <View className="flex-1 gap-2">
          <Skeleton className="h-4 w-2/5" />
          <Skeleton className="h-3 w-3/5" />
        </View>
      </View>
    );
  }
  const { status, failReason, realNameMask, idNumberMask } = kyc;
  const look = LOOKS[LOOK_OF_STATUS[status] ?? 'open'];
  const isVerified = status === 'VERIFIED';
  const statusText = _(KYC_STATUS_LABEL[status] ?? 'gWjUPw' /* Not verified */);
  const details = () => {
    if (isVerified) {
      const masks = { 0: realNameMask ?? '', 1: idNumberMask ?? '' };
      return _('V_TFhC' /* {0} {1} */, masks).trim();
    }
    return status === 'FAILED' && failReason
      ? _('cIr8jW' /* Reason: {0} */, { 0: failReason })
      : _('28xytP' /* Identity verification required to withdraw */);
  };
  return (
    <Pressable
      className={cn(ROW, look.row, 'active:opacity-pressed')}
      onPress={() => navigation.push('/earnings/kyc')}
      role="button"
    >
      <View className={cn('size-9 items-center justify-center rounded-full', look.disc)}>
        <Icon as={look.glyph} className={look.icon} size={20} />
      </View>
      <View className="flex-1">
        <Typography className="text-sm" weight="semibold">
          {isVerified
            ? _('MdJBmw' /* Identity verified */)
            : _('3xpZ2d' /* Identity · {statusText} */, { statusText })}
        </Typography>
        <Typography className="text-xs text-foreground/75" numberOfLines={1}>
          {details()}
        </Typography>
      </View>
      <Icon as={CaretRightIcon} className="text-icon-secondary" size={16} />
    </Pressable>
  );
}
