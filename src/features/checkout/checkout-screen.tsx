import { useLingui } from '@lingui/react';
import { useQueries } from '@tanstack/react-query';
import { ShoppingCartIcon } from 'phosphor-react-native/src/icons/ShoppingCart';
import { ScrollView, View } from 'react-native';

import { EmptyState } from '@/components/ui/empty-state';
import { PillAction } from '@/components/ui/pill-action';
import { useAuthActionGate } from '@/features/auth/auth-gate';
import { CreatorLine } from '@/features/people/creator-line';
import { useCatalog } from '@/features/product/catalog-metadata';
import { productQuery } from '@/features/product/data/queries';
import { sortLines } from '@/features/product/data/skus';
import { useGoBack } from '@/navigation/go-back';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';
import { Page } from '@/navigation/page';
import { useRouteParams } from '@/navigation/route-params';

import { toCheckoutItem } from './checkout-item';
import {
  AddressSection,
  CHECKOUT_CARD,
  CheckoutBottomBar,
  CheckoutItemCard,
} from './checkout-sections';
import { useCheckoutState } from './checkout-state';
import { useCheckoutStore } from './checkout-store';
import { useAutoCheckoutSubmit, useCheckoutSubmit } from './checkout-submit';
import { useOpenCreatedOrder } from './open-created-order';
import { PriceBreakdown } from './price-breakdown';
import type { CheckoutItem, CheckoutLineItem } from './schema';

/** Lets the screen slide away before it is emptied. */
const EMPTY_AFTER_MS = 300;

export function CheckoutScreen() {
  const { _ } = useLingui();
  const goBack = useGoBack();
  const openCreatedOrder = useOpenCreatedOrder();
  const navigation = useGuardedNavigation();
  const gate = useAuthActionGate('/checkout');
  const { source, purchase } = useRouteParams();
  const checkout = useCheckoutState();
  const { items, preview, buyingAddress, canSubmit, isFetchingPreview } = checkout;

  const { submit, isSubmitting } = useCheckoutSubmit({
    previewInput: checkout.previewInput,
    resolvedPreview: checkout.resolvedPreview,
    isPreviewFetching: isFetchingPreview,
    source,
    onCreated: (order) => {
      openCreatedOrder(order);
      setTimeout(() => emptyCheckoutOf(items), EMPTY_AFTER_MS);
    },
    onUnauthorized: gate.recoverAuthentication,
    onAdjustItems: goBack,
  });
  useAutoCheckoutSubmit({
    purchase,
    hasAddress: buyingAddress.address !== null,
    preview,
    canSubmit: canSubmit && !isSubmitting,
    submit,
  });

  const pickAddress = () => {
    const selectedId = buyingAddress.address?.id;
    const params = { mode: 'select', ...(selectedId && { selectedId }) };
    gate.run(() => navigation.push({ pathname: '/address', params }));
  };

  if (items.length === 0) {
    return (
      <View className="flex-1 bg-background">
        <EmptyState icon={ShoppingCartIcon} title={_('dz1nVY' /* Nothing to check out */)}>
          <PillAction onPress={goBack}>{_('CnuXDM' /* Back to Product */)}</PillAction>
        </EmptyState>
      </View>
    );
  }
  return (
    <Page title={_('iEGLyH' /* Checkout */)}>
      <ScrollView
        className="flex-1"
        contentContainerClassName="gap-row-gap px-page-gutter pt-2 pb-6"
        keyboardShouldPersistTaps="handled"
        showsVerticalScrollIndicator={false}
      >
        <AddressSection
          address={buyingAddress.address}
          isLoading={buyingAddress.isLoading || buyingAddress.isUnknown}
          isOrdered={purchase !== undefined}
          onPress={pickAddress}
        />
        <LinesCard
          items={items}
          lineItems={preview?.lineItems}
          onQuantityChange={checkout.updateItemQuantity}
        />
        <PriceBreakdown
          couponCodeDraft={checkout.couponCodeDraft}
          onAdjustItems={goBack}
          onApplyCode={checkout.handleApplyCouponCode}
          onCouponChange={checkout.handleCouponDraftChange}
          preview={preview}
        />
      </ScrollView>
      <CheckoutBottomBar
        disabled={!canSubmit}
        loading={isSubmitting || isFetchingPreview}
        onSubmit={submit}
        total={preview?.total ?? null}
      />
    </Page>
  );
}

/** By then the buyer may have begun another purchase. */
function emptyCheckoutOf(ordered: CheckoutItem[]): void {
  const { items, reset } = useCheckoutStore.getState();
  if (items === ordered) reset();
}

type LinesCardProps = {
  items: CheckoutItem[];
  lineItems: CheckoutLineItem[] | undefined;
  onQuantityChange: (skuId: string, quantity: number) => void;
};

/** Lines of a link have no names. They come from the products that the server prices. */
function useDescribed(items: CheckoutItem[], lineItems: CheckoutLineItem[] = []): CheckoutItem[] {
  const unnamed = items.flatMap(({ skuId, productName }) => (productName ? [] : [skuId]));
  const sold = lineItems.filter(({ skuId }) => unnamed.includes(skuId));
  const productIds = [...new Set(sold.map(({ productId }) => productId))];
  const products = useQueries({ queries: productIds.map((id) => productQuery(id)) });
  return items.map((item) => {
    if (item.productName) return item;
    for (const { data } of products) {
      const sku = data?.data.skus.find(({ id }) => id === item.skuId);
      if (data && sku) return toCheckoutItem(data.data, sku, item.quantity);
    }
    return item;
  });
}

function LinesCard({ items: given, lineItems, onQuantityChange }: LinesCardProps) {
  const { sizeOrder } = useCatalog();
  const items = useDescribed(given, lineItems);
  const [first] = items;
  return (
    <View className={`${CHECKOUT_CARD} gap-4`}>
      {first?.creatorName ? (
        <CreatorLine image={first.creatorImage} name={first.creatorName} />
      ) : null}
      {sortLines(items, sizeOrder).map((item) => (
        <CheckoutItemCard
          item={item}
          key={item.skuId}
          lineItem={lineItems?.find(({ skuId }) => skuId === item.skuId)}
          onQuantityChange={onQuantityChange}
        />
      ))}
    </View>
  );
}
