/*
 * Puts lists under load in four ways: a long two-column feed, a list that fetches further pages, a
 * list whose scrolling drives a bar, and a sideways rail. The feed and the rail read the same 900
 * made-up posts, built once when the module loads. The paged list and the shrinking list make
 * their own rows of numbers and keep their state to themselves.
 */
import { HeartIcon } from 'phosphor-react-native/src/icons/Heart';
import { useState } from 'react';
import { View } from 'react-native';
import Animated, {
  useAnimatedScrollHandler,
  useAnimatedStyle,
  useSharedValue,
} from 'react-native-reanimated';

import { RecycledUserAvatar } from '@/components/ui/avatar';
import { Button } from '@/components/ui/button';
import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { FlashList } from '@/components/ui/list';
import { AsyncRefreshControl } from '@/components/ui/refresh-control';
import { Typography } from '@/components/ui/typography';
import { samplePerson, sampleWork } from './sample-pictures';
import { State } from './state-section';

/** Heights differ as in a real feed; `cards` and `boxes` have the same ones. */
const POSTS = Array.from({ length: 900 }, (_post, number) => {
  // Spreads the ratios from 0.7 to 1.29 without chance, so that each run gives the same feed. 37
  // and 60 share no factor, so 60 different values pass before one returns.
  const ratio = 0.7 + ((number * 37) % 60) / 100;
  // Post 1 has the ratio 0.7 + 37 / 100 = 1.07 and so the height 160 / 1.07 + 84, about 233.5.
  return { id: `${number}`, number, ratio, height: 160 / ratio + 84 };
});
type Post = (typeof POSTS)[number];

/**
 * Both components are declared further down. This works because function declarations are hoisted;
 * as `const` arrow functions they could not be read yet.
 */
const LOOKS = { cards: PostCard, boxes: PostBox };

export function ListStates() {
  return (
    <>
      <State name="900 posts, and the same heights as plain boxes">
        <Posts />
      </State>
      <State name="Further pages: the second one fails once">
        <Pages />
      </State>
      <State name="Scrolling drives a bar, and the rows grow fewer">
        <Shrinking />
      </State>
      <State name="A rail">
        <FlashList
          className="h-20"
          data={POSTS}
          horizontal
          renderItem={({ item }) => (
            <Image
              source={sampleWork(item.number % 40, 1)}
              recyclingKey={item.id}
              imageDelivery="thumbnail"
              containerClassName="mr-2 size-20 rounded-media"
            />
          )}
        />
      </State>
    </>
  );
}

/**
 * The look is also the key of the list, so switching builds a new list instead of handing the
 * cells of one look to the other.
 */
function Posts() {
  const [look, setLook] = useState<keyof typeof LOOKS>('cards');
  // The capital letter matters: JSX takes a lower-case name for a built-in element.
  const Look = LOOKS[look];
  return (
    <View className="gap-2">
      <View className="flex-row gap-2">
        {(['cards', 'boxes'] as const).map((name) => (
          <Button
            key={name}
            onPress={() => setLook(name)}
            size="sm"
            variant={name === look ? 'default' : 'secondary'}
          >
            {name}
          </Button>
        ))}
      </View>
      <View className="h-160">
        <FlashList
          key={look}
          data={POSTS}
          masonry
          nestedScrollEnabled
          numColumns={2}
          renderItem={({ item }) => <Look {...item} />}
          testID={`900 ${look}`}
        />
      </View>
    </View>
  );
}

function PostBox({ height }: Post) {
  return <View className="m-1 rounded-media bg-muted-surface" style={{ height }} />;
}

/**
 * Pictures repeat after 40 posts and avatars after 20, but the recycling keys come from the post
 * id and stay unique. When a cell is reused for another post, its key changes, which keeps the old
 * picture from lingering.
 */
