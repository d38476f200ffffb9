/*
 * Puts the closed and the open state of the product sheet on top of each other in one animated
 * view and moves between them. `motion` supplies the gesture, the animated styles and `snapTo`;
 * the view model supplies the texts, the choices and the purchase. Measured heights of the title,
 * price, options and address go back to `motion`, and the styles that place the blocks come from
 * there. The widths come from `resolveProductSheetContentGeometry`, which the sheet, the summary
 * and the panel each call with the same screen width, so their layouts agree.
 */
import { useLingui } from '@lingui/react';
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle } from 'react-native-reanimated';

import { useLayoutFontScale } from '@/components/ui/font-scale';
import { Icon } from '@/components/ui/icon';
import { FixedTextSize, Typography } from '@/components/ui/typography';
import { useSizeTable } from '@/features/product/data/queries';
import { hasSizeTableData } from '@/features/product/sizes/size-table';

import {
  MOCKUP_COLORS,
  PRODUCT_SHEET_DETAIL_ACTION_RIGHT,
  PRODUCT_SHEET_DETAIL_ACTION_WIDTH,
  PURCHASE_CONTROL_GAP,
  PURCHASE_CONTROL_HEIGHT,
  QUANTITY_CONTROL_EXPANDED_WIDTH,
  SHEET_COLLAPSED_TITLE_SCALE,
  SHEET_CONTENT_HORIZONTAL_INSET,
  SHEET_CORNER_RADIUS,
  SHEET_TITLE_MAX_LINES,
} from '../constants';
import type { MockupProductViewModel } from '../use-mockup-product';
import { ProductOptions } from './product-options';
import { reportHeight } from './report-height';
import { BuyButton, PriceAmount, PriceLine, QuantityControl } from './sheet-controls';
import { resolveProductSheetContentGeometry } from './sheet-geometry';
import type { ProductSheetMotion } from './sheet-motion';
import { ShippingAddressCard } from './shipping-address-card';
import { SizeHelperModal } from './size-helper-modal';

type ProductSheetProps = {
  /**
   * Created by the parent. The sheet applies its styles, hands it the measured heights and asks it
   * to open or close, but does not keep the open state itself.
   */
  motion: ProductSheetMotion;
  /**
   * The basis of the widths in both states. It has to be the same value that reaches the summary
   * and the panel, or their contents no longer line up with the shared title and button.
   */
  screenWidth: number;
  product: MockupProductViewModel;
};

/**
 * Closed, it sums the product up; open, it sells it. Title, quantity and button belong to both
 * states and change their shape on the way. Each of the other two layers takes presses only while
 * its state is the settled one.
 */
