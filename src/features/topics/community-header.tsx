/*
 * Draws the top of a community page: a bar with the back arrow, then the cover, the title and,
 * when present, a subtitle and a tag chip that opens the tag's page. CommunityHeader puts its
 * title into CommunityBar, and the loading and error views use the same bar, so going back looks
 * and works alike in each state. Load events of the cover are shared between the load watchdog and
 * the aspect ratio hook.
 */
import { useLingui } from '@lingui/react';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { BackAction } from '@/components/ui/back-action';
import { Chip, ChipLabel } from '@/components/ui/chip';
import { Image } from '@/components/ui/image';
import { useImageLoadWatchdog } from '@/components/ui/image-load-watchdog';
import { Typography } from '@/components/ui/typography';
import type { GalleryFeature } from '@/features/gallery/feeds/schema';
import { GALLERY_MASONRY_CELL_INSET } from '@/features/gallery/masonry/card-masonry-list';
import { useResolvedAspectRatio } from '@/features/gallery/masonry/resolved-aspect-ratio';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

type CommunityBarProps = { onBack: () => void; children?: ReactNode };

/** Scrolls away with what stands under it. */
export function CommunityBar({ onBack, children }: CommunityBarProps) {
  return (
    <View className="h-14 flex-row items-center">
      <BackAction onPress={onBack} />
      <View className="flex-1 items-center">{children}</View>
      {/* As wide as the room that the arrow takes. */}
      <View className="w-8.5" />
    </View>
  );
}

type CommunityHeaderProps = { feature: GalleryFeature; onBack: () => void };

export function CommunityHeader({ feature, onBack }: CommunityHeaderProps) {
  const { _ } = useLingui();
  const navigation = useGuardedNavigation();
  const { id, title, subtitle, image, tag } = feature;
  // Without an image the watchdog gets null instead of an id, as there is no load to follow. Its
  // attempt goes into recyclingKey below, so a step from 0 to 1 turns "7#0" into "7#1" and the
  // image view treats the cover as a new one.
  const { attempt, onLoaded, onErrored } = useImageLoadWatchdog(image ? id : null);
  const { onLoad } = useResolvedAspectRatio(image ?? '');
  return (
    <View className="pb-4" style={styles.strip} testID="community-header">
      <CommunityBar onBack={onBack}>
        <Typography numberOfLines={1} role="heading" weight="semibold">
          {title}
        </Typography>
      </CommunityBar>
      <Image
        containerClassName="aspect-banner w-full rounded-media"
        imageDelivery="preview"
        onError={onErrored}
        onLoad={(event) => {
          // Image takes a single onLoad, so it has to inform both hooks: the watchdog only needs
          // to know that the load ended, the ratio hook needs the event.
          onLoaded();
          onLoad(event);
        }}
        recyclingKey={`${id}#${attempt}`}
        source={image}
        testID="community-cover-image"
      />
      <Typography className="mt-4 text-xl" weight="bold">
        {title}
      </Typography>
      {subtitle ? (
        <Typography className="mt-1 text-sm-prose text-muted-foreground">{subtitle}</Typography>
      ) : null}
      {tag ? (
        <View className="mt-3 flex-row">
          <Chip
            accessibilityLabel={_('ymx1NM' /* View tag {0} */, { 0: tag })}
            color="accent"
            hitSlop={10}
            onPress={() =>
              navigation.push({ pathname: '/gallery/tag/[name]', params: { name: tag } })
            }
            variant="soft"
          >
            <ChipLabel>#{tag}</ChipLabel>
          </Chip>
        </View>
      ) : null}
    </View>
  );
}

/**
 * The same side inset as a grid cell, so that the header's edges line up with the cards below it.
 */
const styles = StyleSheet.create({ strip: { paddingHorizontal: GALLERY_MASONRY_CELL_INSET } });
