/*
 * Draws one template as a pressable tile, with its cover above a title of at most two lines. The
 * caller decides what a press does and supplies a ratio for covers of unknown size, so the tile
 * can take its shape before the image has loaded.
 */
import { useLingui } from '@lingui/react';
import { Pressable, View } from 'react-native';

import { Typography } from '@/components/ui/typography';

import { MasonryMedia } from '@/features/gallery/masonry/masonry-media';
import { hasPositiveImageDimensions } from '@/features/gallery/masonry/media-guards';

type TemplateCardProps = {
  template: {
    id: string;
    title: string;
    cover: string;
    coverWidth?: number | null;
    coverHeight?: number | null;
    /** For a cover whose size is unknown. */
    fallbackAspectRatio: number;
  };
  onPress: () => void;
};

/** A template in a grid. */
export function GalleryTemplateCard({ template, onPress }: TemplateCardProps) {
  const { _ } = useLingui();
  const { id, title, cover, coverWidth, coverHeight, fallbackAspectRatio } = template;
  // A cover of 600 by 800 gives 0.75. A missing or zero size must not reach the division, which
  // could yield NaN or Infinity, so the guard picks the fallback instead.
  const aspectRatio = hasPositiveImageDimensions(coverWidth, coverHeight)
    ? coverWidth! / coverHeight!
    : fallbackAspectRatio;
  // The prefix keeps template 7 apart from other media with id 7, such as a topic cover.
  const media = { id: `gallery-template:${id}`, uri: cover, aspectRatio };
  return (
    <Pressable
      accessibilityLabel={_('M0RCIY' /* View template {0} */, { 0: title })}
      className="media-tile active:opacity-pressed"
      onPress={onPress}
      role="button"
      testID={`gallery-template-card-${id}`}
    >
      <MasonryMedia
        accessibilityLabel={_('m1ZEa_' /* View image of template {0} */, { 0: title })}
        className="media-tile-media"
        imageDelivery="card"
        media={media}
        testID={`gallery-template-card-${id}-media`}
        transition={180}
      />
      <View className="media-tile-content">
        <Typography className="text-sm" numberOfLines={2} weight="semibold">
          {title}
        </Typography>
      </View>
    </Pressable>
  );
}
