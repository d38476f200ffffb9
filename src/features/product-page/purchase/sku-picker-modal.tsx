/*
 * Shows the sheet in which a shopper settles on one SKU and buys it or puts it into the cart. The
 * choice lives with the caller: it comes in as props, and each pick goes back through a callback.
 * From it the sheet works out one price and one SKU that may be ordered, and hands them to
 * useBuyOne and useAddOne, which do the work and report when they are busy. Buying closes the
 * sheet before the order goes out, while adding keeps it open until the server has answered. The
 * image viewer and the body measurements open from here as well.
 */
import { useLingui } from '@lingui/react';
import { useEffect, useEffectEvent, useState } from 'react';
import { useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { BottomBar } from '@/components/ui/bottom-bar';
import { BottomSheet, BottomSheetScrollView } from '@/components/ui/bottom-sheet';
import { Button } from '@/components/ui/button';
import { ImageViewerModal } from '@/components/ui/image-viewer';
import { Typography } from '@/components/ui/typography';
import {
  canSubmitPurchase,
  getWholesaleMinimumState,
  type PurchaseMode,
} from '@/features/product/data/availability';
import { getCoverImage } from '@/features/product/data/images';
import { useSizeTable } from '@/features/product/data/queries';
import type { Product, ProductColor, ProductSku } from '@/features/product/data/schema';
import { FloatingClose } from '@/features/product/purchase/floating-close';
import { SkuOptions } from '@/features/product/purchase/sku-options';
import { SkuSummary } from '@/features/product/purchase/sku-summary';
import { BodyInfoEditor } from '@/features/product/sizes/body-info-modal';
import { BodyInfoLink, RecommendedSize } from '@/features/product/sizes/size-advice';
import { hasSizeRecommendationData, useRecommendedSize } from '@/features/product/sizes/size-table';
import { formatAmount } from '@/lib/money';

import type { ProductPromo } from '../pricing';
import { AddressRow } from './address-row';
import { getSkuSheetHeight } from './sku-sheet-height';
import { useAddOne } from './use-add-one';
import { useBuyOne } from './use-buy-one';

/**
 * The caller has to keep selectedSku in step with the colour, size and material, since nothing
 * here checks that they belong together.
 */
export type SkuPickerModalProps = {
  visible: boolean;
  onClose: () => void;
  /**
   * Decides which button is shown and whether the address row is there, which also changes the
   * height of the sheet.
   */
  mode?: 'buy' | 'cart';
  product: Product;
  colors: ProductColor[];
  activeColor: string | null;
  onColorChange: (color: string) => void;
  sizes: string[];
  /** None until the shopper or the size advice has chosen one; the first then counts. */
  selectedSize: string | null;
  onSizeChange: (size: string) => void;
  materials: string[];
  selectedMaterial: string | null;
  onMaterialChange: (material: string) => void;
  /**
   * Null blocks the button, except while isSelecting is set, when the button shows as pending
   * instead.
   */
  selectedSku: ProductSku | null;
  /** While what is for sale is still being read. */
  isSelecting: boolean;
  /**
   * Used as the price only when there is no discount and no SKU is selected.
   */
  displayPrice: number | undefined;
  promo: ProductPromo;
  purchaseMode: PurchaseMode;
  /** An order is made after the sheet has closed, so the page says that it is on its way. */
  onBuyingChange?: (isBuying: boolean) => void;
};

/** What keeps a single piece from being bought, in two lines. */
const NOTE_HEIGHT = 48;

/** Chooses colour, size and material of a product, and buys one piece or puts it into the cart. */
export function SkuPickerModal({
  visible,
  onClose,
  mode = 'buy',
  product,
  colors,
  activeColor,
  onColorChange,
  sizes,
  selectedSize,
  onSizeChange,
  materials,
  selectedMaterial,
  onMaterialChange,
  selectedSku,
  isSelecting,
  displayPrice,
  promo,
  purchaseMode,
  onBuyingChange,
}: SkuPickerModalProps) {
  const { _ } = useLingui();
  const window = useWindowDimensions();
  const insets = useSafeAreaInsets();
  // Undefined until the options have been laid out once; until then the sheet takes its greatest
  // height.
  const [optionsHeight, setOptionsHeight] = useState<number>();
  const [isMeasuring, setIsMeasuring] = useState(false);
  const [isViewingImage, setIsViewingImage] = useState(false);
  const { data: sizeTable } = useSizeTable(product.categorySlug);
  const recommendedSize = useRecommendedSize(sizeTable);
  const canRecommend = hasSizeRecommendationData(sizeTable);

  // A recommended size counts as advice only if this product comes in it. With sizes S and M, a
  // recommended XL gives null and nothing is chosen for the shopper.
  const advised = recommendedSize && sizes.includes(recommendedSize) ? recommendedSize : null;
  // An effect event calls the latest onSizeChange without being a dependency, so a new callback
  // from the caller does not run the effect again.
  const takeAdvice = useEffectEvent((size: string) => onSizeChange(size));
  // Advice fills in a size only while none is chosen. It may arrive late, after the size table has
  // loaded, and must not replace what the shopper has picked by then.
  useEffect(() => {
    if (advised && selectedSize === null) takeAdvice(advised);
  }, [advised, selectedSize]);

  const canBuy = canSubmitPurchase(purchaseMode);
  const close = useEffectEvent(onClose);
  // The purchase mode can change while the sheet is open. Once it no longer allows an order the
  // sheet closes itself, and it does the same if it is opened in such a mode.
  useEffect(() => {
    if (visible && !canBuy) close();
  }, [visible, canBuy]);

  const cover = getCoverImage(product.images, { color: activeColor });
  // Undefined when no colour matches, in which case the summary gets no colour name.
  const color = colors.find(({ colorIdentifier }) => colorIdentifier === activeColor);
  // A discounted price goes before that of the SKU. With neither a discount, a SKU nor a
  // displayPrice the result is 0, and the buy button then leaves out the amount.
  const price = promo.hasDiscount
    ? promo.discountedPrice
    : (selectedSku?.price ?? displayPrice ?? 0);
  const minimum = product.creatorWholesaleMinQuantity;
  // This sheet orders a single piece, so the count is 1 with a SKU and 0 without one. The minimum
  // matters only in the creator-wholesale mode; other modes are never held back by it.
  const isBelowMinimum =
    purchaseMode === 'creator-wholesale' &&
    !getWholesaleMinimumState(selectedSku ? 1 : 0, minimum).isMet;
  // The SKU that may be ordered, as opposed to selectedSku, which the summary goes on showing.
  // Both hooks below do nothing when it is null, so a press cannot get past these conditions even
  // if the button lets it through.
  const sku = canBuy && !isBelowMinimum ? selectedSku : null;
  // A missing SKU does not count as blocked while the offers are still being read, because it may
  // yet turn up.
  const isBlocked = sku === null && !isSelecting;
  // The price goes along as the one the shopper was shown, so it has to be the same value that the
  // summary and the button display. The order waits for the sheet to close, which is why
  // buying.onDismissed is passed to the sheet below.
  const buying = useBuyOne({ product, sku, price, visible, onClose });
  const adding = useAddOne({ sku, visible, onClose });
  const reportBuying = useEffectEvent((isBuying: boolean) => onBuyingChange?.(isBuying));
  // Runs on mount too, so the caller first hears false, and after that only when the pending state
  // changes.
  useEffect(() => reportBuying(buying.isPending), [buying.isPending]);
  // Only the scrolled options are measured, and the note about the minimum stands outside them, so
  // its 48 are added by hand. Options of 300 then count as 348; in buy mode with a window of 700
  // and an inset of 24 the sheet needs 249 + 24 + 348 + 8 = 629, just under its limit of 630. An
  // undefined height stays undefined, so the sheet still knows that nothing has been measured.
  return (
    <>
      <BottomSheet
        accessibilityLabel={product.title}
        bottomSpacing={0}
        floatingAccessory={(sheetTop) => <FloatingClose onPress={onClose} sheetTop={sheetTop} />}
        onClose={onClose}
        onDismissed={buying.onDismissed}
        snapPoint={getSkuSheetHeight({
          windowHeight: window.height,
          bottomInset: insets.bottom,
          mode,
          optionsHeight: optionsHeight && optionsHeight + (isBelowMinimum ? NOTE_HEIGHT : 0),
        })}
        visible={visible}
      >
        {mode === 'buy' && (
          <AddressRow
            address={buying.address}
            isLoading={buying.isAddressLoading}
            onPress={buying.pickAddress}
          />
        )}
        <View className="px-panel-inset py-2">
          <SkuSummary
            colorName={color?.displayName}
            imageUrl={cover?.url}
            onImagePress={() => setIsViewingImage(true)}
            originalPrice={promo.hasDiscount ? promo.originalPrice : null}
            price={price}
            sku={selectedSku}
            title={product.title}
          />
        </View>
        <BottomSheetScrollView className="flex-1">
          <View
            className="gap-5 px-panel-inset pt-2 pb-4"
            onLayout={({ nativeEvent }) => setOptionsHeight(nativeEvent.layout.height)}
          >
            <SkuOptions
              activeColor={activeColor}
              activeMaterial={selectedMaterial}
              activeSize={selectedSize ?? sizes[0] ?? null}
              colors={colors}
              materials={materials}
              onColorChange={onColorChange}
              onMaterialChange={onMaterialChange}
              onSizeChange={onSizeChange}
              recommendedSize={recommendedSize}
              sizeAdvice={recommendedSize && <RecommendedSize size={recommendedSize} />}
              sizeLink={
                canRecommend && (
                  <BodyInfoLink
                    invitation={_('UHSt_o' /* Size guide */)}
                    onPress={() => setIsMeasuring(true)}
                  />
                )
              }
              sizes={sizes.length > 1 ? sizes : []}
            />
          </View>
        </BottomSheetScrollView>
        {isBelowMinimum && (
          <Typography align="center" className="px-panel-inset pb-2 text-sm text-destructive">
            {_('5p746o' /* Select at least {count} items to order … */, { count: minimum })}
          </Typography>
        )}
        <BottomBar className="border-t-0 px-panel-inset">
          {mode === 'buy' ? (
            <Button
              className="flex-1"
              disabled={isBlocked || buying.isAddressLoading}
              onPress={buying.buy}
              pending={isSelecting || buying.isPending}
              testID="sku-buy"
              variant="brand"
            >
              {price > 0
                ? _('yEIGvh' /* Buy now ¥{0} */, { 0: formatAmount(price) })
                : _('q1p2tz' /* Buy now */)}
            </Button>
          ) : (
            <Button
              className="flex-1"
              disabled={isBlocked}
              onPress={adding.add}
              pending={isSelecting || adding.isPending}
              testID="sku-add-to-cart"
              variant="brand"
            >
              {_('wXILvJ' /* Add to cart */)}
            </Button>
          )}
        </BottomBar>
      </BottomSheet>
      <ImageViewerModal
        images={cover ? [cover] : []}
        initialIndex={0}
        onClose={() => setIsViewingImage(false)}
        visible={isViewingImage}
      />
      {canRecommend && (
        <BodyInfoEditor
          onClose={() => setIsMeasuring(false)}
          screenWidth={window.width}
          visible={isMeasuring}
        />
      )}
    </>
  );
}