export function ProductSheet({ motion, screenWidth, product }: ProductSheetProps) {
  const { _ } = useLingui();
  // Requested with the sheet and not when the guide is opened, because the answer decides whether
  // there is a button for it at all.
  const { data: sizeTable } = useSizeTable(product.categorySlug);
  // While this is false, neither the button nor the modal is rendered, so the guide cannot open
  // without a table to show.
  const showSizeHelper = hasSizeTableData(sizeTable);
  // `openings` is the key of the modal. The first press makes it 1, closing leaves it at 1 and
  // merely hides the modal, and the next press makes it 2. So the modal stays mounted while it
  // closes, yet starts with fresh state each time it is opened.
  const [sizeHelper, setSizeHelper] = useState({ visible: false, openings: 0 });
  // `expanded` is a plain value that decides what a press does, while `progress` is read inside
  // the animated style to follow the movement. Closed, the buy button opens the sheet, and neither
  // `isBuyDisabled` nor a pending order holds it back. Open, the same button pays and respects
  // both.
  const { expanded, progress, snapTo } = motion;
  // The title is laid out at its open width in both states, and the button at its open width too.
  // The closed look comes from the animated styles laid over them.
  const { titleWidth, expandedBuyButtonWidth } = resolveProductSheetContentGeometry(screenWidth);

  // The closed sheet has no room for larger texts.
  const closedTitleScale = SHEET_COLLAPSED_TITLE_SCALE / useLayoutFontScale().fontScale;
  // Runs from the closed scale at progress 0 to exactly 1 at progress 1. With a closed scale of
  // 0.8 the title is drawn at 0.9 halfway. Dividing by the font scale cancels larger text while
  // closed: 0.8 at a font scale of 1.6 gives 0.5. A transform does not change the layout, so line
  // breaks and the measured title height stay the same during the movement.
  const titleTextStyle = useAnimatedStyle(() => ({
    transform: [{ scale: closedTitleScale + (1 - closedTitleScale) * progress.get() }],
  }));
  // Shared by the summary, the closed buy button and the closed handle, since pressing any of
  // these three opens the sheet.
  const openLabel = _('Gre6XT' /* Show buying options */);
  // Order matters here: title, quantity, button and handle come after the two layers and are
  // therefore drawn above them. The title ignores presses, so that they reach what lies beneath.
  // `pan-x` leaves sideways movement to the browser on the web, where the option rows need it for
  // scrolling. `collapsable={false}` keeps Android from removing the native view that the gesture
  // is attached to. The size guide stands outside the detector, so that dragging in it does not
  // move the sheet.
  return (
    <>
      <GestureDetector gesture={motion.gesture} touchAction="pan-x">
        <Animated.View
          collapsable={false}
          style={[styles.sheet, motion.sheetStyle]}
          testID="product-sheet"
        >
          <Animated.View
            aria-hidden={expanded}
            pointerEvents={expanded ? 'none' : 'box-none'}
            style={[StyleSheet.absoluteFill, motion.collapsedContentStyle]}
          >
            <Summary
              label={openLabel}
              onPress={() => snapTo(true)}
              product={product}
              screenWidth={screenWidth}
            />
          </Animated.View>
          <Animated.View
            aria-hidden={!expanded}
            pointerEvents={expanded ? 'box-none' : 'none'}
            style={[StyleSheet.absoluteFill, motion.expandedContentStyle]}
          >
            <PurchasePanel
              motion={motion}
              onOpenSizeHelper={() =>
                setSizeHelper(({ openings }) => ({ visible: true, openings: openings + 1 }))
              }
              product={product}
              screenWidth={screenWidth}
              showSizeHelper={showSizeHelper}
            />
          </Animated.View>

          <Animated.View
            pointerEvents="none"
            style={[styles.title, { width: titleWidth }, motion.sharedTitleContainerStyle]}
            testID="product-sheet-shared-title"
          >
            <Animated.View style={[styles.fromTopLeft, { width: titleWidth }, titleTextStyle]}>
              <Typography
                numberOfLines={SHEET_TITLE_MAX_LINES}
                onLayout={reportHeight(motion.setTitleLayoutHeight)}
                role="heading"
                testID="product-sheet-shared-title-text"
                type="h3"
                weight="medium"
              >
                {product.title}
              </Typography>
            </Animated.View>
          </Animated.View>
          <Animated.View
            style={[styles.quantity, styles.fromTopLeft, motion.sharedQuantityStyle]}
            testID="product-sheet-shared-quantity"
          >
            <QuantityControl
              onDecrease={product.decreaseQuantity}
              onIncrease={product.increaseQuantity}
              quantity={product.quantity}
            />
          </Animated.View>
          <Animated.View
            style={[
              styles.buy,
              styles.fromTopLeft,
              { width: expandedBuyButtonWidth },
              motion.sharedBuyStyle,
            ]}
            testID="product-sheet-shared-buy"
          >
            <BuyButton
              accessibilityLabel={expanded ? undefined : openLabel}
              action={expanded ? 'pay' : 'buy'}
              disabled={expanded && product.isBuyDisabled}
              labelStyle={motion.sharedBuyLabelStyle}
              onPress={() => (expanded ? product.buy() : snapTo(true))}
              pending={expanded && product.isOrderPending}
            />
          </Animated.View>
          <Animated.View
            className="absolute top-0 self-center"
            pointerEvents="box-none"
            style={motion.handleStyle}
          >
            <Pressable
              accessibilityLabel={expanded ? _('uop0LA' /* Hide buying options */) : openLabel}
              className="h-7 w-19 items-center"
              hitSlop={10}
              onPress={() => snapTo(!expanded)}
              role="button"
              testID="product-sheet-handle"
            >
              <View className="h-1 w-10.5 rounded-full" style={styles.bar} />
            </Pressable>
          </Animated.View>
        </Animated.View>
      </GestureDetector>
      {showSizeHelper && (
        <SizeHelperModal
          key={sizeHelper.openings}
          onClose={() => setSizeHelper((helper) => ({ ...helper, visible: false }))}
          screenWidth={screenWidth}
          sizeTable={sizeTable}
          visible={sizeHelper.visible}
        />
      )}
    </>
  );
}

