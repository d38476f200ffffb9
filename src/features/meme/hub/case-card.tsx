/*
 * Shows one example as a pressable picture tile, with or without its title, and sends a tap to one
 * of two routes. The caller hands in the series key and the interaction, so the tile looks nothing
 * up itself. Width drives the layout: height and image preset both follow from it. The default
 * measures are exported so that a placeholder can take up the same room.
 */
import { Pressable, View } from 'react-native';

import { Image } from '@/components/ui/image';
import { useImageLoadWatchdog } from '@/components/ui/image-load-watchdog';
import { Typography } from '@/components/ui/typography';
import { selectImageDeliveryPreset } from '@/lib/image-delivery';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import type { MemeCase } from '../schema';

export const CASE_CARD_WIDTH = 150;
const CASE_CARD_RATIO = 4 / 3;
/**
 * 150 wide at 4 / 3 gives 200 high. The tile repeats this sum for a width that the caller passes.
 */
export const CASE_CARD_HEIGHT = Math.round(CASE_CARD_WIDTH * CASE_CARD_RATIO);

type CaseCardProps = {
  item: MemeCase;
  seriesKey: string;
  interaction: string;
  width?: number;
  showTitle?: boolean;
};

/** A finished meme. A tap opens it in the maker, or leads to the quizzes. */
export function CaseCard({
  item,
  seriesKey,
  interaction,
  width = CASE_CARD_WIDTH,
  showTitle = true,
}: CaseCardProps) {
  const navigation = useGuardedNavigation();
  const { id, title, imageUrl, templateId } = item;
  // The attempt becomes part of the recycling key below, so a new attempt gives the image a new
  // key although id and address stay the same.
  const { attempt, onLoaded, onErrored } = useImageLoadWatchdog(id);
  // Just 'custom' leads to the quiz page, which gets the series key alone. Any other value opens
  // the maker on this case, and a missing or empty templateId is left out of the params
  // altogether.
  const open = () =>
    navigation.push(
      interaction === 'custom'
        ? { pathname: '/meme/mbti', params: { seriesKey } }
        : {
            pathname: '/meme/maker',
            params: { seriesKey, ...(templateId && { templateId }), caseId: id },
          },
    );
  return (
    <Pressable
      accessibilityLabel={title}
      className="media-tile active:opacity-pressed"
      onPress={open}
      role="button"
      style={{ width }}
      testID={`meme-case-card-${id}`}
    >
      <Image
        accessible={false}
        containerClassName="media-tile-media bg-muted-surface"
        containerStyle={{ width, height: Math.round(width * CASE_CARD_RATIO) }}
        imageDelivery={selectImageDeliveryPreset(width)}
        onError={onErrored}
        onLoad={onLoaded}
        recyclingKey={`${id}#${attempt}`}
        source={imageUrl}
      />
      {showTitle && (
        <View className="media-tile-content">
          <Typography numberOfLines={1} type="body-sm" weight="medium">
            {title}
          </Typography>
        </View>
      )}
    </Pressable>
  );
}
