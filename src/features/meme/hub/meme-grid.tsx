/*
 * Lays out a titled page that shows a spinner, a load error or a two-column list, depending on
 * what the caller has. The caller supplies the items and draws each one at the width it is told,
 * while spacing and safe area are settled here. An empty list still counts as loaded and shows the
 * empty state inside the list.
 */
import type { ReactElement } from 'react';
import { useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { EmptyState } from '@/components/ui/empty-state';
import type { IconGlyph } from '@/components/ui/icon';
import { FlashList } from '@/components/ui/list';
import { LoadError, type LoadErrorProps } from '@/components/ui/load-error';
import { Spinner } from '@/components/ui/spinner';
import { Typography } from '@/components/ui/typography';
import { Page } from '@/navigation/page';

const EDGE = 14;
/**
 * Split in halves on the two sides of a cell, which is why the list's own padding is EDGE less
 * half a gap.
 */
const GAP = 10;

type MemeGridProps<Item> = {
  title: string;
  subtitle?: string | null;
  /** Absent while there is nothing to show. */
  items: Item[] | undefined;
  isPending: boolean;
  empty: { icon: IconGlyph; title: string };
  failure: Pick<LoadErrorProps, 'title' | 'description' | 'retryLabel' | 'onRetry'>;
  renderItem: (item: Item, width: number) => ReactElement;
  testID: string;
};

/** A page with pictures in two columns. */
export function MemeGrid<Item extends { id: string }>({
  title,
  subtitle,
  items,
  isPending,
  empty,
  failure,
  renderItem,
  testID,
}: MemeGridProps<Item>) {
  const { bottom } = useSafeAreaInsets();
  const { width } = useWindowDimensions();
  // A window of 390 gives (390 - 28 - 10) / 2 = 176. The list agrees: its padding of 9 leaves 372,
  // so a cell is 186 wide and 176 inside its own padding.
  const columnWidth = (width - 2 * EDGE - GAP) / 2;
  // The order matters: items are also absent during loading, so asking for them first would show
  // the error in place of the spinner.
  const content = () => {
    if (isPending) {
      return (
        <View className="flex-1 items-center justify-center">
          <Spinner />
        </View>
      );
    }
    if (!items) return <LoadError {...failure} />;
    return (
      <FlashList
        contentContainerStyle={{ paddingHorizontal: EDGE - GAP / 2, paddingBottom: bottom + 12 }}
        data={items}
        keyExtractor={({ id }) => id}
        ListEmptyComponent={<EmptyState {...empty} />}
        ListHeaderComponent={
          subtitle ? (
            <Typography className="px-1.5 pb-4" color="muted" type="body-sm">
              {subtitle}
            </Typography>
          ) : null
        }
        numColumns={2}
        renderItem={({ item }) => (
          <View style={{ paddingHorizontal: GAP / 2, paddingBottom: GAP }}>
            {renderItem(item, columnWidth)}
          </View>
        )}
        testID={testID}
      />
    );
  };
  return <Page title={title}>{content()}</Page>;
}
