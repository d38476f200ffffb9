/*
 * Draws a placeholder for the work's page while the work loads: the picture, an author row, lines
 * of text, a panel and two buttons at the bottom. It needs nothing of the work itself, only the
 * window's size and the insets. The back button is live, so the reader can leave before the work
 * arrives.
 */
import { ScrollView, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { BottomBar } from '@/components/ui/bottom-bar';
import { Panel } from '@/components/ui/panel';
import { Skeleton, SkeletonPulseGroup } from '@/components/ui/skeleton';
import { useGoBack } from '@/navigation/go-back';

import {
  DETAIL_STICKY_ACTION_MIN_BOTTOM_INSET,
  resolveDetailGalleryHeight,
  resolveDetailGalleryWidth,
} from './gallery-size';
import { DetailOverlayBackButton } from './immersive-gallery';

/** Everything stands where the work's page will have it. */
export function WorkDetailSkeleton() {
  // Only the top inset is applied here; the lower edge is left to BottomBar, which is given a
  // least inset.
  const { top } = useSafeAreaInsets();
  const window = useWindowDimensions();
  const goBack = useGoBack();
  // Both sides come from the window's width alone, so a rotation gives a new size on the next
  // render, with no measuring.
  const picture = {
    width: resolveDetailGalleryWidth(window.width),
    height: resolveDetailGalleryHeight(window.width),
  };
  // The back button comes after the picture's skeleton in the same box, so it is drawn on top of
  // it. Both stand outside the pulse group.
  return (
    <View className="flex-1 bg-background" style={{ paddingTop: top }}>
      <ScrollView
        bounces={false}
        className="flex-1"
        overScrollMode="never"
        showsVerticalScrollIndicator={false}
      >
        <View className="self-center" style={picture}>
          <Skeleton className="size-full rounded-none" />
          <View className="absolute top-2 left-3">
            <DetailOverlayBackButton onPress={goBack} />
          </View>
        </View>
        <SkeletonPulseGroup className="w-full max-w-reading gap-4 self-center px-page-gutter pt-4">
          <View className="flex-row items-center gap-3">
            <Skeleton className="size-12 rounded-full" />
            <View className="gap-2">
              <Skeleton className="h-4 w-28" />
              <Skeleton className="h-3 w-16" />
            </View>
          </View>
          <Skeleton className="h-5 w-4/5" />
          <Skeleton className="h-5 w-3/5" />
          <Panel compact className="gap-2">
            <Skeleton className="h-4 w-24" />
            <Skeleton className="h-3 w-full" />
            <Skeleton className="h-3 w-2/3" />
          </Panel>
        </SkeletonPulseGroup>
      </ScrollView>
      <BottomBar className="bg-background" leastInset={DETAIL_STICKY_ACTION_MIN_BOTTOM_INSET}>
        <View className="mx-auto max-w-reading flex-1 flex-row gap-2">
          <Skeleton className="h-12 flex-1 rounded-full" />
          <Skeleton className="h-12 flex-1 rounded-full" />
        </View>
      </BottomBar>
    </View>
  );
}
