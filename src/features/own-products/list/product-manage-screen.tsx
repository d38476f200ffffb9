/*
 * Lets a signed-in creator browse their own products by status tab. The verification status
 * decides what is seen: until it says verified, there is a spinner or a retry, and a settled "no"
 * replaces the screen with the application to become a creator. Once verified, the chosen tab goes
 * down to the list, which loads its own pages and opens a product when its card is pressed.
 */
import { useLingui } from '@lingui/react';
import { useFocusEffect } from 'expo-router/react-navigation';
import { PackageIcon } from 'phosphor-react-native/src/icons/Package';
import { useCallback, useState } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { EmptyState } from '@/components/ui/empty-state';
import { FlashList } from '@/components/ui/list';
import { ListFooter } from '@/components/ui/list-footer';
import { LoadError } from '@/components/ui/load-error';
import { AsyncRefreshControl } from '@/components/ui/refresh-control';
import { SkeletonPulseGroup } from '@/components/ui/skeleton';
import { Spinner } from '@/components/ui/spinner';
import { StatusTabs } from '@/components/ui/status-tabs';
import { pageLoader } from '@/data/paging';
import { useAuthenticatedRoute } from '@/features/auth/authenticated-route';
import { useCreatorVerificationStatus } from '@/features/creator/queries';
import { useManageProducts } from '@/features/product/managed/queries';
import type { OwnProduct } from '@/features/product/managed/schema';
import {
  PRODUCT_MANAGE_TABS,
  type ProductManageTab,
  TAB_LABEL,
} from '@/features/product/managed/tabs';
import { joinPages } from '@/lib/joined-pages';
import { queryView } from '@/lib/query-view';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';
import { Page } from '@/navigation/page';

import { ProductManageCard, ProductManageCardSkeleton } from './product-manage-card';

type CreatorStatus = ReturnType<typeof useCreatorVerificationStatus>;

/** A creator's own products. Whoever is no creator yet is led to becoming one. */
export function ProductManageScreen() {
  const { _ } = useLingui();
  const [tab, setTab] = useState<ProductManageTab>('all');
  // The result is passed to the status query, which thus depends on the sign-in.
  const isSignedIn = useAuthenticatedRoute('/products/manage') === 'authenticated';
  const status = useCreatorVerificationStatus(isSignedIn);
  // It has to stand above the early return below: hooks must run in the same order on every
  // render.
  useLeaveUnlessVerified(status);

  // A creator known to be unverified also lands here, and normally sees the spinner until the
  // replacement happens.
  if (!status.data?.verified) {
    return (
      <Page title={_('muPF8d' /* My shop */)}>
        <View className="flex-1 justify-center">
          {['failed', 'offline'].includes(queryView(status)) ? (
            <LoadError
              onRetry={status.refetch}
              retryLabel={_('YvXpzm' /* Try again */)}
              title={_('cFpX11' /* Couldn't load your creator status */)}
            />
          ) : (
            <Spinner className="self-center" size="lg" />
          )}
        </View>
      </Page>
    );
  }
  // The key on ProductList mounts a new list for each tab, so neither scroll position nor row
  // state carries over from the last one.
  return (
    <Page barClassName="bg-card" title={_('muPF8d' /* My shop */)}>
      <StatusTabs
        active={tab}
        labelClassName="text-sm"
        onChange={setTab}
        tabs={PRODUCT_MANAGE_TABS.map((value) => ({ value, label: _(TAB_LABEL[value]) }))}
      />
      <ProductList key={tab} tab={tab} />
    </Page>
  );
}

/**
 * Waits for a read that is under way: right after an upgrade, the cached answer is still the old
 * one. It also waits for focus, because the router replaces whatever screen is on top.
 */
function useLeaveUnlessVerified({ data, fetchStatus }: CreatorStatus) {
  const navigation = useGuardedNavigation();
  // With no data yet, the comparison with false fails and nobody is sent away. A cached false with
  // fetchStatus "fetching" waits too; if that read brings true, the shop opens instead.
  const mustLeave = data?.verified === false && fetchStatus === 'idle';
  // useCallback is needed here: the effect runs again whenever its callback changes, so a new
  // function on each render would repeat it while the screen has focus.
  useFocusEffect(
    useCallback(() => {
      if (mustLeave) navigation.replace('/creator-apply');
    }, [mustLeave, navigation]),
  );
}

/**
 * Kept outside the component, so joinPages gets the same function on every render.
 */
const productsOf = ({ data }: { data: OwnProduct[] }) => data;

function ProductList({ tab }: { tab: ProductManageTab }) {
  const { bottom } = useSafeAreaInsets();
  const { push } = useGuardedNavigation();
  const query = useManageProducts(tab);
  const products = joinPages(query.data?.pages, productsOf);
  // One function serves all rows, which lets the memo of ProductManageCard skip rows whose product
  // is unchanged.
  const open = useCallback(
    ({ id }: OwnProduct) => push({ pathname: '/products/[id]', params: { id } }),
    [push],
  );
  // Skeletons stand in while there is no data at all; the empty notice needs an answer without
  // products. Loading a further page does not show the pull-to-refresh indicator. The bottom
  // padding adds 24 to the safe area, so an inset of 34 gives 58.
  return (
    <FlashList
      contentContainerStyle={{ padding: 12, paddingBottom: bottom + 24 }}
      data={products}
      ItemSeparatorComponent={Gap}
      keyExtractor={({ id }) => id}
      ListEmptyComponent={query.data ? <NoProducts /> : <ProductListSkeleton />}
      ListFooterComponent={<ListFooter isEmpty={products.length === 0} marksEnd query={query} />}
      onEndReached={pageLoader(query)}
      onEndReachedThreshold={0.5}
      refreshControl={
        <AsyncRefreshControl
          onRefresh={query.refetch}
          refreshing={query.isRefetching && !query.isFetchingNextPage}
        />
      }
      renderItem={({ item }) => <ProductManageCard onPress={open} product={item} />}
    />
  );
}

/**
 * Uses the same row-gap size as the skeleton list, so the spacing stays put when products arrive.
 */
const Gap = () => <View className="h-row-gap" />;

function NoProducts() {
  const { _ } = useLingui();
  return (
    <EmptyState
      description={_('NWjWFZ' /* Your products will show up here */)}
      icon={PackageIcon}
      title={_('W4VSmQ' /* No products here */)}
    />
  );
}

const ProductListSkeleton = () => (
  <SkeletonPulseGroup className="gap-row-gap">
    {[0, 1, 2, 3].map((card) => (
      <ProductManageCardSkeleton key={card} />
    ))}
  </SkeletonPulseGroup>
);
