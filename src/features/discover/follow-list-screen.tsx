/*
 * Shows the followers of a user and the people they follow as two tabs over one list, for the
 * signed-in user or for somebody named in the route. The route decides whose lists they are, the
 * tab decides the direction, and together they pick one query that feeds the rows, the footer and
 * the empty state. Guests who open their own lists are asked to sign in. Follow state for the rows
 * comes from a single hook over the listed user ids, not from each row.
 */
import { useLingui } from '@lingui/react';
import { useIsFocused } from 'expo-router';
import { LockSimpleIcon } from 'phosphor-react-native/src/icons/LockSimple';
import { UserIcon } from 'phosphor-react-native/src/icons/User';
import { UserPlusIcon } from 'phosphor-react-native/src/icons/UserPlus';
import { UsersIcon } from 'phosphor-react-native/src/icons/Users';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { UserAvatar } from '@/components/ui/avatar';
import { EmptyState } from '@/components/ui/empty-state';
import { FlashList } from '@/components/ui/list';
import { ListFooter } from '@/components/ui/list-footer';
import { LoadError } from '@/components/ui/load-error';
import { PagerTabStrip } from '@/components/ui/pager-tab-strip';
import { PillAction } from '@/components/ui/pill-action';
import { AsyncRefreshControl } from '@/components/ui/refresh-control';
import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import { SCREEN_CONTENT_HORIZONTAL_INSET, SPACING_TOKENS } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';
import { pageLoader, useEmptyList } from '@/data/paging';
import { useAuthActionGate } from '@/features/auth/auth-gate';
import type { FollowDirection } from '@/features/gallery/keys';
import { FollowButton } from '@/features/gallery/posts/follow-button';
import { useFollowButtons } from '@/features/gallery/posts/follow-buttons';
import {
  useGalleryUserFollows,
  useMyGalleryFollowers,
  useMyGalleryFollowing,
} from '@/features/gallery/posts/queries';
import type { GalleryFollowUser } from '@/features/gallery/posts/schema';
import { useGallerySocialInteractionsEnabled } from '@/features/gallery/posts/social-interactions';
import { isApiErrorCode } from '@/lib/api-errors';
import { itemsOf, joinPages } from '@/lib/joined-pages';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';
import { openTab } from '@/navigation/open-tab';
import { Page } from '@/navigation/page';
import { useRouteParams } from '@/navigation/route-params';

/**
 * Handed to the sign-in gate and to the follow buttons alike, so both name this screen as the
 * place to return to.
 */
const RETURN_TO = '/gallery/follows';
/**
 * Sets the order of the tabs and also serves as the list of values accepted from the route.
 */
const DIRECTIONS: readonly FollowDirection[] = ['followers', 'following'];

export function FollowListScreen() {
  const { _ } = useLingui();
  const params = useRouteParams();
  // An empty username counts as none, hence || and not ??. Without a username the screen shows the
  // user's own lists.
  const username = params.username || undefined;
  const isOwn = username === undefined;
  // The route value is read on the first render alone; later the tabs own the direction. A missing
  // or unknown value, such as 'friends', opens the followers.
  const [direction, setDirection] = useState(
    () => DIRECTIONS.find((one) => one === params.direction) ?? 'followers',
  );

  const followers = useMyGalleryFollowers();
  const following = useMyGalleryFollowing();
  // Gets an undefined username on the user's own lists, where its result is not used. The hook is
  // still called, because the order of hooks must not change.
  const theirs = useGalleryUserFollows(username, direction);
  // For another user the direction is already part of the query, so only the own lists need a
  // choice here.
  const query = isOwn ? (direction === 'following' ? following : followers) : theirs;

  // The user's own lists need an account. Asks only once, so that a guest can still go back, and not
  // over another screen, which asks by itself.
  const { status, run } = useAuthActionGate(RETURN_TO);
  // Compares with 'guest' alone, so no other status leads to a prompt.
  const isBarred = isOwn && status === 'guest';
  const isFocused = useIsFocused();
  // A ref, since noting that the question was asked should not cause a render.
  const hasAsked = useRef(false);
  // An effect event sees the latest run without making it a dependency, so a new function identity
  // does not start the effect again. The flag is set before run, so it already holds if run moves
  // the focus away.
  const askToSignIn = useEffectEvent(() => {
    hasAsked.current = true;
    run();
  });
  // A focused guest is asked and the flag turns true. When the prompt covers the screen and the
  // guest comes back, isFocused changes from false to true, but the flag stops a second question.
  // Once the user is no longer barred the flag is reset, so signing out later leads to a new
  // question.
  useEffect(() => {
    if (!isBarred) hasAsked.current = false;
    else if (isFocused && !hasAsked.current) askToSignIn();
  }, [isBarred, isFocused]);

  // A name from the route wins. The two message ids read the same in English but are separate
  // entries, so a translation can word own and other lists differently.
  const title =
    params.name ||
    (isOwn ? _('Fhq3nB' /* Followers and following */) : _('lwyjg0' /* Followers and following */));
  // The key mounts a fresh list for each direction, so the scroll offset of one tab does not carry
  // over to the other.
  return (
    <Page testID="follow-list-screen" barTestID="follow-list-app-bar" title={title}>
      <FollowDirectionTabs onChange={setDirection} value={direction} />
      <FollowList key={direction} direction={direction} isOwn={isOwn} query={query} />
    </Page>
  );
}

