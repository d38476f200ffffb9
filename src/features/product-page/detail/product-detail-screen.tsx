/*
 * Chooses between a skeleton, a not-found page, an error with a retry and the product page itself.
 * One call of useProductDetailState holds the product, the choices and the name of the open sheet,
 * and its result is handed down whole, so gallery, thumbnails, bottom bar and sheets follow the
 * same values. Scrolling takes its own path: shared values from useProductSectionNavigation drive
 * the header's progress and its active tab. The header, the bottom bar, the image viewer and the
 * sheets are siblings of the scroll view, so they do not move with its content.
 */
import { useLingui } from '@lingui/react';
import { type ReactNode, type Ref, useState } from 'react';
import { useWindowDimensions, View } from 'react-native';
import Animated, { useDerivedValue, useSharedValue } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { ImageViewerModal } from '@/components/ui/image-viewer';
import { ListEnd } from '@/components/ui/list-footer';
import { scrollProgress } from '@/components/ui/scroll-header';
import { Typography } from '@/components/ui/typography';
import { getCommerceRecoveryAction } from '@/data/recovery-action';
import { getCoverImage } from '@/features/product/data/images';
import type { Product, ProductImage } from '@/features/product/data/schema';
import { SizeHelper } from '@/features/product/sizes/size-helper';
import { hasSizeTableData } from '@/features/product/sizes/size-table';
import { ShareSheet } from '@/features/sharing/share-sheet';
import { formatProductCardPrice } from '@/lib/money';
import { useNewest } from '@/lib/use-newest';
import { useGoBack } from '@/navigation/go-back';

import { AfterSalesSheet } from '../purchase/after-sales-sheet';
import { BulkPurchaseModal } from '../purchase/bulk/bulk-purchase-modal';
import { SkuPickerModal } from '../purchase/sku-picker-modal';
import { AnimatedHeader } from './animated-header';
import { AutoHeightImage } from './auto-height-image';
import { BlockBanner } from './block-banner';
import { BottomActionBar } from './bottom-action-bar';
import { ColorThumbnailStrip } from './color-thumbnail-strip';
import { CreatorCard } from './creator-card';
import { HeroGallery, PRODUCT_HERO_ASPECT_RATIO } from './hero-gallery';
import { SectionDivider } from './info-row';
import { MoreActionsSheet } from './more-actions-sheet';
import { PriceAndTitle } from './price-and-title';
import { ProductDetailSkeleton } from './product-detail-skeleton';
import { ProductFacts } from './product-facts';
import { ProductLoadError, ProductNotFound } from './product-failures';
import { ProductParamsModal } from './product-params-modal';
import { useProductSectionNavigation } from './section-navigation';
import { type ProductDetailState, useProductDetailState } from './use-product-detail-state';

/** Everything about one product, and the ways to buy it. */
export function ProductDetailScreen() {
  const state = useProductDetailState();
  const { product, isLoading, isError, error } = state;
  // True only for a first load with nothing to show yet. A retry after a failure does not set it
  // again, so the error page stays in place instead of flashing back to the skeleton.
  if (isLoading) return <ProductDetailSkeleton />;
  // This has to come before the general error below, which would otherwise take this case too and
  // offer a retry for a product that is gone. ProductNotFound also refreshes the lists of products
  // when it mounts.
  if (isError && getCommerceRecoveryAction(error).kind === 'product-not-found') {
    return <ProductNotFound />;
  }
  // The second half covers a missing product without an error, and it is what lets ProductPage
  // take a product that is never undefined.
  if (isError || !product) return <ProductLoadError onRetry={state.refetchProduct} />;
  // The choices live in the hook above, so they outlast a ProductPage that gives way to an error
  // page. What ProductPage keeps itself, the viewer and isBuying, starts afresh when it mounts
  // again.
  return <ProductPage product={product} state={state} />;
}

type PageProps = { product: Product; state: ProductDetailState };

/** Where its sections begin, below the status bar: the header lies over some of the space above them. */
const SECTIONS_TOP = 80;

