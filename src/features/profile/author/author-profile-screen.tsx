import { useLingui } from '@lingui/react';
import { useIsFocused } from 'expo-router/react-navigation';
import { ImagesIcon } from 'phosphor-react-native/src/icons/Images';
import { ShoppingBagIcon } from 'phosphor-react-native/src/icons/ShoppingBag';
import { useEffect, useEffectEvent, useState } from 'react';
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import Animated, {
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
} from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { EmptyState } from '@/components/ui/empty-state';
import { LoadError } from '@/components/ui/load-error';
import { ScreenTheme } from '@/components/ui/screen-theme';
import { Spinner } from '@/components/ui/spinner';
import { APP_BAR_LAYOUT } from '@/components/ui/tokens';
import { useEmptyList } from '@/data/paging';
import { useViewerId } from '@/data/session';
import {
  GALLERY_MASONRY_CELL_INSET,
  GALLERY_MASONRY_GAP,
} from '@/features/gallery/masonry/card-masonry-list';
import { PublicPostMasonryCell } from '@/features/gallery/masonry/public-post-masonry-cell';
import { useFollowButtons } from '@/features/gallery/posts/follow-buttons';
import { hasGalleryPostCover } from '@/features/gallery/posts/post-display';
import {
  useGalleryFollowCounts,
  useGalleryUserPosts,
  useGalleryUserProfile,
} from '@/features/gallery/posts/queries';
import type { GalleryUserProfile } from '@/features/gallery/posts/schema';
import { useGallerySocialInteractionsEnabled } from '@/features/gallery/posts/social-interactions';
import { useShopProducts } from '@/features/people/shops';
import { filterPublicProducts } from '@/features/product/public-products';
import { ShopShareSheet } from '@/features/sharing/shop-card/shop-share-sheet';
import { itemsOf, joinPages } from '@/lib/joined-pages';
import { queryView } from '@/lib/query-view';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';
import { returnPath } from '@/navigation/return-path';
import { useRouteParams } from '@/navigation/route-params';
import { PageView } from '@/platform/page-view';

import { useCollapsiblePageScroll } from '../scroll/collapsible-page-scroll';
import { useCollapsingPager } from '../scroll/collapsing-pager';
import { getCollapsibleScrollableContentMinHeight } from '../scroll/page-offsets';
import { usePagerSize } from '../scroll/pager-size';
import { AuthorGrid, type AuthorPage } from './author-grid';
import { AuthorHeader, type FollowState } from './author-header';
import { AuthorTabs } from './author-tabs';
import { AuthorTopChrome } from './author-top-chrome';
import { AUTHOR_PROFILE_TABS, parseAuthorProfileTabParam } from './sections';
import {
  hasShopProductImageGeometry,
  type PicturedShopProduct,
  ShopProductItem,
} from './shop-product-item';

/** What anybody sees of a creator: what they have published, and what they sell. */
export function AuthorProfileScreen() {
  const { _ } = useLingui();
  const { username = '' } = useRouteParams();
  const profile = useGalleryUserProfile(username);
  const atTop = useSharedValue(0);
  if (profile.data) {
    // After signing in, everything is read anew: header and pages then begin together.
    return <Author onRefresh={profile.refetch} profile={profile.data} username={username} />;
  }
  return (
    <ScreenTheme theme="dark">
      <View className="flex-1 bg-background">
        {queryView(profile) === 'loading' && username !== '' ? (
          <View className="flex-1 items-center justify-center">
            <Spinner />
          </View>
        ) : (
          <LoadError
            error={profile.error}
            onRetry={profile.refetch}
            title={_('92DSh3' /* Failed to load creator profile */)}
          />
        )}
        <AuthorTopChrome headerOffset={atTop} />
      </View>
    </ScreenTheme>
  );
}

type AuthorProps = { username: string; profile: GalleryUserProfile; onRefresh: () => unknown };