type FollowDirectionTabsProps = {
  value: FollowDirection;
  onChange: (direction: FollowDirection) => void;
};

/**
 * The cast in onChange relies on the tab values coming straight from DIRECTIONS.
 */
function FollowDirectionTabs({ value, onChange }: FollowDirectionTabsProps) {
  const { _ } = useLingui();
  const labels = {
    followers: _('yWV9xq' /* Followers */),
    following: _('rXIMIU' /* Following */, { form: 'list' }),
  };
  return (
    <PagerTabStrip
      className="px-page-gutter"
      emphasis="section"
      indicatorTestID="follow-list-tabs-indicator"
      onChange={(next) => onChange(next as FollowDirection)}
      tabs={DIRECTIONS.map((direction) => ({
        value: direction,
        label: labels[direction],
        testID: `follow-list-tab-${direction}`,
      }))}
      testID="follow-list-tabs"
      value={value}
    />
  );
}

type FollowListProps = {
  direction: FollowDirection;
  isOwn: boolean;
  /**
   * Typed after one of the three hooks, so the other two must return a compatible result for the
   * screen to pass them on.
   */
  query: ReturnType<typeof useMyGalleryFollowers>;
};

/**
 * Joins the loaded pages into one array and looks up follow state by user id. A row gets the
 * toggle only if social interactions are on and the row is not the viewer's own; without it the
 * row draws no button.
 */
function FollowList({ direction, isOwn, query }: FollowListProps) {
  const users = joinPages(query.data?.pages, itemsOf);
  const userIds = users.map(({ id }) => id);
  const canFollow = useGallerySocialInteractionsEnabled();
  const { viewerId, isFollowing, isBusy, toggle } = useFollowButtons({
    userIds,
    enabled: true,
    returnTo: RETURN_TO,
  });
  // The threshold is a share of the visible height: in a list 800 high, the next page is asked for
  // when the end is within 320 of the view.
  return (
    <View className="w-full max-w-reading flex-1 self-center">
      <FlashList
        ListEmptyComponent={<FollowListState direction={direction} isOwn={isOwn} query={query} />}
        ListFooterComponent={<ListFooter isEmpty={users.length === 0} query={query} />}
        contentContainerStyle={styles.content}
        data={users}
        keyExtractor={({ id }) => id}
        onEndReached={pageLoader(query)}
        onEndReachedThreshold={0.4}
        refreshControl={
          <AsyncRefreshControl onRefresh={query.refetch} testID="follow-list-refresh-control" />
        }
        renderItem={({ item }) => (
          <FollowUserRow
            isFollowing={isFollowing(item.id)}
            isPending={isBusy(item.id)}
            onToggleFollow={canFollow && item.id !== viewerId ? toggle : undefined}
            user={item}
          />
        )}
        testID="follow-list"
      />
    </View>
  );
}

type FollowUserRowProps = {
  user: GalleryFollowUser;
  isFollowing: boolean;
  isPending: boolean;
  /**
   * Absent when following is not possible here, which removes the button instead of disabling it.
   */
  onToggleFollow?: (userId: string, user: GalleryFollowUser) => void;
};

/**
 * Opens the author's page on a press, and is disabled without a username because the route is
 * built from it. The follow button works by user id, so it does not need the username.
 */
