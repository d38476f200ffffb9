import { useLingui } from '@lingui/react';
import { ArrowUpIcon } from 'phosphor-react-native/src/icons/ArrowUp';
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import { ChartBarIcon } from 'phosphor-react-native/src/icons/ChartBar';
import { WarningCircleIcon } from 'phosphor-react-native/src/icons/WarningCircle';
import { Pressable, View } from 'react-native';

import { Gradient } from '@/components/ui/gradient';
import { Icon } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { moneySign } from '../money';
import { Money } from '../money-view';
import type { Wallet } from '../schema';
import { useDateTime } from '../wording';

/** Dark gold inside the light page, whatever the theme. */
const SURFACE = ['#0F0F0F', '#1A1408', '#241A0A'] as const;
const AMOUNT = 'text-amber-200';
const QUIET = 'text-amber-100/70';

type WalletCardProps = { wallet: Wallet | undefined };

export function WalletCard({ wallet }: WalletCardProps) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const updatedAt = useDateTime(wallet?.updatedAt);
  const withdraw = _('zAEIXG' /* Withdraw */);
  return (
    <Gradient
      className="overflow-hidden rounded-card"
      colors={SURFACE}
      end={{ x: 1, y: 1 }}
      start={{ x: 0, y: 0 }}
      testID="wallet-card"
    >
      <View className="gap-4 p-panel-inset">
        <View className="flex-row flex-wrap items-center justify-between gap-x-3">
          <Typography className={`text-sm ${QUIET}`}>{_('hBFslZ' /* Available */)}</Typography>
          {updatedAt !== '' && (
            <Typography className={`text-xs ${QUIET}`}>
              {_('D1NfGm' /* Updated {0} */, { 0: updatedAt })}
            </Typography>
          )}
        </View>
        <View className="flex-row flex-wrap items-center justify-between gap-3">
          {wallet ? (
            <Money colorClassName={AMOUNT} size="xl" value={wallet.withdrawableBalance} withComma />
          ) : (
            <Bar className="my-1 h-8 w-36" />
          )}
          <Pressable
            accessibilityLabel={withdraw}
            aria-disabled={!wallet}
            className="min-h-11 flex-row items-center gap-1.5 rounded-full bg-amber-200 px-5 active:opacity-pressed disabled:opacity-disabled"
            disabled={!wallet}
            hitSlop={4}
            onPress={() => navigation.push('/earnings/withdrawals/new')}
            role="button"
          >
            <Icon as={ArrowUpIcon} className="text-black" size={16} weight="bold" />
            <Typography className="text-sm text-black" weight="bold">
              {withdraw}
            </Typography>
          </Pressable>
        </View>
        {moneySign(wallet?.withdrawableBalance) < 0 && (
          <View className="flex-row gap-2 rounded-card-tight bg-amber-200/10 p-3">
            <Icon as={WarningCircleIcon} className={AMOUNT} size={16} />
            <Typography className="flex-1 text-xs text-amber-100" numberOfLines={2}>
              {_('FYA-Et' /* Your balance is below zero, probably because of a refund. … */)}
            </Typography>
          </View>
        )}
        <View className="flex-row">
          <SubField label={_('wUUbmb' /* Pending */)} value={wallet?.pendingSettlement} />
          <Divider />
          <SubField label={_('6kYzde' /* Frozen */)} value={wallet?.frozenBalance} />
          <Divider />
          <SubField label={_('qohlzT' /* Withdrawn */)} value={wallet?.totalWithdrawn} />
        </View>
      </View>
      <Pressable
        className="min-h-12 flex-row flex-wrap items-center gap-2 bg-amber-200/10 px-panel-inset py-2 active:opacity-pressed"
        onPress={() => navigation.push('/earnings/records')}
        role="button"
      >
        <Icon as={ChartBarIcon} className={AMOUNT} size={16} />
        <Typography className={`text-xs ${QUIET}`}>{_('DGsez2' /* Total earned */)}</Typography>
        {wallet ? (
          <Money colorClassName={AMOUNT} size="sm" value={wallet.totalEarnings} withComma />
        ) : (
          <Bar className="h-4 w-16" />
        )}
        <View className="ml-auto flex-row items-center gap-1">
          <Typography className={`text-xs ${QUIET}`}>
            {_('JEc2Vi' /* Balance history */)}
          </Typography>
          <Icon as={CaretRightIcon} className={QUIET} size={12} />
        </View>
      </Pressable>
    </Gradient>
  );
}

const SubField = ({ label, value }: { label: string; value: string | undefined }) => (
  <View className="flex-1 gap-1">
    <Typography className={`text-xs ${QUIET}`} numberOfLines={1}>
      {label}
    </Typography>
    {value === undefined ? (
      <Bar className="my-0.5 h-4 w-14" />
    ) : (
      <Money adjustsFontSizeToFit colorClassName={AMOUNT} size="sm" value={value} />
    )}
  </View>
);

const Divider = () => <View className="mx-3 w-px bg-amber-200/20" />;

/** The grey of skeletons cannot be seen on this card. */
const Bar = ({ className }: { className: string }) => (
  <View className={`rounded-md bg-amber-200/15 ${className}`} />
);
