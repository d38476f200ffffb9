import { useEffect, useState } from 'react';

import { useStoreOwner } from '@/data/store-owner';
import { refreshQueries } from '@/data/write';
import { useBuyingAddress } from '@/features/address/buying-address';
import { addressKeys } from '@/features/address/queries';
import { productKeys } from '@/features/product/data/queries';
import { isRefusal } from '@/lib/idempotent-request';
import { useTimer } from '@/lib/use-timer';
import { useRefreshOldOnFocus } from '@/navigation/refresh-on-focus';
import { useRouteParams } from '@/navigation/route-params';

import { useCheckoutItems, useCheckoutStore } from './checkout-store';
import { checkoutKeys, useCheckoutPreview } from './queries';
import {
  blockingWarning,
  buildCheckoutPreviewInput,
  getCheckoutSubmissionInput,
  parseCheckoutItems,
} from './schema';

/** A series of taps on the quantity asks for one price, not for each on the way. */
const TAPS_END_AFTER_MS = 300;

/** The purchase on the checkout screen, with the price that the server gives for it. */
export function useCheckoutState() {
  const items = useCheckoutItems();
  const {
    selectedAddressId,
    setSelectedAddressId,
    couponCodeDraft,
    couponSelection,
    setCouponSelection,
    syncUser,
  } = useCheckoutStore();
  const { updateItemQuantity, isTapping } = useQuantityTaps();
  useStoreOwner(syncUser);
  // The address may lie in another province by now, where the delivery costs more.
  useRefreshOldOnFocus(checkoutKeys.all);
  useNewPurchase();
  const buyingAddress = useBuyingAddress([selectedAddressId, setSelectedAddressId]);
  const addressId = buyingAddress.address?.id;
  // Once a purchase has its address, another default address must not change where it goes.
  useEffect(() => {
    // A new purchase may have begun since this render, and has an address of its own.
    const isOutdated = useCheckoutStore.getState().selectedAddressId !== selectedAddressId;
    if (addressId && !isOutdated) setSelectedAddressId(addressId);
  }, [addressId, selectedAddressId, setSelectedAddressId]);

  const previewInput =
    items.length > 0 ? buildCheckoutPreviewInput({ items, addressId, couponSelection }) : null;
  // The price includes the delivery, so it is asked for once the address is known.
  const isChanging = isTapping || buyingAddress.isLoading;
  const price = useCheckoutPreview(previewInput, !isChanging);
  const { data: resolvedPreview, isFetching } = price;
  const isRefused = isRefusal(price.error);
  useEffect(() => {
    // The address may have been deleted on another phone, and is then no longer offered here.
    if (isRefused) void refreshQueries([addressKeys.all]);
  }, [isRefused]);
  const isFetchingPreview = isFetching || isChanging;
  const preview = resolvedPreview?.preview;
  const isBlocked = blockingWarning(preview) !== undefined;
  useEffect(() => {
    // The product's page would go on offering what cannot be bought.
    if (isBlocked) void refreshQueries([productKeys.details()]);
  }, [isBlocked]);
  const submission = getCheckoutSubmissionInput({
    currentPreviewInput: previewInput,
    resolvedPreview,
    isPreviewFetching: isFetchingPreview,
  });

  return {
    items,
    buyingAddress,
    couponCodeDraft,
    handleCouponDraftChange(text: string) {
      useCheckoutStore.getState().setCouponCodeDraft(text);
      if (!text.trim() && couponSelection.kind !== 'auto') setCouponSelection({ kind: 'auto' });
    },
    handleApplyCouponCode() {
      const couponCode = couponCodeDraft.trim();
      if (couponCode) setCouponSelection({ kind: 'code', couponCode });
    },
    updateItemQuantity,
    preview,
    previewInput,
    resolvedPreview,
    isFetchingPreview,
    canSubmit: submission !== null && !isBlocked,
  };
}

/** Every checkout begins without a code, and with the lines that its route brings, if any. */
function useNewPurchase(): void {
  const { items: itemsParam } = useRouteParams();
  useEffect(() => {
    const { setCouponCodeDraft, setCouponSelection } = useCheckoutStore.getState();
    setCouponCodeDraft('');
    setCouponSelection({ kind: 'auto' });
  }, []);
  useEffect(() => {
    if (itemsParam === undefined) return;
    const { setItems, setSelectedAddressId } = useCheckoutStore.getState();
    setSelectedAddressId(null);
    const items = parseCheckoutItems(itemsParam);
    // A link can name one product and sell another, so its own words and pictures do not count.
    if (items) setItems(items.map((item) => ({ ...item, ...UNDESCRIBED })));
  }, [itemsParam]);
}

const UNDESCRIBED = { productName: '', productImage: '', creatorName: '', creatorImage: '' };

function useQuantityTaps() {
  const [isTapping, setIsTapping] = useState(false);
  const timer = useTimer();
  return {
    isTapping,
    updateItemQuantity(skuId: string, quantity: number) {
      useCheckoutStore.getState().updateItemQuantity(skuId, quantity);
      setIsTapping(true);
      timer.start(() => setIsTapping(false), TAPS_END_AFTER_MS);
    },
  };
}
