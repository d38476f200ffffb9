import { useLingui } from '@lingui/react';
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import { Pressable, View } from 'react-native';

import { Icon } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';

import { fmtPercent } from '../money';
import { Money } from '../money-view';
import type { EarningRecord } from '../schema';
import { EarningStatusBadge } from '../status-badge';
import { useDateTime, useFormula } from '../wording';

type EarningRowProps = {
  earning: EarningRecord;
  onPress?: (earning: EarningRecord) => void;
  /** Without the time. */
  compact?: boolean;
};

export function EarningRow({ earning, onPress, compact = false }: EarningRowProps) {
  const { _ } = useLingui();
  const { status, orderId, commissionRate, commissionAmount } = earning;
  const { kind, label } = useFormula(earning.formulaVersion);
  const receivedAt = useDateTime(earning.receivedAt);
  const formula =
    kind === 'legacy'
      ? _('ZBNnOf' /* {0} of net profit */, { 0: fmtPercent(commissionRate) })
      : label;
  const content = (
    <>
      <View className="flex-1 gap-1">
        <View className="flex-row items-center gap-2">
          <EarningStatusBadge status={status} />
          <Typography className="shrink text-xs" color="muted">
            {formula}
          </Typography>
        </View>
        <Typography className="text-sm" numberOfLines={1}>
          {_('QBxOok' /* Order …{0} */, { 0: orderId.slice(-8) })}
        </Typography>
        {!compact && receivedAt !== '' && (
          <Typography className="text-xs" color="muted">
            {_('XXRqMA' /* Delivered {0} */, { 0: receivedAt })}
          </Typography>
        )}
      </View>
      <Money colorClassName="text-commerce-price" signed value={commissionAmount} />
    </>
  );
  if (!onPress) return <View className="flex-row items-center gap-3 py-3">{content}</View>;
  return (
    <Pressable
      className="flex-row items-center gap-2 py-3 active:opacity-pressed"
      onPress={() => onPress(earning)}
      role="button"
    >
      {content}
      <Icon as={CaretRightIcon} className="text-icon-secondary" size={14} />
    </Pressable>
  );
}