function ProductPage({ product, state }: PageProps) {
  const { _ } = useLingui();
  const { width } = useWindowDimensions();
  const insets = useSafeAreaInsets();
  const goBack = useGoBack();
  // The sum is the height that the header covers, used both for jumping to a section and for
  // telling which one is reached. With an inset of 47 it is 127: a section at 900 is scrolled to
  // 773, and its tab becomes active from 763, since 763 + 127 + 10 = 900. The refs must sit on the
  // content and its sections, because positions are measured between them.
  const { scrollY, scrollViewRef, contentRef, sizeRef, outfitRef, detailRef, ...navigation } =
    useProductSectionNavigation(insets.top + SECTIONS_TOP);
  // Shared between the gallery, which receives it as galleryHeight, and the header progress below.
  // The width counts here only for the first render: a shared value ignores a later initial value.
  const heroHeight = useSharedValue(width / PRODUCT_HERO_ASPECT_RATIO);
  // The header changes over 40 points of scrolling, just after the gallery has gone by: with a
  // gallery 500 high, from 520 to 560. As a derived value it follows the scroll without rendering
  // this page again.
  const headerProgress = useDerivedValue(() =>
    scrollProgress(scrollY.get(), heroHeight.get() + 20, heroHeight.get() + 60),
  );
  // Closing changes only the visible flag and keeps the index. A tap on a picture sets both at
  // once, so the viewer never opens with the index of an earlier tap.
  const [viewer, setViewer] = useState({ visible: false, index: 0 });
  // Reported by the purchase sheet through Sheets and read by BottomActionBar. The two are
  // siblings, so the flag has to live in their common parent.
  const [isBuying, setIsBuying] = useState(false);
  // The selected colour is null until somebody picks one, and again if that colour is no longer
  // offered. The purchase sheet gets activeColor instead, which then falls back to the first
  // colour.
  const { heroLayout, selectedColor, handleColorChange, sizeTable, activeHeroPage } = state;
  // show opens its sheet whatever the purchase mode, while openSkuModal does nothing when buying
  // is blocked and first retries colours that failed to load. Its argument is the mode, 'buy' by
  // default, so callbacks that mean the default wrap it in a function that passes nothing on.
  const { show, openSkuModal } = state;
  // A function that is called at the moment of the tap. Comparing with state.openSheet directly
  // would use the value from the render that made the handler, and the viewer could open together
  // with a sheet.
  const openSheet = useNewest(state.openSheet);

  return (
    <View className="flex-1 bg-card">
      <Animated.ScrollView
        bounces={false}
        onContentSizeChange={navigation.measureSections}
        onScroll={navigation.handleMainScroll}
        ref={scrollViewRef as never}
        scrollEventThrottle={16}
        showsVerticalScrollIndicator={false}
        testID="product-page"
      >
        <View ref={contentRef}>
          <HeroGallery
            activeIndex={activeHeroPage}
            galleryHeight={heroHeight}
            layout={heroLayout}
            onImagePress={(index) => {
              // The second tap on an address lands here, before the purchase sheet is back over the page.
              if (!openSheet()) setViewer({ visible: true, index });
            }}
            onIndexChange={state.setActiveHeroPage}
            onSelectedColorChange={handleColorChange}
            screenWidth={width}
            selectedColor={selectedColor}
            title={product.title}
          />
          <ColorThumbnailStrip
            activeColor={selectedColor}
            items={state.colorThumbnails}
            onColorSelect={handleColorChange}
            onViewAll={() => openSkuModal()}
          />
          <BlockBanner userId={product.userId} />
          <PriceAndTitle {...state} product={product} />
          <SectionDivider />
          <ProductFacts
            onSelect={() => openSkuModal()}
            onShowAfterSales={() => show('after-sales')}
            onShowParams={() => show('params')}
            params={product.params}
            selection={state.selection}
            sellsSingly={state.purchaseMode !== 'creator-wholesale'}
          />
          <SectionDivider />
          {product.owner && <CreatorCard owner={product.owner} />}
          <SectionDivider />
          {hasSizeTableData(sizeTable) && (
            <View ref={sizeRef}>
              <SizeHelper screenWidth={width} sizeTable={sizeTable} />
              <SectionDivider />
            </View>
          )}
          <Pictures
            images={product.images}
            ref={outfitRef}
            title={_('3opFyh' /* Looks */)}
            type="MODEL"
          >
            <View className="h-5" />
            <SectionDivider />
          </Pictures>
          <Pictures
            images={product.images}
            ref={detailRef}
            title={_('QMho1Q' /* Product details */)}
            type="DETAIL"
          />
          <View style={{ paddingBottom: insets.bottom + 56 }}>
            <ListEnd />
          </View>
        </View>
      </Animated.ScrollView>
      <AnimatedHeader
        activeTab={navigation.activeTab}
        hasSizeSection={state.sizes.length > 1}
        onBack={goBack}
        onMore={() => show('more')}
        onScrollToSection={navigation.scrollToSection}
        onShare={() => show('share')}
        progress={headerProgress}
      />
      <BottomActionBar
        creatorWholesaleMinQuantity={product.creatorWholesaleMinQuantity}
        creatorWholesaleUnitPrice={state.creatorWholesaleUnitPrice}
        disabledLabel={useBlockedReason(state)}
        isBuying={isBuying}
        onOpenBulkPurchase={state.openBulkModal}
        onOpenSkuModal={openSkuModal}
        productId={product.id}
        purchaseMode={state.purchaseMode}
      />
      <ImageViewerModal
        images={heroLayout.pages.map(({ image }) => image)}
        initialIndex={viewer.index}
        onClose={() => setViewer({ ...viewer, visible: false })}
        visible={viewer.visible}
      />
      <Sheets onBuyingChange={setIsBuying} product={product} state={state} />
    </View>
  );
}

