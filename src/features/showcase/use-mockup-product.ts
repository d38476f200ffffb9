/*
 * Gathers product data, selection, price, address, purchase and sharing for one product id into a
 * single object for the screen. The selected sku feeds the price, and both go on into the purchase
 * together with quantity and address. The demo id takes its gallery and prices from constants and
 * reports neither loading nor an error.
 */
import { useLingui } from '@lingui/react';
import { useState } from 'react';
import { useCSSVariable } from 'uniwind';

import { getCoverImage, partitionProductDetailImages } from '@/features/product/data/images';
import {
  productKeys,
  useProductColors,
  useProductDetail,
  useProductTemplateSellingPoint,
} from '@/features/product/data/queries';
import type { Product, ProductSku } from '@/features/product/data/schema';
import { pickPreviewSkuId } from '@/features/product/data/skus';
import { deriveProductPromo, type ProductPromo } from '@/features/product-page/pricing';
import { readPromoPreview, useProductPromoPreview } from '@/features/product-page/promo-preview';
import { useShare } from '@/features/sharing/use-share';
import { queryView } from '@/lib/query-view';
import { useGoBack } from '@/navigation/go-back';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';
import { useRefreshOldOnFocus } from '@/navigation/refresh-on-focus';

import { MOCKUP_COLORS } from './constants';
import {
  DEMO_PRODUCT_ID,
  MOCKUP_EXAMPLE_ORIGINAL_PRICE,
  MOCKUP_EXAMPLE_PRICE,
} from './demo-catalog';
import { DEMO_GALLERY, galleryItemsOf } from './gallery/gallery-items';
import { useMockupAddress } from './purchase/mockup-address';
import { useMockupPurchase } from './purchase/mockup-purchase';
import { useMockupSkuSelection } from './purchase/sku-selection';
import { resolveProductSellingPoint } from './texts';

type MockupProductOptions = {
  initialColor?: string;
  /** The printed sides; none stands for all. */
  surfaces?: string[];
  /**
   * Goes before the template's text; one of nothing but spaces counts as missing.
   */
  sellingPoint?: string;
};

const MOST_PIECES = 99;
/**
 * One shared empty array: a new one on each render would look like a change to whatever compares
 * by reference.
 */
const NONE: never[] = [];

/** Everything that the showcase says of a product, and everything that can be done with it. */
export function useMockupProduct(
  id: string,
  { initialColor, surfaces = NONE, sellingPoint }: MockupProductOptions,
) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const goBack = useGoBack();
  const primary = useCSSVariable('--color-primary');
  const [quantity, setQuantity] = useState(1);

  // The demo runs through the same hooks, since hooks must not be called conditionally; this flag
  // tells them apart.
  const isDemo = id === DEMO_PRODUCT_ID;
  const detail = useProductDetail(id, !isDemo);
  const colors = useProductColors(id, !isDemo);
  useRefreshOldOnFocus(productKeys.detail(id), productKeys.promoPreviewAll());
  const view = queryView(detail);
  const product = detail.data?.data;
  // True while a fetch runs although the query still stands at an error. Below, this turns the
  // error into loading.
  const isTryingAgain = detail.isError && detail.isFetching;
  // The flag is false when the caller brings a text of its own, which would win over the
  // template's anyway.
  const template = useProductTemplateSellingPoint(
    product?.categorySlug,
    !isDemo && !sellingPoint?.trim(),
  );
  const { selectedSku, options } = useMockupSkuSelection(
    product,
    colors.data,
    initialColor,
    isDemo,
  );
  // Worked out for the demo as well, to keep the order of hooks, and then passed over.
  const promo = usePromo(product, selectedSku);
  const { hasDiscount, discountedPrice, originalPrice } = isDemo ? DEMO_PROMO : promo;
  const price = hasDiscount ? discountedPrice : originalPrice;

  const { selectedAddress, isLoading: isAddressLoading, ...address } = useMockupAddress();
  // Gets the same price and quantity that the screen shows.
  const purchase = useMockupPurchase({
    product,
    selectedSku,
    selectedAddressId: selectedAddress?.id ?? null,
    isAddressLoading,
    quantity,
    price,
  });

  const images = product?.images ?? NONE;
  const galleryItems = isDemo
    ? DEMO_GALLERY
    : galleryItemsOf(images, surfaces, options.colorOptions);
  const title = product?.title ?? _('I7DBYs' /* Your new product */);
  // Shares the first gallery picture that has a remote address, or else the cover among the
  // ordinary product images.
  const { shareViaSystem } = useShare({
    productId: id,
    title,
    imageUrl:
      galleryItems.find(({ remoteUrl }) => remoteUrl)?.remoteUrl ??
      getCoverImage(partitionProductDetailImages(images).ordinary)?.url ??
      '',
  });
  const featureText = resolveProductSellingPoint(sellingPoint, template.data);
  return {
    isLoading: !isDemo && (view === 'loading' || isTryingAgain),
    isError: !isDemo && (id === '' || view === 'offline' || (detail.isError && !isTryingAgain)),
    // An empty id names no product, so there is nothing to fetch. The colours are fetched again
    // with the detail, because the selection takes both.
    retry: () => {
      if (id === '') return;
      void detail.refetch();
      void colors.refetch();
    },
    accent: typeof primary === 'string' ? primary : MOCKUP_COLORS.accent,
    galleryItems,
    categorySlug: product?.categorySlug || 'tshirt',
    title,
    price,
    originalPrice,
    hasDiscount,
    featureText,
    collapsedFeatureText: featureText,
    options,
    quantity,
    // Both steps work from the latest count, so two quick taps before a render count as two. The
    // result stays between 1 and 99.
    decreaseQuantity: () => setQuantity((count) => Math.max(1, count - 1)),
    increaseQuantity: () => setQuantity((count) => Math.min(MOST_PIECES, count + 1)),
    selectedAddress,
    addressText: address.addressText,
    openAddress: address.openAddress,
    isAddressLoading,
    isOrderPending: purchase.isPending,
    isBuyDisabled: purchase.isDisabled,
    buy: purchase.buy,
    openDetails: () => navigation.push({ pathname: '/product/[id]', params: { id } }),
    goBack,
    share: shareViaSystem,
  };
}
export type MockupProductViewModel = ReturnType<typeof useMockupProduct>;

/**
 * Has the same shape as the result of usePromo, so the code that reads the prices need not know of
 * the demo.
 */
const DEMO_PROMO: ProductPromo = {
  hasDiscount: true,
  discountedPrice: MOCKUP_EXAMPLE_PRICE,
  originalPrice: MOCKUP_EXAMPLE_ORIGINAL_PRICE,
};

/** What one piece costs, as far as the server has said it. */
function usePromo(product: Product | undefined, selectedSku: ProductSku | null): ProductPromo {
  // Runs before the product has arrived too; skuId is then undefined and the list of skus empty.
  const skus = product?.skus ?? NONE;
  const skuId = product && pickPreviewSkuId(skus, selectedSku?.id, product.price);
  const { preview } = readPromoPreview(useProductPromoPreview(skuId), skuId, skus);
  // The price falls back from the selected sku to the product, and to the example while neither is
  // there. A price of 0 is kept, as ?? passes over only null and undefined.
  return deriveProductPromo(preview, selectedSku?.price ?? product?.price ?? MOCKUP_EXAMPLE_PRICE);
}
