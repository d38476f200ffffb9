import { useLingui } from '@lingui/react';
import { useNavigation } from 'expo-router/react-navigation';

import { showToast } from '@/components/ui/toast';
import { useAuthActionGate } from '@/features/auth/auth-gate';
import { toCheckoutItem } from '@/features/checkout/checkout-item';
import { useDirectCheckout } from '@/features/checkout/direct-checkout';
import { handOverPurchase } from '@/features/checkout/direct-purchase';
import { useOpenCreatedOrder } from '@/features/checkout/open-created-order';
import type { Product, ProductSku } from '@/features/product/data/schema';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

type Purchase = {
  product: Product | undefined;
  selectedSku: ProductSku | null;
  selectedAddressId: string | null;
  isAddressLoading: boolean;
  quantity: number;
  /** As the sheet shows it, for one piece. */
  price: number;
};

/** Orders at once if it is known where to, and otherwise by way of the checkout. */
export function useMockupPurchase({
  product,
  selectedSku,
  selectedAddressId,
  isAddressLoading,
  quantity,
  price,
}: Purchase) {
  const { _ } = useLingui();
  const screen = useNavigation();
  const navigation = useGuardedNavigation();
  // After signing in, the showcase is still there, with everything that was chosen.
  const { recoverAuthentication } = useAuthActionGate();
  const { submit, isPending } = useDirectCheckout({
    onCreated: useOpenCreatedOrder(),
    onUnauthorized: recoverAuthentication,
  });

  const buy = () => {
    // A second tap, while the checkout opens, would hand it over as another purchase.
    if (!screen.isFocused()) return;
    const sku = product?.skus.find(({ id, isActive }) => isActive && id === selectedSku?.id);
    const shownPrice = quantity * price;
    if (!product || !sku) {
      const text = _('7VbETR' /* Product information is loading. Try again shortly. */);
      showToast({ text, preset: 'info' });
    } else if (isAddressLoading) {
      return;
    } else if (selectedAddressId) {
      const items = [{ skuId: sku.id, quantity }];
      submit({ addressId: selectedAddressId, items, shownPrice });
    } else {
      navigation.push(handOverPurchase(toCheckoutItem(product, sku, quantity), shownPrice));
    }
  };
  return { buy, isPending, isDisabled: !selectedSku || isAddressLoading };
}
