import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { GALLERY_MASONRY_CELL_INSET } from './card-masonry-list';

const ROWS = [0, 1, 2];

type SkeletonColumnsProps = {
  columnCount: number;
  /** Renders one placeholder, with the space below it. */
  renderCard: (row: number, column: number) => ReactNode;
};

/** Three placeholders in each column of a grid that is still loading. */
export const SkeletonColumns = ({ columnCount, renderCard }: SkeletonColumnsProps) => (
  <View className="flex-row">
    {Array.from({ length: columnCount }, (_, column) => (
      <View key={column} className="flex-1" style={styles.column}>
        {ROWS.map((row) => renderCard(row, column))}
      </View>
    ))}
  </View>
);

const styles = StyleSheet.create({ column: { paddingHorizontal: GALLERY_MASONRY_CELL_INSET } });
