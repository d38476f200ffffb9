/*
 * Draws the quantity control, the buy button and the price texts of the product sheet. None of
 * them keeps state: values come in as props and presses go out through callbacks, so the parent
 * decides what a press means. The quantity control and the button take their size from the box
 * around them, which the sheet can then move and scale. The price works the other way round and
 * fits its font to the width it is given.
 */
import { useLingui } from '@lingui/react';
import type { ComponentProps } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';

import { useSnappedTypographyAccessibilityProps } from '@/components/ui/font-scale';
import { Typography } from '@/components/ui/typography';

import {
  MOCKUP_COLORS,
  PRODUCT_PRICE_BASE_HEIGHT,
  PURCHASE_CONTROL_MIN_TARGET,
  QUANTITY_ACTION_WIDTH,
} from '../constants';
import { formatMockupPrice, priceFontSize } from './price';
import { reportHeight } from './report-height';

type QuantityControlProps = {
  quantity: number;
  onDecrease: () => void;
  onIncrease: () => void;
};

/** Fills its box. Each half of it is a button, also where the number stands. */
export function QuantityControl({ quantity, onDecrease, onIncrease }: QuantityControlProps) {
  const { _ } = useLingui();
  // One set of text props for the minus, the plus and the number, so that the three scale alike.
  const fontScale = useSnappedTypographyAccessibilityProps('chrome');
  // One is the least that can be ordered, so the minus is disabled there. This control sets no
  // upper limit; `onIncrease` is called on each press.
  const isLeast = quantity <= 1;
  // The number is a layer over the whole control and not a third item between the buttons, so it
  // stays centred however wide it gets. It takes no presses itself, and they fall through to the
  // button beneath. `aria-live` has a screen reader announce the new number after a press.
  return (
    <View
      className="size-full flex-row justify-between overflow-hidden rounded-full border"
      style={[styles.control, { borderColor: MOCKUP_COLORS.accent }]}
      testID="mockup-quantity-control"
    >
      <Pressable
        accessibilityLabel={_('uVgWI2' /* Decrease quantity */)}
        aria-disabled={isLeast}
        className="items-center justify-center active:opacity-55 disabled:opacity-35"
        disabled={isLeast}
        onPress={onDecrease}
        role="button"
        style={styles.step}
      >
        <Typography weight="medium" {...fontScale}>
          −
        </Typography>
      </Pressable>
      <Pressable
        accessibilityLabel={_('nIY6Yq' /* Increase quantity */)}
        className="items-center justify-center active:opacity-55"
        onPress={onIncrease}
        role="button"
        style={styles.step}
      >
        <Typography weight="medium" {...fontScale}>
          +
        </Typography>
      </Pressable>
      <View
        className="items-center justify-center"
        pointerEvents="none"
        style={StyleSheet.absoluteFill}
      >
        <Typography aria-live="polite" className="tabular-nums" weight="medium" {...fontScale}>
          {quantity}
        </Typography>
      </View>
    </View>
  );
}

type BuyButtonProps = {
  /**
   * Chooses the words and nothing else. What happens on a press is up to `onPress`, so the two
   * have to be switched together.
   */
  action: 'buy' | 'pay';
  /**
   * Changes the words and marks the button as busy, but does not disable it. `onPress` still fires
   * and has to cope with a repeated press.
   */
  pending: boolean;
  disabled: boolean;
  onPress: () => void;
  /**
   * Replaces the visible words for screen readers, including those for a pending order. The closed
   * sheet uses it to say that a press opens the buying options.
   */
  accessibilityLabel?: string;
  /** The sheet scales the button; this scales its words back. */
  labelStyle: ComponentProps<typeof Animated.View>['style'];
};

/** Fills its box. While an order is on its way, further presses are ignored behind it. */
export function BuyButton({
  action,
  pending,
  disabled,
  onPress,
  accessibilityLabel,
  labelStyle,
}: BuyButtonProps) {
  const { _ } = useLingui();
  const label = action === 'pay' ? _('AH4lcy' /* Pay Now */) : _('q1p2tz' /* Buy now */);
  // A pending order takes precedence over the action, so the words change as soon as it starts.
  const words = pending ? _('7oJHFR' /* Placing order... */) : label;
  return (
    <Pressable
      accessibilityLabel={accessibilityLabel ?? words}
      aria-busy={pending}
      aria-disabled={disabled}
      className="size-full items-center justify-center rounded-full px-3 active:opacity-82 disabled:opacity-55"
      disabled={disabled}
      onPress={onPress}
      role="button"
      style={[styles.control, { backgroundColor: MOCKUP_COLORS.accent }]}
    >
      <Animated.View style={labelStyle}>
        <Typography
          align="center"
          numberOfLines={1}
          style={{ color: MOCKUP_COLORS.surface }}
          weight="medium"
          {...useSnappedTypographyAccessibilityProps('chrome')}
        >
          {words}
        </Typography>
      </Animated.View>
    </Pressable>
  );
}

/**
 * Room kept for the currency sign and the gap after it, taken off the width before the font size
 * is worked out.
 */
const CURRENCY_WIDTH = 13;

/** The price of one piece, in one line however long it is. */
export function PriceAmount({ price, width }: { price: number; width: number }) {
  // The font size depends on the formatted text, so added decimals count. At a width of 60, 47
  // remain for the figures: 1299.5 becomes "1299.50" and is drawn at 10, while "99" would fit at
  // 33 and is held at the largest size.
  const text = formatMockupPrice(price);
  return (
    <View className="flex-row items-baseline gap-1">
      <Typography type="body-sm" weight="bold">
        ¥
      </Typography>
      <Typography
        numberOfLines={1}
        style={{ fontSize: priceFontSize(text, width - CURRENCY_WIDTH) }}
        type="h3"
        weight="bold"
      >
        {text}
      </Typography>
    </View>
  );
}
type PriceLineProps = {
  price: number;
  originalPrice: number;
  hasDiscount: boolean;
  featureText: string;
  /**
   * Limits the font size of the price. It does not reserve room for the old price or the feature
   * text, which wrap instead.
   */
  width: number;
  /**
   * Called again when the feature text moves to a second row, so that the blocks below can follow.
   */
  onContentHeightChange?: (height: number) => void;
};

/** The price and what speaks for it, in a second row if there is no room beside the price. */
export const PriceLine = ({
  price,
  originalPrice,
  hasDiscount,
  featureText,
  width,
  onContentHeightChange,
}: PriceLineProps) => (
  <View
    className="flex-row flex-wrap items-baseline gap-x-4.5 gap-y-0.5"
    onLayout={reportHeight(onContentHeightChange)}
    style={styles.priceLine}
    testID="mockup-price-line"
  >
    <View className="flex-row items-baseline gap-1.25">
      <PriceAmount price={price} width={width} />
      {hasDiscount && (
        <Typography
          className="line-through"
          numberOfLines={1}
          style={styles.secondary}
          type="body-xs"
        >
          ¥ {originalPrice}
        </Typography>
      )}
    </View>
    <Typography className="shrink grow" numberOfLines={2} style={styles.secondary} type="body-xs">
      {featureText}
    </Typography>
  </View>
);

/**
 * The heights are minimums: a control can fill a taller box, and the price line can grow when its
 * text wraps.
 */
const styles = StyleSheet.create({
  control: { minHeight: PURCHASE_CONTROL_MIN_TARGET },
  step: { width: QUANTITY_ACTION_WIDTH },
  priceLine: { minHeight: PRODUCT_PRICE_BASE_HEIGHT },
  secondary: { color: MOCKUP_COLORS.textSecondary },
});
