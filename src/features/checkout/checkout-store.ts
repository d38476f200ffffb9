import { useState } from 'react';
import { create } from 'zustand';

import { getViewerId, useViewerId } from '@/data/session';

import type { CheckoutItem, CouponSelection } from './schema';

type Purchase = {
  /** At most one line for each SKU. */
  items: CheckoutItem[];
  selectedAddressId: string | null;
  /** As it was typed. */
  couponCodeDraft: string;
  couponSelection: CouponSelection;
};

type CheckoutStore = Purchase & {
  /** Who has put the lines here; null for a guest, who keeps them when signing in. */
  ownerId: string | null;
  setItems: (items: CheckoutItem[]) => void;
  setSelectedAddressId: (id: string | null) => void;
  setCouponCodeDraft: (text: string) => void;
  setCouponSelection: (selection: CouponSelection) => void;
  updateItemQuantity: (skuId: string, quantity: number) => void;
  removeItem: (skuId: string) => void;
  reset: () => void;
  /** Nobody checks out what somebody else has chosen on this phone. */
  syncUser: (userId: string | null) => void;
};

const EMPTY: Purchase = {
  items: [],
  selectedAddressId: null,
  couponCodeDraft: '',
  couponSelection: { kind: 'auto' },
};

/** Carries a purchase from the screen that starts it to the checkout. */
export const useCheckoutStore = create<CheckoutStore>()((set, get) => ({
  ...EMPTY,
  ownerId: null,
  setItems: (items) => set({ items, ownerId: getViewerId() ?? null }),
  setSelectedAddressId: (selectedAddressId) => set({ selectedAddressId }),
  setCouponCodeDraft: (couponCodeDraft) => set({ couponCodeDraft }),
  setCouponSelection: (couponSelection) => set({ couponSelection }),
  updateItemQuantity: (skuId, quantity) =>
    set(({ items }) => ({
      items: items.map((item) => (item.skuId === skuId ? { ...item, quantity } : item)),
    })),
  removeItem: (skuId) =>
    set(({ items }) => ({ items: items.filter((item) => item.skuId !== skuId) })),
  reset: () => set(EMPTY),
  syncUser(userId) {
    const { ownerId } = get();
    // A user whose session has ended finds the purchase again after signing in.
    if (userId === ownerId || userId === null) return;
    set({ ...(ownerId !== null && EMPTY), ownerId: userId });
  },
}));

const NOTHING: CheckoutItem[] = [];

/**
 * The lines of the purchase. If a user signs out and the checkout is opened afterwards, it is
 * empty. If the session ends while it is open, the lines stay, and the user signs in to order.
 */
export function useCheckoutItems(): CheckoutItem[] {
  const { items, ownerId } = useCheckoutStore();
  const isSignedOut = useViewerId() === null;
  const [wasSignedOut] = useState(isSignedOut);
  return wasSignedOut && isSignedOut && ownerId !== null ? NOTHING : items;
}
