/*
 * Tests where inbox messages lead. The first test reads a whole inbox from the test backend and
 * requests the record behind each link; the second gives made-up messages to the resolver and
 * compares only the path.
 */
import { inboxMessageSchema } from './schema';

import { type Json, runBackend } from '../../../../tests/support/unit-backend';
import { resolveInboxActorHref, resolveInboxMessageHref } from './inbox-messages';

const backend = runBackend();

/** Where each screen reads its record; the others need none. */
const RECORDS: Record<string, string> = {
  '/gallery/post/[id]': '/gallery/posts/',
  '/gallery/work/[id]': '/gallery/works/',
  '/gallery/author/[username]': '/gallery/users/',
  '/orders/[id]': '/orders/',
  '/orders/logistics/[id]': '/orders/',
  '/after-sales/[id]': '/after-sales/',
  '/earnings/withdrawals/[id]': '/withdrawals/',
};
const PAGES = ['/(tabs)', '/earnings', '/creator-apply'];

test('each message leads to what it tells of', async () => {
  const call = await backend.as('linxi');
  // What is under way comes to its end, and is told.
  await backend.moveClock(60 * 60_000);
  const messages: Json[] = [];
  let cursor = '';
  do {
    const { data } = await call(`GET /inbox?limit=50&cursor=${cursor}`);
    messages.push(...data.messages);
    cursor = data.nextCursor ?? '';
  } while (cursor);
  // With 50 asked for per page, more than 50 messages shows that the loop followed the cursor.
  expect(messages.length).toBeGreaterThan(50);

  const astray: Json[] = [];
  for (const message of messages.map((each) => inboxMessageSchema.parse(each))) {
    for (const href of [resolveInboxMessageHref(message), resolveInboxActorHref(message)]) {
      if (!href || PAGES.includes(href.pathname)) continue;
      // Only the first param is used, so the record's id has to come first: for a finished task
      // that is id, before owner.
      const [id = ''] = Object.values(href.params ?? {});
      // A new destination needs an entry in RECORDS or PAGES, or this path would begin with
      // "undefined".
      const { status } = await call(`GET ${RECORDS[href.pathname]}${encodeURIComponent(id)}`);
      if (status !== 200) astray.push([message.type, href, status]);
    }
  }
  expect(astray).toEqual([]);
});

test.each([
  ['a failed generation only tells', 'gallery.task.failed', null],
  ['a finished one opens its work', 'gallery.task.succeeded', '/gallery/work/[id]'],
  ['any other follows its link', 'order.paid', '/orders/[id]'],
])('%s', (_case, type, pathname) => {
  // The link and workId are the same in each case, so the type alone decides the outcome.
  const message = inboxMessageSchema.parse({
    id: 'm1',
    type,
    title: '',
    body: '',
    link: '/orders/o1',
    workId: 'w1',
    readAt: null,
    createdAt: '2026-12-24T10:00:00.000Z',
  });
  expect(resolveInboxMessageHref(message)?.pathname ?? null).toBe(pathname);
});
