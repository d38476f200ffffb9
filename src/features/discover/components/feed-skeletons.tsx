import { StyleSheet, View } from 'react-native';

import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import { GALLERY_MASONRY_CELL_INSET } from '@/features/gallery/components/card-masonry-list';

const CARDS_IN_COLUMN = [0, 1, 2];

export function DiscoverGridSkeleton({ columnCount }: { columnCount: number }) {
  return (
    <SkeletonPulseGroup className="flex-row">
      {Array.from({ length: columnCount }, (_, column) => (
        <View key={column} className="flex-1" style={styles.column}>
          {CARDS_IN_COLUMN.map((card) => (
            <View key={card} className="gap-2 pb-4">
              <Skeleton
                className="rounded-media"
                style={{ aspectRatio: (column + card) % 2 === 1 ? 1.08 : 0.82 }}
              />
              <Skeleton className="h-4 w-4/5" />
              <Skeleton className="h-3 w-3/5" />
            </View>
          ))}
        </View>
      ))}
    </SkeletonPulseGroup>
  );
}

export function CommunityFeedSkeleton() {
  return (
    <SkeletonPulseGroup className="gap-3 px-4 pt-1">
      <View className="flex-row items-center gap-2.5">
        <Skeleton className="size-10 rounded-full" />
        <View className="flex-1 gap-2">
          <Skeleton className="h-3.5 w-28" />
          <Skeleton className="h-3 w-16" />
        </View>
        <Skeleton className="rounded-control h-10 w-16" />
      </View>
      <Skeleton className="rounded-card-tight aspect-landscape" />
      <View className="flex-row items-center gap-6 py-1">
        <Skeleton className="h-5 w-10" />
        <Skeleton className="h-5 w-10" />
        <Skeleton className="h-5 w-10" />
        <View className="flex-1" />
        <Skeleton className="size-5" />
      </View>
      <Skeleton className="h-4 w-2/5" />
      <Skeleton className="h-3.5 w-full" />
      <Skeleton className="h-3.5 w-3/5" />
      <View className="bg-border mt-1 h-px" />
    </SkeletonPulseGroup>
  );
}

const styles = StyleSheet.create({
  column: { paddingHorizontal: GALLERY_MASONRY_CELL_INSET },
});