/** Why nothing can be bought now, or null. */
function useBlockedReason(state: ProductDetailState): string | null {
  const { _ } = useLingui();
  // The hook above has to run before this return, so that the order of hooks stays the same when
  // the mode changes.
  if (state.purchaseMode !== 'blocked') return null;
  // Asked first because it is temporary: until the session is known, a reason drawn from the
  // availability could appear and then be replaced.
  if (state.isPurchaseIdentityPending) return _('9rtCHH' /* Confirming purchase eligibility… */);
  if (state.availability === 'blocked-delisted') return _('eu2JoC' /* No longer for sale */);
  // Whatever else blocks buying ends at the last label. That includes a product whose own status
  // is fine but whose colours were read and are all inactive, since the state hook sets the mode
  // to 'blocked' for it.
  return state.availability === 'blocked-unknown'
    ? _('8WD7vP' /* Product status is currently unavailable */)
    : _('XXUHJZ' /* Not for sale */);
}

type PicturesProps = {
  images: ProductImage[];
  /**
   * Compared exactly with each image's imageType, so a different spelling or case matches nothing
   * and the whole section disappears.
   */
  type: string;
  title: string;
  /**
   * Stays null while there are no pictures of this type. The section navigation then records 0 for
   * it, which means that the section is not on the page.
   */
  ref: Ref<View>;
  /** Below the pictures. */
  children?: ReactNode;
};

/** All pictures of a kind, one under the other. */
function Pictures({ images, type, title, ref, children }: PicturesProps) {
  const { width } = useWindowDimensions();
  // The filter makes a new array, so sorting in place leaves the product's own images untouched
  // for the other components that read them. Sort orders 3, 1, 2 are shown as 1, 2, 3, and equal
  // ones keep their given order.
  const ofType = images
    .filter(({ imageType }) => imageType === type)
    .sort((one, other) => one.sortOrder - other.sortOrder);
  // Heading and children go too, so no title or divider is left over an empty space.
  if (ofType.length === 0) return null;
  return (
    <View ref={ref}>
      <Typography className="px-4 pt-4 pb-3 text-base" role="heading" weight="semibold">
        {title}
      </Typography>
      {ofType.map((image) => (
        <AutoHeightImage
          imageHeight={image.height ?? null}
          imageWidth={image.width ?? null}
          key={image.id}
          screenWidth={width}
          uri={image.url}
        />
      ))}
      {children}
    </View>
  );
}

/**
 * The callback carries the buying state up from the purchase sheet, past this component, to the
 * page.
 */
type SheetsProps = PageProps & { onBuyingChange: (isBuying: boolean) => void };

function Sheets({ product, state, onBuyingChange }: SheetsProps) {
  // The price can be undefined. The purchase sheet receives it as it is, while sharing gets an
  // empty text in that case; a price of 0 is still formatted.
  const { openSheet, closeSheet, displayPrice } = state;
  // Gives each sheet its visibility and its way to close from the single name in the state, so two
  // are never visible together. With openSheet at 'params', only sheet('params') is visible; at
  // null, none is. Showing another name replaces the current sheet without closing it first.
  const sheet = (name: typeof openSheet) => ({ visible: openSheet === name, onClose: closeSheet });
  return (
    <>
      <SkuPickerModal
        {...sheet('sku')}
        activeColor={state.activeColor}
        colors={state.colors}
        displayPrice={displayPrice}
        isSelecting={state.isSelecting}
        materials={state.materials}
        mode={state.skuModalMode}
        onBuyingChange={onBuyingChange}
        onColorChange={state.handleColorChange}
        onMaterialChange={state.setSelectedMaterial}
        onSizeChange={state.setSelectedSize}
        product={product}
        promo={state.promo}
        purchaseMode={state.purchaseMode}
        selectedMaterial={state.activeMaterial}
        selectedSize={state.selectedSize}
        selectedSku={state.selectedSku}
        sizes={state.sizes}
      />
      <ProductParamsModal {...sheet('params')} params={product.params} />
      <BulkPurchaseModal
        {...sheet('bulk')}
        creatorWholesaleUnitPrice={state.creatorWholesaleUnitPrice}
        onQuantitiesChange={state.setBulkQuantities}
        product={product}
        purchaseMode={state.purchaseMode}
        quantities={state.bulkQuantities}
      />
      <ShareSheet
        {...sheet('share')}
        displayPrice={displayPrice === undefined ? '' : formatProductCardPrice(displayPrice)}
        imageUrl={getCoverImage(product.images)?.url ?? ''}
        images={product.images}
        isOwner={state.isOwnProduct}
        productId={product.id}
        title={product.title}
      />
      <MoreActionsSheet
        {...sheet('more')}
        ownerId={product.owner?.id}
        ownerName={product.owner?.name}
        productId={product.id}
      />
      <AfterSalesSheet {...sheet('after-sales')} />
    </>
  );
}
