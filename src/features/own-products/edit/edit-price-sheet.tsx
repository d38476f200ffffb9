import { useLingui } from '@lingui/react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { BottomSheet } from '@/components/ui/bottom-sheet';
import { Input } from '@/components/ui/input';
import { PillAction } from '@/components/ui/pill-action';
import { useSteadyCursor } from '@/components/ui/steady-cursor';
import { Typography } from '@/components/ui/typography';
import { cleanAmount, formatProductCardPrice } from '@/lib/money';

import { EditSheetHeader } from './edit-sheet-header';
import { findPriceFault, priceBoundLabel, type PriceFault } from './price-input';
import { useDraftText } from './use-draft-text';

type Bounds = { minPrice: number | null | undefined; maxPrice: number | null | undefined };

type EditPriceSheetProps = Bounds & {
  visible: boolean;
  onClose: () => void;
  initialPrice: number;
  isSaving: boolean;
  /** Closes the sheet once the price is saved. */
  onSave: (price: number) => void;
};

export function EditPriceSheet({ visible, onClose, ...form }: EditPriceSheetProps) {
  const { _ } = useLingui();
  const { bottom } = useSafeAreaInsets();
  return (
    <BottomSheet
      accessibilityLabel={_('DZ5Gtm' /* Edit price */)}
      bottomSpacing={Math.max(bottom, 24)}
      maxContentHeight={320}
      onClose={onClose}
      visible={visible}
    >
      <PriceForm onCancel={onClose} {...form} />
    </BottomSheet>
  );
}

type PriceFormProps = Omit<EditPriceSheetProps, 'visible' | 'onClose'> & { onCancel: () => void };

/** Begins with the current price each time the sheet opens. */
function PriceForm({
  initialPrice,
  minPrice,
  maxPrice,
  isSaving,
  onCancel,
  onSave,
}: PriceFormProps) {
  const { _ } = useLingui();
  const [text, setText] = useDraftText(formatProductCardPrice(initialPrice));
  const steadyCursor = useSteadyCursor(cleanAmount);
  const minPriceLabel = priceBoundLabel(minPrice);
  const maxPriceLabel = priceBoundLabel(maxPrice);
  const fault = findPriceFault(text, minPriceLabel, maxPriceLabel);
  const texts: Record<PriceFault, string> = {
    missing: _('AWTqbt' /* Enter price */),
    unreadable: _('Stsa24' /* Enter a valid price */),
    'not-positive': _('wo78__' /* Price must be above 0 */),
    'too-high': _('txrZfL' /* Sale price cannot be higher than ¥{maxPriceLabel} */, {
      maxPriceLabel,
    }),
    'too-low': _('3JtRNl' /* Sale price cannot be lower than ¥{minPriceLabel} */, {
      minPriceLabel,
    }),
  };
  const isAtMinimum = text.trim() !== '' && Number(text) === Number(minPriceLabel);
  return (
    <>
      <EditSheetHeader
        canSave={!fault}
        isSaving={isSaving}
        onCancel={onCancel}
        onSave={() => onSave(Number(text))}
        title={_('DZ5Gtm' /* Edit price */)}
      />
      <View className="items-start gap-3 px-panel-inset pt-2">
        <View className="w-full flex-row items-center gap-2 rounded-control bg-muted-surface px-4 py-3">
          <Typography className="text-xl" weight="bold">
            ¥
          </Typography>
          <Input
            accessibilityLabel={_('9Wqk5w' /* Price */)}
            autoFocus
            className="h-9! flex-1 text-2xl! font-bold"
            inputMode="decimal"
            isInvalid={fault !== null}
            onChangeText={(typed) => setText(cleanAmount(typed))}
            placeholder={_('AWTqbt' /* Enter price */)}
            value={text}
            variant="bare"
            {...steadyCursor}
          />
        </View>
        {minPriceLabel && !isAtMinimum && (
          <PillAction onPress={() => setText(minPriceLabel)}>
            {_('Loidwv' /* Use the minimum price ¥{minPriceLabel} */, { minPriceLabel })}
          </PillAction>
        )}
        {fault && (
          <Typography aria-live="polite" className="text-sm text-on-danger-soft">
            {texts[fault]}
          </Typography>
        )}
      </View>
    </>
  );
}

/** What a price may be, under it. */
export function PriceBoundaries({ minPrice, maxPrice }: Bounds) {
  const { _ } = useLingui();
  const minimum = priceBoundLabel(minPrice);
  const maximum = priceBoundLabel(maxPrice);
  if (!minimum && !maximum) return null;
  return (
    <View className="flex-row flex-wrap gap-x-3">
      {minimum && (
        <Typography className="text-xs" color="muted">
          {_('8bv_Hi' /* Minimum sale price ¥{0} */, { 0: minimum })}
        </Typography>
      )}
      {maximum && (
        <Typography className="text-xs" color="muted">
          {_('K_0xiG' /* Maximum sale price ¥{0} */, { 0: maximum })}
        </Typography>
      )}
    </View>
  );
}
