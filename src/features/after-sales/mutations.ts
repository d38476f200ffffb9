// eslint-disable-next-line no-restricted-imports -- it keeps each try under a key of its own
import { useMutation, useQueryClient } from '@tanstack/react-query';

import { queryScopes } from '@/data/query-scopes';

import { submitApplication } from './application-submitter';
import { currentAfterSalesUser } from './identity';
import { afterSalesKeys } from './queries';
import type { ApplicationBody } from './schema';

/** Without a body, it sends what an earlier attempt has left behind. */
export function useSubmitAfterSale(userId: string, orderId: string) {
  const queryClient = useQueryClient();
  return useMutation({
    mutationKey: [...afterSalesKeys.user(userId), 'submit', orderId],
    networkMode: 'always',
    retry: false,
    gcTime: 0,
    mutationFn: (body: ApplicationBody | undefined) => submitApplication(userId, orderId, body),
    onSettled: () => {
      if (currentAfterSalesUser() !== userId) return;
      void queryClient.invalidateQueries({ queryKey: afterSalesKeys.user(userId) });
      void queryClient.invalidateQueries({ queryKey: queryScopes.orders });
    },
  });
}
