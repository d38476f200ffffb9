import { useLingui } from '@lingui/react';

import { returnPath } from '@/navigation/return-path';
import { useRouteParams } from '@/navigation/route-params';

import {
  AfterSalesAccess,
  AfterSalesPage,
  ErrorState,
  LoadingState,
  OrderHistoryAction,
} from '../page-kit';
import { useActiveScreen, useAfterSaleOptions } from '../queries';
import { ApplicationForm } from './application-form';
import { useJournal } from './use-journal';

export function AfterSaleApplicationScreen() {
  const { orderId = '' } = useRouteParams();
  const redirect = returnPath('/after-sales/apply', orderId);
  return (
    <AfterSalesAccess redirect={redirect}>
      {(userId) => (
        // A link to another order can find this screen open.
        <ApplicationLoader key={orderId} orderId={orderId} redirect={redirect} userId={userId} />
      )}
    </AfterSalesAccess>
  );
}

type ApplicationLoaderProps = { userId: string; orderId: string; redirect: string };

function ApplicationLoader({ userId, orderId, redirect }: ApplicationLoaderProps) {
  const { _ } = useLingui();
  const options = useAfterSaleOptions(userId, orderId, useActiveScreen());
  const journal = useJournal(userId, orderId);
  return (
    <AfterSalesPage
      action={<OrderHistoryAction orderId={orderId} />}
      title={_('TkwGQM' /* Refund this order */)}
    >
      {journal.error ? (
        <ErrorState error={journal.error} redirect={redirect} retry={journal.retry} />
      ) : journal.isRead ? (
        <ApplicationForm
          options={options.data}
          optionsError={options.error}
          optionsRefreshing={options.isFetching}
          orderId={orderId}
          pending={journal.pending}
          redirect={redirect}
          refreshJournal={journal.refresh}
          refreshOptions={() => options.refetch({ cancelRefetch: false })}
          userId={userId}
        />
      ) : (
        <LoadingState />
      )}
    </AfterSalesPage>
  );
}
