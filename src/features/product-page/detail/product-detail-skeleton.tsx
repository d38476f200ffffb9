/*
 * Draws grey blocks in the arrangement of the product page while its first load runs. It needs no
 * product data: sizes come from the window, the safe area and fixed classes. The blocks share one
 * SkeletonPulseGroup, while the back button and the round shapes beside it lie outside that group.
 * A change to the layout of the real page has to be repeated here, or the content will jump when
 * it arrives.
 */
import { useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';

import { FloatingBack } from './floating-back';
import { PRODUCT_HERO_ASPECT_RATIO } from './hero-gallery';
import { SectionDivider } from './info-row';

/** The outline of the page, each block where its part will stand. */
export function ProductDetailSkeleton() {
  // Divided by the same ratio that sets the starting height of the real gallery, so what lies
  // below begins at the same height in both.
  const { width } = useWindowDimensions();
  // The bar at the bottom keeps at least 12 points of padding: an inset of 34 gives 34, and an
  // inset of 0 gives 12.
  const { bottom } = useSafeAreaInsets();
  return (
    <View className="flex-1 bg-card" testID="product-skeleton">
      <SkeletonPulseGroup className="flex-1">
        <Skeleton
          className="rounded-none"
          style={{ width, height: width / PRODUCT_HERO_ASPECT_RATIO }}
        />
        <View className="min-h-13 flex-row items-center gap-1.5 bg-muted-surface/50 px-3 py-2.5">
          {[0, 1, 2, 3, 4].map((thumbnail) => (
            <Skeleton className="size-7 rounded-sm" key={thumbnail} />
          ))}
          <Skeleton className="ml-auto h-3 w-12" />
        </View>
        <View className="gap-3 px-4 pt-4 pb-3">
          <View className="flex-row items-end justify-between">
            <Skeleton className="h-8 w-20" />
            <Skeleton className="h-3 w-12" />
          </View>
          <View className="gap-2">
            <Skeleton className="h-5 w-4/5" />
            <Skeleton className="h-5 w-3/5" />
          </View>
        </View>
        <SectionDivider />
        <InfoRowSkeleton />
        <InfoRowSkeleton />
        <View className="flex-row items-center gap-2.5 px-4 py-3">
          <Skeleton className="h-4 w-8" />
          <Skeleton className="h-5 w-12" />
          <Skeleton className="h-5 w-8" />
        </View>
        <SectionDivider />
        <InfoRowSkeleton />
        <View
          className="absolute inset-x-0 bottom-0 flex-row items-center gap-4 border-t border-border bg-card px-5 pt-2"
          style={{ paddingBottom: Math.max(bottom, 12) }}
        >
          {[0, 1].map((entry) => (
            <View className="items-center gap-1" key={entry}>
              <Skeleton className="size-5.5" />
              <Skeleton className="h-2.5 w-6" />
            </View>
          ))}
          <Skeleton className="h-12 flex-1 rounded-full" />
        </View>
      </SkeletonPulseGroup>
      <FloatingBack>
        <View className="mr-1 flex-1 flex-row justify-end gap-2.5">
          {[0, 1, 2].map((action) => (
            <View className="size-9 rounded-full bg-media-scrim-subtle" key={action} />
          ))}
        </View>
      </FloatingBack>
    </View>
  );
}

/**
 * Stands for one row with an icon and a line of text. It is a constant defined below its user,
 * which works because the skeleton reads it only when rendering, after the whole module has run.
 */
const InfoRowSkeleton = () => (
  <View className="min-h-12 flex-row items-center gap-2.5 px-4">
    <Skeleton className="size-4.5 rounded-full" />
    <Skeleton className="h-4 w-32" />
  </View>
);
