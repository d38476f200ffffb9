import {
  type InferDataFromTag,
  type InfiniteData,
  partialMatchKey,
  type Query,
  type QueryClient,
  type QueryKey,
} from '@tanstack/react-query';

/** A part of an edit: how all cached data whose keys begin with `prefix` looks with it. */
export type Change = { prefix: QueryKey; apply: (data: unknown, key: QueryKey) => unknown };

/**
 * Describes a part of an edit. `apply` gives the same object back where there is nothing to do, as
 * when the data already has the edit.
 */
export const change = <Key extends QueryKey, Data = InferDataFromTag<unknown, Key>>(
  prefix: Key,
  apply: (data: Data, key: QueryKey) => Data,
): Change => ({ prefix, apply: apply as Change['apply'] });

type Edit = {
  changes: Change[];
  /** After a change of account, the cache belongs to somebody else. */
  isSameViewer: () => boolean;
};

/**
 * Lets a cache show edits before the server has answered. It keeps what the server has confirmed and
 * lays the open edits over it. An answer, a refusal or a newly loaded list changes only what lies
 * below, so that an edit which is refused takes back nothing but itself.
 */
export function createEdits(queryClient: QueryClient) {
  /** In the order in which they were made. */
  let open: Edit[] = [];
  /** What lies below the open edits, for each list that has any. */
  const confirmed = new Map<Query, unknown>();

  // A list that was asked for before an edit was accepted may come without it. These numbers tell.
  let moment = 0;
  const askedAt = new WeakMap<Query, number>();
  let accepted: (Edit & { at: number })[] = [];

  const queriesOf = (changes: Change[]) => {
    const queries = queryClient.getQueryCache().findAll({
      predicate: ({ queryKey, state }) =>
        state.data !== undefined && changes.some(({ prefix }) => partialMatchKey(queryKey, prefix)),
    });
    for (const query of queries) {
      if (!confirmed.has(query)) confirmed.set(query, query.state.data);
    }
    return queries;
  };

  let isShowing = false;
  const show = (query: Query) => {
    const { data, dataUpdatedAt: updatedAt, isInvalidated } = query.state;
    const drawn = make(open, query, confirmed.get(query));
    if (drawn === data) return;
    isShowing = true;
    query.setData(drawn, { updatedAt, manual: true });
    // A list that was due to be read again is still due.
    if (isInvalidated) query.invalidate();
    isShowing = false;
  };

  /** As soon as nothing is on its way, the cache holds what the server has, and nothing else. */
  const forgetWhenQuiet = () => {
    if (open.length > 0 || queryClient.isFetching() > 0) return;
    accepted = [];
    confirmed.clear();
  };

  queryClient.getQueryCache().subscribe((event) => {
    if (event.type !== 'updated' || isShowing) return;
    const { query, action } = event;
    if (action.type === 'fetch') askedAt.set(query, ++moment);
    if (open.length === 0 && accepted.length === 0) return;
    if (query.state.data === undefined) {
      confirmed.delete(query);
    } else if (action.type === 'success') {
      // What somebody else writes into the cache counts as confirmed.
      const asked = askedAt.get(query) ?? 0;
      const missed = action.manual ? [] : accepted.filter(({ at }) => at > asked);
      const data = action.manual ? query.state.data : loadedData(query, confirmed.get(query));
      confirmed.set(query, make(missed, query, data));
      show(query);
    }
    forgetWhenQuiet();
  });

  /** Shows an edit. Both ways to end it also take what the server says of cached data. */
  return function openEdit(changes: Change[], isSameViewer: Edit['isSameViewer'] = () => true) {
    const edit: Edit = { changes, isSameViewer };
    open.push(edit);
    for (const query of queriesOf(changes)) show(query);

    const end = (made: Change[]) => {
      open = open.filter((other) => other !== edit);
      if (isSameViewer()) {
        const answered = { changes: made, isSameViewer, at: ++moment };
        for (const query of queriesOf([...changes, ...made])) {
          confirmed.set(query, make([answered], query, confirmed.get(query)));
          show(query);
        }
        accepted.push(answered);
      }
      forgetWhenQuiet();
    };
    return {
      accept: (answer: Change[] = []) => end([...changes, ...answer]),
      refuse: (answer: Change[] = []) => end(answer),
    };
  };
}

const make = (edits: Edit[], { queryKey }: Query, data: unknown): unknown =>
  edits
    .filter(({ isSameViewer }) => isSameViewer())
    .flatMap(({ changes }) => changes)
    .filter(({ prefix }) => partialMatchKey(queryKey, prefix))
    .reduce((current, { apply }) => apply(current, queryKey), data);

/** With its next page, an endless list brings the earlier ones as they were shown. */
function loadedData(query: Query, confirmed: unknown): unknown {
  const data = query.state.data as InfiniteData<unknown>;
  if (!confirmed || !query.state.fetchMeta?.fetchMore) return data;
  const before = (confirmed as InfiniteData<unknown>).pages;
  return { ...data, pages: data.pages.map((page, index) => before[index] ?? page) };
}
