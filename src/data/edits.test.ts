/*
 * Pins down how edits shown before the server has answered live together with loads of the same
 * cached lists. An edit is opened with its changes, shows at once, and is later accepted or
 * refused, either of which may bring further changes. Each test starts with a new client whose
 * list holds only `x`, and reads the result as one joined string, so the order of items is checked
 * too.
 */
import { type InfiniteData, InfiniteQueryObserver, QueryClient } from '@tanstack/react-query';

import { change, createEdits } from './edits';

const KEY = ['names'];
/**
 * Gives the same list back when the name is there already, so putting the change on an answer that
 * contains it doubles nothing.
 */
const add = (name: string) =>
  change(KEY, (names: string[]) => (names.includes(name) ? names : [...names, name]));
const remove = (name: string) =>
  change(KEY, (names: string[]) => names.filter((other) => other !== name));

let client: QueryClient;
let openEdit: ReturnType<typeof createEdits>;
const names = () => client.getQueryData<string[]>(KEY)?.join('');
beforeEach(() => {
  client = new QueryClient();
  openEdit = createEdits(client);
  client.setQueryData(KEY, ['x']);
});
afterEach(() => client.clear());

/** A load that the server has answered already, though the answer is still on its way. */
function load(answer: string[]) {
  let arrive = () => {};
  // The promise stays open until `arrive` is called, which lets a test edit the list between the
  // request and its answer.
  const queryFn = () => new Promise<string[]>((resolve) => (arrive = () => resolve(answer)));
  const loaded = client.fetchQuery({ queryKey: KEY, queryFn });
  return async () => {
    arrive();
    await loaded;
  };
}

test('a refusal takes back its own edit, and neither those before nor after it', () => {
  const [a, b, c] = ['a', 'b', 'c'].map((name) => openEdit([add(name)]));
  expect(names()).toBe('xabc');
  b!.accept();
  a!.refuse();
  expect(names()).toBe('xbc');
  // A refusal can bring a change of its own: `c` goes, `d` comes, and `xbc` turns into `xbd`.
  c!.refuse([add('d')]);
  expect(names()).toBe('xbd');
});

test('the same holds when the last edit of one item is refused', () => {
  const added = openEdit([add('a')]);
  const removed = openEdit([remove('a')]);
  expect(names()).toBe('x');
  added.accept();
  expect(names()).toBe('x');
  // Without the removal, the accepted `a` has to show again, although it was hidden when it was
  // accepted.
  removed.refuse();
  expect(names()).toBe('xa');
});

test('open edits stay on a list that is loaded meanwhile, and nothing of them is left below', async () => {
  const a = openEdit([add('a')]);
  await load(['y'])();
  expect(names()).toBe('ya');
  // What remains is the loaded `y`, not the `x` that was cached when the edit was opened.
  a.refuse();
  expect(names()).toBe('y');
});

test('a list that was asked for before an edit was accepted does not bring the old state', async () => {
  const arrive = load(['x']);
  openEdit([add('a')]).accept();
  // An edit may open with nothing to show and bring its change only on acceptance. That change too
  // must outlast the answer still on its way.
  openEdit([]).accept([add('b')]);
  await arrive();
  expect(names()).toBe('xab');
  // Asked for later, a list knows better.
  await load(['x'])();
  expect(names()).toBe('x');
});

test('a next page neither brings back what was drawn nor forgets what was accepted', async () => {
  type Pages = InfiniteData<string[], number>;
  const queryKey = ['pages'];
  const addTo = (name: string) =>
    change(queryKey, ({ pages: [first = [], ...others], ...data }: Pages) => ({
      ...data,
      pages: [first.includes(name) ? first : [...first, name], ...others],
    }));
  let arrive = () => {};
  const observer = new InfiniteQueryObserver(client, {
    queryKey,
    initialPageParam: 0,
    queryFn: ({ pageParam }) =>
      new Promise<string[]>((resolve) => (arrive = () => resolve([`page ${pageParam}`]))),
    getNextPageParam: (_page, pages) => pages.length,
  });
  const stop = observer.subscribe(() => {});
  arrive();
  // Joins the first load, which is already answered. Cancelling it would start a request that
  // nobody resolves, and the test would hang.
  await observer.refetch({ cancelRefetch: false });

  const refused = openEdit([addTo('a')]);
  // The library appends the new page to the pages as they stood when this load began, with the
  // open `a` and without `b`. The result must be the reverse.
  const nextPage = observer.fetchNextPage();
  openEdit([addTo('b')]).accept();
  arrive();
  await nextPage;
  refused.refuse();
  expect(client.getQueryData<Pages>(queryKey)?.pages).toEqual([['page 0', 'b'], ['page 1']]);
  stop();
});

test('lists that were due to be read again still are', () => {
  const other = [...KEY, 'other'];
  client.setQueryData(other, ['y']);
  const [a, b] = ['a', 'b'].map((name) => openEdit([add(name)]));
  // `KEY` is the beginning of both keys, so both lists are marked. A plain `setQueryData` would
  // clear that mark.
  void client.invalidateQueries({ queryKey: KEY });
  a!.accept();
  b!.accept();
  expect(client.getQueryState(KEY)).toMatchObject({ data: ['x', 'a', 'b'], isInvalidated: true });
  expect(client.getQueryState(other)).toMatchObject({ data: ['y', 'a', 'b'], isInvalidated: true });
});

test('after a change of account, edits of the former one are neither shown nor kept', async () => {
  let isSameViewer = true;
  const edit = openEdit([add('a')], () => isSameViewer);
  // The edit was given a function, not a value, so the change of account shows up when it is asked
  // again.
  isSameViewer = false;
  await load(['new'])();
  expect(names()).toBe('new');
  edit.accept([add('b')]);
  expect(names()).toBe('new');
});
