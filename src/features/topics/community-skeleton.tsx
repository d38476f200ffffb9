/*
 * Stands in for the community page while its data loads, with the same insets, bar and two
 * columns, so that little moves when the content arrives. The back arrow already works. Below the
 * bar, one pulse group holds the header's placeholders and the card placeholders, whose shapes are
 * picked by their position in the grid.
 */
import { useRouter } from 'expo-router';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import {
  GALLERY_MASONRY_CELL_INSET,
  GALLERY_MASONRY_CONTAINER_INSET,
  GALLERY_MASONRY_GAP,
} from '@/features/gallery/masonry/card-masonry-list';
import { SkeletonColumns } from '@/features/gallery/masonry/skeleton-columns';

import { CommunityBar } from './community-header';

/**
 * Width divided by height for each card, in reading order across both columns. Differing values
 * give the uneven edges of a masonry grid. There are six, enough for three rows of two; an index
 * of 6 or more would find no ratio, so more rows need more entries.
 */
const MEDIA_ASPECTS = [1, 0.78, 1.22, 0.9, 1.08, 0.82];

export function CommunitySkeleton() {
  const router = useRouter();
  const { top, bottom } = useSafeAreaInsets();
  // The bar stays outside the pulse group, and its title placeholder has its animation turned off.
  return (
    <View className="flex-1 bg-background" style={{ paddingTop: top }}>
      <ScrollView
        contentContainerStyle={[styles.content, { paddingBottom: bottom + 24 }]}
        showsVerticalScrollIndicator={false}
        testID="community-detail-skeleton"
      >
        <View style={styles.strip}>
          <CommunityBar onBack={router.back}>
            <Skeleton animation="disable-all" className="h-4 w-24" variant="none" />
          </CommunityBar>
        </View>
        <SkeletonPulseGroup active testID="community-skeleton-pulse-group">
          <View className="gap-3 pb-4" style={styles.strip}>
            <Skeleton className="aspect-banner w-full rounded-media" />
            <Skeleton className="mt-1 h-6 w-2/3" />
            <Skeleton className="h-4 w-full" />
            <Skeleton className="h-4 w-4/5" />
            <Skeleton className="h-7 w-20 rounded-full" />
          </View>
          <SkeletonColumns
            columnCount={2}
            renderCard={(row, column) => (
              <CommunityCardSkeleton index={row * 2 + column} key={row} />
            )}
          />
        </SkeletonPulseGroup>
      </ScrollView>
    </View>
  );
}

/**
 * The index is row * 2 + column, so row 1, column 0 gives 2 and a ratio of 1.22. Even indexes
 * belong to column 0, whose cards therefore get a second line of text.
 */
function CommunityCardSkeleton({ index }: { index: number }) {
  return (
    <View className="gap-2" style={styles.gap}>
      <Skeleton className="w-full rounded-media" style={{ aspectRatio: MEDIA_ASPECTS[index] }} />
      <Skeleton className="h-4 w-4/5" />
      {index % 2 === 0 && <Skeleton className="h-4 w-3/5" />}
      <View className="flex-row items-center gap-1.5">
        <Skeleton className="size-5 rounded-full" />
        <Skeleton className="h-3 flex-1" />
        <Skeleton className="h-3 w-8" />
      </View>
    </View>
  );
}

/**
 * content and strip add up to the page's side inset, as they do around the real header.
 */
const styles = StyleSheet.create({
  content: { paddingHorizontal: GALLERY_MASONRY_CONTAINER_INSET },
  strip: { paddingHorizontal: GALLERY_MASONRY_CELL_INSET },
  gap: { paddingBottom: GALLERY_MASONRY_GAP },
});
