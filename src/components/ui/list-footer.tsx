import { useLingui } from '@lingui/react';
import type { UseInfiniteQueryResult } from '@tanstack/react-query';
import { View } from 'react-native';

import { PillAction } from './pill-action';
import { Spinner } from './spinner';
import { Typography } from './typography';

type ListFooterProps = {
  query: Pick<
    UseInfiniteQueryResult,
    'fetchNextPage' | 'hasNextPage' | 'isFetchingNextPage' | 'isFetchNextPageError'
  >;
  /** Nothing stands under a list without rows. */
  isEmpty?: boolean;
  /** For records that one reads to their end. Feeds only end. */
  marksEnd?: boolean;
};

/** Stands under a list that comes in pages: the next one is on its way, has failed, or was the last. */
export function ListFooter({ query, isEmpty = false, marksEnd = false }: ListFooterProps) {
  const { _ } = useLingui();
  const { fetchNextPage, hasNextPage, isFetchingNextPage, isFetchNextPageError } = query;
  if (isEmpty) return null;
  if (isFetchingNextPage) {
    return marksEnd ? (
      <Typography align="center" className="py-6 text-xs text-tertiary-foreground">
        {_('E0Ziad' /* Loading more... */)}
      </Typography>
    ) : (
      <View className="items-center py-5">
        <Spinner size="sm" />
      </View>
    );
  }
  if (isFetchNextPageError) {
    return (
      <View className="items-center py-5">
        <PillAction onPress={() => void fetchNextPage()}>{_('jKkiBC' /* Try again */)}</PillAction>
      </View>
    );
  }
  return marksEnd && !hasNextPage ? <ListEnd /> : null;
}

/** Stands under the last row of what has nothing more to load. */
export function ListEnd() {
  const { _ } = useLingui();
  const text = _('FPIb9I' /* No more items */);
  return (
    <View
      accessibilityLabel={text}
      accessible
      className="flex-row items-center justify-center gap-3 py-6"
    >
      <View className="h-px w-8 bg-border" />
      <Typography className="text-xs text-tertiary-foreground">{text}</Typography>
      <View className="h-px w-8 bg-border" />
    </View>
  );
}
