import type { Href } from 'expo-router';

import { addressList, defaultAddress } from '@/features/address/queries';
import { queryClient } from '@/lib/query-client';
import { randomUuid } from '@/platform/random-uuid';

import { useCheckoutStore } from './checkout-store';
import type { CheckoutItem } from './schema';

/** The purchase whose buyer has pressed "buy" already, and only lacks an address. */
let awaitedPurchase: string | null = null;

/**
 * For a press on "buy" while no address is known. Gives the way to the checkout, where the order
 * goes out by itself as soon as there is an address. That is so only for a buyer who surely has
 * none yet: after a failed read it could go to one that nobody saw.
 */
export function handOverPurchase(item: CheckoutItem): Href {
  const { setItems, setSelectedAddressId, setCouponCodeDraft, setCouponSelection } =
    useCheckoutStore.getState();
  setItems([item]);
  setSelectedAddressId(null);
  setCouponCodeDraft('');
  setCouponSelection({ kind: 'auto' });

  const hasNoAddress =
    queryClient.getQueryData(addressList.queryKey)?.length === 0 &&
    queryClient.getQueryData(defaultAddress.queryKey) === null;
  awaitedPurchase = hasNoAddress ? randomUuid() : null;
  return {
    pathname: '/checkout',
    params: { source: 'direct', ...(awaitedPurchase && { purchase: awaitedPurchase }) },
  };
}

/** True once, for the checkout of that purchase. Links lead there too, but cannot guess its name. */
export function takeAwaitedPurchase(name: string | undefined): boolean {
  const isAwaited = name !== undefined && name === awaitedPurchase;
  if (isAwaited) awaitedPurchase = null;
  return isAwaited;
}
