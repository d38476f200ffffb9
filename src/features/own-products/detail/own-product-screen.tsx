import { useLingui } from '@lingui/react';
import { DotsThreeIcon } from 'phosphor-react-native/src/icons/DotsThree';
import Animated, { useAnimatedRef } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppBarAction } from '@/components/ui/app-bar';
import { DoubleTapShield } from '@/components/ui/double-tap-shield';
import { Icon } from '@/components/ui/icon';
import { LoadError } from '@/components/ui/load-error';
import { Panel } from '@/components/ui/panel';
import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import { useKept } from '@/data/use-kept';
import { useAuthenticatedRoute } from '@/features/auth/authenticated-route';
import { useManagedProduct } from '@/features/product/managed/queries';
import {
  canEditProductPrice,
  canTransitionProductStatus,
  type ManagedProduct,
} from '@/features/product/managed/schema';
import { isMissingError } from '@/lib/api-errors';
import { queryView } from '@/lib/query-view';
import { Page } from '@/navigation/page';
import { returnPath } from '@/navigation/return-path';
import { useRouteParams } from '@/navigation/route-params';

import { EditPriceSheet } from '../edit/edit-price-sheet';
import { EditTextSheet } from '../edit/edit-text-sheet';
import { ProductHeroImage } from '../images/product-hero-image';
import { ProductImagesSection } from '../images/product-images-section';
import { resolveMainImage } from '../main-image';
import { ChangeStatusSheet } from './change-status-sheet';
import { ColorsCard } from './colors-card';
import { InfoCard } from './info-card';
import { MetaCard } from './meta-card';
import { MoreMenuSheet } from './more-menu-sheet';
import { useOpenSheet } from './open-sheet';
import { StatusCard } from './status-card';
import { useProductChanges } from './use-product-changes';

/** One of the creator's own products, and all that can be changed about it. */
export function ProductDetailScreen() {
  const { _ } = useLingui();
  const { id } = useRouteParams();
  const isSignedIn = useAuthenticatedRoute(returnPath('/products', id ?? '')) === 'authenticated';
  const query = useManagedProduct(isSignedIn ? id : null);
  // What is being typed waits below sign-in, unless the product is gone.
  const kept = useKept(query.data);
  const product = isMissingError(query.error) ? undefined : kept;
  if (product) return <ProductPage product={product} />;
  return (
    <Page title={_('6Y8wEv' /* Product details */)}>
      {queryView(query) === 'loading' && id ? (
        <DetailSkeleton />
      ) : (
        <LoadError
          error={query.error}
          onRetry={query.refetch}
          retryLabel={_('YvXpzm' /* Try again */)}
          title={_('ACUvQ3' /* Loading failed */)}
        />
      )}
    </Page>
  );
}

const MOST_TITLE = 200;
const MOST_DESCRIPTION = 2000;

function ProductPage({ product }: { product: ManagedProduct }) {
  const { _ } = useLingui();
  const insets = useSafeAreaInsets();
  const pageScroll = useAnimatedRef<Animated.ScrollView>();
  const { status, permissions, images, colors } = product;
  const { minPrice, maxPrice } = permissions;
  const sheets = useOpenSheet();
  const { sheet, open, close } = sheets;
  const changes = useProductChanges(product, sheets);
  const canChangeStatus = canTransitionProductStatus(status, permissions.canChangeStatus);
  const canEditPrice = canEditProductPrice(status, permissions.canEditPrice);
  const mainImage = resolveMainImage(images);
  const isOpen = (name: string) => sheet?.name === name;

  return (
    <Page
      title={_('6Y8wEv' /* Product details */)}
      trailing={
        (canChangeStatus || permissions.canDeleteProduct) && (
          <AppBarAction
            accessibilityLabel={_('yeH-N2' /* More actions */)}
            edge="trailing"
            onPress={() => open('more')}
          >
            <Icon as={DotsThreeIcon} size={22} weight="bold" />
          </AppBarAction>
        )
      }
    >
      <Animated.ScrollView
        contentContainerClassName="gap-row-gap pt-1"
        contentContainerStyle={{ paddingBottom: insets.bottom + 24 }}
        ref={pageScroll}
        showsVerticalScrollIndicator={false}
      >
        <ProductHeroImage image={mainImage} key={mainImage?.id ?? 'empty'} />
        <StatusCard
          onChange={canChangeStatus ? () => open('status') : undefined}
          product={product}
        />
        <InfoCard canEditPrice={canEditPrice} onEdit={open} product={product} />
        {colors.length > 0 && (
          <DoubleTapShield>
            <ColorsCard
              canToggle={permissions.canToggleColorActive}
              colors={colors}
              onToggle={changes.toggleColor}
            />
          </DoubleTapShield>
        )}
        <ProductImagesSection pageScroll={pageScroll} product={product} />
        <MetaCard product={product} />
      </Animated.ScrollView>

      <EditTextSheet
        initialValue={product.title}
        isSaving={changes.isSaving}
        maxLength={MOST_TITLE}
        minLength={1}
        onClose={close}
        onSave={(text) => changes.save({ title: text.trim() })}
        placeholder={_('On4Unr' /* Enter a product name */)}
        title={_('pjBYAi' /* Edit name */)}
        visible={isOpen('title') && permissions.canEditTitle}
      />
      <EditTextSheet
        allowEmpty
        initialValue={product.description ?? ''}
        isSaving={changes.isSaving}
        maxLength={MOST_DESCRIPTION}
        multiline
        onClose={close}
        onSave={(text) => changes.save({ description: text.trim() || null })}
        placeholder={_('40OFci' /* Add notes on description, style, sizing… */)}
        title={_('8yHJtA' /* Edit description */)}
        visible={isOpen('description') && permissions.canEditDescription}
      />
      <EditPriceSheet
        initialPrice={product.price}
        isSaving={changes.isSaving}
        maxPrice={maxPrice}
        minPrice={minPrice}
        onClose={close}
        onSave={(price) => changes.save({ price })}
        visible={isOpen('price') && canEditPrice}
      />
      <ChangeStatusSheet
        canChangeStatus={canChangeStatus}
        current={status}
        isSaving={changes.pendingStatus !== null}
        onClose={close}
        onDismissed={changes.onStatusSheetDismissed}
        onSelect={changes.changeStatus}
        pendingStatus={changes.pendingStatus}
        visible={isOpen('status') && canChangeStatus}
      />
      <MoreMenuSheet
        canChangeStatus={canChangeStatus}
        canDelete={permissions.canDeleteProduct}
        isDeleting={changes.isDeleting}
        onChangeStatus={() => open('status')}
        onClose={close}
        onDelete={changes.confirmDeletion}
        visible={isOpen('more')}
      />
    </Page>
  );
}

const DetailSkeleton = () => (
  <SkeletonPulseGroup className="gap-row-gap pt-1">
    <Skeleton className="mx-page-gutter aspect-square rounded-media" />
    <Panel className="mx-page-gutter gap-3">
      <Skeleton className="h-4 w-2/3" />
      <Skeleton className="h-4 w-full" />
      <Skeleton className="h-4 w-1/2" />
    </Panel>
    <Panel className="mx-page-gutter gap-3">
      <Skeleton className="h-4 w-1/3" />
      <Skeleton className="h-24 w-full" />
    </Panel>
  </SkeletonPulseGroup>
);
