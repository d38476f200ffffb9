import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { queryScopes } from '@/data/query-scopes';
import { useSession } from '@/data/session';
import { useRecordBrowse } from '@/features/browse-history/mutations';
import { useCatalog } from '@/features/product/catalog-metadata';
import {
  classifyProductAvailability,
  derivePurchaseMode,
  isOwner,
} from '@/features/product/data/availability';
import { partitionProductDetailImages } from '@/features/product/data/images';
import {
  priceOrNull,
  productKeys,
  useProductColors,
  useProductDetail,
  useSizeTable,
} from '@/features/product/data/queries';
import type { Product, ProductColor } from '@/features/product/data/schema';
import { pickPreviewSkuId } from '@/features/product/data/skus';
import { useCreatorWholesaleUnitPrice } from '@/features/product/managed/queries';
import { chooseSku } from '@/features/product/purchase/choose-sku';
import { useDeepLinkOpenTracking } from '@/navigation/open-tracking';
import { useRefreshOldOnFocus } from '@/navigation/refresh-on-focus';
import { useRouteParams } from '@/navigation/route-params';

import { deriveProductDetailPricing } from '../pricing';
import { readPromoPreview, useProductPromoPreview } from '../promo-preview';
import type { Quantities } from '../purchase/bulk/bulk-selection';
import { layOutHero, orderColors, pickColorThumbnails } from './hero-layout';

/** The product of the route, with everything that can be learned and chosen about it. */
export function useProductDetailState() {
  const { id } = useRouteParams();
  useDeepLinkOpenTracking('product', { id });
  const query = useProductDetail(id);
  useRefreshOldOnFocus(
    productKeys.detail(id ?? ''),
    productKeys.promoPreviewAll(),
    queryScopes.cart,
  );
  const product = query.data && withOrdinaryImages(query.data.data);
  const { data: session, isPending: isPurchaseIdentityPending } = useSession();
  const viewerId = session?.user.id ?? null;
  useViewRecord(product?.id, viewerId);

  const modeForViewer = product
    ? derivePurchaseMode(product, viewerId, isPurchaseIdentityPending)
    : 'blocked';
  const isWholesale = modeForViewer === 'creator-wholesale';
  const wholesalePrice = useCreatorWholesaleUnitPrice(id, isWholesale).data;
  const { data: sizeTable } = useSizeTable(product?.categorySlug);
  const { hasNoColors, ...selection } = useSelection(id, product, modeForViewer);
  const purchaseMode = hasNoColors ? 'blocked' : modeForViewer;

  const [openSheet, setOpenSheet] = useState<Sheet | null>(null);
  const [skuModalMode, setSkuModalMode] = useState<'buy' | 'cart'>('buy');
  const [activeHeroPage, setActiveHeroPage] = useState(0);
  const [bulkQuantities, setBulkQuantities] = useState<Quantities>({});
  const canOpen = purchaseMode !== 'blocked';

  return {
    id,
    product,
    // While the user tries again, the error stays on screen, not a skeleton.
    isLoading: query.isLoading && !query.isFetchedAfterMount,
    isError: query.isError,
    error: query.error,
    refetchProduct: async () => {
      if (id) await query.refetch();
    },
    availability: product && classifyProductAvailability(product.status, product.listedAt),
    isOwnProduct: Boolean(product && !isPurchaseIdentityPending && isOwner(product, viewerId)),
    purchaseMode,
    isPurchaseIdentityPending,
    creatorWholesaleUnitPrice:
      wholesalePrice ?? priceOrNull(product?.priceSummary?.wholesaleOffer?.unitPrice),
    sizeTable,
    ...selection,
    activeHeroPage,
    setActiveHeroPage,
    openSheet,
    show: setOpenSheet,
    closeSheet: () => setOpenSheet(null),
    skuModalMode,
    openSkuModal: (mode: 'buy' | 'cart' = 'buy') => {
      if (!canOpen) return;
      selection.retryColors();
      setSkuModalMode(mode);
      setOpenSheet('sku');
    },
    openBulkModal: () => {
      if (canOpen) setOpenSheet('bulk');
    },
    bulkQuantities,
    setBulkQuantities,
  };
}
export type ProductDetailState = ReturnType<typeof useProductDetailState>;

/** One at a time. */
type Sheet = 'sku' | 'bulk' | 'params' | 'after-sales' | 'share' | 'more';