type SummaryProps = Pick<ProductSheetProps, 'product' | 'screenWidth'> & {
  /**
   * Read out for the press target, which has no text of its own.
   */
  label: string;
  onPress: () => void;
};

/** Price and selling point of the closed sheet. */
function Summary({ product, screenWidth, label, onPress }: SummaryProps) {
  const geometry = resolveProductSheetContentGeometry(screenWidth);
  // The price gets its own width as a limit, so a long amount shrinks its font and does not run
  // into its neighbours.
  const { collapsedPriceLeft, collapsedPriceWidth, collapsedFeatureWidth } = geometry;
  // The empty press target comes last and thus lies over price and feature text, so a press on
  // either opens the sheet. It reaches from 16 to 86, across the price at 18 to 70 and most of the
  // feature line at 72 to 90. Both text boxes have a fixed height and cut off what does not fit,
  // which is why the text size is fixed here.
  return (
    <FixedTextSize>
      <View
        className="absolute items-center overflow-hidden"
        style={[styles.summaryPrice, { left: collapsedPriceLeft, width: collapsedPriceWidth }]}
        testID="product-sheet-collapsed-price"
      >
        <PriceAmount price={product.price} width={collapsedPriceWidth} />
        {product.hasDiscount && (
          <Typography
            align="center"
            className="line-through"
            numberOfLines={1}
            style={styles.secondary}
            type="body-xs"
          >
            ¥ {product.originalPrice}
          </Typography>
        )}
      </View>
      <View
        className="absolute overflow-hidden"
        style={[styles.summaryFeature, { width: collapsedFeatureWidth }]}
      >
        <Typography numberOfLines={1} style={styles.secondary} type="body-xs">
          {product.collapsedFeatureText}
        </Typography>
      </View>
      <Pressable
        accessibilityLabel={label}
        className="absolute"
        onPress={onPress}
        role="button"
        style={[styles.summaryTarget, { width: geometry.collapsedSummaryWidth }]}
        testID="product-sheet-summary"
      />
    </FixedTextSize>
  );
}

/**
 * The size guide is opened from here but lives in the sheet, hence the callback.
 */
type PanelProps = ProductSheetProps & { showSizeHelper: boolean; onOpenSizeHelper: () => void };

