import { useLingui } from '@lingui/react';
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import { LightningIcon } from 'phosphor-react-native/src/icons/Lightning';
import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { Pressable, View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { useSnappedTypographyAccessibilityProps } from '@/components/ui/font-scale';
import { Icon } from '@/components/ui/icon';
import { PriceText } from '@/components/ui/price-text';
import { Typography } from '@/components/ui/typography';
import { formatProductCardPrice } from '@/lib/money';

import type { FlashSalePresentation } from '../pricing';
import { formatCountdown } from './format-countdown';

export const FLASH_SALE_QUOTA_TOTAL = 3;

type ActiveSale = Extract<FlashSalePresentation, { kind: 'active' }>;

type FlashSaleBannerProps = {
  state: FlashSalePresentation;
  /** Runs once for each round whose end has passed: its offers have to be read again. */
  onExpired: () => void;
  onOpenActivity?: () => void;
};

/** How the flash sale of a product stands, with a clock while it runs. */
export function FlashSaleBanner({ state, onExpired, onOpenActivity }: FlashSaleBannerProps) {
  const { _ } = useLingui();
  const [ended, setEnded] = useState<ActiveSale | null>(null);
  // Once the phone's clock was changed, a sale that seemed to be over may still run.
  const isRunning =
    state.kind === 'active' &&
    (state.expiresAt !== ended?.expiresAt || state.clockOffsetMs !== ended.clockOffsetMs);
  const isOver = state.kind === 'expired' || (state.kind === 'active' && !isRunning);
  const round = isOver ? state.expiresAt : null;

  const reportedRound = useRef<string | null>(null);
  const report = useEffectEvent(() => onExpired());
  useEffect(() => {
    if (isRunning) reportedRound.current = null;
    if (!round || reportedRound.current === round) return;
    reportedRound.current = round;
    report();
  }, [isRunning, round]);

  if (isOver) {
    const text = _('CJZIyD' /* This round of flash sales has ended … */);
    return (
      <Notice label={text}>
        <Typography className="text-sm text-muted-foreground" weight="medium">
          {text}
        </Typography>
      </Notice>
    );
  }
  switch (state.kind) {
    case 'active':
      return (
        <RunningSale onEnd={() => setEnded(state)} onOpenActivity={onOpenActivity} sale={state} />
      );
    case 'eligibility-hint':
      return (
        <Notice
          className="border-primary/20 bg-primary/5"
          label={_('8t-fvE' /* Limited time flash sale qualifications, … */)}
        >
          <Typography className="text-sm text-primary" weight="bold">
            {_('K10Cb_' /* Flash sale price depends on eligibility */)}
          </Typography>
          <Typography className="text-xs text-muted-foreground">
            {_('uwLlX6' /* The final discount and number of items are … */)}
          </Typography>
        </Notice>
      );
    case 'quota-exhausted':
      return (
        <Notice label={_('t5ZAsN' /* The flash sale has sold out. You can still … */)}>
          <Typography className="text-sm" weight="semibold">
            {_('dOBymw' /* The flash sale has sold out */)}
          </Typography>
          <Typography className="text-xs text-muted-foreground">
            {_('7gtMUA' /* You can still purchase the item at its current price */)}
          </Typography>
        </Notice>
      );
    default:
      return null;
  }
}

type NoticeProps = { label: string; className?: string; children: ReactNode };

const Notice = ({ label, className, children }: NoticeProps) => (
  <View
    accessibilityLabel={label}
    accessible
    className={cn(
      'mt-3 gap-1 rounded-card-compact border border-border bg-muted-surface/50 px-3 py-2.5',
      className,
    )}
  >
    {children}
  </View>
);

type RunningSaleProps = { sale: ActiveSale; onEnd: () => void; onOpenActivity?: () => void };

function RunningSale({ sale, onEnd, onOpenActivity }: RunningSaleProps) {
  const { _ } = useLingui();
  const fixedSize = useSnappedTypographyAccessibilityProps('chrome');
  const remaining = formatCountdown(useSaleSeconds(sale, onEnd));
  const { flashQuantity, regularQuantity, ownerQuotaRemaining } = sale;
  const flashPrice = formatProductCardPrice(sale.flashUnitPrice);
  const originalPrice = formatProductCardPrice(sale.originalUnitPrice);
  const allocationText =
    regularQuantity > 0
      ? _('N78lKZ' /* {0} at the flash price and {1} at the regular price */, {
          0: flashQuantity,
          1: regularQuantity,
        })
      : _('WZ7Sy3' /* {0} at the flash price */, { 0: flashQuantity });
  const accessibilityLabel = _('UiaMlo' /* Flash sale: ¥{flashPrice} instead of … */, {
    0: ownerQuotaRemaining,
    flashPrice,
    originalPrice,
    allocationText,
    FLASH_SALE_QUOTA_TOTAL,
    remaining,
  });
  const filled = Math.min(100, Math.max(0, (ownerQuotaRemaining / FLASH_SALE_QUOTA_TOTAL) * 100));

  const content = (
    <>
      <View className="shrink-0 flex-row items-baseline gap-1.5">
        <PriceText
          amount={flashPrice}
          className="font-extrabold tracking-tight"
          size="xl"
          {...fixedSize}
        />
        <Typography className="text-[11px] line-through" color="muted" {...fixedSize}>
          ¥{originalPrice}
        </Typography>
      </View>
      <View className="min-h-12 min-w-52 flex-1 justify-center gap-1 rounded-card-compact border border-stroke-selected-brand bg-surface-selected-brand px-2 py-1.5">
        <View className="flex-row flex-wrap items-center gap-x-2 gap-y-0.5">
          <View className="flex-row items-center gap-0.5">
            <Icon as={LightningIcon} className="text-content-brand" size={14} weight="fill" />
            <Typography className="text-xs text-content-brand" weight="bold" {...fixedSize}>
              {_('tNuYqc' /* Flash sale */)}
            </Typography>
          </View>
          <View className="flex-row items-center gap-1">
            <Typography className="text-xs text-muted-foreground" {...fixedSize}>
              {_('UqLr1L' /* Ends in */)}
            </Typography>
            <Typography className="text-xs tabular-nums" numberOfLines={1} {...fixedSize}>
              {remaining}
            </Typography>
          </View>
        </View>
        <View className="flex-row items-center gap-1">
          <Typography className="text-xs text-muted-foreground" {...fixedSize}>
            {_('L40Wpp' /* Remaining */)}
          </Typography>
          <Typography className="text-xs text-content-brand" weight="bold" {...fixedSize}>
            {ownerQuotaRemaining}/{FLASH_SALE_QUOTA_TOTAL}
          </Typography>
          <View className="ml-0.5 h-1 w-7 overflow-hidden rounded-full bg-control-brand/15">
            <View className="h-full bg-control-brand" style={{ width: `${filled}%` }} />
          </View>
          {onOpenActivity && (
            <Icon as={CaretRightIcon} className="ml-auto text-icon-secondary" size={16} />
          )}
        </View>
      </View>
    </>
  );
  const row = 'min-h-12 flex-row flex-wrap items-center gap-2';
  if (!onOpenActivity) {
    return (
      <View accessibilityLabel={accessibilityLabel} accessible className={row}>
        {content}
      </View>
    );
  }
  return (
    <Pressable
      accessibilityHint={_('X8j5Fj' /* Take a look */)}
      accessibilityLabel={accessibilityLabel}
      className={cn(row, 'active:opacity-pressed')}
      onPress={onOpenActivity}
      role="link"
      testID="flash-sale-activity"
    >
      {content}
    </Pressable>
  );
}

/**
 * Whole seconds until the sale ends by the server's clock. The end is never told too early: the
 * offers are read again then, and the server would still name this sale.
 */
function useSaleSeconds({ endsAtMs, clockOffsetMs }: ActiveSale, onEnd: () => void): number {
  const [now, setNow] = useState(Date.now);
  const left = endsAtMs - (now + clockOffsetMs);
  const isOver = left <= 0;
  const reportEnd = useEffectEvent(onEnd);
  useEffect(() => {
    if (isOver) {
      reportEnd();
      return;
    }
    const timer = setInterval(() => setNow(Date.now()), 1000);
    return () => clearInterval(timer);
  }, [isOver]);
  return Math.max(0, Math.ceil(left / 1000));
}