function Author({ username, profile, onRefresh }: AuthorProps) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const { top } = useSafeAreaInsets();
  const isFocused = useIsFocused();

  const posts = useGalleryUserPosts(username);
  const works = joinPages(posts.data?.pages, itemsOf).filter(hasGalleryPostCover);
  const emptyWorks = useEmptyList(works.length, posts);
  const shop = useShopProducts(username);
  const products = filterPublicProducts(joinPages(shop.data?.pages, itemsOf)).filter(
    hasShopProductImageGeometry,
  );
  const emptyProducts = useEmptyList(products.length, shop);
  const mayHaveProducts =
    products.length > 0 || shop.isPending || emptyProducts.state === 'loading';

  const counts = useGalleryFollowCounts(profile.id);
  const { follow, refetchFollow } = useFollow(username, profile, counts.data?.followers);

  // An answer from before may already say that there is nothing for sale.
  const { section } = useRouteParams();
  const [initialIndex] = useState(() =>
    mayHaveProducts && parseAuthorProfileTabParam(section) === 'products' ? 1 : 0,
  );
  const header = useFloatingHeader(top + APP_BAR_LAYOUT.height);
  const { headerOffset, collapseDistance } = header;
  const activePageIndex = useSharedValue(initialIndex);
  const worksScroll = useCollapsiblePageScroll(headerOffset, activePageIndex, 0, isFocused);
  const productsScroll = useCollapsiblePageScroll(headerOffset, activePageIndex, 1, isFocused);
  const { width, height, measure } = usePagerSize();
  const { intentIndex, selectPage, pageViewProps } = useCollapsingPager({
    pages: [worksScroll, productsScroll],
    headerOffset,
    activePageIndex,
    initialIndex,
    collapseDistance,
    width,
  });
  const activeTab = AUTHOR_PROFILE_TABS[intentIndex] ?? 'works';
  const hasProductsPage = products.length > 0 || activeTab === 'products';
  const isSoldOut = activeTab === 'products' && !mayHaveProducts;
  const showWorks = useEffectEvent(() => selectPage(0));
  useEffect(() => {
    if (isSoldOut) showWorks();
  }, [isSoldOut]);

  const refreshes = [onRefresh, posts.refetch, shop.refetch, counts.refetch, refetchFollow];
  const page: AuthorPage = {
    width,
    contentTopInset: header.height,
    contentMinHeight: getCollapsibleScrollableContentMinHeight(height, collapseDistance),
    onRefresh: () => Promise.all(refreshes.map((refresh) => refresh())),
  };
  const openProduct = ({ id }: PicturedShopProduct) =>
    navigation.push({ pathname: '/product/[id]', params: { id } });
  // By itself, it stays the same when the list is read again, and so do the products.
  const renderProduct = (product: PicturedShopProduct) => (
    <View style={styles.product}>
      <ShopProductItem onPress={openProduct} product={product} />
    </View>
  );
  const pageTheme = activeTab === 'products' ? 'light' : 'dark';
  return (
    <ScreenTheme theme={pageTheme}>
      <View className="flex-1 bg-background">
        <PageView
          {...pageViewProps}
          offscreenPageLimit={1}
          onLayout={measure}
          scrollEnabled={hasProductsPage}
          style={{ flex: 1 }}
        >
          <View collapsable={false} key="works">
            <ScreenTheme theme="dark">
              <View className="flex-1 bg-background">
                <AuthorGrid
                  empty={
                    <EmptyState
                      icon={ImagesIcon}
                      title={_('F7jZiO' /* This creator hasn't published any works yet */)}
                    />
                  }
                  emptyList={emptyWorks}
                  items={works}
                  page={page}
                  query={posts}
                  renderItem={(post) => <PublicPostMasonryCell post={post} />}
                  scroll={worksScroll}
                  testID="author-works"
                />
              </View>
            </ScreenTheme>
          </View>
          <View collapsable={false} key="products">
            <ScreenTheme theme="light">
              <View className="flex-1 bg-background">
                {hasProductsPage && (
                  <AuthorGrid
                    empty={
                      <EmptyState
                        icon={ShoppingBagIcon}
                        title={_('9u5mUI' /* This creator hasn't listed any products yet */)}
                      />
                    }
                    emptyList={emptyProducts}
                    items={products}
                    page={page}
                    query={shop}
                    renderItem={renderProduct}
                    scroll={productsScroll}
                    testID="author-products"
                  />
                )}
              </View>
            </ScreenTheme>
          </View>
        </PageView>
        <Animated.View
          onLayout={header.measure}
          pointerEvents="box-none"
          style={[styles.header, header.collapsing]}
        >
          <ScreenTheme theme="dark">
            <AuthorHeader
              follow={follow}
              followers={counts.data?.followers ?? 0}
              following={counts.data?.following ?? 0}
              onLayout={header.measureSummary}
              profile={profile}
            />
            {/* Shows beside the round corners of the tabs. */}
            <View className="bg-background" pointerEvents="box-none">
              <ScreenTheme theme={pageTheme}>
                <AuthorTabs
                  active={activeTab}
                  onSelect={(tab) => selectPage(AUTHOR_PROFILE_TABS.indexOf(tab))}
                  tabs={hasProductsPage ? AUTHOR_PROFILE_TABS : ['works']}
                />
              </ScreenTheme>
            </View>
          </ScreenTheme>
          <View className="h-3 bg-background" pointerEvents="none" />
        </Animated.View>
        <ShareableTopChrome
          follow={follow}
          hasShop={shop.data !== undefined}
          headerOffset={headerOffset}
          profile={profile}
        />
      </View>
    </ScreenTheme>
  );
}

