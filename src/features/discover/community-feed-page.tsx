/*
 * Shows a list of posts, either of one community or of all of them in a chosen sort. The selected
 * community belongs to the parent, while the sort and whether the user has chosen yet are kept
 * here. Rail, sort chips and the empty state's way out all go through `choose`, which rewinds the
 * list and updates both sides. The resulting id picks one of two queries, whose joined pages feed
 * the list, the follow buttons, the paging and the empty state. Before a first choice the page
 * falls back to the catalogue's first community and reports it upward in an effect.
 */
import { useLingui } from '@lingui/react';
import type { FlashListRef } from '@shopify/flash-list';
import { ImagesIcon } from 'phosphor-react-native/src/icons/Images';
import { type RefObject, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { NativeGesture } from 'react-native-gesture-handler';

import { cn } from '@/components/ui/class-names';
import { EmptyState } from '@/components/ui/empty-state';
import { FlashList } from '@/components/ui/list';
import { ListFooter } from '@/components/ui/list-footer';
import { LoadError } from '@/components/ui/load-error';
import { Panel } from '@/components/ui/panel';
import { PillAction } from '@/components/ui/pill-action';
import { AsyncRefreshControl } from '@/components/ui/refresh-control';
import { Typography } from '@/components/ui/typography';
import { pageLoader, useEmptyList } from '@/data/paging';
import { useAuthActionGate } from '@/features/auth/auth-gate';
import {
  useCommunityPosts,
  useGalleryCatalog,
  useGalleryFeed,
} from '@/features/gallery/feeds/queries';
import type { GalleryCommunity } from '@/features/gallery/feeds/schema';
import type { FeedSort } from '@/features/gallery/keys';
import { useFollowButtons } from '@/features/gallery/posts/follow-buttons';
import type { GalleryPost } from '@/features/gallery/posts/schema';
import { itemsOf, joinPages } from '@/lib/joined-pages';

import { CommunityFeedCard } from './community-feed-card';
import { CommunityRail } from './components/community-rail';
import { FeedChip } from './components/feed-chip';
import { CommunityFeedSkeleton } from './components/feed-skeletons';
import { SideScroller } from './components/side-scroller';
import { useNewPost } from './new-post';

const RETURN_TO = '/(tabs)/discover';
/**
 * Given to the query for one community; the feed of all posts is asked for without a size.
 */
const PAGE_SIZE = 20;
/**
 * One array for the life of the module, so `communities` keeps its identity while the catalogue
 * has no data, in place of a fresh `[]` at each render.
 */
const NONE: never[] = [];

type CommunityFeedPageProps = {
  /**
   * When false, the follow query is disabled, reaching the end of the list loads nothing, and a
   * refresh leaves the follows alone.
   */
  active: boolean;
  listRef: RefObject<FlashListRef<GalleryPost> | null>;
  /**
   * Undefined has two meanings: nothing chosen so far, or the posts of all. `hasChosen` tells them
   * apart.
   */
  selectedCommunityId?: string;
  onSelectedCommunityChange: (communityId: string | undefined) => void;
  socialInteractionsEnabled: boolean;
  pagerNativeGesture: NativeGesture;
};

export function CommunityFeedPage({
  active,
  listRef,
  selectedCommunityId,
  onSelectedCommunityChange,
  socialInteractionsEnabled,
  pagerNativeGesture,
}: CommunityFeedPageProps) {
  const { _ } = useLingui();
  const gate = useAuthActionGate(RETURN_TO);
  // Holds the wish and not what is shown: a guest with `following` stored here sees `hot`, and the
  // wish counts again once the gate no longer reports a guest.
  const [chosenSort, setChosenSort] = useState<FeedSort>('hot');
  // Turns true at the first choice and is not reset. Without it, choosing all posts would leave
  // the id undefined and the first community would come straight back.
  const [hasChosen, setHasChosen] = useState(false);
  // A guest follows nobody, so after a sign-out this feed would be empty.
  const sort = chosenSort === 'following' && gate.status === 'guest' ? 'hot' : chosenSort;

  const catalog = useGalleryCatalog({ works: '1' });
  const communities = catalog.data?.communities ?? NONE;
  const firstId = communities[0]?.id;
  // Until the user has chosen anything, the first community is shown.
  const communityId = selectedCommunityId ?? (hasChosen ? undefined : firstId);
  // Tells the parent about the fallback. With undefined outside and `c1` as the first id, it
  // reports `c1`; once that comes back as the selection, both sides are equal and the effect stays
  // quiet.
  useEffect(() => {
    if (communityId !== selectedCommunityId) onSelectedCommunityChange(communityId);
  }, [communityId, selectedCommunityId, onSelectedCommunityChange]);

  const writePost = useNewPost(communityId);

  // Both queries are called on each render, as hooks must be; `isEverything` decides which of them
  // is shown and refreshed.
  const communityPosts = useCommunityPosts({ communityId, pageSize: PAGE_SIZE });
  const isEverything = communityId === undefined;
  const everything = useGalleryFeed(
    'community',
    sort,
    // While the communities load, wait: the first of them is shown in place of this feed.
    isEverything && (hasChosen || !catalog.isPending),
  );
  const feed = isEverything ? everything : communityPosts;
  // Narrowed to `items`, the part of a page that the joining needs, so that one line serves either
  // feed.
  const pages: readonly { items: GalleryPost[] }[] | undefined = feed.data?.pages;
  const posts = joinPages(pages, itemsOf);

  // An author with several posts in the list occurs here several times.
  const authorIds = posts.map(({ author }) => author.id);
  const follows = useFollowButtons({
    userIds: authorIds,
    enabled: active && socialInteractionsEnabled,
    returnTo: RETURN_TO,
  });
  const { toggle } = follows;
  // The card hands back the whole post, but following goes by author, so one tap concerns each
  // card of that author.
  const toggleFollow = ({ author }: GalleryPost) => toggle(author.id);

  // Jumps to the top without animation, so the new feed does not open at the old one's offset.
  // Leaving `nextSort` out keeps the stored sort: after `latest`, picking a community leaves
  // `latest` in store, although no sort chip is lit meanwhile.
  const choose = (nextCommunityId: string | undefined, nextSort = chosenSort) => {
    listRef.current?.scrollToOffset({ offset: 0, animated: false });
    setHasChosen(true);
    setChosenSort(nextSort);
    onSelectedCommunityChange(nextCommunityId);
  };
  // The requests run side by side, and the promise resolves when the last is done. The catalogue
  // is among them so that the rail is renewed with the posts; the `undefined` of an inactive page
  // counts as done at once.
  const refresh = () =>
    Promise.all([
      isEverything ? everything.refresh() : communityPosts.refetch(),
      catalog.refetch(),
      active ? follows.refetch() : undefined,
    ]);

  const loadMore = pageLoader(feed);
  const { state, retry } = useEmptyList(posts.length, feed, active);
  // A state other than loading or failed means there is nothing to show. From a community or
  // `following`, the button leads to `hot` over all posts; from `hot` or `latest` over all posts
  // there is no wider feed, so it offers writing a post if social actions are on.
  const empty =
    state === 'loading' ? (
      <CommunityFeedSkeleton />
    ) : state === 'failed' ? (
      <LoadError onRetry={retry} title={_('pstErr' /* Failed to load posts */)} />
    ) : (
      <EmptyState
        description={_('flwHnt' /* Follow creators to see their new posts here */)}
        icon={ImagesIcon}
        title={_('ijeIxf' /* No posts yet */)}
      >
        {!isEverything || sort === 'following' ? (
          <PillAction onPress={() => choose(undefined, 'hot')}>
            {_('6Oqp09' /* See what's for you */)}
          </PillAction>
        ) : (
          socialInteractionsEnabled && (
            <PillAction onPress={writePost}>{_('tvEK-e' /* New post */)}</PillAction>
          )
        )}
      </EmptyState>
    );

  return (
    <View className="w-full max-w-reading flex-1 self-center">
      <FlashList
        ref={listRef}
        ListEmptyComponent={empty}
        ListFooterComponent={<ListFooter isEmpty={posts.length === 0} query={feed} />}
        ListHeaderComponent={
          <FeedHeader
            communities={communities}
            isLoading={catalog.isPending}
            onChoose={choose}
            pagerNativeGesture={pagerNativeGesture}
            selectedId={communityId}
            sort={sort}
          />
        }
        alwaysBounceVertical
        contentContainerStyle={styles.content}
        data={posts}
        keyExtractor={idOf}
        onEndReached={() => active && loadMore()}
        onEndReachedThreshold={0.45}
        refreshControl={
          <AsyncRefreshControl onRefresh={refresh} testID="discover-community-refresh-control" />
        }
        renderItem={({ item }) => (
          <CommunityFeedCard
            isFollowPending={follows.isBusy(item.author.id)}
            isFollowing={follows.isFollowing(item.author.id)}
            onFollowPress={
              socialInteractionsEnabled && item.author.id !== follows.viewerId
                ? toggleFollow
                : undefined
            }
            post={item}
            socialInteractionsEnabled={socialInteractionsEnabled}
          />
        )}
        testID="discover-community-feed"
      />
    </View>
  );
}

type FeedHeaderProps = {
  communities: readonly GalleryCommunity[];
  isLoading: boolean;
  /** None for the posts of all. */
  selectedId?: string;
  /**
   * The sort in effect and not the stored wish, so for a guest `following` is not lit.
   */
  sort: FeedSort;
  /**
   * Without a `sort` the stored one is kept; an undefined id asks for the posts of all.
   */
  onChoose: (communityId: string | undefined, sort?: FeedSort) => void;
  pagerNativeGesture: NativeGesture;
};

function FeedHeader({
  communities,
  isLoading,
  selectedId,
  sort,
  onChoose,
  pagerNativeGesture,
}: FeedHeaderProps) {
  const { _ } = useLingui();
  const gate = useAuthActionGate(RETURN_TO);
  // Undefined when no listed community has the selected id; the heading then takes its general
  // title and plain colour.
  const community = communities.find(({ id }) => id === selectedId);
  // Sorts belong to the feed of all posts, so a chip also drops the community, and none is lit
  // while a community is selected. `following` goes through the gate, which decides whether the
  // choice goes ahead; the other two choose directly.
  const sortChip = (value: FeedSort, label: string) => (
    <FeedChip
      key={value}
      className="px-2.5"
      label={label}
      onPress={() =>
        value === 'following'
          ? gate.run(() => onChoose(undefined, value))
          : onChoose(undefined, value)
      }
      role="tab"
      selected={selectedId === undefined && sort === value}
    />
  );
  return (
    <View className="mb-3 gap-content-gap pt-1">
      <CommunityRail
        communities={communities}
        isLoading={isLoading}
        onSelect={(id) => onChoose(id)}
        pagerNativeGesture={pagerNativeGesture}
        selectedId={selectedId}
      />
      <Panel
        className="mx-page-gutter overflow-hidden p-0 py-1 pl-4"
        testID="discover-community-controls"
      >
        <View className="flex-row items-center gap-2" testID="discover-community-heading">
          <View className="max-w-2/5">
            <Typography
              aria-live="polite"
              className={cn('text-lg', community && 'text-content-brand')}
              numberOfLines={1}
              role="heading"
              testID="discover-community-title"
              weight="bold"
            >
              {community?.title ?? _('NTbbZY' /* All posts */)}
            </Typography>
          </View>
          <SideScroller
            className="flex-1"
            contentContainerClassName="grow justify-end pr-1"
            pagerNativeGesture={pagerNativeGesture}
            role="tablist"
            testID="discover-community-sort-bar"
          >
            {sortChip('following', _('WcaTcC' /* Following */))}
            {sortChip('hot', _('vU9o7P' /* For you */))}
            {sortChip('latest', _('p3GRT2' /* Latest */))}
          </SideScroller>
        </View>
      </Panel>
    </View>
  );
}

/**
 * Kept outside the component, so the list gets the same function on each render.
 */
const idOf = ({ id }: GalleryPost) => id;
const styles = StyleSheet.create({ content: { paddingBottom: 20 } });
