import { useState } from 'react';

import { useViewerId } from '@/data/session';
import { useBuyingAddress } from '@/features/address/buying-address';
import { useAddresses, useDefaultAddress } from '@/features/address/queries';
import type { Address } from '@/features/address/schema';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

import { formatMockupAddress } from '../texts';

/** Where the showcase sends its product. The first address that is known stays until it is changed. */
export function useMockupAddress() {
  const navigation = useGuardedNavigation();
  const [chosenId, setChosenId] = useState<string | null>(null);
  const [firstId, setFirstId] = useState<string | null>(null);
  const pickedId = chosenId ?? firstId;
  const { address, isLoading } = useBuyingAddress([pickedId, setChosenId]);
  const { data: list } = useAddresses();
  const { data: usual } = useDefaultAddress();
  useForgetForOthers(() => setChosenId(null));

  // After a change of account, the former addresses are still in the cache for a moment.
  if (!list) {
    if (firstId !== null) setFirstId(null);
  } else if (address && pickedId === null) setFirstId(address.id);

  // If the chosen address was deleted, use the default one, never just the first.
  const isReplaced = address !== null && pickedId !== null && address.id !== pickedId;
  const selectedAddress: Address | null = isReplaced ? (usual ?? null) : address;
  return {
    selectedAddress,
    isLoading,
    addressText: formatMockupAddress(selectedAddress),
    openAddress: () =>
      navigation.push({
        pathname: '/address',
        params: { mode: 'select', ...(selectedAddress && { selectedId: selectedAddress.id }) },
      }),
  };
}

/** Whose session ends keeps the address, but another account has others. */
function useForgetForOthers(forget: () => void): void {
  const viewerId = useViewerId();
  const [ownerId, setOwnerId] = useState(viewerId);
  if (!viewerId || viewerId === ownerId) return;
  setOwnerId(viewerId);
  forget();
}
