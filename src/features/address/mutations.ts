import { change } from '@/data/edits';
import { makeOnce } from '@/data/make-once';
import { refreshQueries, useWrite } from '@/data/write';
import { queryClient } from '@/lib/query-client';

import {
  createAddress,
  deleteAddress,
  fetchAddresses,
  makeDefaultAddress,
  parseAddress,
  updateAddress,
} from './api';
import { addressKeys, addressList, defaultAddress } from './queries';
import { type AddressFields, hasFields, withDefault } from './schema';

/** Quick taps reach the server in the order they were made; afterwards it is asked how all stands. */
const addressWrite = { subject: () => 'addresses', outdates: () => [addressKeys.all] };

export const useCreateAddress = () =>
  useWrite({
    ...addressWrite,
    mutationKey: [...addressKeys.all, 'create'],
    failureLog: 'Create address failed',
    repeatable: false,
    waitsForReads: true,
    send: (fields: AddressFields) =>
      makeOnce({
        subject: ['address', fields],
        send: () => createAddress(fields),
        place: { queryKey: addressKeys.list(), queryFn: fetchAddresses },
        alike: (addresses) => addresses.filter((address) => hasFields(address, fields)),
      }),
  });

export const useUpdateAddress = () =>
  useWrite({
    ...addressWrite,
    mutationKey: [...addressKeys.all, 'update'],
    failureLog: 'Update address failed',
    waitsForReads: true,
    repeatable: 'change',
    send: ({ id, data }: { id: string; data: AddressFields }) => updateAddress(id, data),
    // It may have been deleted elsewhere.
    onError: () => void refreshQueries([addressKeys.all]),
  });

export const useDeleteAddress = () =>
  useWrite({
    ...addressWrite,
    mutationKey: [...addressKeys.all, 'delete'],
    failureLog: 'Delete address failed',
    repeatable: 'removal',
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
    failureLog: 'Toggle default address failed',
    repeatable: 'change',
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

export const useParseAddress = () =>
  useWrite({
    mutationKey: [...addressKeys.all, 'parse'],
    failureLog: 'Parse address failed',
    repeatable: 'change',
    send: ({ text }: { text: string }) => parseAddress(text),
  });
