import { useState } from 'react';

import { useAfterDismissAction } from '@/components/ui/after-dismiss-action';
import { useBuyingAddress } from '@/features/address/buying-address';
import { useAuthActionGate } from '@/features/auth/auth-gate';
import { toCheckoutItem } from '@/features/checkout/checkout-item';
import { useDirectCheckout } from '@/features/checkout/direct-checkout';
import { handOverPurchase } from '@/features/checkout/direct-purchase';
import { useOpenCreatedOrder } from '@/features/checkout/open-created-order';
import type { Product, ProductSku } from '@/features/product/data/schema';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

type Purchase = {
  product: Product;
  /** None if it may not be bought now. */
  sku: ProductSku | null;
  /** As the sheet shows it. */
  price: number;
  visible: boolean;
  onClose: () => void;
};

/**
 * Buys one piece as soon as the sheet has closed: at once if it is known where to, and otherwise by
 * way of the checkout.
 */
export function useBuyOne({ product, sku, price, visible, onClose }: Purchase) {
  const navigation = useGuardedNavigation();
  const { recoverAuthentication } = useAuthActionGate();
  const { address, isLoading, forgetPick } = useBuyingAddress();
  const { submit, isPending } = useDirectCheckout({
    onCreated: useOpenCreatedOrder(),
    onUnauthorized: recoverAuthentication,
  });
  const { closeThen, onDismissed } = useAfterDismissAction(onClose, visible);

  // An address is picked for one purchase, and the next begins with the usual one.
  const [wasVisible, setWasVisible] = useState(visible);
  if (visible !== wasVisible) {
    setWasVisible(visible);
    if (visible) forgetPick();
  }

  const buy = () => {
    // The sheet still takes presses while it closes.
    if (!visible || !sku || isLoading || isPending) return;
    if (address) {
      const items = [{ skuId: sku.id, quantity: 1 }];
      closeThen(() => submit({ addressId: address.id, items, shownPrice: price }));
    } else {
      const item = toCheckoutItem(product, sku, 1);
      closeThen(() => navigation.push(handOverPurchase(item, price)));
    }
  };
  /** The sheet stays open beneath the address book. */
  const pickAddress = () =>
    navigation.push({
      pathname: '/address',
      params: { mode: 'select', ...(address && { selectedId: address.id }) },
    });
  return { buy, isPending, address, isAddressLoading: isLoading, pickAddress, onDismissed };
}
