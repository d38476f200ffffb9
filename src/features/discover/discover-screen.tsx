/*
 * Lays two swipeable pages, works and community posts, under a bar with tabs, and keeps tabs,
 * pager and bar actions in step. The pager controller holds the page index: a tab press goes in
 * through selectPage, and the page derived from intentIndex comes back out to the tab strip, to
 * the active flag of both pages and to the choice of list that scrolls to the top. The selected
 * community lives here as well, because the community page sets it and the new-post action in the
 * bar reads it.
 */
import { useLingui } from '@lingui/react';
import type { FlashListRef } from '@shopify/flash-list';
import { useScrollToTop } from 'expo-router';
import { BellIcon } from 'phosphor-react-native/src/icons/Bell';
import { MagnifyingGlassIcon } from 'phosphor-react-native/src/icons/MagnifyingGlass';
import { NotePencilIcon } from 'phosphor-react-native/src/icons/NotePencil';
import { useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppBar, AppBarAction } from '@/components/ui/app-bar';
import { Icon } from '@/components/ui/icon';
import { usePagerController } from '@/components/ui/pager-controller';
import { PagerTabStrip } from '@/components/ui/pager-tab-strip';
import { APP_BAR_LAYOUT } from '@/components/ui/tokens';
import { useAuthActionGate } from '@/features/auth/auth-gate';
import type { GalleryPost } from '@/features/gallery/posts/schema';
import { useGallerySocialInteractionsEnabled } from '@/features/gallery/posts/social-interactions';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';
import { useRouteParams } from '@/navigation/route-params';
import { PageView } from '@/platform/page-view';

import { CommunityFeedPage } from './community-feed-page';
import { DiscoverWorksPage } from './discover-works-page';
import { useNewPost } from './new-post';

/**
 * The position in this tuple is the page index, so the children of PageView must stand in the same
 * order. A tab value is turned into an index with indexOf, and the index back into a value by
 * lookup.
 */
const PAGES = ['discover', 'community'] as const;

export function DiscoverScreen() {
  const { _ } = useLingui();
  const { top } = useSafeAreaInsets();
  const { category: requestedCategoryKey } = useRouteParams();
  const { intentIndex, selectPage, pageProgress, pageViewProps } = usePagerController(PAGES.length);
  // Index 1 gives 'community'; an index outside the tuple falls back to 'discover'.
  const page = PAGES[intentIndex] ?? 'discover';
  // The same gesture object goes to the detector around the pager and to both pages. Rows inside
  // them need this very object to name the swipe they hold back.
  const pagerNativeGesture = Gesture.Native();
  const socialInteractionsEnabled = useGallerySocialInteractionsEnabled();
  // Undefined until the community page reports a choice through onSelectedCommunityChange.
  const [communityId, setCommunityId] = useState<string>();

  // A category in the route belongs to the works page, so that page is brought forward first.
  // Choosing the category itself is left to DiscoverWorksPage, which also clears the parameter.
  useEffect(() => {
    if (requestedCategoryKey) selectPage(0);
  }, [requestedCategoryKey, selectPage]);

  const worksList = useRef<FlashListRef<GalleryPost>>(null);
  const communityList = useRef<FlashListRef<GalleryPost>>(null);
  // Both lists stay referenced, and the page decides which one answers a scroll to the top.
  const shownList = page === 'discover' ? worksList : communityList;
  useScrollToTop({
    current: {
      // The ref is read when the call comes, not at render, so a list that was remounted under a
      // new key is still found. With no list mounted nothing happens.
      scrollToTop: () => shownList.current?.scrollToOffset({ offset: 0, animated: true }),
    },
  });

  return (
    <View className="flex-1 bg-background" style={{ paddingTop: top }} testID="discover-safe-area">
      <AppBar testID="discover-top-bar">
        <PagerTabStrip
          className="min-w-0 flex-1"
          indicatorTestID="discover-section-indicator"
          onChange={(value) => selectPage(PAGES.indexOf(value as (typeof PAGES)[number]))}
          pageProgress={pageProgress}
          tabs={[
            {
              value: 'discover',
              label: _('sYYonk' /* Discover */),
              testID: 'discover-section-tab-discover',
            },
            {
              value: 'community',
              label: _('Q4ZfeT' /* Community */),
              testID: 'discover-section-tab-community',
            },
          ]}
          testID="discover-section-tabs"
          value={page}
        />
        <TopActions
          canPublish={page === 'community' && socialInteractionsEnabled}
          communityId={communityId}
        />
      </AppBar>
      <GestureDetector gesture={pagerNativeGesture}>
        <PageView {...pageViewProps} style={{ flex: 1 }}>
          <View key="discover" collapsable={false}>
            <DiscoverWorksPage
              active={page === 'discover'}
              listRef={worksList}
              pagerNativeGesture={pagerNativeGesture}
              requestedCategoryKey={requestedCategoryKey}
            />
          </View>
          <View key="community" collapsable={false}>
            <CommunityFeedPage
              active={page === 'community'}
              listRef={communityList}
              onSelectedCommunityChange={setCommunityId}
              pagerNativeGesture={pagerNativeGesture}
              selectedCommunityId={communityId}
              socialInteractionsEnabled={socialInteractionsEnabled}
            />
          </View>
        </PageView>
      </GestureDetector>
    </View>
  );
}

/**
 * The trailing slot holds one action at a time: writing a post if canPublish is true, otherwise
 * the search. On the community page with social interactions turned off, the search therefore
 * stays.
 */
function TopActions({ canPublish, communityId }: { canPublish: boolean; communityId?: string }) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  // The gate gets the same route that the press opens, and the navigation is passed to run as a
  // callback rather than called directly.
  const messagesGate = useAuthActionGate('/(tabs)/messages');
  // Called even while the search action is shown, since a hook may not depend on a condition.
  const writePost = useNewPost(communityId);
  return (
    <View className="flex-row" testID="discover-top-actions">
      <AppBarAction
        accessibilityLabel={_('V80bWD' /* Messages */)}
        onPress={() => messagesGate.run(() => navigation.navigate('/(tabs)/messages'))}
        testID="discover-notification-action"
      >
        <Icon
          as={BellIcon}
          size={APP_BAR_LAYOUT.actionIconSize}
          testID="discover-notification-icon"
        />
      </AppBarAction>
      {canPublish ? (
        <AppBarAction
          accessibilityLabel={_('tvEK-e' /* New post */)}
          edge="trailing"
          onPress={writePost}
          testID="discover-community-publish-action"
        >
          <Icon as={NotePencilIcon} size={APP_BAR_LAYOUT.actionIconSize} />
        </AppBarAction>
      ) : (
        <AppBarAction
          accessibilityLabel={_('0-XuZh' /* Search works */)}
          edge="trailing"
          onPress={() => navigation.push('/gallery/search')}
        >
          <Icon as={MagnifyingGlassIcon} size={APP_BAR_LAYOUT.actionIconSize} />
        </AppBarAction>
      )}
    </View>
  );
}
