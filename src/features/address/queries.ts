/*
 * Defines the cache keys, requests and hooks for saved addresses, the default address and
 * suggestions. The hooks pass the sign-in state as `enabled`, so they do not fetch by themselves
 * while it is false.
 */
import { queryOptions, useQuery } from '@tanstack/react-query';

import { useIsSignedIn } from '@/data/signed-in';

import { fetchAddresses, fetchDefaultAddress, fetchSuggestions } from './api';

/**
 * The keys share the prefix 'addresses', so invalidating `all` reaches each of them.
 */
export const addressKeys = {
  all: ['addresses'],
  lists: () => ['addresses', 'list'],
  list: () => ['addresses', 'list'],
  default: () => ['addresses', 'default'],
  suggestions: () => ['addresses', 'suggestions'],
} as const;

export const addressList = queryOptions({
  queryKey: addressKeys.list(),
  queryFn: fetchAddresses,
});
export const useAddresses = () => useQuery({ ...addressList, enabled: useIsSignedIn() });

export const defaultAddress = queryOptions({
  queryKey: addressKeys.default(),
  queryFn: fetchDefaultAddress,
});
export const useDefaultAddress = () => useQuery({ ...defaultAddress, enabled: useIsSignedIn() });

/**
 * One retry means at most two requests before the query reports an error.
 */
export const useAddressSuggestions = (enabled = true) =>
  useQuery({
    queryKey: addressKeys.suggestions(),
    queryFn: fetchSuggestions,
    enabled: useIsSignedIn(enabled),
    retry: 1,
  });
