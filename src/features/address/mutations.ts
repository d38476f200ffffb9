import { change } from '@/data/edits';
import { useWrite } from '@/data/write';
import { queryClient } from '@/lib/query-client';

import { createAddress, deleteAddress, makeDefaultAddress, updateAddress } from './api';
import { addressKeys, addressList, defaultAddress } from './queries';
import { type AddressFields, withDefault } from './schema';

/** Quick taps reach the server in the order they were made; afterwards it is asked how all stands. */
const addressWrite = { subject: () => 'addresses', outdates: () => [addressKeys.all] };

export const useCreateAddress = () =>
  useWrite({
    ...addressWrite,
    mutationKey: [...addressKeys.all, 'create'],
    send: (fields: AddressFields) => createAddress(fields),
  });

export const useUpdateAddress = () =>
  useWrite({
    ...addressWrite,
    mutationKey: [...addressKeys.all, 'update'],
    send: ({ id, data }: { id: string; data: AddressFields }) => updateAddress(id, data),
  });

export const useDeleteAddress = () =>
  useWrite({
    ...addressWrite,
    mutationKey: [...addressKeys.all, 'delete'],
    send: (id: string) => deleteAddress(id),
    preview: (id) => [
      change(addressList.queryKey, (addresses) => addresses.filter((other) => other.id !== id)),
      change(defaultAddress.queryKey, (address) => (address?.id === id ? null : address)),
    ],
  });

export const useToggleDefaultAddress = () =>
  useWrite({
    ...addressWrite,
    mutationKey: [...addressKeys.all, 'default'],
    send: ({ id, isDefault }: { id: string; isDefault: boolean }) =>
      isDefault ? makeDefaultAddress(id) : updateAddress(id, { isDefault }),
    preview: ({ id, isDefault }) => {
      const chosen = queryClient
        .getQueryData(addressList.queryKey)
        ?.find((address) => address.id === id);
      return [
        change(addressList.queryKey, (addresses) => withDefault(addresses, id, isDefault)),
        change(defaultAddress.queryKey, (address) => {
          if (!isDefault) return null;
          return chosen ? { ...chosen, isDefault } : address;
        }),
      ];
    },
  });
