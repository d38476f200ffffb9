/*
 * Draws one topic as a tile in a grid: its cover, a dark gradient over that, and the title and
 * number of works in white on top. The tile's shape comes from the cover's size or, when that is
 * unknown, from its place in the list. The gradient and the words ignore touches, so a press
 * anywhere reaches the Pressable.
 */
import { useLingui } from '@lingui/react';
import { ImagesIcon } from 'phosphor-react-native/src/icons/Images';
import { Pressable, StyleSheet, View } from 'react-native';
import { useCSSVariable } from 'uniwind';

import { Gradient } from '@/components/ui/gradient';
import { Icon } from '@/components/ui/icon';
import { ASPECT_RATIOS } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';
import { MasonryMedia } from '@/features/gallery/masonry/masonry-media';
import { hasPositiveImageDimensions } from '@/features/gallery/masonry/media-guards';
import type { GalleryFeatureSummary } from './schema';

/** Covers of unknown size take turns, so that the grid keeps its rhythm. */
const FALLBACK_ASPECTS = [ASPECT_RATIOS.card, ASPECT_RATIOS.square];
/**
 * One stop for each of the four colours from useScrimColors, in the same order; change the two
 * together. The top 18 percent stays clear, and the darkest colour is reached at the bottom edge.
 */
const SCRIM_STOPS = [0.18, 0.48, 0.76, 1] as const;

type TopicListCardProps = { feature: GalleryFeatureSummary; index: number; onPress: () => void };

export function TopicListCard({ feature, index, onPress }: TopicListCardProps) {
  const { _ } = useLingui();
  const { id, title, image, imageWidth, imageHeight, itemCount } = feature;
  // Index 0 gets the card ratio, 1 the square, 2 the card ratio again. The index has to be a whole
  // number from 0 up, as -1 % 2 is -1 and finds nothing.
  const fallback = FALLBACK_ASPECTS[index % 2];
  // A topic without an image still gets an entry with an empty uri and a ratio, so the tile keeps
  // its height.
  const media = {
    id: `gallery-feature:${id}`,
    uri: image ?? '',
    aspectRatio: hasPositiveImageDimensions(imageWidth, imageHeight)
      ? imageWidth! / imageHeight!
      : fallback,
  };
  // useScrimColors is a hook called within this markup, so the Gradient must not be put behind a
  // condition.
  return (
    <Pressable
      accessibilityLabel={_('w44IPp' /* Open topic {0} */, { 0: title })}
      className="overflow-hidden rounded-media bg-muted-surface active:opacity-pressed"
      onPress={onPress}
      role="button"
      testID={`featured-topic-card-${id}`}
    >
      <MasonryMedia
        fallback={
          <View
            className="size-full items-center justify-center"
            testID={`topic-cover-error-fallback-${id}`}
          >
            <Icon as={ImagesIcon} className="text-muted-foreground" size={28} />
          </View>
        }
        imageDelivery="card"
        media={media}
        testID={`topic-cover-${id}`}
      />
      <Gradient
        className="pointer-events-none"
        colors={useScrimColors()}
        locations={SCRIM_STOPS}
        style={StyleSheet.absoluteFill}
        testID={`featured-topic-scrim-${id}`}
      />
      <View className="pointer-events-none absolute inset-x-3 bottom-3 gap-1">
        <Typography className="text-sm text-white" numberOfLines={1} weight="semibold">
          {title}
        </Typography>
        <Typography className="text-xs text-white/85" weight="medium">
          {_('pBxVxo' /* {0} works */, { 0: itemCount })}
        </Typography>
      </View>
    </Pressable>
  );
}

/** From nothing to dark enough for white words on any picture. */
function useScrimColors() {
  // A theme variable may be unset or not a string; both cases, and an empty string, become null so
  // that ?? can replace them below.
  const [subtle, scrim] = useCSSVariable(['--color-media-scrim-subtle', '--color-media-scrim']).map(
    (color) => (typeof color === 'string' && color !== '' ? color : null),
  );
  // Each gap is filled from the lighter side: without the scrim colour, the second and third stops
  // share one colour. With both missing, that is the faint violet written here, and only the last
  // stop is really dark.
  const light = subtle ?? 'rgba(20,10,40,0.1)';
  return ['transparent', light, scrim ?? light, 'rgba(16,10,28,0.7)'] as const;
}
