import { type RefObject, useRef, useState } from 'react';
import type { ScrollView, View } from 'react-native';
import {
  useAnimatedReaction,
  useAnimatedScrollHandler,
  useSharedValue,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';

export const SECTIONS = ['product', 'size', 'outfit', 'detail'] as const;
export type Section = (typeof SECTIONS)[number];
type Offsets = Record<Section, number>;

const NO_OFFSETS: Offsets = { product: 0, size: 0, outfit: 0, detail: 0 };

/** A section counts as reached a little before its beginning. */
const SECTION_ACTIVATION_GAP = 10;

/** The last section that has begun by this line. One that is not on the page stands at 0. */
export function sectionAt(line: number, offsets: Offsets): Section {
  'worklet';
  if (offsets.detail > 0 && line >= offsets.detail) return 'detail';
  if (offsets.outfit > 0 && line >= offsets.outfit) return 'outfit';
  return offsets.size > 0 && line >= offsets.size ? 'size' : 'product';
}

/** Ties the tabs of a header to the sections of the page below. Scrolling alone renders nothing. */
export function useProductSectionNavigation(stickyHeaderHeight: number) {
  const scrollY = useSharedValue(0);
  // Kept twice: read on this thread, a shared value can still be the one before.
  const known = useRef(NO_OFFSETS);
  const offsets = useSharedValue(NO_OFFSETS);
  const [activeTab, setActiveTab] = useState<Section>('product');
  const scrollView = useRef<ScrollView>(null);
  const content = useRef<View>(null);
  const size = useRef<View>(null);
  const outfit = useRef<View>(null);
  const detail = useRef<View>(null);

  const handleMainScroll = useAnimatedScrollHandler(({ contentOffset }) =>
    scrollY.set(contentOffset.y),
  );
  useAnimatedReaction(
    () => sectionAt(scrollY.get() + stickyHeaderHeight + SECTION_ACTIVATION_GAP, offsets.get()),
    (section, previous) => {
      if (section !== previous) scheduleOnRN(setActiveTab, section);
    },
    [stickyHeaderHeight],
  );

  const measure = (section: RefObject<View | null>, found: (top: number) => void) => {
    if (!section.current || !content.current) return found(0);
    section.current.measureLayout(content.current, (_left, top) => found(top));
  };
  /**
   * For each change of the page's height. A section that only moves reports no layout in a browser,
   * and every picture above it moves it.
   */
  const measureSections = () => {
    const note = (section: Section) => (top: number) => {
      known.current = { ...known.current, [section]: top };
      offsets.set(known.current);
    };
    measure(size, note('size'));
    measure(outfit, note('outfit'));
    measure(detail, note('detail'));
  };

  const scrollToSection = (section: Section) => {
    const views = { product: null, size, outfit, detail };
    const scrollTo = (top: number) =>
      scrollView.current?.scrollTo({ y: Math.max(0, top - stickyHeaderHeight), animated: true });
    const view = views[section];
    if (view) measure(view, scrollTo);
    else scrollTo(0);
  };

  return {
    scrollY,
    scrollViewRef: scrollView,
    contentRef: content,
    sizeRef: size,
    outfitRef: outfit,
    detailRef: detail,
    activeTab,
    handleMainScroll,
    measureSections,
    scrollToSection,
  };
}
