import { Pressable, View } from 'react-native';

import { Gradient } from '@/components/ui/gradient';
import { Skeleton } from '@/components/ui/skeleton';
import { Typography } from '@/components/ui/typography';
import { WatchedImage } from '@/components/ui/watched-image';

type ProfileWorkGridCardProps = {
  id: string;
  imageUrl?: string | null;
  title: string;
  /** One line about its state. */
  metadata: string;
  onPress: () => void;
};

export const ProfileWorkGridCard = ({
  id,
  imageUrl,
  title,
  metadata,
  onPress,
}: ProfileWorkGridCardProps) => (
  <Pressable
    accessibilityLabel={title}
    className="active:opacity-pressed"
    onPress={onPress}
    role="button"
    testID={`profile-work-grid-card-${id}`}
  >
    <View className="aspect-card overflow-hidden bg-muted-surface">
      {imageUrl ? (
        <WatchedImage fallback={<Placeholder />} id={id} url={imageUrl} />
      ) : (
        <Placeholder />
      )}
    </View>
    <View className="gap-0.5 px-0.5 pt-2 pb-1">
      <Typography numberOfLines={1} type="body-sm" weight="medium">
        {title}
      </Typography>
      <Typography color="muted" numberOfLines={1} type="body-xs">
        {metadata}
      </Typography>
    </View>
  </Pressable>
);

const Placeholder = () => (
  <Gradient
    className="size-full"
    colors={['#06c8e6', '#38205c', '#070913']}
    end={{ x: 0.95, y: 1 }}
    locations={[0, 0.58, 1]}
    start={{ x: 0.05, y: 0 }}
  />
);

export const ProfileWorkGridCardSkeleton = () => (
  <View testID="profile-work-grid-card-skeleton">
    <Skeleton className="aspect-card w-full rounded-none" />
    <View className="gap-2 px-0.5 pt-2 pb-1">
      <Skeleton className="h-4 w-4/5" />
      <Skeleton className="h-3 w-3/5" />
    </View>
  </View>
);
