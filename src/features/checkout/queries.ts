import { queryOptions, skipToken, useQuery } from '@tanstack/react-query';

import { queryScopes } from '@/data/query-scopes';
import { pauseAfter } from '@/data/until-answered';
import { addressKeys } from '@/features/address/queries';
import { isRefusal } from '@/lib/idempotent-request';
import { retryUnlessGone } from '@/lib/query-client';

import { fetchCheckoutPreview } from './api';
import type { CheckoutPreviewInput } from './schema';

export const checkoutKeys = {
  all: queryScopes.checkout,
  preview: (input: CheckoutPreviewInput | null) => ['checkout', 'preview', input] as const,
  defaultAddress: addressKeys.default,
};

export const checkoutPreview = (input: CheckoutPreviewInput) =>
  queryOptions({
    queryKey: checkoutKeys.preview(input),
    queryFn: ({ signal }) => fetchCheckoutPreview(input, signal),
    staleTime: 5000,
    retry: retryUnlessGone,
    // By default it would wait for the network, and look as if it were still loading.
    networkMode: 'always',
  });

const TRY_AGAIN_MS = 5000;

/** The price of exactly this purchase; the price of another one never stands in. */
export function useCheckoutPreview(input: CheckoutPreviewInput | null, enabled = true) {
  return useQuery({
    ...checkoutPreview(input ?? { items: [] }),
    ...(!input?.items.length && { queryFn: skipToken }),
    enabled,
    // The screen goes on waiting for the price, so it is asked for until there is one or a refusal.
    refetchInterval: ({ state }) =>
      state.status === 'error' && !isRefusal(state.error) && pauseAfter(state.error, TRY_AGAIN_MS),
  });
}
