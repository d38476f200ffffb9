/*
 * Draws a scrolling row of colour thumbnails next to a fixed button that tells how many colours
 * there are. It holds no state: the parent passes the active colour, and a press sends back a
 * colour identifier, upon which the parent is to pass a new one. The button beside the row calls a
 * separate callback and leaves the choice alone.
 */
import { useLingui } from '@lingui/react';
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import { Pressable, ScrollView, View } from 'react-native';

import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { Typography } from '@/components/ui/typography';

import type { ColorThumbnail } from './hero-layout';

type ColorThumbnailStripProps = {
  items: ColorThumbnail[];
  /**
   * Null means that no colour is chosen, and then no thumbnail is marked.
   */
  activeColor: string | null;
  onColorSelect: (color: string) => void;
  onViewAll: () => void;
};

/** The colours of a product, each by its picture. */
export function ColorThumbnailStrip({
  items,
  activeColor,
  onColorSelect,
  onViewAll,
}: ColorThumbnailStripProps) {
  const { _ } = useLingui();
  // With a single colour there is nothing to choose between, so the strip appears from two on.
  if (items.length < 2) return null;
  // At Tailwind's default spacing, a chosen thumbnail takes 28 for the picture, 4 for its own
  // padding and 20 for the row's padding, which makes the 52 of min-h-13. Without a choice the row
  // would need only 48. Change these classes together.
  return (
    // As high as with a chosen colour, so that a choice moves nothing below.
    <View className="min-h-13 flex-row items-center bg-muted-surface/50">
      <ScrollView
        className="flex-1"
        contentContainerClassName="items-center gap-1.5 px-3 py-2.5"
        horizontal
        showsHorizontalScrollIndicator={false}
      >
        {items.map(({ color, image }) => {
          const { colorIdentifier, displayName } = color;
          // The comparison is exact, so activeColor must be spelled as in the product's colour
          // list. An active colour with an empty name gets the highlight but no text.
          const isActive = colorIdentifier === activeColor;
          return (
            <Pressable
              accessibilityLabel={displayName}
              aria-selected={isActive}
              className={cn(
                'flex-row items-center gap-1.5 rounded-media active:opacity-pressed',
                isActive && 'bg-muted/10 p-0.5 pr-1.5',
              )}
              hitSlop={{ top: 10, bottom: 10, left: 3, right: 3 }}
              key={colorIdentifier}
              onPress={() => onColorSelect(colorIdentifier)}
              role="button"
              testID={`product-color-thumbnail-${colorIdentifier}`}
            >
              <Image
                accessible={false}
                className="size-7 rounded-sm"
                imageDelivery="icon"
                source={image.url}
              />
              {isActive && displayName !== '' && (
                <Typography className="text-xs" weight="medium">
                  {displayName}
                </Typography>
              )}
            </Pressable>
          );
        })}
      </ScrollView>
      <Pressable
        className="min-h-12 flex-row items-center gap-0.5 pr-3 pl-2 active:opacity-pressed"
        onPress={onViewAll}
        role="button"
      >
        <Typography className="text-xs text-muted-foreground">
          {_('PZV-ct' /* {colorCount} colors */, { colorCount: items.length })}
        </Typography>
        <Icon as={CaretRightIcon} className="text-muted-foreground" size={14} />
      </Pressable>
    </View>
  );
}
