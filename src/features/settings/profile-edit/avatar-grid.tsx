import { memo } from 'react';
import { Pressable, View } from 'react-native';
import Animated, { FadeIn } from 'react-native-reanimated';

import { cn } from '@/components/ui/class-names';
import { Image } from '@/components/ui/image';
import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import { MOTION_TOKENS } from '@/components/ui/tokens';
import type { AvatarLibrary, LibraryAvatar } from '@/features/people/own-profile';

import { SETTINGS_CARD } from '../settings-page';

const GRID = 'flex-row flex-wrap p-2';
const CELL = 'aspect-square w-1/5 p-1';

type AvatarGridProps = {
  series: AvatarLibrary['series'][number];
  isMarked: (avatar: LibraryAvatar) => boolean;
  /** A stable function: with a new one, every cell would render again. */
  onChoose: (avatar: LibraryAvatar) => void;
};

export const AvatarGrid = ({ series, isMarked, onChoose }: AvatarGridProps) => (
  <Animated.View
    className={cn(SETTINGS_CARD, GRID)}
    entering={FadeIn.duration(MOTION_TOKENS.transition)}
    key={series.key}
  >
    {series.avatars.map((avatar) => (
      <AvatarCell avatar={avatar} isMarked={isMarked(avatar)} key={avatar.id} onChoose={onChoose} />
    ))}
  </Animated.View>
);

type AvatarCellProps = Pick<AvatarGridProps, 'onChoose'> & {
  avatar: LibraryAvatar;
  isMarked: boolean;
};

const AvatarCell = memo(function AvatarCell({ avatar, isMarked, onChoose }: AvatarCellProps) {
  return (
    <View className={CELL}>
      <Pressable
        accessibilityLabel={avatar.slug ?? avatar.id}
        aria-selected={isMarked}
        className={cn(
          'flex-1 rounded-full border-2 border-transparent p-0.5 active:opacity-pressed',
          isMarked && 'border-stroke-selected-brand bg-surface-selected-brand',
        )}
        onPress={() => onChoose(avatar)}
        role="button"
      >
        <Image
          className="size-full rounded-full"
          imageDelivery="icon"
          source={avatar.url}
          transition={120}
        />
      </Pressable>
    </View>
  );
});

export const AvatarGridSkeleton = () => (
  <SkeletonPulseGroup className={cn(SETTINGS_CARD, GRID)}>
    {Array.from({ length: 15 }, (_, index) => (
      <View className={CELL} key={index}>
        <Skeleton className="flex-1 rounded-full" />
      </View>
    ))}
  </SkeletonPulseGroup>
);
