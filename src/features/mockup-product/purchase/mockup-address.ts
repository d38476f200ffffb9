import { useState } from 'react';

import { useViewerId } from '@/data/session';
import { useBuyingAddress } from '@/features/address/buying-address';
import { useDefaultAddress } from '@/features/address/queries';
import type { Address } from '@/features/address/schema';
import { formatMockupAddress } from '@/features/product/data/texts';
import { useGuardedNavigation } from '@/navigation/guarded-navigation';

/** Where the showcase sends its product. The first address that is known stays until it is changed. */
export function useMockupAddress() {
  const navigation = useGuardedNavigation();
  const [pickedId, setPickedId] = useState<string | null>(null);
  const { address, isLoading } = useBuyingAddress([pickedId, setPickedId]);
  const { data: usual } = useDefaultAddress();
  useForgetForOthers(() => setPickedId(null));

  if (address && pickedId === null) setPickedId(address.id);

  // In place of one that was deleted, nobody wants just any other.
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
