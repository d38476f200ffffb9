/*
 * Draws one topic as a pressable heading above a horizontal strip of tiles. The tiles come from
 * the topic's previews, or from its own cover when it has none. FeatureSection decides for each
 * tile where a press leads and how its picture is delivered; FeaturePreview then draws the picture
 * and reports the press. Strip holds back the tiles past the first few until useIsIdle turns true.
 */
import { useLingui } from '@lingui/react';
import { CaretRightIcon } from 'phosphor-react-native/src/icons/CaretRight';
import type { ReactNode } from 'react';
import { Pressable, ScrollView, useWindowDimensions } from 'react-native';

import { Icon } from '@/components/ui/icon';
import { Image } from '@/components/ui/image';
import { useImageLoadWatchdog } from '@/components/ui/image-load-watchdog';
import { SCREEN_CONTENT_HORIZONTAL_INSET } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';
import { getGalleryWorkImageUrl } from '@/features/gallery/works/work-image-url';
import type { GalleryFeaturePreview, GalleryFeatureSummary } from '@/features/topics/schema';
import { useIsIdle } from '@/lib/use-is-idle';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

// The lengths behind the classes of a tile and of the strip around it.
const TILE_WIDTH = 126;
const TILE_GAP = 4;

const OPEN_WORK = '/gallery/work/[id]';
const OPEN_TEMPLATE = '/gallery/template/[id]';

/** One topic: a heading that leads to its page, and a strip of what is in it. */
export function FeatureSection({ feature }: { feature: GalleryFeatureSummary }) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const openFeature = () =>
    navigation.push({ pathname: '/gallery/community/[key]', params: { key: feature.key } });

  const { previews } = feature;
  const cover = {
    type: 'work',
    id: feature.id,
    title: feature.title,
    cover: feature.image,
  } as const;
  // A topic without previews still gets one tile, so the strip is never empty. That tile is typed
  // as a work, but its id is the topic's.
  const tiles: GalleryFeaturePreview[] = previews.length > 0 ? previews : [cover];
  const open = ({ type, id }: GalleryFeaturePreview) => {
    // The cover tile carries a topic id, which would be wrong in a work route, so it opens the
    // topic's page as the heading does. For the same reason useWorkDelivery is off for it below.
    if (previews.length === 0) openFeature();
    else
      navigation.push({
        pathname: type === 'template' ? OPEN_TEMPLATE : OPEN_WORK,
        params: { id },
      });
  };

  return (
    <>
      <Pressable
        accessibilityLabel={_('h9lw4z' /* View topic {0} */, { 0: feature.title })}
        className="mb-2 min-h-8 flex-row items-center gap-3 active:opacity-70"
        hitSlop={8}
        onPress={openFeature}
        role="button"
      >
        <Typography className="flex-1" numberOfLines={1} weight="medium">
          {feature.title}
        </Typography>
        <Typography className="text-xs text-muted-foreground">{_('RzpL6g' /* More */)}</Typography>
        <Icon as={CaretRightIcon} className="-ml-2 text-muted-foreground" size={12} />
      </Pressable>
      <Strip
        // A reused row would otherwise stand where the last topic was scrolled to.
        key={feature.key}
        testID={`gallery-home-feature-strip-${feature.key}`}
      >
        {tiles.map((preview, index) => (
          <FeaturePreview
            feature={feature}
            index={index}
            key={`${preview.type}-${preview.cover}-${index}`}
            onPress={() => open(preview)}
            preview={preview}
            useWorkDelivery={previews.length > 0 && preview.type === 'work'}
          />
        ))}
      </Strip>
    </>
  );
}

/** What lies beyond the edge is rendered and fetched a moment later. */
function Strip({ children, testID }: { children: ReactNode[]; testID: string }) {
  const { width } = useWindowDimensions();
  const isIdle = useIsIdle();
  // Rounded up, so that a tile cut by the edge counts as visible. With 366 points left after the
  // inset, 366 / 130 is about 2.8, which gives 3 tiles. The two constants have to follow the size
  // and gap classes, or this count goes wrong.
  const inView = Math.ceil((width - SCREEN_CONTENT_HORIZONTAL_INSET) / (TILE_WIDTH + TILE_GAP));
  return (
    <ScrollView
      className="-mx-3 mb-3.5"
      contentContainerClassName="gap-1 px-3"
      horizontal
      showsHorizontalScrollIndicator={false}
      testID={testID}
    >
      {isIdle ? children : children.slice(0, inView)}
    </ScrollView>
  );
}

type FeaturePreviewProps = {
  feature: GalleryFeatureSummary;
  preview: GalleryFeaturePreview;
  /** The backend serves pictures of works by the work's id. */
  useWorkDelivery: boolean;
  /**
   * Place in the strip. It keeps the keys and test ids of two equal previews apart.
   */
  index: number;
  onPress: () => void;
};

function FeaturePreview({
  feature,
  preview,
  useWorkDelivery,
  index,
  onPress,
}: FeaturePreviewProps) {
  const { _ } = useLingui();
  const baseKey = `${feature.id}:preview:${index}`;
  // The attempt number ends up in the recycling key, for example "7:preview:0#1", so a new attempt
  // gives the image a new key although its source is the same.
  const { attempt, onLoaded, onErrored } = useImageLoadWatchdog(baseKey);
  // A work's address is built from its id and already asks for the card size, so the image below
  // takes it as it is ("source"). A plain cover goes through the "card" delivery instead. Without
  // a source only the muted box is drawn, and it can still be pressed.
  const source = useWorkDelivery ? getGalleryWorkImageUrl(preview.id, 'card') : preview.cover;
  return (
    <Pressable
      accessibilityLabel={_('w44IPp' /* Open topic {0} */, { 0: feature.title })}
      className="aspect-card h-42 overflow-hidden rounded-media bg-muted-surface active:opacity-pressed"
      onPress={onPress}
      role="button"
      testID={`gallery-home-feature-preview-${feature.id}-${index}`}
    >
      {source ? (
        <Image
          className="size-full"
          imageDelivery={useWorkDelivery ? 'source' : 'card'}
          onError={onErrored}
          onLoad={onLoaded}
          recyclingKey={`${baseKey}#${attempt}`}
          source={source}
          transition={120}
        />
      ) : null}
    </Pressable>
  );
}
