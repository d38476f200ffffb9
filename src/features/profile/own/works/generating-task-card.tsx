import { useLingui } from '@lingui/react';
import { View } from 'react-native';

import { Progress } from '@/components/ui/progress';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';
import { WatchedImage } from '@/components/ui/watched-image';
import type { GalleryTaskProgress } from '@/features/gallery/tasks/schema';
import { useGalleryTaskProgressPresentation } from '@/features/gallery/tasks/task-polling';

type ProfileGeneratingTaskCardProps = {
  id: string;
  /** The template's picture; the new one is not there yet. */
  imageUrl?: string | null;
  title: string;
  progress?: GalleryTaskProgress | null;
};

export function ProfileGeneratingTaskCard({
  id,
  imageUrl,
  title,
  progress,
}: ProfileGeneratingTaskCardProps) {
  const { _ } = useLingui();
  const { percent, stageLabel, timingLabel, accessibilityValueText } =
    useGalleryTaskProgressPresentation(progress);
  const value =
    percent === null
      ? { 'aria-valuetext': _('HlL4A0' /* Generating your work */) }
      : {
          'aria-valuemin': 0,
          'aria-valuemax': 100,
          'aria-valuenow': percent,
          'aria-valuetext': accessibilityValueText,
        };
  return (
    <View
      accessibilityLabel={_('erhGJm' /* Generating {title} */, { title })}
      accessible
      role="progressbar"
      testID={`profile-generating-task-card-${id}`}
      {...value}
    >
      <View className="aspect-card overflow-hidden bg-muted-surface">
        {imageUrl ? (
          <WatchedImage blurRadius={7} id={`profile-generating:${id}`} url={imageUrl} />
        ) : null}
        <View className="absolute inset-0 items-center justify-center bg-black/45">
          <View className="flex-row items-center gap-1.5 rounded-full bg-black/55 px-3 py-1.5">
            <Spinner size="sm" />
            <Typography className="text-media-foreground" type="body-xs" weight="semibold">
              {stageLabel}
            </Typography>
          </View>
        </View>
        {percent !== null && (
          <View aria-hidden className="absolute inset-x-2 bottom-2">
            <Progress className="h-1" value={percent} />
          </View>
        )}
      </View>
      <View className="gap-0.5 px-0.5 pt-2 pb-1">
        <Typography numberOfLines={1} type="body-sm" weight="medium">
          {title}
        </Typography>
        <Typography className="text-content-brand" numberOfLines={1} type="body-xs">
          {timingLabel ?? _('pqmq4X' /* Almost there */)}
        </Typography>
      </View>
    </View>
  );
}
