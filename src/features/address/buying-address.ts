import { useFocusEffect } from 'expo-router/react-navigation';
import { useCallback, useEffect } from 'react';

import { useAuthActionGate } from '@/features/auth/auth-gate';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { useAddressSelection } from './address-selection';
import { useAddresses, useDefaultAddress } from './queries';

type Choice = [chosenId: string | null, choose: (id: string | null) => void];

/**
 * Where a purchase goes: the address that the buyer picked, as long as it exists, else the default
 * one, else the first. `useState` or a store keeps the choice.
 */
export function useBuyingAddress([chosenId, choose]: Choice) {
  const navigation = useGuardedNavigation();
  const gate = useAuthActionGate();
  const list = useAddresses();
  const preferred = useDefaultAddress();
  const consume = useAddressSelection((state) => state.consume);

  useFocusEffect(
    useCallback(() => {
      const pickedId = consume();
      if (pickedId) choose(pickedId);
    }, [consume, choose]),
  );

  const known = [...(list.data ?? []), ...(preferred.data ? [preferred.data] : [])];
  // With one of the two answers still missing, the order could go to the wrong address.
  const isSettled = !list.isPending && !preferred.isPending;
  const chosen = known.find(({ id }) => id === chosenId);
  const address = chosen ?? (isSettled ? (preferred.data ?? list.data?.[0] ?? null) : null);
  const addressId = address?.id ?? null;

  // A later default does not move a purchase that has its address.
  useEffect(() => {
    if (isSettled && addressId !== chosenId) choose(addressId);
  }, [isSettled, addressId, chosenId, choose]);

  return {
    address,
    isLoading: !address && (list.isLoading || preferred.isLoading),
    /** Opens the address book, from which the buyer comes back with another one. */
    pick: () =>
      gate.run(() =>
        navigation.push({
          pathname: '/address',
          params: { mode: 'select', ...(addressId && { selectedId: addressId }) },
        }),
      ),
  };
}
