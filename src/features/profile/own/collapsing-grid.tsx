import type { ReactElement, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import type { ListProps } from '@/components/ui/list';
import { AsyncRefreshControl } from '@/components/ui/refresh-control';
import { SkeletonPulseGroup } from '@/components/ui/skeleton';

import {
  GRID_GAP,
  GRID_PADDING,
  GRID_TOP_PADDING,
  type GridDensity,
  inWholePixels,
  resolveProfileGridColumnCount,
  resolveProfileGridItemSize,
} from '../profile-grid';
import type { CollapsiblePageScroll } from '../scroll/collapsible-page-scroll';
import { CollapsingList } from '../scroll/collapsing-list';

/** What the screen tells each of its pages. */
export type ProfilePage = {
  scroll: CollapsiblePageScroll;
  width: number;
  /** The height of the header, under which the page begins. */
  contentTopInset: number;
  contentMinHeight: number;
  /** Reads again what the header shows, beside the page's own refresh. */
  onRefreshProfile: () => unknown;
};

type CollapsingGridProps<Item> = Pick<ListProps<Item>, 'getItemType' | 'onEndReached'> & {
  page: ProfilePage;
  density?: GridDensity;
  items: Item[];
  keyOf: (item: Item) => string;
  renderCell: (item: Item, index: number) => ReactElement | null;
  /** While there is nothing to show yet. */
  isLoading: boolean;
  renderSkeleton: () => ReactElement;
  empty: ReactElement;
  footer?: ReactNode;
  onRefresh: () => unknown;
  testID: string;
  refreshTestID?: string;
  skeletonTestID?: string;
};

/** A page of equal cells that scrolls the header of the profile away. */
export function CollapsingGrid<Item>({
  page: { scroll, width, contentTopInset, contentMinHeight, onRefreshProfile },
  density,
  items,
  keyOf,
  renderCell,
  isLoading,
  renderSkeleton,
  empty,
  footer,
  onRefresh,
  testID,
  refreshTestID,
  skeletonTestID,
  ...listProps
}: CollapsingGridProps<Item>) {
  const columns = resolveProfileGridColumnCount(width, density);
  const { attach, onScroll, onScrollableReady } = scroll;
  return (
    <CollapsingList
      // The list cannot change its number of columns, so this mounts a new one.
      key={columns}
      ref={attach}
      {...listProps}
      ListEmptyComponent={
        isLoading ? (
          <SkeletonGrid
            cellWidth={resolveProfileGridItemSize(width, columns)}
            count={columns * (density === 'dense' ? 3 : 2)}
            renderCell={renderSkeleton}
            testID={skeletonTestID}
          />
        ) : (
          // The page is taller than the screen, so its middle would be too far down.
          <View>{empty}</View>
        )
      }
      ListFooterComponent={items.length > 0 ? <>{footer}</> : null}
      contentContainerStyle={{
        paddingHorizontal: GRID_PADDING,
        paddingTop: contentTopInset + GRID_TOP_PADDING,
        minHeight: contentMinHeight,
      }}
      data={items}
      keyExtractor={keyOf}
      numColumns={columns}
      onLoad={onScrollableReady}
      onScroll={onScroll}
      refreshControl={
        <AsyncRefreshControl
          onRefresh={() => Promise.all([onRefresh(), onRefreshProfile()])}
          progressViewOffset={contentTopInset}
          testID={refreshTestID}
        />
      }
      renderItem={({ item, index }) => {
        const column = index % columns;
        return (
          <View
            style={{
              paddingLeft: (column * GRID_GAP) / columns,
              paddingRight: ((columns - 1 - column) * GRID_GAP) / columns,
              paddingBottom: GRID_GAP,
            }}
          >
            {renderCell(item, index)}
          </View>
        );
      }}
      showsVerticalScrollIndicator={false}
      testID={testID}
    />
  );
}

type SkeletonGridProps = {
  count: number;
  cellWidth: number;
  renderCell: () => ReactElement;
  testID?: string;
};

export const SkeletonGrid = ({ count, cellWidth, renderCell, testID }: SkeletonGridProps) => (
  <SkeletonPulseGroup style={styles.skeletons} testID={testID}>
    {Array.from({ length: count }, (_cell, index) => (
      <View key={index} style={{ width: inWholePixels(cellWidth) }}>
        {renderCell()}
      </View>
    ))}
  </SkeletonPulseGroup>
);

const styles = StyleSheet.create({
  skeletons: { flexDirection: 'row', flexWrap: 'wrap', gap: GRID_GAP },
});
