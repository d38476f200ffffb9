import { Pressable, useWindowDimensions, View } from 'react-native';
import Animated, { FadeIn } from 'react-native-reanimated';

import { Badge } from '@/components/ui/badge';
import { Image } from '@/components/ui/image';
import { useImageLoadWatchdog } from '@/components/ui/image-load-watchdog';
import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import { MOTION_TOKENS } from '@/components/ui/tokens';
import { Typography } from '@/components/ui/typography';
import type { MockupSource } from '@/features/quick-design/mockup-sources/schema';

export type PreviewCardItem = {
  item: MockupSource;
  /** Absent until the design is on the photograph. */
  resultUrl?: string;
  colorHex: string;
  colorName: string;
  sideLabel: string;
  /** Its place among all photographs, also those of colours that are not chosen. */
  globalIndex: number;
};

export const CARD_GAP = 10;
const useCardWidth = () => (useWindowDimensions().width - 32 - CARD_GAP) / 2;

type PreviewCardProps = { card: PreviewCardItem; onPress: (index: number) => void };

export function PreviewCard({ card, onPress }: PreviewCardProps) {
  const { item, resultUrl, colorHex, colorName, sideLabel, globalIndex } = card;
  const { attempt, onLoaded, onErrored } = useImageLoadWatchdog(item.id);
  const width = useCardWidth();
  return (
    <Animated.View
      entering={FadeIn.duration(MOTION_TOKENS.transition)}
      style={{ width, marginHorizontal: CARD_GAP / 2, marginBottom: CARD_GAP }}
    >
      <Pressable
        accessibilityLabel={`${colorName}, ${sideLabel}`}
        className="overflow-hidden rounded-card-compact border border-border bg-card active:opacity-pressed"
        onPress={() => onPress(globalIndex)}
        role="button"
      >
        <View className="bg-muted-surface" style={{ height: width * 1.15 }}>
          <Image
            accessible={false}
            className="size-full"
            imageDelivery="card"
            onError={onErrored}
            onLoad={onLoaded}
            recyclingKey={`${item.id}#${attempt}`}
            source={resultUrl ?? item.imageUrl}
            transition={0}
          />
          {!resultUrl && (
            <View
              className="absolute inset-0 items-center justify-center bg-media-scrim-subtle"
              testID={`mockup-loading-${item.id}`}
            >
              <Skeleton className="size-8 rounded-full" />
            </View>
          )}
          <Badge className="absolute top-2 right-2" variant="secondary">
            <Badge.Label>{sideLabel}</Badge.Label>
          </Badge>
        </View>
        <View className="flex-row items-center gap-2 px-3 py-2">
          <View
            className="size-3 rounded-full border border-border"
            style={{ backgroundColor: colorHex }}
          />
          <Typography className="flex-1 text-xs" numberOfLines={1}>
            {colorName}
          </Typography>
        </View>
      </Pressable>
    </Animated.View>
  );
}

export function PreviewSkeletons() {
  const width = useCardWidth();
  return (
    <SkeletonPulseGroup className="flex-1 flex-row flex-wrap px-4" style={{ gap: CARD_GAP }}>
      {[0, 1, 2, 3].map((index) => (
        <Skeleton
          key={index}
          className="rounded-card-compact"
          style={{ width, height: width * 1.15 }}
        />
      ))}
    </SkeletonPulseGroup>
  );
}
