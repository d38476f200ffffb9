import { useLingui } from '@lingui/react';
import { useRouter } from 'expo-router';
import { HashIcon } from 'phosphor-react-native/src/icons/Hash';
import { MagnifyingGlassIcon } from 'phosphor-react-native/src/icons/MagnifyingGlass';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppBarAction } from '@/components/ui/app-bar';
import { EmptyState } from '@/components/ui/empty-state';
import { Icon } from '@/components/ui/icon';
import { FlashList } from '@/components/ui/list';
import { LoadError } from '@/components/ui/load-error';
import { PillAction } from '@/components/ui/pill-action';
import { AsyncRefreshControl } from '@/components/ui/refresh-control';
import { Spinner } from '@/components/ui/spinner';
import { TitleBar } from '@/components/ui/title-bar';
import { APP_BAR_LAYOUT } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';
import { useEmptyList } from '@/data/paging';
import { useGalleryTagFeed } from '@/features/gallery/feeds/queries';
import {
  GALLERY_MASONRY_CELL_INSET,
  GALLERY_MASONRY_CONTAINER_INSET,
  resolveGalleryGridColumnCount,
  useCardMasonryList,
} from '@/features/gallery/masonry/card-masonry-list';
import { PublicPostMasonryCell } from '@/features/gallery/masonry/public-post-masonry-cell';
import { hasGalleryPostCover } from '@/features/gallery/posts/post-display';
import type { GalleryPost } from '@/features/gallery/posts/schema';
import { joinPages } from '@/lib/joined-pages';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';
import { useRouteParams } from '@/navigation/route-params';

export function TagScreen() {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const openSearch = () => navigation.push('/gallery/search');
  const { top, bottom } = useSafeAreaInsets();
  const { name = '' } = useRouteParams();
  const feed = useGalleryTagFeed(name);
  const pages = feed.data?.pages;
  const items = joinPages(pages, (page) => page.items.map(({ data }) => data)).filter(
    hasGalleryPostCover,
  );
  const { state, retry } = useEmptyList(items.length, feed);
  const { data, listKey, listProps } = useCardMasonryList({
    items,
    numColumns: resolveGalleryGridColumnCount(useWindowDimensions().width),
    getItemKey: ({ id }) => id,
    streamKey: name,
    pagination: { ...feed, enabled: name !== '' },
  });
  return (
    <View className="flex-1 bg-background" style={{ paddingTop: top }}>
      <TagAppBar name={name} onSearch={openSearch} />
      <FlashList
        key={listKey}
        {...listProps}
        ListEmptyComponent={
          state === 'loading' ? (
            <View className="items-center py-24">
              <Spinner />
            </View>
          ) : state === 'failed' ? (
            <LoadError onRetry={retry} title={_('pstErr' /* Failed to load posts */)} />
          ) : (
            <EmptyState icon={HashIcon} title={_('h4JshR' /* No posts with this tag yet */)}>
              <PillAction onPress={openSearch}>{_('AdbgNZ' /* Search other tags */)}</PillAction>
            </EmptyState>
          )
        }
        ListHeaderComponent={
          data.length > 0 ? (
            <Typography className="text-sm text-muted-foreground" style={styles.count}>
              {_('oCUyDq' /* {0} shown */, { 0: data.length })}
            </Typography>
          ) : null
        }
        alwaysBounceVertical
        contentContainerStyle={[styles.content, { paddingBottom: bottom + 24 }]}
        data={data}
        refreshControl={<AsyncRefreshControl onRefresh={feed.refresh} />}
        renderItem={renderPost}
        testID="gallery-tag-feed"
      />
    </View>
  );
}

function TagAppBar({ name, onSearch }: { name: string; onSearch: () => void }) {
  const { _ } = useLingui();
  const router = useRouter();
  return (
    <TitleBar
      onBack={router.back}
      testID="gallery-tag-app-bar"
      title={`#${name}`}
      trailing={
        <AppBarAction
          accessibilityLabel={_('AdbgNZ' /* Search other tags */)}
          edge="trailing"
          onPress={onSearch}
        >
          <Icon as={MagnifyingGlassIcon} size={APP_BAR_LAYOUT.actionIconSize} />
        </AppBarAction>
      }
    />
  );
}

const renderPost = ({ item }: { item: GalleryPost }) => <PublicPostMasonryCell post={item} />;

const styles = StyleSheet.create({
  content: { paddingHorizontal: GALLERY_MASONRY_CONTAINER_INSET },
  count: { paddingHorizontal: GALLERY_MASONRY_CELL_INSET, paddingTop: 4, paddingBottom: 12 },
});