function FollowUserRow({ user, isFollowing, isPending, onToggleFollow }: FollowUserRowProps) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const { id, username, name, image, worksCount, followersCount } = user;
  return (
    <Pressable
      accessibilityLabel={_('nV5kxp' /* View {0}'s profile */, { 0: name })}
      className="flex-row items-center gap-3 px-2 py-2.5 active:opacity-pressed"
      disabled={!username}
      onPress={() =>
        navigation.push({ pathname: '/gallery/author/[username]', params: { username } })
      }
      role="button"
    >
      <UserAvatar className="size-12" imageDelivery="thumbnail" name={name} uri={image} />
      <View className="min-w-0 flex-1">
        <Typography numberOfLines={1} weight="medium">
          {name}
        </Typography>
        <Typography className="text-xs text-muted-foreground" numberOfLines={1}>
          {_('MCjG2l' /* {0} works · {1} followers */, { 0: worksCount, 1: followersCount })}
        </Typography>
      </View>
      {onToggleFollow && (
        <FollowButton
          displayName={name}
          isFollowing={isFollowing}
          isPending={isPending}
          onPress={() => onToggleFollow(id, user)}
          testID={`follow-list-follow-button-${id}`}
        />
      )}
    </Pressable>
  );
}

/**
 * Rendered in place of rows, hence the fixed count of 0. The order of the checks matters: loading
 * comes first, then the two errors that have an explanation of their own, then any other failure,
 * and last the list that is truly empty.
 */
function FollowListState({ direction, isOwn, query }: FollowListProps) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const { state, retry } = useEmptyList(0, query);
  if (state === 'loading') return <FollowListSkeleton />;
  // Tested before the general failure, so a hidden list gets an explanation and no retry button,
  // as asking again would not open it.
  if (isApiErrorCode(query.error, 'FORBIDDEN')) {
    return (
      <EmptyState
        description={_('lstWhy' /* They hid this list in their privacy settings */)}
        icon={LockSimpleIcon}
        testID="follow-list-state"
        title={_('lstHid' /* This list isn't public */)}
      />
    );
  }
  // The same holds for a user who is gone: there is nothing to retry.
  if (isApiErrorCode(query.error, 'NOT_FOUND')) {
    return (
      <EmptyState
        icon={UserIcon}
        testID="follow-list-state"
        title={_('fJIEEf' /* This user no longer exists */)}
      />
    );
  }
  // What remains here are failures without a message of their own, and these offer another
  // attempt.
  if (state === 'failed') {
    return (
      <LoadError
        onRetry={retry}
        testID="follow-list-state"
        title={_('TMBG27' /* Couldn't load this list */)}
      />
    );
  }
  // The invitation to act appears only on the user's own lists: a visitor cannot fill somebody
  // else's. Followers lead to a new post, following leads to the Discover tab.
  return direction === 'followers' ? (
    <EmptyState
      description={_('RmdlUJ' /* Publish works so people can find you */)}
      icon={UsersIcon}
      testID="follow-list-state"
      title={_('PbSFMg' /* No followers yet */)}
    >
      {isOwn && (
        <PillAction onPress={() => navigation.push('/gallery/post/new')}>
          {_('tvEK-e' /* New post */)}
        </PillAction>
      )}
    </EmptyState>
  ) : (
    <EmptyState
      description={_('S73T18' /* Find creators you like on Discover */)}
      icon={UserPlusIcon}
      testID="follow-list-state"
      title={_('noFlws' /* Not following anyone yet */)}
    >
      {isOwn && (
        <PillAction onPress={() => openTab('/(tabs)/discover')}>
          {_('sYYonk' /* Discover */)}
        </PillAction>
      )}
    </EmptyState>
  );
}

/**
 * Repeats the spacing and the avatar size of FollowUserRow, so the rows do not jump when they
 * replace it. A change to the row's layout needs the same change here.
 */
const FollowListSkeleton = () => (
  <SkeletonPulseGroup testID="follow-list-skeleton">
    {[0, 1, 2, 3, 4, 5].map((index) => (
      <View key={index} className="flex-row items-center gap-3 px-2 py-2.5">
        <Skeleton className="size-12 rounded-full" />
        <View className="flex-1 gap-2">
          <Skeleton className="h-4 w-32" />
          <Skeleton className="h-3 w-24" />
        </View>
        <Skeleton className="h-9 w-20 rounded-full" />
      </View>
    ))}
  </SkeletonPulseGroup>
);

/**
 * The rows bring horizontal padding of their own, so the list's inset is smaller than the usual
 * screen inset by contentGap.
 */
const styles = StyleSheet.create({
  content: {
    paddingHorizontal: SCREEN_CONTENT_HORIZONTAL_INSET - SPACING_TOKENS.contentGap,
    paddingTop: 4,
    paddingBottom: 24,
  },
});