/** What there is to choose before the purchase. Each block makes room for the ones above it. */
function PurchasePanel({
  motion,
  screenWidth,
  product,
  showSizeHelper,
  onOpenSizeHelper,
}: PanelProps) {
  const { _ } = useLingui();
  const geometry = resolveProductSheetContentGeometry(screenWidth);
  // The price line spans the full inner width, while options and address each have a width of
  // their own.
  const { expandedInnerWidth, optionsWidth, addressWidth } = geometry;
  // Price, options and address sit in a body that moves as one, and options and address get a
  // further animated style each. Their reported heights go to `motion`, so a block added here
  // needs a height setter and a style for those below it. The link to the details stands outside
  // that body, beside the title, and does not move along with it. `box-none` lets presses pass
  // through the empty parts of the body.
  return (
    <>
      <Animated.View
        pointerEvents="box-none"
        style={[StyleSheet.absoluteFill, motion.expandedBodyStyle]}
      >
        <View style={[styles.block, styles.price, { width: expandedInnerWidth }]}>
          <PriceLine
            featureText={product.featureText}
            hasDiscount={product.hasDiscount}
            onContentHeightChange={motion.setPriceLayoutHeight}
            originalPrice={product.originalPrice}
            price={product.price}
            width={expandedInnerWidth}
          />
        </View>
        <Animated.View
          style={[
            styles.block,
            styles.options,
            { width: optionsWidth },
            motion.expandedOptionsStyle,
          ]}
        >
          <ProductOptions
            accent={product.accent}
            onContentHeightChange={motion.setOptionsLayoutHeight}
            onOpenSizeHelper={onOpenSizeHelper}
            options={product.options}
            showSizeHelper={showSizeHelper}
          />
        </Animated.View>
        <Animated.View
          style={[
            styles.block,
            styles.address,
            { width: addressWidth },
            motion.expandedAddressStyle,
          ]}
        >
          <ShippingAddressCard
            addressText={product.addressText}
            hasAddress={product.selectedAddress !== null}
            isLoading={product.isAddressLoading}
            onContentHeightChange={motion.setAddressLayoutHeight}
            onPress={product.openAddress}
            receiverName={product.selectedAddress?.receiverName ?? ''}
          />
        </Animated.View>
      </Animated.View>
      <Pressable
        className="absolute flex-row items-center justify-end gap-1 active:opacity-55"
        hitSlop={8}
        onPress={product.openDetails}
        role="button"
        style={styles.details}
      >
        <Typography numberOfLines={1} style={styles.tertiary} type="body-xs">
          {_('yl0Syq' /* Details */)}
        </Typography>
        <Icon as={CaretRightIcon} color={MOCKUP_COLORS.textTertiary} size={10} />
      </Pressable>
    </>
  );
}

/**
 * The `top` values are starting positions measured from the upper edge of the sheet: title 33,
 * price 71, options 121, address 229, quantity and button 303. The animated styles are applied on
 * top of them. The sheet is fixed to the bottom and has no size here, since its children are
 * absolute and cannot give it one; that is left to `sheetStyle`. `fromTopLeft` keeps the upper
 * left corner in place while a part is scaled, so its `left` and `top` stay true. The button
 * begins where the quantity control and the gap end.
 */
const styles = StyleSheet.create({
  sheet: {
    position: 'absolute',
    left: 0,
    bottom: 0,
    overflow: 'hidden',
    backgroundColor: MOCKUP_COLORS.surface,
    borderTopLeftRadius: SHEET_CORNER_RADIUS,
    borderTopRightRadius: SHEET_CORNER_RADIUS,
  },
  fromTopLeft: { transformOrigin: 'top left' },
  bar: { backgroundColor: MOCKUP_COLORS.textTertiary },
  title: {
    position: 'absolute',
    top: 33,
    left: SHEET_CONTENT_HORIZONTAL_INSET,
    overflow: 'hidden',
  },
  quantity: {
    position: 'absolute',
    top: 303,
    left: SHEET_CONTENT_HORIZONTAL_INSET,
    width: QUANTITY_CONTROL_EXPANDED_WIDTH,
    height: PURCHASE_CONTROL_HEIGHT,
  },
  buy: {
    position: 'absolute',
    top: 303,
    left: SHEET_CONTENT_HORIZONTAL_INSET + QUANTITY_CONTROL_EXPANDED_WIDTH + PURCHASE_CONTROL_GAP,
    height: PURCHASE_CONTROL_HEIGHT,
  },
  summaryPrice: { top: 18, height: 52 },
  summaryFeature: { top: 72, left: SHEET_CONTENT_HORIZONTAL_INSET, height: 18 },
  summaryTarget: { top: 16, left: 20, height: 70 },
  block: { position: 'absolute', left: SHEET_CONTENT_HORIZONTAL_INSET },
  price: { top: 71 },
  options: { top: 121 },
  address: { top: 229 },
  details: {
    top: 37,
    right: PRODUCT_SHEET_DETAIL_ACTION_RIGHT,
    width: PRODUCT_SHEET_DETAIL_ACTION_WIDTH,
    height: 22,
  },
  secondary: { color: MOCKUP_COLORS.textSecondary },
  tertiary: { color: MOCKUP_COLORS.textTertiary },
});
