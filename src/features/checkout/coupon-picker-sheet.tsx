import { useLingui } from '@lingui/react';
import { View } from 'react-native';

import { BottomSheet } from '@/components/ui/bottom-sheet';
import { Button } from '@/components/ui/button';
import { Input } from '@/components/ui/input';
import { SheetHeader } from '@/components/ui/sheet-header';
import { Typography } from '@/components/ui/typography';

type CouponPickerSheetProps = {
  visible: boolean;
  couponCodeDraft: string;
  onClose: () => void;
  onCouponChange: (text: string) => void;
  onApplyCode: () => void;
};

export function CouponPickerSheet({
  visible,
  couponCodeDraft,
  onClose,
  onCouponChange,
  onApplyCode,
}: CouponPickerSheetProps) {
  const { _ } = useLingui();
  const hasCode = couponCodeDraft.trim() !== '';
  const apply = () => {
    if (!hasCode) return;
    onApplyCode();
    onClose();
  };
  const title = _('k1tiMP' /* Promo code */);
  return (
    <BottomSheet accessibilityLabel={title} onClose={onClose} visible={visible}>
      <SheetHeader onClose={onClose} title={title} />
      <View className="gap-4 px-panel-inset pb-4">
        <Typography color="muted" type="body-sm">
          {_('aiTm54' /* One coupon for each order … */)}
        </Typography>
        <View className="flex-row items-center gap-2">
          <Input
            accessibilityLabel={_('CkklzC' /* Enter promo code */)}
            autoCapitalize="characters"
            autoCorrect={false}
            autoFocus
            className="h-12! flex-1!"
            onChangeText={onCouponChange}
            onSubmitEditing={apply}
            placeholder={_('CkklzC' /* Enter promo code */)}
            returnKeyType="done"
            selectTextOnFocus
            submitBehavior="submit"
            testID="coupon-code-input"
            value={couponCodeDraft}
          />
          <Button disabled={!hasCode} onPress={apply} variant="primary">
            {_('0nfOmX' /* Apply */)}
          </Button>
        </View>
      </View>
    </BottomSheet>
  );
}
