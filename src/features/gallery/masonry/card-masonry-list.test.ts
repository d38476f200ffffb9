import { act, renderHook } from '@testing-library/react-native';

import { type CardMasonryInput, useCardMasonryList } from './card-masonry-list';

type Item = { id: string };

/** Requests for pages that stay open until they are ended by hand. */
function openRequests() {
  const ends: (() => void)[] = [];
  const fetchNextPage = jest.fn(() => new Promise<void>((resolve) => ends.push(resolve)));
  const pagination = { hasNextPage: true, isFetchingNextPage: false, fetchNextPage };
  return { ends, fetchNextPage, pagination };
}

const NONE: Item[] = [];
const idOf = ({ id }: Item) => id;

const render = (input: Partial<CardMasonryInput<Item>>) =>
  renderHook(
    (changes: Partial<CardMasonryInput<Item>>) =>
      useCardMasonryList({
        items: NONE,
        numColumns: 2,
        getItemKey: idOf,
        ...input,
        ...changes,
      }),
    { initialProps: {} },
  );

test('an item that comes twice stays where it was first', async () => {
  const items = ['a', 'b', 'a', 'c'].map((id) => ({ id }));
  const { result } = await render({ items });
  expect(result.current.data).toEqual([items[0], items[1], items[3]]);
});

test('several reports of the end ask for one page', async () => {
  const { ends, fetchNextPage, pagination } = openRequests();
  const { result } = await render({ pagination });
  const { onEndReached } = result.current.listProps;
  onEndReached?.();
  onEndReached?.();
  expect(fetchNextPage).toHaveBeenCalledTimes(1);
  await act(async () => ends[0]?.());
  onEndReached?.();
  expect(fetchNextPage).toHaveBeenCalledTimes(2);
});

test('another stream waits for no request of the one before, nor ends with it', async () => {
  const { ends, fetchNextPage, pagination } = openRequests();
  const { result, rerender } = await render({ pagination, streamKey: 'a' });
  const reachEnd = () => result.current.listProps.onEndReached?.();
  reachEnd();
  await rerender({ streamKey: 'b' });
  reachEnd();
  expect(fetchNextPage).toHaveBeenCalledTimes(2);

  await act(async () => ends[0]?.());
  reachEnd();
  expect(fetchNextPage).toHaveBeenCalledTimes(2);
});

test.each([
  ['switched off', { enabled: false }],
  ['there is none', { hasNextPage: false }],
  ['one is on its way', { isFetchingNextPage: true }],
  ['the list is being refreshed', { isFetching: true }],
])('no page is asked for when %s', async (_case, change) => {
  const { fetchNextPage, pagination } = openRequests();
  const { result } = await render({ pagination: { ...pagination, ...change } });
  expect(result.current.listProps.onEndReached?.()).toBe(false);
  expect(fetchNextPage).not.toHaveBeenCalled();
});

test('the list is drawn again once more can be asked for, and not without a reason', async () => {
  const { pagination } = openRequests();
  const { result, rerender } = await render({ pagination: { ...pagination, isFetching: true } });
  const before = result.current.listProps;
  await rerender({});
  expect(result.current.listProps).toBe(before);
  await rerender({ pagination: { ...pagination, isFetching: false } });
  expect(result.current.listProps.onEndReached).not.toBe(before.onEndReached);
});
