import { useLingui } from '@lingui/react';
import { useState } from 'react';
import { View } from 'react-native';

import { Typography } from '@/components/ui/typography';

import { RECORD_TYPE_LABEL, WALLET_FIELD_LABEL } from '../labels';
import { fmtMoney, moneySign } from '../money';
import { Money } from '../money-view';
import { useBalanceRecords } from '../queries';
import type { BalanceRecord } from '../schema';
import { useDateTime } from '../wording';
import { filterOf, RecordList } from './record-list';

const FIELDS = ['WITHDRAWABLE', 'PENDING_SETTLEMENT', 'FROZEN', 'TOTAL_WITHDRAWN'];

/** The ledger: every change of every figure of the wallet. */
export function BalanceRecordsScreen() {
  const { _ } = useLingui();
  const [tab, setTab] = useState('ALL');
  return (
    <RecordList
      activeTab={tab}
      emptyDescription={_('EPBJen' /* Recorded automatically when earnings or withdrawals occur */)}
      emptyTitle={_('7BmduF' /* No changes yet */)}
      onTabChange={setTab}
      path="/earnings/records"
      query={useBalanceRecords({ walletField: filterOf(tab) })}
      renderRow={(record) => <RecordRow record={record} />}
      tabs={[
        { value: 'ALL', label: _('8w35T_' /* All */) },
        ...FIELDS.map((value) => ({ value, label: _(WALLET_FIELD_LABEL[value] ?? value) })),
      ]}
      title={_('JEc2Vi' /* Balance history */)}
    />
  );
}

function RecordRow({ record }: { record: BalanceRecord }) {
  const { _ } = useLingui();
  const { recordType, walletField, remark, changeAmount, balanceAfter } = record;
  const time = useDateTime(record.createdAt);
  return (
    <View className="flex-row items-center gap-3 py-3">
      <View className="flex-1 gap-0.5">
        <Typography className="text-sm" weight="bold">
          {_(RECORD_TYPE_LABEL[recordType] ?? recordType)}
        </Typography>
        <Typography className="text-xs" color="muted">
          {_(WALLET_FIELD_LABEL[walletField] ?? walletField)}
        </Typography>
        {!!remark && (
          <Typography className="text-xs" color="muted" numberOfLines={1}>
            {remark}
          </Typography>
        )}
        <Typography className="text-xs" color="muted">
          {time}
        </Typography>
      </View>
      <View className="items-end gap-0.5">
        <Money
          colorClassName={moneySign(changeAmount) > 0 ? 'text-commerce-earning' : 'text-foreground'}
          signed
          value={changeAmount}
        />
        <Typography className="text-xs" color="muted">
          {_('1utJB-' /* Balance ¥{0} */, { 0: fmtMoney(balanceAfter) })}
        </Typography>
      </View>
    </View>
  );
}
