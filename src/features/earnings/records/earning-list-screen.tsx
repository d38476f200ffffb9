import { useLingui } from '@lingui/react';
import { useState } from 'react';

import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { useEarningList } from '../queries';
import { EarningRow } from './earning-row';
import { filterOf, RecordList } from './record-list';

export function EarningListScreen() {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const [tab, setTab] = useState('ALL');
  return (
    <RecordList
      activeTab={tab}
      emptyDescription={_('Fmc8X1' /* You earn once a buyer has received their order */)}
      emptyTitle={_('K-ypO2' /* No earnings here yet */)}
      onTabChange={setTab}
      path="/earnings/list"
      query={useEarningList({ status: filterOf(tab) })}
      renderRow={(earning) => (
        <EarningRow
          earning={earning}
          onPress={({ id }) => navigation.push({ pathname: '/earnings/[id]', params: { id } })}
        />
      )}
      tabs={[
        { value: 'ALL', label: _('8w35T_' /* All */) },
        { value: 'PENDING_SETTLEMENT', label: _('wUUbmb' /* Pending */) },
        { value: 'SETTLED', label: _('kJ78rO' /* Credited */) },
        { value: 'REVERSED', label: _('4v4sXa' /* Refunded */) },
      ]}
      title={_('dgxbRl' /* Earnings history */)}
    />
  );
}