function PostCard({ id, number, ratio, height }: Post) {
  return (
    <View className="m-1 media-tile" style={{ height }}>
      <Image
        source={sampleWork(number % 40, ratio)}
        recyclingKey={`${id}#0`}
        imageDelivery="card"
        containerClassName="media-tile-media w-full"
        containerStyle={{ aspectRatio: ratio }}
      />
      <View className="gap-1 media-tile-content">
        <Typography numberOfLines={1} type="body-sm" weight="semibold">
          A quiet morning, {number}
        </Typography>
        <View className="flex-row items-center gap-1">
          <RecycledUserAvatar
            className="size-5"
            name="Mika"
            recyclingKey={id}
            uri={samplePerson(number % 20)}
          />
          <Typography className="flex-1" color="muted" numberOfLines={1} type="body-xs">
            Mika
          </Typography>
          <Icon as={HeartIcon} className="text-muted-foreground" size={16} />
          <Typography color="muted" type="body-xs">
            {number * 7}
          </Typography>
        </View>
      </View>
    </View>
  );
}

const ROWS_OF_A_PAGE = 12;
/**
 * Serves as the starting state and as the state after a refresh.
 */
const NO_PAGE = { pages: 1, isLoading: false, requests: 0, refreshes: 0 };
const pause = () => new Promise((resolve) => setTimeout(resolve, 300));

function Pages() {
  const [state, setState] = useState(NO_PAGE);
  const rows = Array.from({ length: state.pages * ROWS_OF_A_PAGE }, (_row, index) => index + 1);
  // Request 1 leaves the list at 12 rows, request 2 brings it to 24, and request 4 to 48, where
  // the `pages < 4` test stops further loading. The caller also checks `isLoading`, so that
  // reaching the end again does not start a second request meanwhile.
  const loadMore = async () => {
    // The request is counted before the pause, so the update after it can tell the first request
    // from later ones.
    setState((last) => ({ ...last, isLoading: true, requests: last.requests + 1 }));
    await pause();
    setState((last) => ({
      ...last,
      isLoading: false,
      pages: last.requests === 1 ? last.pages : last.pages + 1,
    }));
  };
  // Goes back to one page and zero requests, so the first request after a refresh fails again. The
  // refresh count alone is carried over.
  const refresh = async () => {
    await pause();
    setState((last) => ({ ...NO_PAGE, refreshes: last.refreshes + 1 }));
  };
  return (
    <View className="gap-2">
      <Typography color="muted" type="body-xs">
        {rows.length} rows, {state.requests} requests, {state.refreshes} refreshes
      </Typography>
      <View className="h-80">
        <FlashList
          data={rows}
          nestedScrollEnabled
          onEndReached={() => !state.isLoading && state.pages < 4 && loadMore()}
          refreshControl={<AsyncRefreshControl onRefresh={refresh} testID="refreshing" />}
          renderItem={({ item }) => (
            <View className="h-12 justify-center">
              <Typography>Row {item}</Typography>
            </View>
          )}
          testID="pages"
        />
      </View>
    </View>
  );
}

/**
 * Made once, outside the component: made during a render, it would be a new type each time and the
 * list would be mounted anew. `<number>` fixes the type of the rows.
 */
const AnimatedList = Animated.createAnimatedComponent(FlashList<number>);
const MANY = Array.from({ length: 60 }, (_row, index) => index + 1);
/**
 * The button compares arrays by identity, so the state must hold `MANY` or `FEW` themselves and
 * not copies.
 */
const FEW = MANY.slice(0, 3);

function Shrinking() {
  const [rows, setRows] = useState(MANY);
  // A shared value, so scrolling moves the bar without rendering the component again.
  const offset = useSharedValue(0);
  const onScroll = useAnimatedScrollHandler(({ contentOffset }) => offset.set(contentOffset.y));
  // An offset of 500 gives 25%, and from 2000 on the bar stays full. Sixty rows of 48 in a window
  // of 240 can scroll to 2640, enough to fill it; three rows fit without scrolling.
  const bar = useAnimatedStyle(() => ({ width: `${Math.min(offset.get() / 20, 100)}%` }));
  return (
    <View className="gap-2">
      <Animated.View className="h-1 rounded-full bg-control-brand" style={bar} testID="bar" />
      <View className="h-60">
        <AnimatedList
          data={rows}
          keyExtractor={(row) => `row ${row}`}
          nestedScrollEnabled
          onScroll={onScroll}
          renderItem={({ item }) => (
            <View className="h-12 justify-center">
              <Typography>Line {item}</Typography>
            </View>
          )}
          testID="lines"
        />
      </View>
      <Button onPress={() => setRows(rows === MANY ? FEW : MANY)} size="sm" variant="secondary">
        {rows === MANY ? 'Keep three' : 'Show all'}
      </Button>
    </View>
  );
}
