import {
  FlashList as RecyclingList,
  type FlashListProps,
  type FlashListRef,
} from '@shopify/flash-list';
import {
  type Ref,
  useContext,
  useEffect,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { type NativeScrollEvent, type NativeSyntheticEvent, StyleSheet } from 'react-native';
import { useResolveClassNames } from 'uniwind';

import { useNewest } from '@/lib/use-newest';
import { FreezeWhileCovered } from '@/platform/freeze-while-covered';

import { createEndWatch } from './parts/end-watch';
import { SheetScrollContext } from './parts/sheet-scroll';

export type ListProps<Item> = Omit<FlashListProps<Item>, 'onEndReached'> & {
  ref?: Ref<FlashListRef<Item>>;
  className?: string;
  /**
   * Asks for more items. While the list stays at its end it asks again: after `false`, "not now",
   * at the next render, otherwise when the user scrolls on, because the request may have failed.
   * `() => hasNextPage && !isFetchingNextPage && fetchNextPage()` answers rightly by itself.
   */
  onEndReached?: (() => unknown) | null;
  /** A new list that is given the same place begins where the last one was. */
  place?: ListPlace;
};

export type ListPlace = ReturnType<typeof createListPlace>;

/** Which item lies at the top. */
export function createListPlace() {
  let first = 0;
  return {
    read: () => first,
    write: (index: number) => {
      first = index;
    },
  };
}

/** The recycling list, for long lists on screens and in sheets. */
export function FlashList<Item>({ className = '', style, ...props }: ListProps<Item>) {
  const classStyle = useResolveClassNames(className);
  const flatStyle = StyleSheet.flatten([classStyle, style]);
  return (
    <FreezeWhileCovered>
      <List style={flatStyle} {...props} />
    </FreezeWhileCovered>
  );
}

function List<Item>({
  ref,
  data,
  horizontal,
  getItemType,
  keyExtractor,
  contentContainerStyle,
  onScroll,
  onEndReached,
  place,
  ...props
}: ListProps<Item>) {
  const list = useRef<FlashListRef<Item>>(null);
  useImperativeHandle(ref, () => list.current!, []);
  const SheetScrollView = useContext(SheetScrollContext);

  // The list renders again for a new function, and then measures all that it shows. It asks for more
  // in its own layout effects, which come before ours.
  const newest = useNewest({ onScroll, onEndReached });

  const isFrozen = useRef(false);
  const offset = useRef(0);
  const [end] = useState(createEndWatch);
  const askForMore = () => end.ask(() => !isFrozen.current && newest().onEndReached?.());
  useEffect(() => {
    if (end.isDueWhenDrawn() && isAtEnd(list.current)) askForMore();
  });

  const handleMovement = () => {
    if (end.isDueWhenMoved() && isAtEnd(list.current)) askForMore();
  };
  // At the very end there is no way to scroll on, but a finger or a wheel that tries to.
  const movement = { onTouchStart: handleMovement, onWheel: handleMovement };

  const handleScroll = (event: NativeSyntheticEvent<NativeScrollEvent>) => {
    const { contentOffset, layoutMeasurement } = event.nativeEvent;
    if (isFrozen.current || layoutMeasurement.height === 0) return;
    offset.current = horizontal ? contentOffset.x : contentOffset.y;
    newest().onScroll?.(event);
    if (data?.length) place?.write(itemAtTop(list.current!, place.read()));
  };

  const [firstPlace] = useState(place);
  const [start, setStart] = useState(() => place?.read() ?? 0);
  // The list fails if there is no such item. What comes with another place begins at its own top.
  if (start !== 0 && (!data?.[start] || place !== firstPlace)) setStart(0);

  // A frozen screen gives its content no room, so that the list forgets how far it was scrolled.
  useLayoutEffect(() => {
    isFrozen.current = false;
    if (offset.current > 0) {
      list.current?.scrollToOffset({ offset: offset.current, animated: false });
    }
    return () => {
      isFrozen.current = true;
    };
  }, []);

  return (
    <RecyclingList
      ref={list}
      data={useSameArray(data)}
      getItemType={forMissingItems(getItemType)}
      horizontal={horizontal}
      initialScrollIndex={start || undefined}
      keyExtractor={forMissingItems(keyExtractor)}
      // What stands in place of the items has the whole height to itself.
      contentContainerStyle={[contentContainerStyle, !data?.length && styles.empty]}
      maintainVisibleContentPosition={KEEP_OFFSET}
      renderScrollComponent={horizontal ? undefined : (SheetScrollView ?? undefined)}
      scrollEventThrottle={1}
      onScroll={handleScroll}
      {...movement}
      onEndReached={onEndReached && askForMore}
      {...props}
    />
  );
}

const styles = StyleSheet.create({ empty: { flexGrow: 1 } });

/** New items push the others down. Otherwise they would hide above them, also at the very top. */
const KEEP_OFFSET = { disabled: true };

function isAtEnd<Item>(list: FlashListRef<Item> | null): boolean {
  if (!list) return false;
  const side = list.props.horizontal ? 'width' : 'height';
  const visible = list.getWindowSize()[side];
  const end = list.getChildContainerDimensions()[side] + list.getFirstItemOffset();
  const seen = list.getAbsoluteLastScrollOffset() + visible;
  return visible > 0 && seen >= end - (list.props.onEndReachedThreshold ?? 0.5) * visible;
}

/**
 * The item that begins nearest to the top; of several, the last answer. So a list that began at an
 * item names it again, where the first in sight is one above it and leads further up each time.
 */
function itemAtTop<Item>(list: FlashListRef<Item>, last: number): number {
  const top = list.getAbsoluteLastScrollOffset() - list.getFirstItemOffset();
  const distanceTo = (index: number) => Math.abs((list.getLayout(index)?.y ?? Infinity) - top);
  const { startIndex, endIndex } = list.computeVisibleIndices();
  let nearest = top > 0 ? last : 0;
  for (let index = startIndex; index <= endIndex; index += 1) {
    if (distanceTo(index) < distanceTo(nearest)) nearest = index;
  }
  return nearest;
}

/** When its items grow fewer, the list asks for keys and types of some that are no longer there. */
function forMissingItems<Item, Answer>(ask: ((item: Item, index: number) => Answer) | undefined) {
  if (!ask) return undefined;
  return (item: Item | undefined, index: number) =>
    item === undefined ? String(index) : ask(item, index);
}

/** The first of several arrays with the same items: for a new one the list reports its end anew. */
function useSameArray<Item>(items: Items<Item>): Items<Item> {
  const [known, setKnown] = useState(items);
  if (hasSameItems(known, items)) return known;
  setKnown(items);
  return items;
}

type Items<Item> = readonly Item[] | null | undefined;

const hasSameItems = <Item,>(some: Items<Item>, others: Items<Item>) =>
  some === others ||
  (some?.length === others?.length && some?.every((item, index) => item === others?.[index]));
