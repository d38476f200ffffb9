/*
 * Turns the paging state of an infinite query into a spinner, a retry button or nothing at all.
 */
import type { UseInfiniteQueryResult } from '@tanstack/react-query';
import { useLingui } from '@lingui/react';
import { View } from 'react-native';

import { PillAction } from '@/components/ui/pill-action';
import { Spinner } from '@/components/ui/spinner';

/**
 * Only these three fields are asked for, so a query of any item type fits.
 */
type Paging = Pick<
  UseInfiniteQueryResult,
  'fetchNextPage' | 'isFetchingNextPage' | 'isFetchNextPageError'
>;

/** Under a list: that more is coming, or another try after it failed. */
export function NextPageFooter({ query }: { query: Paging }) {
  const { _ } = useLingui();
  const { fetchNextPage, isFetchingNextPage, isFetchNextPageError } = query;
  // Idle and finished lists take up no room. Once a retry is running, the spinner is tested first
  // and replaces the button.
  if (!isFetchingNextPage && !isFetchNextPageError) return null;
  return (
    <View className="items-center py-5">
      {isFetchingNextPage ? (
        <Spinner size="sm" />
      ) : (
        <PillAction onPress={() => void fetchNextPage()}>{_('jKkiBC' /* Retry */)}</PillAction>
      )}
    </View>
  );
}