/** Photos for other screens never reach this one. */
const withOrdinaryImages = (product: Product): Product => ({
  ...product,
  images: partitionProductDetailImages(product.images).ordinary,
});

/** Colour, size and material, the SKU that they make, and what it costs. */
function useSelection(
  id: string | undefined,
  product: Product | undefined,
  purchaseMode: ReturnType<typeof derivePurchaseMode>,
) {
  const catalog = useCatalog();
  const [chosenColor, setSelectedColor] = useState<string | null>(null);
  const [selectedSize, setSelectedSize] = useState<string | null>(null);
  const [selectedMaterial, setSelectedMaterial] = useState<string | null>(null);
  const colorQuery = useProductColors(id);

  const images = product?.images ?? NONE;
  const skus = product?.skus ?? NONE;
  const known = colorQuery.data ?? (colorQuery.isError ? NONE : colorsOf(skus));
  const colors = known.filter(({ isActive }) => isActive);
  const ordered = orderColors(colors, images);
  // The chosen one may leave the shop while somebody looks at it.
  const isOffered = colors.some(({ colorIdentifier }) => colorIdentifier === chosenColor);
  const selectedColor = isOffered ? chosenColor : null;
  const activeColor = selectedColor ?? ordered[0]?.colorIdentifier ?? null;
  const choice = { color: activeColor, size: selectedSize, material: selectedMaterial };
  const { sizes, size, materials, material, sku } = chooseSku(skus, choice, catalog.sizeOrder);

  const displayPrice = sku?.price ?? product?.price;
  const previewSkuId = product && pickPreviewSkuId(skus, sku?.id, product.price);
  const previewQuery = useProductPromoPreview(previewSkuId);
  const { preview, isLoading: previewLoading } = readPromoPreview(previewQuery, previewSkuId, skus);
  const pricing = deriveProductDetailPricing({
    product: product ?? NO_PRODUCT,
    preview,
    previewLoading,
    originalPrice: displayPrice ?? 0,
    purchaseMode,
  });

  const colorName = known.find(({ colorIdentifier }) => colorIdentifier === activeColor);
  return {
    colors: ordered,
    /** Its creator can have switched off all of them. */
    hasNoColors: Boolean(colorQuery.data) && colors.length === 0,
    /** Without its colours, a product cannot be bought. */
    retryColors: () => {
      if (colorQuery.isError) void colorQuery.refetch();
    },
    activeColor,
    selectedColor,
    heroLayout: layOutHero(images, ordered),
    colorThumbnails: pickColorThumbnails(images, ordered),
    sizes,
    selectedSize,
    setSelectedSize,
    materials,
    activeMaterial: material,
    setSelectedMaterial,
    /** Null until the colours are known, because the chosen one may no longer be for sale. */
    selectedSku: colorQuery.data ? sku : null,
    isSelecting: !colorQuery.data && colorQuery.isFetching,
    displayPrice,
    ...pricing,
    refetchPromoPreview: () => {
      if (previewSkuId) void previewQuery.refetch();
    },
    /** The choice in words. */
    selection: [colorName?.displayName, size, catalog.resolveMaterial(material)].filter(
      Boolean,
    ) as string[],
    /** Another colour begins with its own first size and material. */
    handleColorChange: (color: string | null) => {
      setSelectedColor(color);
      if (color === null) return;
      setSelectedSize(null);
      setSelectedMaterial(null);
    },
  };
}

const NONE: never[] = [];
const NO_PRODUCT = { id: '', userId: '', isFlashEligible: false };

/** The colours of the variants, without their names: pictures need not wait for those. */
const colorsOf = (skus: Product['skus']): ProductColor[] =>
  [...new Set(skus.flatMap(({ isActive, color }) => (isActive ? [color] : [])))].map((color) => ({
    colorIdentifier: color,
    displayName: '',
    hexValue: '',
    sortOrder: 0,
    isActive: true,
  }));

/** Once for each visit of the page, whatever is loaded again meanwhile. */
function useViewRecord(productId: string | undefined, viewerId: string | null): void {
  const { mutate } = useRecordBrowse();
  const isRecorded = useRef(false);
  const record = useEffectEvent((seenId: string) => {
    if (isRecorded.current) return;
    isRecorded.current = true;
    mutate(seenId);
  });
  useEffect(() => {
    if (productId && viewerId) record(productId);
  }, [productId, viewerId]);
}
