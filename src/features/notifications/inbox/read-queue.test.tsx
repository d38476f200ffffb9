/*
 * Tests how messages are marked as read, from the early change in the cached lists and count to
 * the queue that sends the requests, and how the schema parses a message. A small hook joins two
 * lists, the count and the mutation, so that one render result shows whether they agree. Requests
 * are held to look at the state before the answer.
 */
import { act, waitFor } from '@testing-library/react-native';

import { galleryKeys } from '@/features/gallery/keys';
import { queryClient } from '@/lib/query-client';

import { runGallery } from '../../../../tests/support/unit-gallery';
import { useInboxMessages, useInboxUnreadCount } from './queries';
import { commitInboxReadAndUpdateBadge, useMarkInboxRead } from './read-queue';
import { inboxMessageSchema } from './schema';

const app = runGallery();
let viewerId = '';
beforeEach(async () => {
  viewerId = await app.signInAs('linxi');
});

function useInbox() {
  const all = useInboxMessages('all');
  const system = useInboxMessages('system');
  const count = useInboxUnreadCount().data;
  // The order matters to the tests: index 0 holds the unread messages of "all" and index 1 those
  // of "system", across the pages loaded so far.
  const unread = [all, system].map(({ data }) =>
    (data?.pages ?? []).flatMap(({ messages }) => messages.filter(({ readAt }) => !readAt)),
  );
  return { all, system, count, unread, read: useMarkInboxRead() };
}
const isLoaded = ({ all, system, count }: ReturnType<typeof useInbox>) =>
  Boolean(all.data && system.data && count !== undefined);

test('messages are read at once in every tab, and unread again when the server refuses', async () => {
  const messages = (['order.paid', 'order.refunded'] as const).map((type) => ({
    to: 'linxi',
    type,
  }));
  app.seed({ inbox: { messages } });
  const { result } = await app.mount(useInbox, isLoaded);
  const { count, unread } = result.current;
  // Taken from the "system" tab, but isUnread below looks through both lists, so the message has
  // to change in "all" as well.
  const id = unread[1]![0]!.id;
  expect(count).toBeGreaterThan(2);

  // Held back, so that the early change can be seen before the refusal undoes it.
  const refusal = app.hold('POST /inbox/read', { status: 500 });
  await act(async () => result.current.read.mutate(undefined));
  await waitFor(() => expect(result.current.count).toBe(0));
  expect(result.current.unread).toEqual([[], []]);
  await refusal();
  await waitFor(() => expect(result.current.read.isError).toBe(true));
  expect(result.current).toMatchObject({ count, unread });

  const answer = app.hold('POST /inbox/read');
  await act(async () => result.current.read.mutate([id]));
  const isUnread = () => result.current.unread.flat().some((message) => message.id === id);
  await waitFor(() => expect(isUnread()).toBe(false));
  // Marking a single message changes the lists at once but leaves the count until the answer;
  // marking everything, as above, sets it to 0 straight away.
  expect(result.current.count).toBe(count);
  await answer();
  await waitFor(() => expect(result.current.count).toBe(count! - 1));
  await waitFor(() => expect(result.current.read.isPending).toBe(false));
  expect(isUnread()).toBe(false);
});

test('a new message stands in its lists as soon as it counts', async () => {
  const { result } = await app.mount(useInbox, isLoaded);
  const { count, unread } = result.current;
  app.seed({ inbox: { messages: [{ to: 'linxi', type: 'order.paid' }] } });
  // Only the count is fetched here. The lists have to follow by themselves, because
  // useInboxUnreadCount refreshes them when the count has risen.
  await act(async () =>
    queryClient.refetchQueries({ queryKey: galleryKeys.inboxUnreadAll(viewerId) }),
  );
  await waitFor(() => {
    expect(result.current.count).toBe(count! + 1);
    expect(result.current.unread.map(({ length }) => length)).toEqual(
      unread.map(({ length }) => length + 1),
    );
  });
});

test('requests go one after the other, and one that fails stops none', async () => {
  const steps: string[] = [];
  const commit = (name: string, unreadCount: unknown) =>
    commitInboxReadAndUpdateBadge(async () => {
      steps.push(`${name} begins`);
      // The wait gives the other requests time to start; if they overlapped, "b begins" would come
      // before "a ends".
      await new Promise((resolve) => setTimeout(resolve, 5));
      steps.push(`${name} ends`);
      if (unreadCount === null) throw new Error('no network');
      return { unreadCount };
    });
  // All three are queued before the first one ends. The first throws, the second answers with 2.5,
  // which is refused as a count, and the third must still go through.
  const results = await Promise.allSettled([commit('a', null), commit('b', 2.5), commit('c', 3)]);
  expect(steps).toEqual(['a begins', 'a ends', 'b begins', 'b ends', 'c begins', 'c ends']);
  expect(results).toMatchObject([
    { status: 'rejected', reason: { message: 'no network' } },
    { status: 'rejected', reason: { code: 'INVALID_RESPONSE' } },
    { status: 'fulfilled', value: { unreadCount: 3 } },
  ]);
  // Only the answer with 2.5 was unusable; the first request threw before it had an answer.
  expect(app.takeUnusable()).toHaveLength(1);
});

test('what still waits after a change of account is not sent for the new one', async () => {
  const { result } = await app.mount(useInbox, isLoaded);
  const sent = app.calls('POST /inbox/read').length;
  // Does nothing until the queued function runs and puts the real resolver here.
  let proceed = () => {};
  // Keeps the queue busy, so that the mark made below is still waiting when the account changes.
  const before = commitInboxReadAndUpdateBadge(
    () => new Promise((resolve) => (proceed = () => resolve({ unreadCount: 0 }))),
  );
  await act(async () => result.current.read.mutate(undefined));
  await act(async () => app.signInAs('shuyao'));
  proceed();
  await before;
  await waitFor(() => expect(result.current.read.isPending).toBe(false));
  // The mutation has ended, yet the number of requests is the same as before: the waiting mark was
  // dropped and not sent.
  expect(app.calls('POST /inbox/read')).toHaveLength(sent);
});

const message = {
  id: 'm',
  type: 'order.paid',
  category: 'ORDER',
  title: '',
  body: '',
  link: null,
  readAt: null,
  createdAt: '2025-01-31T08:00:00Z',
};
// An expected null means that the schema must refuse the message. A link may be null but not
// absent, and a time with an offset such as +08:00 is refused where the one ending in Z passes. An
// unknown category, by contrast, is accepted and replaced.
test.each([
  [
    'of a new category',
    { category: 'NEW', imageUrl: '' },
    { category: 'ANNOUNCEMENT', imageUrl: null, actorId: null },
  ],
  ['without a link', { link: undefined }, null],
  ['with the time of a region', { createdAt: '2025-01-31T08:00:00+08:00' }, null],
  ['without an id', { id: '' }, null],
])('a message %s', (_case, change, expected) => {
  const { data = null } = inboxMessageSchema.safeParse({ ...message, ...change });
  if (expected) expect(data).toMatchObject(expected);
  else expect(data).toBeNull();
});
