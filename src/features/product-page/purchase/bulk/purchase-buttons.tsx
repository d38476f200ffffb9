import { useLingui } from '@lingui/react';
import { Pressable, View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';

import { CartPlusIcon } from '../../cart-plus-icon';
import type { BulkPurchase } from './use-bulk-purchase';

type PurchaseButtonsProps = {
  purchase: BulkPurchase;
  /** What the main button says while nothing is chosen. */
  invitation?: string;
};

/** Into the cart, or on to the checkout. */
export function PurchaseButtons({ purchase, invitation }: PurchaseButtonsProps) {
  const { _ } = useLingui();
  const { isDisabled, isAdding, isWholesale, wholesale, pieces } = purchase;
  const checkOut = _('XrgXl5' /* Check out */);
  const label = () => {
    if (pieces === 0 && invitation) return invitation;
    if (!isWholesale) return checkOut;
    if (!wholesale.isMet) return _('h6-RRb' /* {0} more to go */, { 0: wholesale.remaining });
    return wholesale.state === 'confirmed' ? checkOut : _('rhzh_T' /* Confirming… */);
  };
  return (
    <View
      className={cn(
        'shrink flex-row overflow-hidden rounded-full',
        isDisabled && !isAdding && 'opacity-disabled',
      )}
    >
      <Pressable
        accessibilityLabel={_('wXILvJ' /* Add to cart */)}
        aria-busy={isAdding}
        aria-disabled={isDisabled}
        className={cn(
          'min-h-12 w-12 items-center justify-center bg-primary/10 active:opacity-pressed',
          isAdding && 'opacity-50',
        )}
        disabled={isDisabled}
        onPress={purchase.addToCart}
        role="button"
        testID="bulk-add-to-cart"
      >
        {isAdding ? <Spinner size="sm" /> : <CartPlusIcon className="text-primary" size={20} />}
      </Pressable>
      <Pressable
        accessibilityLabel={checkOut}
        aria-disabled={isDisabled}
        className="min-h-12 shrink items-center justify-center bg-primary px-3 py-1 active:opacity-pressed"
        disabled={isDisabled}
        onPress={purchase.checkOut}
        role="button"
        testID="bulk-check-out"
      >
        <Typography
          align="center"
          className="text-sm text-primary-foreground"
          numberOfLines={2}
          weight="bold"
        >
          {label()}
        </Typography>
      </Pressable>
    </View>
  );
}
