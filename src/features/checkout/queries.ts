import { queryOptions, skipToken, useQuery } from '@tanstack/react-query';

import { readData } from '@/data/read-data';
import { addressKeys } from '@/features/address/queries';
import { apiClient } from '@/lib/api-client';
import { isRefusal } from '@/lib/idempotent-request';
import { retryUnlessGone } from '@/lib/query-client';

import {
  type CheckoutPreviewInput,
  checkoutPreviewSchema,
  getCheckoutContextKey,
  type ResolvedCheckoutPreview,
} from './schema';

export const checkoutKeys = {
  all: ['checkout'] as const,
  preview: (input: CheckoutPreviewInput | null) => ['checkout', 'preview', input] as const,
  defaultAddress: addressKeys.default,
};

export async function fetchCheckoutPreview(
  input: CheckoutPreviewInput,
  signal?: AbortSignal,
): Promise<ResolvedCheckoutPreview> {
  const answer = apiClient.post('/checkout/preview', { body: input, signal });
  const preview = await readData(checkoutPreviewSchema, answer);
  return { preview, input, contextKey: getCheckoutContextKey(input) };
}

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
      state.status === 'error' && !isRefusal(state.error) && TRY_AGAIN_MS,
  });
}
