import { useFocusEffect } from 'expo-router/react-navigation';
import { useCallback, useState } from 'react';

import { useUntilAnswered } from '@/data/until-answered';

import { useAddressSelection } from './address-selection';
import { useAddresses, useDefaultAddress } from './queries';

type PickState = [pickedId: string | null, setPickedId: (id: string | null) => void];

/**
 * Where a purchase goes to: the address that the buyer has picked in the address book, else the
 * default one, else the first. None is named before the book is known, or an order could go to an
 * address that nobody chose. A store may keep what was picked.
 */
export function useBuyingAddress(keptPick?: PickState) {
  const list = useUntilAnswered(useAddresses());
  const usual = useUntilAnswered(useDefaultAddress());
  const ownPick = useState<string | null>(null);
  const [pickedId, setPickedId] = keptPick ?? ownPick;
  const consume = useAddressSelection((state) => state.consume);
  useFocusEffect(
    // By hand, because another function would run the effect again.
    useCallback(() => {
      const newPick = consume();
      if (newPick !== null) setPickedId(newPick);
    }, [consume, setPickedId]),
  );

  const picked = list.data?.find(({ id }) => id === pickedId);
  // An address that was just added is not in the list yet, and comes with its next answer.
  const isPickOnItsWay = pickedId !== null && !picked && list.isFetching;
  const isLoading = list.isLoading || usual.isLoading || isPickOnItsWay;
  const address = picked ?? usual.data ?? list.data?.[0] ?? null;
  return {
    address: isLoading ? null : address,
    isLoading,
    /** The book could not be read, which does not mean that it is empty. */
    isUnknown: !address && [list, usual].some(({ isLoadingError }) => isLoadingError),
    forgetPick: () => setPickedId(null),
  };
}
