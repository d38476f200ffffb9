/*
 * Flattens a request's refunds and timeline into one array of rows, and draws them. progressRows
 * gives a row its place among rows of its own kind, and the list's owner passes that place on to
 * RefundRow or EventRow. Both hand it to CardPart, which picks borders and corners from it. Server
 * codes become texts through the label functions, so a code newer than the app still gets a
 * neutral text.
 */
import { useLingui } from '@lingui/react';
import type { ReactNode } from 'react';
import { View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { LabelValueRow } from '@/components/ui/label-value-row';
import { Typography } from '@/components/ui/typography';
import { paymentMethodName } from '@/features/payment/payment-methods';

import { eventLabel, formatMoney, refundLabel, statusDescription, useDateText } from '../labels';
import type { AfterSaleDetail } from '../schema';

type Refund = AfterSaleDetail['refunds'][number];
type Event = AfterSaleDetail['timeline'][number];
/**
 * First and last count within one kind, not within the whole list. With two refunds and three
 * events, rows 0 and 2 are first, and rows 1 and 4 are last.
 */
type Place = { id: string; isFirst: boolean; isLast: boolean };
export type ProgressRow = Place &
  ({ kind: 'refund'; refund: Refund } | { kind: 'event'; event: Event });

/**
 * The kind goes in front of the id because a refund and an event may share one: id 7 gives
 * "refund:7" and "event:7". A lone entry has index 0 and length 1, so it is both first and last.
 */
const placeOf = (kind: string, { id }: { id: string }, index: number, all: unknown[]): Place => ({
  id: `${kind}:${id}`,
  isFirst: index === 0,
  isLast: index === all.length - 1,
});

/** The refunds, and below them all that has happened. */
export const progressRows = ({ refunds, timeline }: AfterSaleDetail): ProgressRow[] => [
  ...refunds.map((refund, index) => ({
    kind: 'refund' as const,
    refund,
    ...placeOf('refund', refund, index, refunds),
  })),
  ...timeline.map((event, index) => ({
    kind: 'event' as const,
    event,
    ...placeOf('event', event, index, timeline),
  })),
];

/** The rows of one kind look like one card, though the list renders each by itself. */
const CardPart = ({ isFirst, isLast, children }: Place & { children: ReactNode }) => (
  <View
    className={cn(
      'border-x border-border bg-card px-panel-inset',
      // Overlaps the row above, because the list can leave a hairline gap between two rows.
      isFirst ? 'rounded-t-card border-t' : '-mt-px pt-px',
      isLast && 'mb-3 rounded-b-card border-b',
    )}
  >
    {children}
  </View>
);

/**
 * The status here is that of the whole request, while the refund carries its own, with other codes
 * such as SUCCESS.
 */
type RefundRowProps = Place & { refund: Refund; status: string };

export function RefundRow({ refund, status, ...place }: RefundRowProps) {
  const { _ } = useLingui();
  const dateText = useDateText();
  const amount = formatMoney(refund.amount, refund.currency);
  const { message, submittedAt, confirmedAt } = refund;
  // Compared with the message as finished text, so the two match only when the server's wording is
  // the same as the translation in the current language.
  const returned = _(statusDescription('REFUNDED'));
  // The request itself follows a little later.
  const isAhead = refund.status === 'SUCCESS' && status !== 'REFUNDED' && message !== returned;
  // Take a refund at SUCCESS in a request still at REFUNDING: the row adds the text for returned
  // money. If the message already says just that, it is shown as the message and not added again.
  // Once the request is REFUNDED, a message equal to its description is left out and nothing is
  // added.
  return (
    <CardPart {...place}>
      <View className={cn('gap-1.5 py-3', !place.isFirst && 'border-t border-border')}>
        <View className="flex-row flex-wrap items-baseline justify-between gap-x-3">
          <Typography weight="semibold">{_(refundLabel(refund.status))}</Typography>
          <Typography
            accessibilityLabel={_('xUcM4R' /* Refund amount {amount} */, { amount })}
            className="tabular-nums"
            weight="semibold"
          >
            {amount}
          </Typography>
        </View>
        <LabelValueRow label={_('8tp6KA' /* Refund method */)} selectable>
          {_(paymentMethodName(refund.method) ?? 'BBdlkZ' /* Original payment method */)}
        </LabelValueRow>
        {submittedAt && (
          <LabelValueRow label={_('uP-nWT' /* Refund started */)} selectable>
            {dateText(submittedAt)}
          </LabelValueRow>
        )}
        {confirmedAt && (
          <LabelValueRow label={_('_BiE0A' /* Refund confirmed */)} selectable>
            {dateText(confirmedAt)}
          </LabelValueRow>
        )}
        {message && message !== _(statusDescription(status)) ? (
          <Typography color="muted" type="body-sm">
            {message}
          </Typography>
        ) : null}
        {isAhead && (
          <Typography color="muted" type="body-xs">
            {returned}
          </Typography>
        )}
      </View>
    </CardPart>
  );
}

/**
 * Draws the timeline's line piece by piece, one piece in each row. The dot starts at 5 and is 2
 * high, so its middle is at 6: the first row's line begins there, the last row's ends there, and
 * those between run from top to bottom. A single event has no line. The last event's dot takes the
 * brand colour.
 */
export function EventRow({ event, ...place }: Place & { event: Event }) {
  const { _ } = useLingui();
  const dateText = useDateText();
  const { isFirst, isLast } = place;
  return (
    <CardPart {...place}>
      <View className="flex-row gap-3">
        <View className="w-2 items-center">
          <View
            className={cn(
              'absolute w-px bg-border',
              isFirst ? 'top-6' : 'top-0',
              isLast ? 'h-6' : 'bottom-0',
              isFirst && isLast && 'hidden',
            )}
          />
          <View
            className={cn(
              'absolute top-5 size-2 rounded-full',
              isLast ? 'bg-control-brand' : 'bg-border',
            )}
          />
        </View>
        <View className="flex-1 gap-0.5 py-3">
          <View className="flex-row flex-wrap items-baseline justify-between gap-x-3">
            <Typography weight="semibold">{_(eventLabel(event.type))}</Typography>
            <Typography className="tabular-nums" color="muted" type="body-xs">
              {dateText(event.at)}
            </Typography>
          </View>
          {event.note ? (
            <Typography color="muted" selectable type="body-sm">
              {event.note}
            </Typography>
          ) : null}
        </View>
      </View>
    </CardPart>
  );
}
