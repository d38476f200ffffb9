import { Trans, useLingui } from '@lingui/react';
import { ArrowRightIcon } from 'phosphor-react-native/src/icons/ArrowRight';
import { View } from 'react-native';

import { Button, ButtonLabel } from '@/components/ui/button';
import {
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogTitle,
} from '@/components/ui/dialog';
import { Gradient } from '@/components/ui/gradient';
import { Icon } from '@/components/ui/icon';
import { Typography } from '@/components/ui/typography';
import { DAY, formatDate } from '@/lib/dates';
import { i18n } from '@/lib/i18n/i18n';

import type { Coupon } from './schema';

/** Dark enough for small white type. */
const TICKET_COLORS = ['#D9480F', '#AD3A08'] as const;

type CouponClaimedDialogProps = {
  visible: boolean;
  coupon: Coupon | null;
  partnerName?: string | null;
  onUse: () => void;
  onClose: () => void;
};

export function CouponClaimedDialog({
  visible,
  coupon,
  partnerName,
  onUse,
  onClose,
}: CouponClaimedDialogProps) {
  const { _ } = useLingui();
  if (!coupon) return null;
  const title = _('jTlrxI' /* You've got a coupon */);
  return (
    <Dialog onOpenChange={(isOpen) => !isOpen && onClose()} open={visible}>
      <DialogContent
        accessibilityLabel={title}
        className="max-w-dialog"
        closeOnOverlayPress={false}
        hideClose
      >
        <DialogTitle className="pr-0 text-center text-xl font-extrabold">{title}</DialogTitle>
        <DialogDescription className="text-center">
          {partnerName
            ? _('yfvRsO' /* A coupon from {partnerName} … */, { partnerName })
            : _('1HGnGK' /* Your exclusive coupon … */)}
        </DialogDescription>
        <CouponTicket {...coupon} />
        <DialogFooter className="flex-col gap-1">
          <Button className="w-full" onPress={onUse} variant="brand">
            <ButtonLabel>{_('_WjLOA' /* Use it now */)}</ButtonLabel>
            <Icon as={ArrowRightIcon} size={18} weight="bold" />
          </Button>
          <Button className="w-full" onPress={onClose} variant="ghost">
            {_('Q1Mc27' /* Later */)}
          </Button>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  );
}

const LARGE = <Typography className="text-3xl text-white" weight="bold" />;
const SMALL = <Typography className="text-base text-white" weight="bold" />;

function CouponTicket({
  name,
  discountType,
  discountValue,
  minOrderAmount,
  maxDiscountAmount,
  validUntil,
}: Coupon) {
  const { _ } = useLingui();
  const isFixed = discountType === 'FIXED_AMOUNT';
  const percentOffText = i18n.number(discountValue, { style: 'percent', maximumFractionDigits: 1 });
  return (
    <View accessible className="flex-row overflow-hidden rounded-card-compact">
      <Gradient
        className="w-2/5 items-center justify-center gap-1 px-2 py-4"
        colors={TICKET_COLORS}
        end={{ x: 1, y: 1 }}
        start={{ x: 0, y: 0 }}
      >
        <Typography align="center" className="text-white">
          {isFixed ? (
            <>
              <Typography className="text-base text-white">¥</Typography>
              <Typography className="text-3xl text-white" weight="bold">
                {discountValue}
              </Typography>
            </>
          ) : (
            <Trans
              id="v4L47s" /* <0>{percentOffText}</0> <1>off</1> */
              components={{ 0: LARGE, 1: SMALL }}
              values={{ percentOffText }}
            />
          )}
        </Typography>
        <Typography align="center" className="text-white" type="body-xs">
          {minOrderAmount == null
            ? _('hYMajT' /* No minimum spend */)
            : _('wYEDx0' /* Minimum spend ¥{minOrderAmount} */, { minOrderAmount })}
        </Typography>
      </Gradient>
      <View className="flex-1 justify-center gap-1 bg-muted-surface px-4 py-4">
        <Typography numberOfLines={2} weight="bold">
          {name}
        </Typography>
        {!isFixed && maxDiscountAmount != null && (
          <Typography color="muted" type="body-xs">
            {_('db-dL8' /* Up to ¥{maxDiscountAmount} off */, { maxDiscountAmount })}
          </Typography>
        )}
        <Typography color="muted" type="body-xs">
          {_('SU4RLN' /* Valid until {validUntil} */, {
            validUntil: formatDate(validUntil, DAY) ?? '',
          })}
        </Typography>
      </View>
    </View>
  );
}
