import { useLingui } from '@lingui/react';
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import { useState } from 'react';
import { Pressable, View } from 'react-native';

import { Icon } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { useAccountName } from '../accounts/account-look';
import { WITHDRAW_STATUS_LABEL } from '../labels';
import { Money } from '../money-view';
import { useWithdrawalList } from '../queries';
import { filterOf, RecordList } from '../records/record-list';
import type { Withdrawal } from '../schema';
import { WithdrawStatusBadge } from '../status-badge';
import { useDateTime } from '../wording';

const STATUSES = ['PENDING', 'APPROVED', 'COMPLETED', 'REJECTED', 'FAILED'];

export function WithdrawalListScreen() {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const [tab, setTab] = useState('ALL');
  return (
    <RecordList
      activeTab={tab}
      emptyDescription={_('aGIYD-' /* Track your withdrawals here */)}
      emptyTitle={_('QpeN7J' /* No withdrawals yet */)}
      onTabChange={setTab}
      path="/earnings/withdrawals"
      query={useWithdrawalList({ status: filterOf(tab) })}
      renderRow={(withdrawal) => (
        <WithdrawalRow
          onPress={({ id }) =>
            navigation.push({ pathname: '/earnings/withdrawals/[id]', params: { id } })
          }
          withdrawal={withdrawal}
        />
      )}
      tabs={[
        { value: 'ALL', label: _('8w35T_' /* All */) },
        ...STATUSES.map((value) => ({ value, label: _(WITHDRAW_STATUS_LABEL[value] ?? value) })),
      ]}
      title={_('kVVBZt' /* Withdrawals */)}
    />
  );
}

const AMOUNT_COLORS: Partial<Record<string, string>> = {
  COMPLETED: 'text-commerce-earning',
  REJECTED: 'text-destructive',
  FAILED: 'text-destructive',
};

type WithdrawalRowProps = {
  withdrawal: Withdrawal;
  onPress: (withdrawal: Withdrawal) => void;
};

function WithdrawalRow({ withdrawal, onPress }: WithdrawalRowProps) {
  const { _ } = useLingui();
  const nameOf = useAccountName();
  const { status, withdrawNo, amount, accountSnapshot: account } = withdrawal;
  const createdAt = useDateTime(withdrawal.createdAt);
  const completedAt = useDateTime(withdrawal.completedAt);
  const name = nameOf(account);
  return (
    <Pressable
      className="gap-1 py-3 active:opacity-pressed"
      onPress={() => onPress(withdrawal)}
      role="button"
    >
      <View className="flex-row items-center gap-2">
        <WithdrawStatusBadge status={status} />
        <Typography className="flex-1 text-xs" color="muted" numberOfLines={1}>
          {withdrawNo}
        </Typography>
        <Money colorClassName={AMOUNT_COLORS[status] ?? 'text-foreground'} value={amount} />
      </View>
      <View className="flex-row items-center gap-2">
        <Typography className="flex-1 text-sm" numberOfLines={1}>
          {account.accountType === 'ALIPAY'
            ? name
            : _('2UOALe' /* {0} · {1} */, { 0: name, 1: account.bankCardNoMask ?? '' })}
        </Typography>
        <Icon as={CaretRightIcon} className="text-icon-secondary" size={14} />
      </View>
      <View className="flex-row flex-wrap justify-between gap-x-3">
        <Typography className="text-xs" color="muted">
          {createdAt}
        </Typography>
        {status === 'COMPLETED' && completedAt !== '' && (
          <Typography className="text-xs" color="muted">
            {_('07NmMs' /* Received {0} */, { 0: completedAt })}
          </Typography>
        )}
      </View>
    </Pressable>
  );
}
