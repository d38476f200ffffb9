import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { queryScopes } from '@/data/query-scopes';
import { useSession } from '@/data/session';
import { useKept } from '@/data/use-kept';
import { useRecordBrowse } from '@/features/browse-history/mutations';
import { useCatalog } from '@/features/product/catalog-metadata';
import {
  classifyProductAvailability,
  derivePurchaseMode,
  isOwner,
  type PurchaseMode,
} from '@/features/product/data/availability';
import { partitionProductDetailImages } from '@/features/product/data/images';
import {
  priceOrNull,
  productKeys,
  useProductColors,
  useProductDetail,
  useSizeTable,
} from '@/features/product/data/queries';
import type { Product, ProductColor, ProductSku } from '@/features/product/data/schema';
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
  const answer = useKept(query.data);
  const product = answer && withOrdinaryImages(answer.data);
  const { data: session, isPending: isPurchaseIdentityPending } = useSession();
  const viewerId = session?.user.id ?? null;
  useViewRecord(product?.id, viewerId);

  const modeForViewer = product
    ? derivePurchaseMode(product, viewerId, isPurchaseIdentityPending)
    : 'blocked';
  const isWholesale = modeForViewer === 'creator-wholesale';
  const wholesalePrice = useCreatorWholesaleUnitPrice(id, isWholesale).data;
  const { data: sizeTable } = useSizeTable(product?.categorySlug);
  const offer = useColors(id, product);
  const { retryColors } = offer;
  const selection = useSelection(offer, product?.skus);
  const pricing = usePricing(product, selection.sku, modeForViewer);
  // Its creator can have switched off all of them.
  const hasNoColors = offer.areColorsRead && offer.colors.length === 0;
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
    isLoading: !product && query.isLoading && !query.isFetchedAfterMount,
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
    ...offer,
    ...selection,
    ...pricing,
    activeHeroPage,
    setActiveHeroPage,
    openSheet,
    show: setOpenSheet,
    closeSheet: () => setOpenSheet(null),
    skuModalMode,
    openSkuModal: (mode: 'buy' | 'cart' = 'buy') => {
      if (!canOpen) return;
      retryColors();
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

/** The colours that are for sale, and the pictures that show them. */
function useColors(id: string | undefined, product: Product | undefined) {
  const query = useProductColors(id);
  const { data, isError, refetch } = query;
  const isSelecting = !data && query.isFetching;
  const images = product?.images ?? NONE;
  const known = data ?? (isError ? NONE : colorsOf(product?.skus ?? NONE));
  const colors = orderColors(
    known.filter(({ isActive }) => isActive),
    images,
  );
  return {
    known,
    colors,
    areColorsRead: data !== undefined,
    isSelecting,
    /** Without its colours, a product cannot be bought. */
    retryColors: () => {
      if (isError) void refetch();
    },
    heroLayout: layOutHero(images, colors),
    colorThumbnails: pickColorThumbnails(images, colors),
  };
}

/** Colour, size and material, and the SKU that they make. */
function useSelection(
  { known, colors, areColorsRead }: ReturnType<typeof useColors>,
  skus: ProductSku[] = NONE,
) {
  const catalog = useCatalog();
  const [chosenColor, setSelectedColor] = useState<string | null>(null);
  const [selectedSize, setSelectedSize] = useState<string | null>(null);
  const [selectedMaterial, setSelectedMaterial] = useState<string | null>(null);

  // The chosen one may leave the shop while somebody looks at it.
  const isOffered = colors.some(({ colorIdentifier }) => colorIdentifier === chosenColor);
  const selectedColor = isOffered ? chosenColor : null;
  const activeColor = selectedColor ?? colors[0]?.colorIdentifier ?? null;
  const choice = { color: activeColor, size: selectedSize, material: selectedMaterial };
  const { sizes, size, materials, material, sku } = chooseSku(skus, choice, catalog.sizeOrder);
  const colorName = known.find(({ colorIdentifier }) => colorIdentifier === activeColor);
  return {
    activeColor,
    selectedColor,
    sizes,
    selectedSize,
    setSelectedSize,
    materials,
    activeMaterial: material,
    setSelectedMaterial,
    sku,
    /** Null until the colours are known, because the chosen one may no longer be for sale. */
    selectedSku: areColorsRead ? sku : null,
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

/** What one piece costs, as far as it is known, and what the server takes off. */
function usePricing(
  product: Product | undefined,
  sku: ProductSku | null,
  purchaseMode: PurchaseMode,
) {
  const skus = product?.skus ?? NONE;
  const displayPrice = sku?.price ?? product?.price;
  const previewSkuId = product && pickPreviewSkuId(skus, sku?.id, product.price);
  const previewQuery = useProductPromoPreview(previewSkuId);
  const { preview, isLoading } = readPromoPreview(previewQuery, previewSkuId, skus);
  const pricing = deriveProductDetailPricing({
    product: product ?? NO_PRODUCT,
    preview,
    previewLoading: isLoading,
    originalPrice: displayPrice ?? 0,
    purchaseMode,
  });
  return {
    displayPrice,
    ...pricing,
    refetchPromoPreview: () => {
      if (previewSkuId) void previewQuery.refetch();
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
