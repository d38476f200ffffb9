import type { UseInfiniteQueryResult } from '@tanstack/react-query';
import { useLingui } from '@lingui/react';
import { View } from 'react-native';

import { PillAction } from '@/components/ui/pill-action';
import { Spinner } from '@/components/ui/spinner';

/** Stands under a list while its next page is on the way. */
export const NextPageSpinner = ({ visible }: { visible: boolean }) =>
  visible ? (
    <View className="items-center py-5">
      <Spinner size="sm" />
    </View>
  ) : null;

type Paging = Pick<
  UseInfiniteQueryResult,
  'fetchNextPage' | 'isFetchingNextPage' | 'isFetchNextPageError'
>;

/** The same, with another try after a failure. */
export function NextPageFooter({ query }: { query: Paging }) {
  const { _ } = useLingui();
  const { fetchNextPage, isFetchingNextPage, isFetchNextPageError } = query;
  if (isFetchingNextPage || !isFetchNextPageError) {
    return <NextPageSpinner visible={isFetchingNextPage} />;
  }
  return (
    <View className="items-center py-5">
      <PillAction onPress={() => void fetchNextPage()}>{_('jKkiBC' /* Try again */)}</PillAction>
    </View>
  );
}
