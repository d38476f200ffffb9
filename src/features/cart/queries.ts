import { queryOptions, useQuery } from '@tanstack/react-query';

import { queryScopes } from '@/data/query-scopes';
import { useIsSignedIn } from '@/data/signed-in';
import { useUntilAnswered } from '@/data/until-answered';

import { fetchCart } from './api';

export const cartKeys = {
  all: queryScopes.cart,
  detail: () => [...queryScopes.cart, 'detail'] as const,
};

export const cartDetail = queryOptions({ queryKey: cartKeys.detail(), queryFn: fetchCart });

export const useCart = (enabled = true) =>
  useUntilAnswered(useQuery({ ...cartDetail, enabled: useIsSignedIn(enabled) }));

/** How many lines the cart has, for badges. It follows every edit at once. */
export function useCartCount(): number {
  const { data } = useQuery({
    ...cartDetail,
    enabled: useIsSignedIn(),
    select: ({ summary }) => summary.totalCount,
  });
  return data ?? 0;
}
