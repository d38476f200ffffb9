/*
 * Shows the inbox as three pages, one per tab, once the user is signed in. The pager's index gives
 * the current tab, and queries, lists and labels are records with the same tab keys, so that one
 * value reaches all of them. A tap in a feed comes back here with its message, which is marked as
 * read if it was unread; then its destination, if it has one, is opened.
 */
import { useLingui } from '@lingui/react';
import type { FlashListRef } from '@shopify/flash-list';
import { useScrollToTop } from 'expo-router';
import { ChecksIcon } from 'phosphor-react-native/src/icons/Checks';
import { useRef } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppBar, AppBarAction } from '@/components/ui/app-bar';
import { BackAction } from '@/components/ui/back-action';
import { Icon } from '@/components/ui/icon';
import { usePagerController } from '@/components/ui/pager-controller';
import { PagerTabStrip } from '@/components/ui/pager-tab-strip';
import { Spinner } from '@/components/ui/spinner';
import { showError } from '@/components/ui/toast';
import { APP_BAR_LAYOUT } from '@/components/ui/tokens';
import { queryScopes } from '@/data/query-scopes';
import { useAuthenticatedRoute } from '@/features/auth/authenticated-route';
import type { RouterDestination } from '@/navigation/app-links';
import { useGoBack } from '@/navigation/go-back';
import { tryLockNavigation } from '@/navigation/navigation-lock';
import { openChosenLink } from '@/navigation/open-link';
import { useRefreshOnFocus } from '@/navigation/refresh-on-focus';
import { PageView } from '@/platform/page-view';

import { useInboxMessages, useInboxUnreadCount } from './queries';
import { useMarkInboxRead } from './read-queue';
import type { InboxMessage } from './schema';
import { INBOX_TABS, resolveInboxActorHref, resolveInboxMessageHref } from './inbox-messages';
import { messagesOf, NotificationFeed } from './notification-feed';

const RETURN_TO = '/messages';

type MessagesScreenProps = { showBackButton?: boolean };

export const MessagesTabRoute = () => <MessagesScreen showBackButton={false} />;

export function MessagesScreen({ showBackButton = true }: MessagesScreenProps) {
  const { top } = useSafeAreaInsets();
  const isSignedIn = useAuthenticatedRoute(RETURN_TO) === 'authenticated';
  return (
    <View className="flex-1 bg-background" style={{ paddingTop: top }} testID="messages-screen">
      {isSignedIn ? (
        <Inbox showBackButton={showBackButton} />
      ) : (
        <View className="flex-1 items-center justify-center">
          <Spinner />
        </View>
      )}
    </View>
  );
}

/**
 * A component of its own because hooks cannot be called conditionally: its queries, its refresh on
 * focus and the pager start only after MessagesScreen has found the user signed in.
 */
function Inbox({ showBackButton }: Required<MessagesScreenProps>) {
  const { _ } = useLingui();
  const goBack = useGoBack();
  const all = useInboxMessages('all');
  const interaction = useInboxMessages('interaction');
  const system = useInboxMessages('system');
  const unread = useInboxUnreadCount();
  const queries = { all, interaction, system };
  useRefreshOnFocus(queryScopes.inbox);
  const { mutate: markRead, isPending: isMarking } = useMarkInboxRead(() =>
    showError(_('797hS0' /* Operation failed, … */)),
  );
  // Until the count has come, the unread messages in the loaded pages of "all" stand in for it. A
  // count of 0 is kept by the ?? and disables the button that marks everything.
  const unreadCount = unread.data ?? messagesOf(all).filter(({ readAt }) => !readAt).length;

  const { intentIndex, selectPage, pageProgress, pageViewProps } = usePagerController(
    INBOX_TABS.length,
  );
  // An index outside the tabs falls back to "all", so that the lookups by tab below find an entry.
  const tab = INBOX_TABS[intentIndex] ?? 'all';
  const allList = useRef<FlashListRef<InboxMessage>>(null);
  const interactionList = useRef<FlashListRef<InboxMessage>>(null);
  const systemList = useRef<FlashListRef<InboxMessage>>(null);
  const lists = { all: allList, interaction: interactionList, system: systemList };
  const scrollToTop = (animated: boolean) =>
    lists[tab].current?.scrollToOffset({ offset: 0, animated });
  // The hook expects a ref to something that scrolls. This object fills that role and passes the
  // call on to the list of the current tab.
  useScrollToTop({ current: { scrollToTop: () => scrollToTop(true) } });

  const open = (message: InboxMessage, destination: RouterDestination | null) => {
    // Comes before navigation and does not depend on it: a failed generation leads nowhere, yet a
    // tap still marks it as read. A message that was read before causes no request.
    if (!message.readAt) markRead([message.id]);
    // The lock is tried only when there is a destination, so a message that leads nowhere does not
    // take it.
    if (destination && tryLockNavigation()) openChosenLink(destination);
  };
  // Made here and not for each list, these stay the same, and so do the rows when others come in.
  const openMessage = (message: InboxMessage) => open(message, resolveInboxMessageHref(message));
  const openActor = (message: InboxMessage) => open(message, resolveInboxActorHref(message));

  const labels = {
    all: _('8w35T_' /* All */),
    interaction: _('Pga8aR' /* Interactions */),
    system: _('jWOhHJ' /* System */),
  };
  // The button in the bar calls markRead without ids, which stands for the whole inbox, while a
  // tap on a message passes a single id. Each page's wrapper sets collapsable to false so that it
  // stays a native view of its own and is not flattened away.
  return (
    <>
      <AppBar>
        {showBackButton && <BackAction onPress={goBack} />}
        <PagerTabStrip
          className="min-w-0 flex-1"
          onChange={(value) => {
            // Here tab still has the value from this render, so the list that jumps to its top is
            // the one being left, not the one chosen.
            scrollToTop(false);
            selectPage(INBOX_TABS.indexOf(value));
          }}
          pageProgress={pageProgress}
          tabs={INBOX_TABS.map((value) => ({ value, label: labels[value] }))}
          value={tab}
        />
        <AppBarAction
          accessibilityLabel={_('CWStBL' /* Mark all as read */)}
          accessibilityState={{ busy: isMarking }}
          disabled={unreadCount === 0 || isMarking}
          edge="trailing"
          onPress={() => markRead()}
        >
          {isMarking ? (
            <Spinner size="sm" />
          ) : (
            <Icon as={ChecksIcon} size={APP_BAR_LAYOUT.actionIconSize} />
          )}
        </AppBarAction>
      </AppBar>
      <PageView {...pageViewProps} style={{ flex: 1 }}>
        {INBOX_TABS.map((each) => (
          <View key={each} collapsable={false}>
            <NotificationFeed
              listRef={lists[each]}
              onOpen={openMessage}
              onOpenActor={openActor}
              query={queries[each]}
              tab={each}
            />
          </View>
        ))}
      </PageView>
    </>
  );
}
