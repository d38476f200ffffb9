/*
 * Shows one after-sales request: its status, what was applied for and the progress so far, with a
 * button for customer support below. The id comes from the route, and AfterSalesAccess supplies
 * the user id before anything is queried. DetailContent then picks between content, error and
 * loading, and builds the header that Progress puts on top of its list. The same refetch serves
 * the retry buttons and pulling down to refresh.
 */
import { useLingui } from '@lingui/react';
import { StyleSheet, View } from 'react-native';

import { BottomBar } from '@/components/ui/bottom-bar';
import { Button, ButtonLabel } from '@/components/ui/button';
import { CustomerServiceIcon } from '@/components/ui/customer-service-icon';
import { Icon } from '@/components/ui/icon';
import { FlashList } from '@/components/ui/list';
import { AsyncRefreshControl } from '@/components/ui/refresh-control';
import { SPACING_TOKENS } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';
import { openCustomerService } from '@/features/customer-service/customer-service';
import { returnPath } from '@/navigation/return-path';
import { useRouteParams } from '@/navigation/route-params';

import { statusDescription, statusLabel } from '../labels';
import { AfterSalesAccess, AfterSalesPage, ErrorState, LoadingState, Section } from '../page-kit';
import { useActiveScreen, useAfterSaleDetail } from '../queries';
import type { AfterSaleDetail } from '../schema';
import { ApplicationInformation } from './application-information';
import { EventRow, type ProgressRow, progressRows, RefundRow } from './progress-rows';

/**
 * The return path is built from the same id, so the access check and the error states can lead
 * back to this very request.
 */
export function AfterSaleDetailScreen() {
  // Without an id in the route this is an empty string, so the code below can count on a string.
  const { id = '' } = useRouteParams();
  const redirect = returnPath('/after-sales', id);
  return (
    <AfterSalesAccess redirect={redirect}>
      {(userId) => <DetailContent id={id} redirect={redirect} userId={userId} />}
    </AfterSalesAccess>
  );
}

type DetailContentProps = { userId: string; id: string; redirect: string };

/**
 * Data wins over an error. When a refetch fails after an earlier success, the old content stays
 * and a compact error appears at its top; the full error state is left for the case where nothing
 * has been loaded, and the loading state for having neither.
 */
function DetailContent({ userId, id, redirect }: DetailContentProps) {
  const { _ } = useLingui();
  const { data, error, refetch } = useAfterSaleDetail(userId, id, useActiveScreen());
  return (
    <AfterSalesPage title={_('APh09x' /* Request details */)}>
      {data ? (
        <Progress
          detail={data}
          header={
            <View className="gap-row-gap pb-2">
              {error ? (
                <ErrorState compact error={error} redirect={redirect} retry={refetch} />
              ) : null}
              <Section title={_(statusLabel(data.status))}>
                <Typography color="muted" type="body-sm">
                  {_(statusDescription(data.status))}
                </Typography>
              </Section>
              <ApplicationInformation detail={data} userId={userId} />
              <Typography className="px-1 pt-1" color="muted" type="body-sm" weight="semibold">
                {_('V7uTr_' /* Progress */)}
              </Typography>
            </View>
          }
          refresh={refetch}
        />
      ) : error ? (
        <ErrorState error={error} redirect={redirect} retry={refetch} />
      ) : (
        <LoadingState />
      )}
    </AfterSalesPage>
  );
}

type ProgressProps = {
  detail: AfterSaleDetail;
  /**
   * An element: the list would take a new function for a new component, and mount it again with
   * each answer.
   */
  header: React.ReactElement;
  refresh: () => Promise<unknown>;
};

/**
 * The list is drawn even with no rows, because the header carries the status and the application.
 * In that case the footer says that there is no news yet.
 */
function Progress({ detail, header, refresh }: ProgressProps) {
  const { _ } = useLingui();
  // The status is handed to the rows by renderItem and isn't part of their data. It therefore goes
  // into extraData as well, or rows already drawn could keep the old status when only that has
  // changed.
  const { status, orderId } = detail;
  // Refunds and events come mixed in one array. Their kind serves as the item type, so the list
  // recycles a view only for a row of the same kind, and their id serves as the key, so it must be
  // unique across both kinds.
  const rows = progressRows(detail);
  return (
    <>
      <FlashList
        ListFooterComponent={
          rows.length === 0 ? (
            <Typography className="px-1" color="muted" type="body-sm">
              {_('00mIrV' /* No updates yet. Please refresh later. */)}
            </Typography>
          ) : null
        }
        ListHeaderComponent={header}
        contentContainerStyle={styles.content}
        data={rows}
        extraData={status}
        getItemType={({ kind }) => kind}
        keyExtractor={({ id }) => id}
        refreshControl={<AsyncRefreshControl onRefresh={refresh} />}
        renderItem={({ item }) => <Row row={item} status={status} />}
        testID="after-sale-detail-list"
      />
      <BottomBar>
        <Button
          className="flex-1"
          onPress={() => openCustomerService({ source: 'order', orderId })}
          variant="secondary"
        >
          <Icon as={CustomerServiceIcon} />
          <ButtonLabel>{_('aGeRLL' /* Contact support */)}</ButtonLabel>
        </Button>
      </BottomBar>
    </>
  );
}

/**
 * Only a refund row gets the status of the whole request; an event row is drawn from its own data
 * alone.
 */
const Row = ({ row, status }: { row: ProgressRow; status: string }) =>
  row.kind === 'refund' ? <RefundRow {...row} status={status} /> : <EventRow {...row} />;

const styles = StyleSheet.create({
  content: {
    paddingHorizontal: SPACING_TOKENS.pageGutter,
    paddingVertical: SPACING_TOKENS.rowGap,
  },
});
