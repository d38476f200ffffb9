import {
  useFocusEffect,
  useIsFocused,
  useNavigation,
  useScrollToTop,
} from 'expo-router/react-navigation';
import { type ComponentType, useCallback, useEffect, useEffectEvent, useState } from 'react';
import { View } from 'react-native';
import Animated, { type SharedValue, useSharedValue } from 'react-native-reanimated';

import { ScreenTheme } from '@/components/ui/screen-theme';
import { showError } from '@/components/ui/toast';
import { queryScopes } from '@/data/query-scopes';
import { useViewerId } from '@/data/session';
import { getWorkOwnerId } from '@/data/unfinished-work';
import { useUntilAnswered } from '@/data/until-answered';
import { galleryKeys } from '@/features/gallery/keys';
import { useGalleryFollowCounts, useGalleryUserProfile } from '@/features/gallery/posts/queries';
import { ProfileReminderBanner } from '@/features/onboarding/profile-reminder-banner';
import { useUsernameInfo, useUserProfile } from '@/features/people/own-profile';
import { useShopOwner } from '@/features/people/shops';
import { ShopShareSheet } from '@/features/sharing/shop-card/shop-share-sheet';
import { i18n } from '@/lib/i18n/i18n';
import { queryView } from '@/lib/query-view';
import { openTab } from '@/navigation/open-tab';
import { useRefreshOldOnFocus } from '@/navigation/refresh-on-focus';
import { useClearRouteParam, useRouteParams } from '@/navigation/route-params';
import { PageView } from '@/platform/page-view';

import { DraftsGrid } from '../drafts/drafts-grid';
import { resolveProfilePostsCount } from '../posts-count';
import {
  type CollapsiblePageScroll,
  useCollapsiblePageScroll,
} from '../scroll/collapsible-page-scroll';
import { useCollapsingPager } from '../scroll/collapsing-pager';
import { getCollapsibleScrollableContentMinHeight } from '../scroll/page-offsets';
import { usePagerSize } from '../scroll/pager-size';
import type { ProfilePage } from './collapsing-grid';
import { useProfileHeaderLayout } from './header/layout';
import { ProfileHeader } from './header/profile-header';
import { MaterialsPage } from './materials/materials-page';
import { ProductsPage } from './products/products-page';
import { ProfileScreenSkeleton } from './profile-screen-skeleton';
import { PROFILE_SECTION_THEMES } from './section-theme';
import { parseProfileSectionParam, PROFILE_SECTIONS, type ProfileSection } from './sections';
import { WorksPage } from './works/works-page';

/** Everything that the signed-in user has made. */
export function ProfileScreen() {
  const viewerId = useViewerId();
  if (viewerId === null) return <WayHome />;
  return (
    <ScreenTheme theme="dark">
      <View className="flex-1 bg-background">
        {viewerId === undefined ? (
          <ProfileScreenSkeleton />
        ) : (
          <Profile key={viewerId} viewerId={viewerId} />
        )}
      </View>
    </ScreenTheme>
  );
}

/**
 * Home opens, and says so if the session has ended by itself. If an action has noticed that, sign-in
 * covers this page, and stays.
 */
function WayHome() {
  const screen = useNavigation();
  useFocusEffect(
    useCallback(() => {
      const leave = () => {
        if (!screen.isFocused()) return;
        if (getWorkOwnerId())
          showError(i18n._('2pqb1E' /* Session expired, please log in again */));
        openTab('/');
      };
      const timer = setTimeout(leave, 0);
      return () => clearTimeout(timer);
    }, [screen]),
  );
  return null;
}

