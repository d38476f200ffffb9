import { useState } from 'react';
import { ScrollView, useWindowDimensions, View } from 'react-native';
import { useSharedValue } from 'react-native-reanimated';

import {
  GRID_PADDING,
  GRID_TOP_PADDING,
  resolveProfileGridColumnCount,
  resolveProfileGridItemSize,
} from '../profile-grid';
import { SkeletonGrid } from './collapsing-grid';
import { useProfileHeaderLayout } from './header/layout';
import { ProfileHeader } from './header/profile-header';
import { ProfileWorkGridCardSkeleton } from './works/work-card';

/** Until it is known who is signed in. */
export function ProfileScreenSkeleton() {
  const [contentHeight, setContentHeight] = useState<number>();
  const layout = useProfileHeaderLayout(false, contentHeight);
  const { width } = useWindowDimensions();
  const columns = resolveProfileGridColumnCount(width);
  const atRest = useSharedValue(0);
  return (
    <View className="flex-1" pointerEvents="none">
      <ScrollView
        contentContainerStyle={{
          paddingTop: layout.headerHeight + GRID_TOP_PADDING,
          paddingHorizontal: GRID_PADDING,
        }}
        overScrollMode="never"
      >
        <SkeletonGrid
          cellWidth={resolveProfileGridItemSize(width, columns)}
          count={2 * columns}
          renderCell={() => <ProfileWorkGridCardSkeleton />}
        />
      </ScrollView>
      <ProfileHeader
        activeSection="products"
        counts={NO_COUNTS}
        headerOffset={atRest}
        isLoading
        layout={layout}
        onContentHeightChange={setContentHeight}
        onSectionChange={() => {}}
        pageProgress={atRest}
      />
    </View>
  );
}

const NO_COUNTS = { posts: 0, likes: 0, followers: 0, following: 0 };
