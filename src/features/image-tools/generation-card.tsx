/*
 * Draws one rail tile for a picture in the making: its thumbnail under a scrim, with a status line
 * and the name on top. The state of the item steers everything. While it is running or finishing,
 * the tile acts as a progress bar that cannot be pressed; on error it turns into a button that
 * calls the item's retry. The progress hook supplies the words for the running state.
 */
import { useLingui } from '@lingui/react';
import { ArrowClockwiseIcon } from 'phosphor-react-native/src/icons/ArrowClockwise';
import { Pressable, StyleSheet, View } from 'react-native';

import { ariaValue } from '@/components/ui/accessibility-state';
import { cn } from '@/components/ui/class-names';
import { Icon } from '@/components/ui/icon';
import { SkeletonPulseGroup } from '@/components/ui/skeleton';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';
import { useGalleryTaskProgressPresentation } from '@/features/gallery/tasks/task-polling';

import type { ImageGenerationItem } from './pending-generations';
import { Thumbnail, TILE } from './rail-tiles';

/**
 * The item brings its own retry, so the card need not know how a task is started again.
 */
type GenerationCardProps = { item: ImageGenerationItem; testID: string };

/** A picture that is being made, and how far it has come. Once that is stuck, a press tries again. */
export function GenerationCard({ item, testID }: GenerationCardProps) {
  const { _ } = useLingui();
  const { id, name, thumbnail, state, progress, retry } = item;
  const { stageLabel, percentLabel, accessibilityValueText } =
    useGalleryTaskProgressPresentation(progress);
  const isStuck = state === 'error';
  // One caption for each state, picked by captions[state] below. While running, empty parts are
  // dropped before joining: "Drawing" and "40%" give "Drawing 40%", and a missing stage leaves
  // "40%" without a leading space.
  const captions = {
    running: [stageLabel, percentLabel].filter(Boolean).join(' '),
    finishing: _('aGuIc5' /* Finishing */),
    error: _('WJlunt' /* Tap to retry */),
  };
  // Role, label and disabled all follow isStuck and have to change together, or a tile would be
  // announced as a button that does nothing. A progress value is passed only while running, since
  // the last one would mislead during finishing or after an error. The pulse also stops on error,
  // leaving the still scrim.
  return (
    <Pressable
      accessibilityLabel={
        isStuck
          ? _('7oSUxE' /* Reload the generation task for “{0}” */, { 0: name })
          : _('UZx8jz' /* Generating “{0}” */, { 0: name })
      }
      {...ariaValue(state === 'running' && accessibilityValueText)}
      className={cn(TILE, isStuck && 'active:opacity-pressed')}
      disabled={!isStuck}
      onPress={retry}
      role={isStuck ? 'button' : 'progressbar'}
      testID={testID}
    >
      <Thumbnail recyclingKey={`task:${id}`} uri={thumbnail.uri} />
      <View className="bg-media-scrim" style={StyleSheet.absoluteFill} />
      {!isStuck && (
        <SkeletonPulseGroup style={StyleSheet.absoluteFill}>
          <View className="size-full bg-media-scrim opacity-50" />
        </SkeletonPulseGroup>
      )}
      {/* The card says all of it, and the spinner would count as a second one that waits. */}
      <View aria-hidden className="items-center px-1 pb-1" style={StyleSheet.absoluteFill}>
        <View className="flex-1 items-center justify-center gap-0.5">
          {isStuck ? (
            <Icon as={ArrowClockwiseIcon} className="text-media-foreground" size={16} />
          ) : (
            <Spinner colorToken="--color-media-foreground" size="sm" />
          )}
          <Typography
            className="text-xs leading-4 text-media-foreground"
            numberOfLines={1}
            weight="semibold"
          >
            {captions[state]}
          </Typography>
        </View>
        <Typography
          align="center"
          className="text-xs leading-4 text-media-foreground"
          numberOfLines={1}
        >
          {name}
        </Typography>
      </View>
    </Pressable>
  );
}
