/*
 * Draws the bar fixed to the bottom of the product page, with support, an optional cart entry and
 * the purchase area. The bar itself decides only between a disabled label and the purchase
 * control; the control then picks its buttons by purchase mode and reports presses through
 * callbacks, so that the page owns the dialogs and the order. The cart badge has two sources: the
 * cart query gives its number, while a separate cart-added signal sets off its animation.
 */
import { useLingui } from '@lingui/react';
import { ShoppingCartIcon } from 'phosphor-react-native/src/icons/ShoppingCart';
import { type ReactNode, useEffect } from 'react';
import { Pressable, View } from 'react-native';
import Animated, {
  useAnimatedStyle,
  useSharedValue,
  withSequence,
  withTiming,
} from 'react-native-reanimated';

import { ariaValue } from '@/components/ui/accessibility-state';
import { BottomBar } from '@/components/ui/bottom-bar';
import { CustomerServiceIcon } from '@/components/ui/customer-service-icon';
import { useSnappedTypographyAccessibilityProps } from '@/components/ui/font-scale';
import { Icon, type IconGlyph } from '@/components/ui/icon';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';
import { useCartCount } from '@/features/cart/queries';
import { openCustomerService } from '@/features/customer-service/customer-service';
import type { PurchaseMode } from '@/features/product/data/availability';
import { FEATURES } from '@/lib/feature-switches';
import { formatAmount } from '@/lib/money';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { onCartAdded } from '../cart-added';
import { CartPlusIcon } from '../cart-plus-icon';

/**
 * The page passes one flat set of props. BottomActionBar keeps productId and disabledLabel for
 * itself and spreads the rest into PurchaseControl, whose type is this one without those two; a
 * new purchase prop therefore reaches the control by being added here.
 */
type BottomActionBarProps = {
  productId: string;
  purchaseMode: PurchaseMode;
  /**
   * Both ordinary buttons go through the same SKU modal, and the mode tells it which of them was
   * pressed.
   */
  onOpenSkuModal: (mode: 'cart' | 'buy') => void;
  onOpenBulkPurchase: () => void;
  creatorWholesaleMinQuantity: number;
  /** Null while it is not known. */
  creatorWholesaleUnitPrice: number | null;
  /** Why nothing can be bought now; it takes the place of the buttons. */
  disabledLabel: string | null;
  /** While an order is being made. */
  isBuying: boolean;
};

/** The way to customer service, to the cart and to the purchase. */
export function BottomActionBar({ productId, disabledLabel, ...purchase }: BottomActionBarProps) {
  const { _ } = useLingui();
  return (
    <BottomBar className="absolute inset-x-0 bottom-0 gap-1 px-3">
      <Entry
        icon={CustomerServiceIcon}
        label={_('jLeXB3' /* Support */)}
        onPress={() => openCustomerService({ source: 'product', productId })}
      />
      {FEATURES.productCart && <CartEntry />}
      {disabledLabel === null ? (
        <PurchaseControl {...purchase} />
      ) : (
        <View
          aria-disabled
          className="ml-2 min-h-12 flex-1 items-center justify-center rounded-full bg-muted-surface px-4"
        >
          <Label className="text-muted-foreground">{disabledLabel}</Label>
        </View>
      )}
    </BottomBar>
  );
}

function CartEntry() {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  // One count feeds both the spoken value and the badge. At zero the value becomes false, so
  // nothing is read after the label, and the badge hides as well.
  const count = useCartCount();
  return (
    <Entry
      icon={ShoppingCartIcon}
      label={_('ODM69W' /* Cart */)}
      onPress={() => navigation.push('/cart')}
      value={count > 0 && String(count)}
    >
      <CartBadge count={count} />
    </Entry>
  );
}

/**
 * Children are drawn in the same box as the icon, which lets the badge place itself absolutely
 * against the icon and not against the whole button.
 */
type EntryProps = {
  icon: IconGlyph;
  label: string;
  /** Read after the label. */
  value?: string | false;
  onPress: () => void;
  children?: ReactNode;
};

const Entry = ({ icon, label, value, onPress, children }: EntryProps) => (
  <Pressable
    {...ariaValue(value)}
    accessibilityLabel={label}
    className="min-h-12 min-w-12 items-center justify-center gap-0.5 active:opacity-pressed"
    onPress={onPress}
    role="button"
  >
    <View>
      <Icon as={icon} className="text-icon-primary" size={22} />
      {children}
    </View>
    <Typography
      className="text-2xs text-muted-foreground"
      numberOfLines={1}
      {...useSnappedTypographyAccessibilityProps('chrome')}
    >
      {label}
    </Typography>
  </Pressable>
);

