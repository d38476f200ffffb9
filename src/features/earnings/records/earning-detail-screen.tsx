import { useLingui } from '@lingui/react';
import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { cn } from '@/components/ui/class-names';
import { Panel } from '@/components/ui/panel';
import { Separator } from '@/components/ui/separator';
import { Typography } from '@/components/ui/typography';
import { returnPath } from '@/navigation/return-path';
import { useRouteParams } from '@/navigation/route-params';

import { FactRow } from '../fact-row';
import { MoneyError, moneyView } from '../load-state';
import { fmtPercent } from '../money';
import { CardSkeleton, CardTitle, MoneyPage } from '../money-page';
import { Money } from '../money-view';
import { useEarningDetail } from '../queries';
import type { EarningRecord } from '../schema';
import { EarningStatusBadge } from '../status-badge';
import { useDateTime, useFormula } from '../wording';

export function EarningDetailScreen() {
  const { _ } = useLingui();
  const { id = '' } = useRouteParams();
  const query = useEarningDetail(id);
  const view = moneyView(query);
  return (
    <MoneyPage title={_('tHXacC' /* Earning details */)}>
      {view === 'loading' && <CardSkeleton />}
      {view === 'failed' && (
        <MoneyError onRetry={query.refetch} path={returnPath('/earnings', id)} query={query} />
      )}
      {view === 'ready' && query.data && <Earning earning={query.data} />}
    </MoneyPage>
  );
}

function Earning({ earning }: { earning: EarningRecord }) {
  const { bottom } = useSafeAreaInsets();
  return (
    <ScrollView
      bounces={false}
      contentContainerClassName="gap-3 px-page-gutter pt-3"
      contentContainerStyle={{ paddingBottom: bottom + 32 }}
      overScrollMode="never"
      showsVerticalScrollIndicator={false}
    >
      <SummaryCard earning={earning} />
      <CalculationCard earning={earning} />
      <TimeCard earning={earning} />
      <OrderCard earning={earning} />
    </ScrollView>
  );
}

type CardProps = { earning: EarningRecord };

function SummaryCard({ earning }: CardProps) {
  const { _ } = useLingui();
  const { status, formulaVersion, commissionAmount, commissionRate } = earning;
  const { kind, label } = useFormula(formulaVersion);
  return (
    <Panel className="gap-2">
      <Typography className="text-xs" color="muted">
        {_('rmyese' /* You earned */)}
      </Typography>
      <Money colorClassName="text-commerce-earning" size="xl" value={commissionAmount} withComma />
      <View className="flex-row flex-wrap items-center gap-2">
        <EarningStatusBadge status={status} />
        <Typography className="text-xs" color="muted">
          {label}
        </Typography>
        {kind === 'legacy' && (
          <Typography className="text-xs" color="muted">
            {_('t1McAJ' /* Your share {0} */, { 0: fmtPercent(commissionRate) })}
          </Typography>
        )}
      </View>
    </Panel>
  );
}

function CalculationCard({ earning }: CardProps) {
  const { _ } = useLingui();
  const { kind } = useFormula(earning.formulaVersion);
  const { grossAmount, wholesaleAmount, costAmount, thirdPartyFee, netProfit } = earning;
  const { commissionAmount, commissionRate } = earning;
  return (
    <Panel className="gap-3">
      <CardTitle>{_('FqcZbQ' /* How it's calculated */)}</CardTitle>
      {kind !== 'unknown' && <Calc label={_('7Iaiog' /* Sale amount */)} value={grossAmount} />}
      {kind === 'sale-minus-wholesale' && (
        <>
          <Calc label={_('GL63AW' /* Wholesale amount */)} value={wholesaleAmount} />
          <Separator />
        </>
      )}
      {kind === 'legacy' && (
        <>
          <Calc label={_('WhfNp0' /* Cost */)} negative value={costAmount} />
          <Calc label={_('FxzF0v' /* Channel fee */)} negative value={thirdPartyFee} />
          <Separator />
          <Calc bold label={_('y3FCOy' /* Net profit */)} value={netProfit} />
          <Separator />
        </>
      )}
      <Calc
        bold
        highlight
        label={
          kind === 'legacy'
            ? _('SNogNs' /* Creator's share {0} */, { 0: fmtPercent(commissionRate) })
            : _('C-B_Q5' /* Creator earnings */)
        }
        value={commissionAmount}
      />
    </Panel>
  );
}

type CalcProps = {
  label: string;
  value: string | null | undefined;
  /** Taken off. The minus belongs to the line, whatever the sign of the amount. */
  negative?: boolean;
  highlight?: boolean;
  bold?: boolean;
};

function Calc({ label, value, negative = false, highlight = false, bold = false }: CalcProps) {
  const deduction = negative ? 'text-destructive' : 'text-foreground';
  const color = highlight ? 'text-commerce-earning' : deduction;
  return (
    <View className="flex-row items-baseline justify-between gap-3">
      <Typography
        className={cn('shrink', bold ? 'text-sm' : 'text-xs text-muted-foreground')}
        weight={bold ? 'bold' : 'normal'}
      >
        {label}
      </Typography>
      <View className="flex-row items-baseline">
        {negative && <Typography className={cn('text-xs', color)}>-</Typography>}
        {value == null ? (
          <Typography className="text-sm" color="muted">
            —
          </Typography>
        ) : (
          <Money colorClassName={color} size={highlight || bold ? 'md' : 'sm'} value={value} />
        )}
      </View>
    </View>
  );
}

function TimeCard({ earning }: CardProps) {
  const { _ } = useLingui();
  const receivedAt = useDateTime(earning.receivedAt);
  const expectSettleAt = useDateTime(earning.expectSettleAt);
  const settledAt = useDateTime(earning.settledAt);
  const createdAt = useDateTime(earning.createdAt);
  return (
    <Panel className="gap-3">
      <CardTitle>{_('AyouLD' /* Time */)}</CardTitle>
      <FactRow label={_('sLJdri' /* Delivered */)} value={receivedAt} />
      <FactRow label={_('y_Q_-Q' /* Expected to settle */)} value={expectSettleAt} />
      {settledAt !== '' && <FactRow label={_('KlFAYZ' /* Settled */)} value={settledAt} />}
      <FactRow label={_('i9SLU7' /* Created */)} value={createdAt} />
    </Panel>
  );
}

function OrderCard({ earning: { orderId, betaProductId, creator } }: CardProps) {
  const { _ } = useLingui();
  const orderLabel = _('ScF14J' /* Order number */);
  return (
    <Panel className="gap-3">
      <CardTitle>{_('uRBFmw' /* Order information */)}</CardTitle>
      <FactRow copyName={orderLabel} label={orderLabel} value={orderId} />
      <FactRow label={_('qYm55d' /* Product */)} value={betaProductId ?? ''} />
      {creator && (
        <FactRow
          label={_('QLwrHF' /* Creator */)}
          value={creator.displayUsername || creator.username || '—'}
        />
      )}
    </Panel>
  );
}
