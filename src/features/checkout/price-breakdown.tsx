import { useLingui } from '@lingui/react';
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import { useState } from 'react';
import { Pressable, View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { LabelValueRow } from '@/components/ui/label-value-row';
import { LiveRegion } from '@/components/ui/live-region';
import { PriceText } from '@/components/ui/price-text';
import { Separator } from '@/components/ui/separator';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';
import { formatYuan } from '@/lib/money';

import { CHECKOUT_CARD } from './checkout-sections';
import { CouponPickerSheet } from './coupon-picker-sheet';
import type { CheckoutDiscount, CheckoutPreview } from './schema';

type PriceBreakdownProps = {
  /** Absent while the price is on its way. */
  preview: CheckoutPreview | undefined;
  couponCodeDraft: string;
  onCouponChange: (text: string) => void;
  onApplyCode: () => void;
  onAdjustItems?: () => void;
};

/** What the server asks for, and why. Nothing here is worked out on the phone. */
export function PriceBreakdown({ preview, onAdjustItems, ...coupon }: PriceBreakdownProps) {
  const [isCouponOpen, setIsCouponOpen] = useState(false);
  // Waiting for the next price, the place keeps the height that it had with the last one.
  const [height, setHeight] = useState(192);
  return (
    <>
      {preview ? (
        <View
          className="gap-row-gap"
          onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
        >
          {preview.warnings.map((warning, index) => (
            <WarningBox key={index} onAdjustItems={onAdjustItems} {...warning} />
          ))}
          <PriceCard onCouponPress={() => setIsCouponOpen(true)} preview={preview} />
        </View>
      ) : (
        <PriceSpinner height={height} />
      )}
      {/* It stays while the price is loaded anew, because the buyer may be typing in it. */}
      <CouponPickerSheet
        onClose={() => setIsCouponOpen(false)}
        visible={isCouponOpen}
        {...coupon}
      />
    </>
  );
}

const PriceSpinner = ({ height }: { height: number }) => (
  <View className={`${CHECKOUT_CARD} items-center justify-center`} style={{ height }}>
    <Spinner size="sm" />
  </View>
);

type WarningBoxProps = CheckoutPreview['warnings'][number] & { onAdjustItems?: () => void };

function WarningBox({ code, message, onAdjustItems }: WarningBoxProps) {
  const { _ } = useLingui();
  const isMinimum = code === 'CREATOR_WHOLESALE_MIN_QTY';
  const isDelisted = code === 'PRODUCT_DELISTED';
  return (
    <LiveRegion
      className={cn(
        'gap-1 rounded-card-compact bg-muted-surface px-panel-inset py-3',
        isMinimum && 'bg-brand-soft',
        isDelisted && 'bg-danger-soft',
      )}
      role="alert"
    >
      <Typography className={cn('text-sm text-foreground', isDelisted && 'text-on-danger-soft')}>
        {message}
      </Typography>
      {isMinimum && onAdjustItems && (
        <Pressable
          className="self-start active:opacity-pressed"
          hitSlop={14}
          onPress={onAdjustItems}
          role="button"
        >
          <Typography className="text-sm text-content-brand" weight="semibold">
            {_('rknHlk' /* Adjust items */)}
          </Typography>
        </Pressable>
      )}
    </LiveRegion>
  );
}

type PriceCardProps = { preview: CheckoutPreview; onCouponPress: () => void };

function PriceCard({ preview, onCouponPress }: PriceCardProps) {
  const { _ } = useLingui();
  const { subtotal, discounts, shipping, total, warnings } = preview;
  const couponWarning = warnings.find(({ code }) => code.startsWith('COUPON_'));
  const shippingText =
    shipping.amount > 0
      ? formatYuan(shipping.amount)
      : shipping.freeReason || _('hcA9eF' /* Free */);
  return (
    <View className={`${CHECKOUT_CARD} gap-3`} testID="price-breakdown">
      <PriceRow label={_('ya1cUK' /* Subtotal */)} value={formatYuan(subtotal)} />
      {discounts.map((discount, index) => (
        <DiscountRow discount={discount} key={index} />
      ))}
      <CouponRow coupon={preview.appliedCoupon} onPress={onCouponPress} />
      {couponWarning && (
        <Typography className="text-xs text-on-danger-soft">{couponWarning.message}</Typography>
      )}
      <PriceRow label={_('jJy51I' /* Shipping */)} value={shippingText} />
      <Separator />
      <View className="flex-row items-baseline justify-between gap-4">
        <Typography weight="semibold">{_('WHJ6CM' /* To pay */)}</Typography>
        <PriceText amount={total} className="text-primary" size="lg" smallDecimals />
      </View>
    </View>
  );
}

const PriceRow = ({ label, value }: { label: string; value: string }) => (
  <LabelValueRow label={label}>{value}</LabelValueRow>
);

const DiscountRow = ({ discount: { label, amount } }: { discount: CheckoutDiscount }) => (
  <View className="flex-row items-baseline justify-between gap-4">
    <Typography className="shrink" color="muted" numberOfLines={1} type="body-sm">
      {label}
    </Typography>
    <Typography className="text-primary" type="body-sm">
      -{formatYuan(amount)}
    </Typography>
  </View>
);

type CouponRowProps = { coupon: CheckoutPreview['appliedCoupon']; onPress: () => void };

function CouponRow({ coupon, onPress }: CouponRowProps) {
  const { _ } = useLingui();
  const sourceText = () => {
    if (coupon?.source === 'auto') return _('kvfrrt' /* auto */);
    if (coupon?.source === 'user_coupon') return _('ZzQHwc' /* your coupon */);
    return _('HbdEIe' /* promo code */);
  };
  return (
    <Pressable
      className="flex-row items-center gap-4 active:opacity-pressed"
      hitSlop={12}
      onPress={onPress}
      role="button"
    >
      <Typography className="flex-1" color="muted" numberOfLines={1} type="body-sm">
        {coupon
          ? _('YQAr_g' /* {text} ({aside}) */, {
              text: coupon.name,
              aside: sourceText(),
            })
          : _('7J14Nc' /* Coupon */)}
      </Typography>
      <View className="flex-row items-center gap-1">
        <Typography type="body-sm">{_('k1tiMP' /* Promo code */)}</Typography>
        <Icon as={CaretRightIcon} className="text-icon-secondary" size={14} />
      </View>
    </Pressable>
  );
}
