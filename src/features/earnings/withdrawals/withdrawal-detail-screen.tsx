import { useLingui } from '@lingui/react';
import { WarningCircleIcon } from 'phosphor-react-native/src/icons/WarningCircle';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { Panel } from '@/components/ui/panel';
import { Typography } from '@/components/ui/typography';
import { useRefreshOnFocus } from '@/navigation/refresh-on-focus';
import { returnPath } from '@/navigation/return-path';
import { useRouteParams } from '@/navigation/route-params';

import { AccountTile, useAccountName } from '../accounts/account-look';
import { FactRow } from '../fact-row';
import { WITHDRAW_CHANNEL_LABEL } from '../labels';
import { MoneyError, moneyView } from '../load-state';
import { fmtMoney, moneySign } from '../money';
import { CardSkeleton, CardTitle, MoneyPage } from '../money-page';
import { Money } from '../money-view';
import { earningsKeys, useWithdrawalDetail } from '../queries';
import type { Withdrawal } from '../schema';
import { type Tone, WithdrawStatusBadge, withdrawTone } from '../status-badge';
import { useDateTime } from '../wording';
import { Timeline } from './timeline';

export function WithdrawalDetailScreen() {
  const { _ } = useLingui();
  const { bottom } = useSafeAreaInsets();
  const { id = '' } = useRouteParams();
  const query = useWithdrawalDetail(id);
  useRefreshOnFocus(earningsKeys.withdrawalDetail(id));
  const view = moneyView(query);
  const path = returnPath('/earnings/withdrawals', id);
  return (
    <MoneyPage title={_('F-c7cq' /* Withdrawal details */)}>
      {view === 'loading' && <CardSkeleton />}
      {view === 'failed' && <MoneyError onRetry={query.refetch} path={path} query={query} />}
      {view === 'ready' && query.data && (
        <ScrollView
          bounces={false}
          contentContainerClassName="gap-3 px-page-gutter pt-3"
          contentContainerStyle={{ paddingBottom: bottom + 32 }}
          overScrollMode="never"
          showsVerticalScrollIndicator={false}
        >
          <HeroCard withdrawal={query.data} />
          <AccountCard withdrawal={query.data} />
          <Panel className="gap-4">
            <CardTitle>{_('h6iaYP' /* Progress */)}</CardTitle>
            <Timeline withdrawal={query.data} />
          </Panel>
          <FactsCard withdrawal={query.data} />
          <ReasonCard withdrawal={query.data} />
        </ScrollView>
      )}
    </MoneyPage>
  );
}

type CardProps = { withdrawal: Withdrawal };

const SURFACES: Record<Tone, string> = {
  success: 'bg-commerce-earning',
  warning: 'bg-commerce-earning',
  primary: 'bg-primary',
  danger: 'bg-destructive',
  muted: 'bg-muted-surface',
};

function HeroCard({ withdrawal: { status, amount, actualAmount, fee } }: CardProps) {
  const { _ } = useLingui();
  const tone = withdrawTone(status) ?? 'muted';
  // White cannot be read on grey.
  const color = tone === 'muted' ? 'text-foreground' : 'text-white';
  return (
    <View className={cn('gap-2 rounded-card p-panel-inset', SURFACES[tone])}>
      <Typography className={cn('text-xs', color)}>{_('5VCD2J' /* Amount */)}</Typography>
      <Money colorClassName={color} size="xl" value={amount} withComma />
      <View className="flex-row flex-wrap items-center gap-2">
        <WithdrawStatusBadge status={status} />
        <Typography className={cn('text-xs', color)}>
          {`${_('VXewoW' /* You receive */)} ¥${fmtMoney(actualAmount)}`}
        </Typography>
        {moneySign(fee) > 0 && (
          <Typography className={cn('text-xs', color)}>
            {`· ${_('TfEfel' /* Fee */)} ¥${fmtMoney(fee)}`}
          </Typography>
        )}
      </View>
    </View>
  );
}

function AccountCard({ withdrawal: { accountSnapshot: account, channel } }: CardProps) {
  const { _ } = useLingui();
  const nameOf = useAccountName();
  const { accountType, bankBranch, bankCardNoMask, holderNameMask, isPublicAccount } = account;
  const branch = accountType !== 'ALIPAY' && bankBranch ? ` · ${bankBranch}` : '';
  return (
    <Panel className="flex-row items-center gap-3">
      <AccountTile account={account} />
      <View className="flex-1 gap-0.5">
        <Typography className="text-sm" weight="bold">
          {nameOf(account) + branch}
        </Typography>
        <Typography className="text-xs" color="muted" numberOfLines={1}>
          {bankCardNoMask || holderNameMask}
          {isPublicAccount && _('C98MHt' /*  · Corporate account */)}
        </Typography>
      </View>
      <View className="items-end gap-0.5">
        <Typography className="text-xs" color="muted">
          {_('hn3qmP' /* Paid through */)}
        </Typography>
        <Typography className="text-xs">{_(WITHDRAW_CHANNEL_LABEL[channel] ?? channel)}</Typography>
      </View>
    </Panel>
  );
}

function FactsCard({ withdrawal }: CardProps) {
  const { _ } = useLingui();
  const { withdrawNo, thirdPartyNo, kycSnapshot, remark } = withdrawal;
  const createdAt = useDateTime(withdrawal.createdAt);
  const transaction = _('gtRQTC' /* Transaction number */);
  return (
    <Panel className="gap-3">
      <CardTitle>{_('LqVNYa' /* Your request */)}</CardTitle>
      <FactRow
        copyName={_('y5XW9k' /* Withdrawal number */)}
        label={_('x_DUqN' /* Withdrawal number */)}
        value={withdrawNo}
      />
      {thirdPartyNo && <FactRow copyName={transaction} label={transaction} value={thirdPartyNo} />}
      <FactRow label={_('9v6CCt' /* Submitted at */)} value={createdAt} />
      <FactRow label={_('laD1Ku' /* Verified name */)} value={kycSnapshot?.realNameMask || '—'} />
      <FactRow label={_('3pMMtT' /* ID number */)} value={kycSnapshot?.idNumberMask || '—'} />
      {remark && <FactRow label={_('XvsSAe' /* Note */)} value={remark} />}
    </Panel>
  );
}

function ReasonCard({ withdrawal: { status, rejectReason, failReason } }: CardProps) {
  const { _ } = useLingui();
  const reason = rejectReason || failReason;
  if (!reason) return null;
  return (
    <View className="gap-2 rounded-card bg-danger-soft p-panel-inset">
      <View className="flex-row items-center gap-2">
        <Icon as={WarningCircleIcon} className="text-on-danger-soft" size={18} />
        <Typography className="text-sm text-on-danger-soft" role="heading" weight="bold">
          {status === 'REJECTED'
            ? _('lKKD6y' /* Why it wasn't approved */)
            : _('iyKs_X' /* Why it failed */)}
        </Typography>
      </View>
      <Typography className="text-sm">{reason}</Typography>
      <Typography className="text-xs text-foreground/70">
        {_('m6BH7h' /* The money is back in your balance, so you can try again */)}
      </Typography>
    </View>
  );
}
