/*
 * Draws the grey shapes that stand in for the works grid and for a community post while content
 * loads. Both wrap their shapes in one SkeletonPulseGroup and take no data beyond the column
 * count.
 */
import { View } from 'react-native';

import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import { SkeletonColumns } from '@/features/gallery/masonry/skeleton-columns';

/**
 * The parity of column plus row picks the card shape: row 0, column 0 gives 0.82, taller than
 * wide, and row 0, column 1 gives 1.08, slightly wider than tall. Neighbours therefore differ in
 * both directions.
 */
export function DiscoverGridSkeleton({ columnCount }: { columnCount: number }) {
  return (
    <SkeletonPulseGroup>
      <SkeletonColumns
        columnCount={columnCount}
        renderCard={(row, column) => (
          <View key={row} className="gap-2 pb-4">
            <Skeleton
              className="rounded-media"
              style={{ aspectRatio: (column + row) % 2 === 1 ? 1.08 : 0.82 }}
            />
            <Skeleton className="h-4 w-4/5" />
            <Skeleton className="h-3 w-3/5" />
          </View>
        )}
      />
    </SkeletonPulseGroup>
  );
}

/**
 * The empty flex-1 view in the lower row takes up the free width and so pushes the last square to
 * the far edge.
 */
export function CommunityFeedSkeleton() {
  return (
    <SkeletonPulseGroup className="gap-3 px-4 pt-1">
      <View className="flex-row items-center gap-2.5">
        <Skeleton className="size-10 rounded-full" />
        <View className="flex-1 gap-2">
          <Skeleton className="h-3.5 w-28" />
          <Skeleton className="h-3 w-16" />
        </View>
        <Skeleton className="h-10 w-16 rounded-control" />
      </View>
      <Skeleton className="aspect-landscape rounded-card-tight" />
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
      <View className="mt-1 h-px bg-border" />
    </SkeletonPulseGroup>
  );
}
