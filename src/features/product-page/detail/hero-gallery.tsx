/*
 * Pages through a product's pictures and keeps three things in step: the page on screen, the
 * chosen colour and the height of the gallery. A swipe reports its page and colour once the
 * scroller rests; a colour chosen elsewhere comes in as a prop and makes an effect scroll to its
 * first page. The parent owns the index, the colour and the shared height, while this component
 * remembers where it is heading and which ratios it has measured. The pills at the bottom jump
 * between the two ranges of the layout.
 */
import { useLingui } from '@lingui/react';
import { TShirtIcon } from 'phosphor-react-native/src/icons/TShirt';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Pressable, View } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle, withTiming } from 'react-native-reanimated';

import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { SnappingScroller, type SnappingScrollerHandle } from '@/components/ui/snapping-scroller';
import { MOTION_TOKENS } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';
import { resolveImageAspectRatio } from '@/features/product/data/images';
import { selectImageDeliveryPreset } from '@/lib/image-delivery';

import type { HeroLayout, HeroPage } from './hero-layout';

/** Width divided by height, as long as no picture says otherwise. */
export const PRODUCT_HERO_ASPECT_RATIO = 0.75;
/** Pages this far from the one on screen are ready. */
const REACH = 2;

type HeroGalleryProps = {
  layout: HeroLayout;
  /** What the pictures show, for those who cannot see them. */
  title: string;
  screenWidth: number;
  /** Belongs to the page, whose header follows it. */
  galleryHeight: SharedValue<number>;
  activeIndex: number;
  onIndexChange: (index: number) => void;
  onImagePress: (index: number) => void;
  selectedColor: string | null;
  onSelectedColorChange: (color: string | null) => void;
};

/** The pictures of a product, side by side. Those of a colour choose it, and the colour finds them. */
export function HeroGallery({
  layout,
  title,
  screenWidth,
  galleryHeight,
  activeIndex,
  onIndexChange,
  onImagePress,
  selectedColor,
  onSelectedColorChange,
}: HeroGalleryProps) {
  const { pages, images } = layout;
  const pager = useRef<SnappingScrollerHandle>(null);
  // Null stands both for a page without a colour and for an index outside the pages.
  const colorAt = (index: number) => pages[index]?.color ?? null;
  /** The page where the gallery rests or is going: a second colour can be chosen on the way there. */
  const heading = useRef(activeIndex);
  // Scrolls started from here must go through this function, because the target has to be noted
  // before the scroller comes to rest.
  const pageTo = (index: number) => {
    heading.current = index;
    pager.current?.scrollToIndex(index);
  };

  // The colour that the effect saw last. It starts as the current one, so the first run counts as
  // a change of pages and not of colour.
  const followedColor = useRef(selectedColor);
  const follow = useEffectEvent(() => {
    // If the colour is the same, only the pages have changed, and a swipe under way goes on.
    const isNewColor = followedColor.current !== selectedColor;
    followedColor.current = selectedColor;
    // A new colour is compared with the target, since activeIndex is reported only at rest. Say
    // page 0 is black and the user picks white on page 2, then black again on the way: page 0
    // would seem right already and the scroll would run on to white, while the heading of 2 sends
    // it back.
    const shown = colorAt(isNewColor ? heading.current : activeIndex);
    if (shown === selectedColor) return;
    if (selectedColor !== null) {
      // Takes the first page of the colour. A colour without pages gives -1, and the gallery stays
      // where it is.
      const start = pages.findIndex(({ color }) => color === selectedColor);
      if (start >= 0) pageTo(start);
    } else if (!isNewColor) {
      // Nobody cleared the colour here, the pages merely arrived or changed, so the page on screen
      // chooses it. On a first render with a flat black picture in front, null thus becomes black.
      onSelectedColorChange(shown);
    } else if (images.count > 0) {
      // The colour was cleared from outside, so the gallery leaves the colour pages for the first
      // product picture.
      pageTo(images.start);
    }
  });
  // The effect compares pages by identity: the parent should pass the same array until the layout
  // really changes, or this runs on each render.
  useEffect(() => follow(), [pages, selectedColor]);

  // If the pages have become fewer than activeIndex, the first one lends its ratio.
  const { ratio, noteRatio } = useShownRatio((pages[activeIndex] ?? pages[0])?.image);
  // For example, a screen 390 wide and a ratio of 0.75 give a height of 520. The ratio must not be
  // 0.
  const targetHeight = screenWidth / ratio;
  useEffect(() => {
    galleryHeight.set(withTiming(targetHeight, { duration: MOTION_TOKENS.transition }));
  }, [galleryHeight, targetHeight]);
  const height = useAnimatedStyle(() => ({ height: galleryHeight.get() }));

  return (
    <Animated.View className="overflow-hidden bg-media-preview-canvas" style={height}>
      {pages.length === 0 ? (
        <View className="flex-1 items-center justify-center">
          <Icon as={TShirtIcon} className="text-tertiary-foreground" size={64} weight="thin" />
        </View>
      ) : (
        <SnappingScroller
          className="h-full"
          initialIndex={Math.min(activeIndex, pages.length - 1)}
          itemSize={screenWidth}
          onRest={(index) => {
            // The heading is set before the colour is reported. When that colour returns as a
            // prop, the effect finds it already on the target page and does not scroll back to the
            // colour's first picture.
            heading.current = index;
            onIndexChange(index);
            if (colorAt(index) !== selectedColor) onSelectedColorChange(colorAt(index));
          }}
          reach={REACH}
          ref={pager}
          testID="product-hero"
        >
          {pages.map(({ image }, index) => (
            <Pressable
              accessibilityLabel={title}
              className="h-full"
              key={index}
              onPress={() => onImagePress(index)}
              role="button"
              testID={`product-hero-page-${index}`}
            >
              <Image
                className="size-full"
                contentFit="contain"
                imageDelivery={selectImageDeliveryPreset(screenWidth)}
                onLoad={({ source }) => noteRatio(image.url, source.width, source.height)}
                priority={index === activeIndex ? 'high' : 'normal'}
                source={image.url}
                transition={0}
              />
            </Pressable>
          ))}
        </SnappingScroller>
      )}
      <SegmentPills activeIndex={activeIndex} layout={layout} onSelect={pageTo} />
    </Animated.View>
  );
}