function Profile({ viewerId }: { viewerId: string }) {
  const isFocused = useIsFocused();
  const { section: wantedSection } = useRouteParams();
  const [initialIndex] = useState(() =>
    PROFILE_SECTIONS.indexOf(parseProfileSectionParam(wantedSection) ?? 'products'),
  );

  const profile = useUserProfile();
  const view = queryView(profile);
  const username = useUsernameInfo();
  const galleryProfile = useUntilAnswered(useGalleryUserProfile(username.data?.username ?? ''));
  const follows = useGalleryFollowCounts(viewerId);
  useRefreshOldOnFocus(galleryKeys.followCounts(viewerId), queryScopes.creatorProducts);

  const [contentHeight, setContentHeight] = useState<number>();
  const layout = useProfileHeaderLayout(profile.data?.creatorVerified === false, contentHeight);
  const { collapseDistance, headerHeight } = layout;

  const headerOffset = useSharedValue(0);
  const activePageIndex = useSharedValue(initialIndex);
  const header = { headerOffset, activePageIndex, isFocused };
  const scrolls: Record<ProfileSection, CollapsiblePageScroll> = {
    products: useSectionScroll('products', header),
    drafts: useSectionScroll('drafts', header),
    works: useSectionScroll('works', header),
    materials: useSectionScroll('materials', header),
  };
  const { width, height, measure } = usePagerSize();
  const { intentIndex, selectPage, isNear, pageProgress, pageViewProps } = useCollapsingPager({
    pages: PROFILE_SECTIONS.map((section) => scrolls[section]),
    headerOffset,
    activePageIndex,
    initialIndex,
    collapseDistance,
    width,
  });
  const activeSection = PROFILE_SECTIONS[intentIndex] ?? 'products';
  const openSection = (section: ProfileSection) => selectPage(PROFILE_SECTIONS.indexOf(section));
  useSectionParam(openSection, isFocused);
  useScrollToTop({ current: { scrollToTop: scrolls[activeSection].scrollToTop } });

  const refreshes: (() => unknown)[] = [profile.refetch, username.refetch, follows.refetch];
  if (username.data?.username) refreshes.push(galleryProfile.refetch);
  const refreshHeader = () => Promise.all(refreshes.map((refresh) => refresh()));
  const contentMinHeight = getCollapsibleScrollableContentMinHeight(height, collapseDistance);
  const share = useShopShare();
  return (
    <>
      <PageView {...pageViewProps} offscreenPageLimit={1} onLayout={measure} style={{ flex: 1 }}>
        {PROFILE_SECTIONS.map((section, index) => (
          <View collapsable={false} key={section}>
            {isNear(index) && (
              <ScreenTheme theme={PROFILE_SECTION_THEMES[section]}>
                <View className="flex-1 bg-background">
                  <SectionPage
                    contentMinHeight={contentMinHeight}
                    contentTopInset={headerHeight}
                    onRefreshProfile={refreshHeader}
                    scroll={scrolls[section]}
                    section={section}
                    width={width}
                  />
                </View>
              </ScreenTheme>
            )}
          </View>
        ))}
      </PageView>
      <ProfileHeader
        activeSection={activeSection}
        counts={{
          posts: resolveProfilePostsCount(galleryProfile.data),
          likes: galleryProfile.data?.likesReceived ?? 0,
          followers: follows.data?.followers ?? 0,
          following: follows.data?.following ?? 0,
        }}
        headerOffset={headerOffset}
        isLoading={view === 'loading' || view === 'offline'}
        layout={layout}
        onContentHeightChange={setContentHeight}
        onSectionChange={openSection}
        onSharePress={share.open}
        pageProgress={pageProgress}
        profile={profile.data}
        shareDisabled={!share.sheet}
      />
      <ProfileReminderBanner />
      {share.sheet}
    </>
  );
}

type Header = {
  headerOffset: SharedValue<number>;
  activePageIndex: SharedValue<number>;
  isFocused: boolean;
};

const useSectionScroll = (
  section: ProfileSection,
  { headerOffset, activePageIndex, isFocused }: Header,
) =>
  useCollapsiblePageScroll(
    headerOffset,
    activePageIndex,
    PROFILE_SECTIONS.indexOf(section),
    isFocused,
  );

const PAGES: Record<ProfileSection, ComponentType<{ page: ProfilePage }>> = {
  products: ProductsPage,
  drafts: DraftsPage,
  works: WorksPage,
  materials: MaterialsPage,
};

function SectionPage({
  section,
  scroll,
  width,
  contentTopInset,
  contentMinHeight,
  onRefreshProfile,
}: ProfilePage & { section: ProfileSection }) {
  // Made here, it stays the same, and so does the page, while another section is chosen.
  const page = { scroll, width, contentTopInset, contentMinHeight, onRefreshProfile };
  const Page = PAGES[section];
  return <Page page={page} />;
}

function DraftsPage({ page }: { page: ProfilePage }) {
  const { contentTopInset, contentMinHeight } = page;
  const { attach, onScroll, onScrollableReady } = page.scroll;
  return (
    <Animated.ScrollView
      ref={attach}
      contentContainerStyle={{ paddingTop: contentTopInset, minHeight: contentMinHeight }}
      onContentSizeChange={onScrollableReady}
      onScroll={onScroll}
      overScrollMode="never"
      scrollEventThrottle={16}
      showsVerticalScrollIndicator={false}
      testID="profile-drafts"
    >
      <DraftsGrid />
    </Animated.ScrollView>
  );
}

/** Each arrival of a section opens it once, also when the same one is asked for again. */
function useSectionParam(open: (section: ProfileSection) => void, isFocused: boolean) {
  const { section } = useRouteParams();
  const clearParam = useClearRouteParam();
  const apply = useEffectEvent(() => {
    const wanted = parseProfileSectionParam(section);
    if (!wanted) return;
    open(wanted);
    clearParam('section');
  });
  useEffect(() => {
    if (isFocused && section) apply();
  }, [isFocused, section]);
}

/** People without a shop have nothing to share; until that is known, the action waits. */
function useShopShare() {
  const username = useUsernameInfo();
  const shop = useShopOwner(username.data?.username ?? '');
  const [isOpen, setIsOpen] = useState(false);
  const mayHaveShop =
    username.isPending || (Boolean(username.data) && (shop.isPending || Boolean(shop.data)));
  return {
    open: mayHaveShop ? () => setIsOpen(true) : undefined,
    sheet: shop.data && (
      <ShopShareSheet
        isOwnShop
        onClose={() => setIsOpen(false)}
        shop={{ ...shop.data, name: shop.data.name || shop.data.username }}
        visible={isOpen}
      />
    ),
  };
}
