/*
 * Draws a sideways row of category chips, led by the one for no category, with a fading edge and a
 * button to the full list. The caller owns the selection: a press reports a key, and the key that
 * comes back lights its chip. `useReveal` collects the places of the chips, the visible width and
 * the content width, and scrolls once they suffice. These reports can come in different orders, so
 * each one that may complete the picture tries again.
 */
import { useLingui } from '@lingui/react';
import { ListBulletsIcon } from 'phosphor-react-native/src/icons/ListBullets';
import { type RefObject, useEffectEvent, useLayoutEffect, useRef } from 'react';
import { type LayoutRectangle, type ScrollView, StyleSheet, View } from 'react-native';
import type { NativeGesture } from 'react-native-gesture-handler';
import { useCSSVariable } from 'uniwind';

import { AppBarAction } from '@/components/ui/app-bar';
import { Gradient } from '@/components/ui/gradient';
import { Icon } from '@/components/ui/icon';
import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import type { GalleryCategory } from '@/features/gallery/feeds/schema';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { FeedChip } from './feed-chip';
import { SideScroller } from './side-scroller';

/** The feed without a category. */
export const RECOMMENDED = 'recommended';

type CategoryBarProps = {
  categories: readonly GalleryCategory[];
  selectedKey: string;
  /**
   * Puts four placeholders where the categories go; the first chip stays and can be pressed.
   */
  isLoading: boolean;
  onSelect: (key: string) => void;
  pagerNativeGesture: NativeGesture;
};

export function CategoryBar({
  categories,
  selectedKey,
  isLoading,
  onSelect,
  pagerNativeGesture,
}: CategoryBarProps) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const scrollView = useRef<ScrollView>(null);
  const { noteChip, noteView, noteContent } = useReveal(scrollView, selectedKey);
  // The key serves as React's identity, as the name under which the chip's place is noted, and as
  // the value reported on a press. It must be unique among the categories and differ from
  // `RECOMMENDED`.
  const chip = (key: string, label: string) => (
    <FeedChip
      key={key}
      label={label}
      onLayout={({ nativeEvent }) => noteChip(key, nativeEvent.layout)}
      onPress={() => onSelect(key)}
      selected={key === selectedKey}
    />
  );
  return (
    <View className="flex-row items-center" testID="discover-category-bar">
      <SideScroller
        ref={scrollView}
        className="flex-1"
        contentContainerClassName="items-center gap-1 pl-page-gutter pr-4"
        onContentSizeChange={noteContent}
        onLayout={({ nativeEvent }) => noteView(nativeEvent.layout.width)}
        pagerNativeGesture={pagerNativeGesture}
        testID="discover-category-scroll"
      >
        {chip(RECOMMENDED, _('vU9o7P' /* For you */))}
        {isLoading ? (
          <SkeletonPulseGroup className="flex-row gap-3 px-2">
            {[0, 1, 2, 3].map((index) => (
              <Skeleton key={index} className="h-8 w-14 rounded-full" />
            ))}
          </SkeletonPulseGroup>
        ) : (
          categories.map(({ key, name }) => chip(key, name))
        )}
      </SideScroller>
      <FadeOut />
      <AppBarAction
        accessibilityLabel={_('kkCtQY' /* All categories */)}
        className="mr-1"
        onPress={() => navigation.push('/gallery/categories')}
      >
        <Icon as={ListBulletsIcon} className="text-muted-foreground" size={22} />
      </AppBarAction>
    </View>
  );
}

/** The row runs out under the button beside it, in place of a letter cut in half. */
function FadeOut() {
  const background = String(useCSSVariable('--color-background'));
  return (
    <View className="-ml-6 w-6 self-stretch" pointerEvents="none">
      <Gradient
        colors={['transparent', background]}
        end={{ x: 1, y: 0 }}
        start={{ x: 0, y: 0 }}
        style={StyleSheet.absoluteFill}
      />
    </View>
  );
}

/**
 * Brings each newly selected chip to the middle, once: as soon as its place is known, which for a
 * category from a link is after the chips have been rendered.
 */
function useReveal(scrollView: RefObject<ScrollView | null>, selectedKey: string) {
  // Measurements are kept in refs because they steer the scrolling and nothing that is drawn, so
  // noting one causes no render.
  const chips = useRef(new Map<string, LayoutRectangle>());
  const widths = useRef({ view: 0, content: 0 });
  // Null once the selected chip has been revealed, so that later layout reports do not pull back a
  // row the user has scrolled.
  const waitingKey = useRef<string | null>(null);

  const reveal = () => {
    const chip = waitingKey.current === null ? undefined : chips.current.get(waitingKey.current);
    const { view, content } = widths.current;
    // The chips can report their places before the row reports that it has grown.
    if (!chip || view === 0 || content < chip.x + chip.width) return;
    waitingKey.current = null;
    // For a view of 300 and content of 900, a chip at 400 with width 80 gives 400 + 40 - 150 =
    // 290. A chip at 10 gives -100, held at 0, and one at 820 gives 710, held at 600, the furthest
    // the row can go.
    const middle = chip.x + chip.width / 2 - view / 2;
    const x = Math.max(0, Math.min(middle, content - view));
    scrollView.current?.scrollTo({ x, animated: true });
  };

  const revealSelected = useEffectEvent(reveal);
  // Depends on the key alone. A new selection starts a wait and tries at once, which suffices for
  // a chip already measured; the effect event reaches the current `reveal` without being a
  // dependency.
  useLayoutEffect(() => {
    waitingKey.current = selectedKey;
    revealSelected();
  }, [selectedKey]);

  return {
    noteChip: (key: string, layout: LayoutRectangle) => {
      chips.current.set(key, layout);
      // The place of another chip is stored for later but cannot help the one awaited.
      if (key === waitingKey.current) reveal();
    },
    noteView: (width: number) => {
      widths.current.view = width;
      reveal();
    },
    noteContent: (width: number) => {
      widths.current.content = width;
      reveal();
    },
  };
}
