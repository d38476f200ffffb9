import { useLingui } from '@lingui/react';
import { ReceiptIcon } from 'phosphor-react-native/src/icons/Receipt';
import { useEffect, useEffectEvent, useState } from 'react';
import { Pressable, ScrollView, useWindowDimensions, View } from 'react-native';

import { useAfterDismissAction } from '@/components/ui/after-dismiss-action';
import { BottomBar } from '@/components/ui/bottom-bar';
import { BottomSheet } from '@/components/ui/bottom-sheet';
import { cn } from '@/components/ui/class-names';
import { CustomerServiceIcon } from '@/components/ui/customer-service-icon';
import { Icon } from '@/components/ui/icon';
import { SheetHeader } from '@/components/ui/sheet-header';
import { Typography } from '@/components/ui/typography';
import { openCustomerService } from '@/features/customer-service/customer-service';
import { useProductColors } from '@/features/product/data/queries';

import { discountFigure } from './bulk-selection';
import { NextTier, RetailPrice, WholesaleStatus, WholesaleTotal } from './prices';
import { PurchaseButtons } from './purchase-buttons';
import { SelectedItemsSheet } from './selected-items-sheet';
import { type BulkPurchase, type BulkPurchaseOptions, useBulkPurchase } from './use-bulk-purchase';
import { type ShownVariants, VariantGrid } from './variant-grid';

type BulkPurchaseModalProps = BulkPurchaseOptions & {
  /** Null while it is not known. */
  creatorWholesaleUnitPrice: number | null;
};

/** Many pieces of one product, in any colours and sizes, bought in one go. */
export function BulkPurchaseModal({
  creatorWholesaleUnitPrice,
  ...options
}: BulkPurchaseModalProps) {
  const { visible, onClose, product, purchaseMode } = options;
  const { _ } = useLingui();
  const window = useWindowDimensions();
  const { data: colors = [] } = useProductColors(product.id);
  const [isListOpen, setIsListOpen] = useState(false);
  // Out here, because the sheet forgets whatever is in it when it closes.
  const [chosen, setChosen] = useState<ShownVariants>(null);
  const { closeThen, onDismissed } = useAfterDismissAction(onClose, visible);
  const purchase = useBulkPurchase({ ...options, closeThen });
  const { isWholesale, minimum, pieces, tiers, retail, wholesale } = purchase;

  const isBlocked = purchaseMode === 'blocked';
  const close = useEffectEvent(onClose);
  useEffect(() => {
    if (visible && isBlocked) close();
  }, [visible, isBlocked]);
  if (isListOpen && (!visible || pieces === 0)) setIsListOpen(false);

  const title = isWholesale ? _('0alPam' /* Wholesale */) : _('MC7wv-' /* Bulk purchase */);
  return (
    <>
      <BottomSheet
        accessibilityLabel={title}
        bottomSpacing={0}
        maxContentHeight={0.9 * window.height}
        onClose={onClose}
        onDismissed={onDismissed}
        visible={visible}
      >
        <SheetHeader onClose={onClose} title={title} />
        {isWholesale ? (
          <Typography className="px-panel-inset pb-3 text-sm" color="muted">
            {_('KpriXC' /* Wholesale price from {0} items */, { 0: minimum })}
          </Typography>
        ) : (
          <>
            <TierChips pieces={pieces} tiers={tiers} />
            <CustomerServiceLink productId={product.id} />
          </>
        )}
        <VariantGrid
          chosen={chosen}
          colors={colors.filter(({ isActive }) => isActive)}
          height={0.5 * window.height}
          onChoose={setChosen}
          product={product}
          purchase={purchase}
          wholesalePrice={creatorWholesaleUnitPrice}
        />
        <View className="flex-row items-center justify-between gap-3 border-t border-border px-panel-inset pt-2">
          {isWholesale ? (
            <>
              {pieces > 0 ? (
                <WholesaleStatus wholesale={wholesale} />
              ) : (
                <Typography className="text-xs" color="muted">
                  {_('SmYGAl' /* Select at least {0} items */, { 0: minimum })}
                </Typography>
              )}
              <WholesaleTotal wholesale={wholesale} />
            </>
          ) : (
            <NextTier pieces={pieces} retail={retail} />
          )}
        </View>
        <BottomBar className="border-t-0 px-panel-inset">
          {pieces > 0 && <ListButton count={pieces} onPress={() => setIsListOpen(true)} />}
          {isWholesale ? (
            <Typography className="min-w-16 flex-1 text-sm" weight="medium">
              {_('34lcW1' /* {totalQty} items selected */, { totalQty: pieces })}
            </Typography>
          ) : (
            <RetailPrice retail={retail} />
          )}
          <PurchaseButtons invitation={_('62egUo' /* Select items */)} purchase={purchase} />
        </BottomBar>
      </BottomSheet>
      <SelectedItemsSheet
        colors={colors}
        onClose={() => setIsListOpen(false)}
        product={product}
        purchase={purchase}
        visible={isListOpen}
        wholesalePrice={creatorWholesaleUnitPrice}
      />
    </>
  );
}

/** The discounts for many pieces; those that are reached stand out. */
function TierChips({ tiers, pieces }: Pick<BulkPurchase, 'tiers' | 'pieces'>) {
  const { _, i18n } = useLingui();
  if (tiers.length === 0) return null;
  return (
    <ScrollView
      className="grow-0"
      contentContainerClassName="gap-2 px-panel-inset"
      horizontal
      showsHorizontalScrollIndicator={false}
    >
      {tiers.map((tier) => {
        const isReached = tier.minQuantity <= pieces;
        return (
          <View
            aria-selected={isReached}
            className={cn(
              'rounded-full border px-3 py-1',
              isReached
                ? 'border-stroke-selected-brand bg-surface-selected-brand'
                : 'border-border bg-card',
            )}
            key={tier.minQuantity}
          >
            <Typography
              className={cn('text-xs', isReached ? 'text-content-brand' : 'text-muted-foreground')}
              weight={isReached ? 'semibold' : 'normal'}
            >
              {_('siXi92' /* {0}+ items: {discountDisplay}% off */, {
                0: tier.minQuantity,
                discountDisplay: discountFigure(tier, i18n.locale),
              })}
            </Typography>
          </View>
        );
      })}
    </ScrollView>
  );
}

function CustomerServiceLink({ productId }: { productId: string }) {
  const { _ } = useLingui();
  return (
    <Pressable
      className="min-h-10 flex-row items-center gap-1 self-end px-panel-inset active:opacity-pressed"
      hitSlop={4}
      onPress={() => openCustomerService({ source: 'product', productId })}
      role="button"
    >
      <Icon as={CustomerServiceIcon} className="text-content-brand" size={16} />
      <Typography className="text-sm text-content-brand">
        {_('rB0SNt' /* Contact support */)}
      </Typography>
    </Pressable>
  );
}

function ListButton({ count, onPress }: { count: number; onPress: () => void }) {
  const { _ } = useLingui();
  return (
    <Pressable
      accessibilityLabel={_('lHxTrH' /* Selected items ({totalQty}) */, { totalQty: count })}
      className="size-12 items-center justify-center rounded-full bg-surface-control active:opacity-pressed"
      onPress={onPress}
      role="button"
      testID="bulk-selected-items"
    >
      <Icon as={ReceiptIcon} size={22} />
      <View className="absolute top-0 right-0 min-w-4 items-center rounded-full bg-primary px-1">
        <Typography className="text-2xs text-primary-foreground" weight="bold">
          {count}
        </Typography>
      </View>
    </Pressable>
  );
}
