import type { Href } from 'expo-router';

import { addressList, defaultAddress } from '@/features/address/queries';
import { queryClient } from '@/lib/query-client';
import { randomUuid } from '@/platform/random-uuid';

import { useCheckoutStore } from './checkout-store';
import type { CheckoutItem } from './schema';

/** The purchase whose buyer has pressed "buy" already, at this price, and only lacks an address. */
let awaitedPurchase: { name: string; shownPrice: number } | null = null;

/**
 * For a press on "buy" while no address is known. Gives the way to the checkout, where the order
 * goes out by itself as soon as there is an address. That is so only for a buyer who surely has
 * none yet: after a failed read it could go to one that nobody saw.
 */
export function handOverPurchase(item: CheckoutItem, shownPrice: number): Href {
  const { setItems, setSelectedAddressId, setCouponCodeDraft, setCouponSelection } =
    useCheckoutStore.getState();
  setItems([item]);
  setSelectedAddressId(null);
  setCouponCodeDraft('');
  setCouponSelection({ kind: 'auto' });

  const hasNoAddress =
    queryClient.getQueryData(addressList.queryKey)?.length === 0 &&
    queryClient.getQueryData(defaultAddress.queryKey) === null;
  awaitedPurchase = hasNoAddress ? { name: randomUuid(), shownPrice } : null;
  return {
    pathname: '/checkout',
    params: { source: 'direct', ...(awaitedPurchase && { purchase: awaitedPurchase.name }) },
  };
}

/**
 * Gives once what the buyer saw that the pieces cost, to the checkout of that purchase. Links lead
 * there too, but cannot guess its name.
 */
export function takeAwaitedPurchase(name: string | undefined): { shownPrice: number } | null {
  if (!awaitedPurchase || name !== awaitedPurchase.name) return null;
  const taken = awaitedPurchase;
  awaitedPurchase = null;
  return taken;
}