/**
 * Pairs of scale and duration in milliseconds, played in order: up to 1.5, down to 0.8, up to 1.15
 * and back to 1, 410 ms in all. The last scale must be 1, because the badge keeps the size at
 * which the sequence ends.
 */
const PULSE = [
  [1.5, 150],
  [0.8, 100],
  [1.15, 80],
  [1, 80],
] as const;

/** How much is in the cart. It jumps when something is added. */
function CartBadge({ count }: { count: number }) {
  const scale = useSharedValue(1);
  // The effect returns what onCartAdded returns, so React uses that as the cleanup when the badge
  // unmounts. The sequence is written straight to the shared value, and a pulse therefore needs no
  // render.
  useEffect(
    () =>
      onCartAdded(() =>
        scale.set(withSequence(...PULSE.map(([size, duration]) => withTiming(size, { duration })))),
      ),
    [scale],
  );
  const pulse = useAnimatedStyle(() => ({ transform: [{ scale: scale.get() }] }));
  // The check comes after the hooks, so the badge is already subscribed while the cart is empty
  // and the first product added can make it jump too.
  if (!(count > 0)) return null;
  return (
    <Animated.View
      className="absolute -top-2 left-3 h-4 min-w-4 items-center justify-center rounded-full bg-primary px-1"
      style={pulse}
      testID="product-cart-badge"
    >
      <Typography
        allowFontScaling={false}
        className="text-2xs text-primary-foreground"
        weight="bold"
      >
        {count > 99 ? '99+' : count}
      </Typography>
    </Animated.View>
  );
}

/**
 * Creator wholesale gets a single button that opens the bulk purchase. Every other mode falls
 * through to the pair for cart and purchase, so a new PurchaseMode gets that pair unless it has a
 * branch of its own.
 */
function PurchaseControl({
  purchaseMode,
  onOpenSkuModal,
  onOpenBulkPurchase,
  creatorWholesaleMinQuantity,
  creatorWholesaleUnitPrice,
  isBuying,
}: Omit<BottomActionBarProps, 'productId' | 'disabledLabel'>) {
  const { _ } = useLingui();
  // An unknown price selects a message without an amount, so null never reaches formatAmount. A
  // price of 0 counts as known, since the test is against null. The key 0 fills the {0} of the
  // message.
  if (purchaseMode === 'creator-wholesale') {
    return (
      <Pressable
        className="ml-2 min-h-12 flex-1 items-center justify-center rounded-full bg-primary px-4 active:opacity-pressed"
        onPress={onOpenBulkPurchase}
        role="button"
      >
        <Label className="text-primary-foreground">
          {creatorWholesaleUnitPrice === null
            ? _('sxhXV-' /* Wholesale · {creatorWholesaleMinQuantity}+ items */, {
                creatorWholesaleMinQuantity,
              })
            : _('GFxIuw' /* ¥{0} wholesale · {creatorWholesaleMinQuantity}+ */, {
                0: formatAmount(creatorWholesaleUnitPrice),
                creatorWholesaleMinQuantity,
              })}
        </Label>
      </Pressable>
    );
  }
  // The parent's rounded corners and hidden overflow shape both halves, which have no rounding
  // themselves. The first half shows only an icon, and the second loses its text to the spinner
  // while buying, so both carry an explicit accessibility label.
  return (
    <View className="ml-2 min-h-12 flex-1 flex-row overflow-hidden rounded-full">
      <Pressable
        accessibilityLabel={_('wXILvJ' /* Add to cart */)}
        className="items-center justify-center bg-primary/10 px-6 active:opacity-pressed"
        onPress={() => onOpenSkuModal('cart')}
        role="button"
      >
        <CartPlusIcon className="text-primary" size={20} />
      </Pressable>
      <Pressable
        accessibilityLabel={_('q1p2tz' /* Buy now */)}
        aria-busy={isBuying}
        className="flex-1 items-center justify-center bg-primary px-4 active:opacity-pressed"
        onPress={() => onOpenSkuModal('buy')}
        role="button"
      >
        {isBuying ? (
          <Spinner colorToken="--color-primary-foreground" size="sm" />
        ) : (
          <Label className="text-primary-foreground">{_('q1p2tz' /* Buy now */)}</Label>
        )}
      </Pressable>
    </View>
  );
}

const Label = ({ className, children }: { className: string; children: string }) => (
  <Typography align="center" className={className} numberOfLines={2} type="body-sm" weight="bold">
    {children}
  </Typography>
);