type ShareableTopChromeProps = {
  profile: GalleryUserProfile;
  follow: FollowState | null;
  headerOffset: SharedValue<number>;
  hasShop: boolean;
};

function ShareableTopChrome({ hasShop, profile, ...chrome }: ShareableTopChromeProps) {
  const viewerId = useViewerId();
  const [isSharing, setIsSharing] = useState(false);
  return (
    <>
      <ScreenTheme theme="dark">
        <AuthorTopChrome
          onShare={hasShop ? () => setIsSharing(true) : undefined}
          profile={profile}
          {...chrome}
        />
      </ScreenTheme>
      {hasShop && (
        <ShopShareSheet
          isOwnShop={profile.id === viewerId}
          onClose={() => setIsSharing(false)}
          shop={profile}
          visible={isSharing}
        />
      )}
    </>
  );
}

/** Both follow buttons of the page; none for oneself, nor while nobody can follow. */
function useFollow(username: string, profile: GalleryUserProfile, followersCount = 0) {
  const isEnabled = useGallerySocialInteractionsEnabled();
  const { id, displayUsername, name, image, worksCount } = profile;
  const { viewerId, isFollowing, isBusy, toggle, refetch } = useFollowButtons({
    userIds: [id],
    enabled: isEnabled,
    returnTo: returnPath('/gallery/author', username),
  });
  const target = {
    id,
    username: profile.username,
    displayUsername,
    name,
    image,
    worksCount,
    followersCount,
  };
  const follow: FollowState | null =
    isEnabled && viewerId !== id
      ? { isFollowing: isFollowing(id), isPending: isBusy(id), toggle: () => toggle(id, target) }
      : null;
  return { follow, refetchFollow: refetch };
}

/** Below the bar, until the header has been measured. */
const ESTIMATED_HEIGHT = 292;
const TABS_HEIGHT = 60;

/** The header's heights, and its way up until only the tabs are left under the bar. */
function useFloatingHeader(barHeight: number) {
  const [blockHeight, measure] = useMeasuredHeight();
  const [measuredSummary, measureSummary] = useMeasuredHeight();
  const height = blockHeight ?? barHeight + ESTIMATED_HEIGHT;
  const summaryHeight = measuredSummary ?? Math.max(0, height - TABS_HEIGHT);
  const collapseDistance = Math.max(0, summaryHeight - barHeight);
  const headerOffset = useSharedValue(0);
  const collapsing = useAnimatedStyle(() => ({
    transform: [
      { translateY: -Math.round(Math.min(Math.max(headerOffset.get(), 0), collapseDistance)) },
    ],
  }));
  return { height, collapseDistance, headerOffset, collapsing, measure, measureSummary };
}

function useMeasuredHeight() {
  const [height, setHeight] = useState<number>();
  const measure = ({ nativeEvent }: LayoutChangeEvent) => {
    const measured = nativeEvent.layout.height;
    if (measured > 0 && !(Math.abs(measured - (height ?? 0)) < 0.5)) setHeight(measured);
  };
  return [height, measure] as const;
}

const styles = StyleSheet.create({
  header: { position: 'absolute', top: 0, left: 0, right: 0 },
  product: { paddingHorizontal: GALLERY_MASONRY_CELL_INSET, paddingBottom: GALLERY_MASONRY_GAP },
});