/** How wide a picture is for its height: as measured, else as its record says. */
function useShownRatio(image: HeroPage['image'] | undefined) {
  // Keyed by URL and filled by whichever page loads, so a neighbour that loaded early has its
  // measured ratio ready when it comes on screen.
  const [measured, setMeasured] = useState<Record<string, number>>({});
  const noteRatio = (url: string, width: number, height: number) => {
    // The 0 marks a size that yields no ratio. Such a value must not be stored, as ?? would prefer
    // it to the recorded ratio.
    const ratio = resolveImageAspectRatio(width, height, 0);
    // The first one stays: Android measures a copy, which is made for the size of the view.
    if (ratio > 0) setMeasured((known) => (known[url] ? known : { ...known, [url]: ratio }));
  };
  const recorded = resolveImageAspectRatio(image?.width, image?.height, PRODUCT_HERO_ASPECT_RATIO);
  return { ratio: (image && measured[image.url]) ?? recorded, noteRatio };
}

type SegmentPillsProps = {
  layout: HeroLayout;
  activeIndex: number;
  onSelect: (index: number) => void;
};

function SegmentPills({ layout, activeIndex, onSelect }: SegmentPillsProps) {
  const { _ } = useLingui();
  const { images, styles } = layout;
  // With only one kind of page there is nothing to switch between.
  if (images.count === 0 || styles.count === 0) return null;
  // With images starting at 3 and a count of 2, index 4 gives place 1 and the counter (2/2),
  // whereas index 1 gives -2, which is among the colours.
  const place = activeIndex - images.start;
  const isOnImages = place >= 0 && place < images.count;
  const counter = isOnImages && images.count > 1 ? `(${place + 1}/${images.count})` : '';
  // Built anew on each render, which is why the reverse() below may change the array in place. The
  // order follows that of the ranges.
  const pills = [
    <PillSeg
      active={isOnImages}
      key="images"
      label={_('t5JJx-' /* Images */) + counter}
      onPress={() => onSelect(images.start)}
    />,
    <PillSeg
      active={!isOnImages}
      key="styles"
      label={_('IyJgKD' /* Colors */)}
      onPress={() => onSelect(styles.start)}
    />,
  ];
  return (
    <View className="absolute right-3 bottom-3 flex-row rounded-full bg-black/45 p-0.5">
      {images.start === 0 ? pills : pills.reverse()}
    </View>
  );
}

type PillSegProps = { active: boolean; onPress: () => void; label: string };

export const PillSeg = ({ active, onPress, label }: PillSegProps) => (
  <Pressable
    aria-selected={active}
    className={cn('rounded-full px-3 py-1', active && 'bg-white')}
    hitSlop={{ top: 11, bottom: 11, left: 4, right: 4 }}
    onPress={onPress}
    role="button"
  >
    <Typography
      className={cn('text-xs', active ? 'text-foreground' : 'text-white')}
      weight="medium"
    >
      {label}
    </Typography>
  </Pressable>
);
