/*
 * Renders one tab of the inbox as a list that loads more as it is scrolled. The query comes from
 * the parent; its pages are joined into one array for the rows, and the same query drives the
 * footer, the loading of the next page and what stands in place of rows when there are none. Taps
 * go up to the parent through the two callbacks.
 */
import { useLingui } from '@lingui/react';
import type { FlashListRef } from '@shopify/flash-list';
import { BellIcon } from 'phosphor-react-native/src/icons/Bell';
import type { Ref } from 'react';
import { View } from 'react-native';

import { EmptyState } from '@/components/ui/empty-state';
import { FlashList } from '@/components/ui/list';
import { ListFooter } from '@/components/ui/list-footer';
import { LoadError } from '@/components/ui/load-error';
import { AsyncRefreshControl } from '@/components/ui/refresh-control';
import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import { pageLoader, useEmptyList } from '@/data/paging';
import { joinPages } from '@/lib/joined-pages';

import { refreshInbox, type useInboxMessages } from './queries';
import type { InboxMessage } from './schema';
import type { InboxTab } from './inbox-messages';
import { NotificationRow } from './notification-row';

type NotificationFeedProps = {
  tab: InboxTab;
  query: ReturnType<typeof useInboxMessages>;
  listRef: Ref<FlashListRef<InboxMessage>>;
  onOpen: (message: InboxMessage) => void;
  onOpenActor: (message: InboxMessage) => void;
};

/**
 * Needs only the data of a query, so the screen can use it too, to count unread messages. Before
 * the first answer data is undefined, and so are the pages handed on.
 */
export const messagesOf = ({ data }: Pick<NotificationFeedProps['query'], 'data'>) =>
  joinPages(data?.pages, ({ messages }) => messages);

export function NotificationFeed({
  tab,
  query,
  listRef,
  onOpen,
  onOpenActor,
}: NotificationFeedProps) {
  const messages = messagesOf(query);
  // The id serves as key, so it has to be unique across the joined pages. Pulling down refreshes
  // more than this tab, since refreshInbox refetches the active queries of the whole inbox.
  return (
    <View className="w-full max-w-reading flex-1 self-center">
      <FlashList
        ListEmptyComponent={<FeedState query={query} tab={tab} />}
        ListFooterComponent={<ListFooter isEmpty={messages.length === 0} query={query} />}
        data={messages}
        keyExtractor={({ id }) => id}
        onEndReached={pageLoader(query)}
        onEndReachedThreshold={0.4}
        ref={listRef}
        refreshControl={<AsyncRefreshControl onRefresh={refreshInbox} />}
        renderItem={({ item }) => (
          <NotificationRow message={item} onActorPress={onOpenActor} onPress={onOpen} />
        )}
        testID={`inbox-${tab}`}
      />
    </View>
  );
}

function FeedState({ tab, query }: Pick<NotificationFeedProps, 'tab' | 'query'>) {
  const { _ } = useLingui();
  // The list renders this component only while it has no rows, hence the fixed 0.
  const { state, retry } = useEmptyList(0, query);
  if (state === 'loading') return <NotificationListSkeleton />;
  if (state === 'failed') {
    return <LoadError onRetry={retry} title={_('ZD0kav' /* Loading failed */)} />;
  }
  // Neither loading nor failed, so the tab is really empty. The order within each pair matters:
  // the title comes first and the description second, as they are unpacked below.
  const texts = {
    all: [
      _('ghXz63' /* No messages yet */),
      _('I7Dxxi' /* Order updates and interactions appear here */),
    ],
    interaction: [
      _('9axCJw' /* No interactions yet */),
      _('ACX0xa' /* You’ll be notified when someone likes, comments on, or follows you */),
    ],
    system: [
      _('7DGRIg' /* No system notifications */),
      _('UlRN4_' /* Updates on orders, deliveries and payouts appear here */),
    ],
  };
  const [title = '', description] = texts[tab];
  return <EmptyState description={description} icon={BellIcon} title={title} />;
}

/**
 * Uses the same gutter, padding, gap and picture size as NotificationRow, so the messages take
 * about the same place when they come.
 */
const NotificationListSkeleton = () => (
  <SkeletonPulseGroup testID="inbox-skeleton">
    {[0, 1, 2, 3, 4, 5].map((row) => (
      <View key={row} className="flex-row gap-3 px-page-gutter py-3">
        <Skeleton className="size-12 rounded-md" />
        <View className="flex-1 gap-1.5">
          <Skeleton className="h-3.5 w-2/5" />
          <Skeleton className="h-3 w-4/5" />
          <Skeleton className="h-2.5 w-1/5" />
        </View>
      </View>
    ))}
  </SkeletonPulseGroup>
);
